#pragma once

#include "games/cardalphabet/runner/data/runner_words.h"
#include "games/cardalphabet/runner/play/laid_word.h"

namespace Zelto::CardAlphabet {

/// Turns each reading of the letter cards that is a new answer into one CMD_ONCARD.
class AlphabetGameCtrl final : public Component, private RunnerWords
{
public:
    bool caseSensitive = false;
    FIELDS(caseSensitive)

private:
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;

    void BeginWord(const EventArgument&);
    void OpenCardService(const EventArgument&);
    void CloseCardService(const EventArgument&) { mHasWord = mIsOpen = false; }
    void ClearCardsPre(const EventArgument&);
    void OnCard(const Cards& cards);
    std::string Spelling(const Cards& cards) const;
    void OnException(ExceptionType type, ExceptionCode, const std::string&);

    bool mHasWord = false, mIsOpen = false;
    Cards mRow;                           ///< As last read.
    std::set<std::string> mLettersBefore; ///< That lay there as the word was first said.
    JudgedCards& mJudgedCards = JudgedCards::Of(JudgedCards::Deck::Letters);
    LaidWord mLaidWord{mJudgedCards};
};

} // namespace Zelto::CardAlphabet
