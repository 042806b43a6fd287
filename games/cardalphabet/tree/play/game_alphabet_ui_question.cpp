// A question from its building to the basket.

#include <ranges>

#include "engine/base/names.h"
#include "engine/base/random.h"
#include "engine/layout/layout.h"
#include "engine/scene/template.h"
#include "foundation/graphics/texture_utils.h"
#include "games/cardalphabet/tree/play/game_alphabet_ui_controller.h"
#include "games/cardalphabet/tree/play/transition_ui.h"
#include "games/frame/packs/pack_picture.h"

namespace Zelto::Card::Alphabet {
namespace {

/// By play type.
constexpr std::array kQuestionRoots = {"Question/QuestionRecognizeAlphabet", "Question/QuestionSpeelWord",
                                       "Question/QuestionFillWord"};
constexpr Vec3 kLetterPlace{180, 500, 0}, kWordPlace{66, 810, 0}, kPicturePlace{0, -120, 0};

// With 7 letters each tile has scale 6.3 / 7 = 0.9; up to 6 letters keep full size, and from 13 on
// the lower limit of 0.5 holds. The blank is a tenth larger than its neighbours, 0.99 in a word of
// 7.
constexpr float kTilesAtFullSize = 6.3f, kLeastTileScale = 0.5f, kBlankFactor = 1.1f;
constexpr float kOverlapPerLetter = 10, kMostOverlap = 130;
constexpr float kSecondsPerLetter = 0.6f;
constexpr Color kRightInk{0.6f, 0.2f, 0.7f, 1}, kWrongInk{1, 0, 0, 1};

// The basket's front among the children of "Game".
constexpr int kBehindQuestion = 3, kBeforeQuestion = 4;

} // namespace

void GameAlphabetUIController::ShowLetter(const Ref<Image>& image, std::string_view letter) const
{
    // A letter without a sprite switches the image off, and SpellWord later passes over such a
    // tile.
    image->sprite = TextureUtils::SelectSprite(texSpell, letter);
    image->SetEnabled(image->sprite != nullptr);
}

void GameAlphabetUIController::PackVoice(size_t index) const
{
    if (index < mQuestion.audioClips.size())
        VoiceFromFile(Data().GetResource(mQuestion.audioClips[index]));
}

float GameAlphabetUIController::ScaleOfTile(int index) const
{
    const float scale = std::clamp(kTilesAtFullSize / float(mQuestion.text.size()), kLeastTileScale, 1.f);
    return index == mQuestion.missingLetterIndex ? scale * kBlankFactor : scale;
}

void GameAlphabetUIController::ResetGame()
{
    // The list holds the letter images, but the tile to destroy is the parent of each. The
    // exchange empties the member first, so a letter question that follows a word has no tiles
    // left to spell.
    for (const Ref<Image>& letter : std::exchange(imageSpellOrGuess, {}))
        letter->object().Parent()->Destroy();
    for (const Ref<Object>& tile : answerTrans->Children())
        tile->Destroy();
    wrongSum = 0;
    // ShowWrong undoes both of these when it fills a slot, so both must be set back here.
    for (const Ref<Object>& slot : wrongRoot->Children()) {
        Hide(slot->Get("Image1"));
        slot->SetScale(0);
    }
    for (const char* root : kQuestionRoots)
        Hide(gameTrans->Get(root));
}

/// A play type that is unknown is shown as a word to spell.
Routine GameAlphabetUIController::NextQuestion(int id)
{
    questionId = id;
    mQuestion = At(data.questions, id);
    ResetGame();
    questionTrans = gameTrans->Get(kQuestionRoots[IsLetter() ? 0 : mQuestion.playType == PlayType::GUESS ? 2 : 1]);
    // For a letter this root is itself the fruit, which ShowAllRight has shrunk, moved and perhaps
    // turned. Scale, angles and place are therefore restored for every question.
    questionTrans->SetScale(1);
    questionTrans->SetAngles({});
    questionTrans->SetLocalPosition(IsLetter() ? kLetterPlace : kWordPlace);
    Show(questionTrans);

    if (IsLetter()) {
        BuildLetter();
        MinorEffect("Au#_card_18");
        BounceIn(questionTrans, 0.4f, 1.4f);
        co_await Seconds(0.6);
    } else {
        BuildWord();
        co_await PresentWord();
    }
    // After a right answer the basket's front still stands before the question. It goes back only
    // now, when the new question has been presented.
    basketTransFront->SetPlace(kBehindQuestion);
}

void GameAlphabetUIController::BuildLetter()
{
    mFruit = questionTrans;
    mFruit->SetScale(0);
    ShowLetter(mFruit->Get<Image>("Image"), mQuestion.text);
}

void GameAlphabetUIController::BuildWord()
{
    // In a word question only the picture is the fruit; the tiles stay where they are. The last
    // question may have left the picture shrunk, turned and far from its place, so it is put back
    // here. The zero scale is where PopUpWord starts from.
    mFruit = questionTrans->Get("Image");
    mFruit->SetScale(0);
    mFruit->SetAngles({});
    mFruit->SetLocalPosition(kPicturePlace);
    const Ref<Image> imageWord = mFruit->Get<Image>();
    // The lambda holds its own reference to the image, so it does not depend on this method still
    // running. Without a picture the image is switched off.
    const auto putUp = [imageWord](SpritePtr picture) {
        imageWord->sprite = picture;
        imageWord->SetEnabled(picture != nullptr);
    };
    LoadPackPicture<SpritePtr>(mQuestion.image.empty() ? std::nullopt : Data().GetResource(mQuestion.image),
                               {this, putUp});

    wordPhrase = questionTrans->Get<Text>("phrase");
    Hide(wordPhrase);
    wordRoot = questionTrans->Get("word");
    const Ref<GridLayout> row = wordRoot->Get<GridLayout>();
    // PresentWord switched the grid off for the last word. As many columns as letters keep the
    // word in one row, and the negative spacing makes tiles overlap: 50 for 5 letters, never more
    // than 130.
    row->SetEnabled(true);
    row->columns = int(mQuestion.text.size());
    row->spacing = {-std::min(kOverlapPerLetter * float(mQuestion.text.size()), kMostOverlap), 0};

    // Each char of the text gets one tile, with or without a sprite. An index thus means the same
    // place in the text, in imageSpellOrGuess and in missingLetterIndex.
    for (int index = 0; index < std::ssize(mQuestion.text); ++index) {
        const Ref<Object> tile = Template::Load("Card/Alphabet/Prefabs/Speel")->Copy(wordRoot);
        tile->SetScale(ScaleOfTile(index));
        // Only the background tells the blank apart at first. Its letter is shown like the others
        // until PresentWord fades it.
        if (index == mQuestion.missingLetterIndex)
            tile->Get<Image>()->sprite = gameTrans->Get<TransitionUI>("Transition")->GetSpeelWhite();
        ShowLetter(imageSpellOrGuess.emplace_back(tile->Get<Image>("Image")), mQuestion.text.substr(index, 1));
    }
    wordRoot->SetScale(0);
}

// clang-format off
Routine GameAlphabetUIController::PresentWord()
{
    // If missingLetterIndex lies outside the word this is empty, and the steps for the blank are
    // skipped.
    const Ref<Image> blank = EntryOrEmpty(imageSpellOrGuess, mQuestion.missingLetterIndex);
                                                                    co_await Seconds(0.1);
    // The tiles get their places once, then the grid is switched off. Were it still on, MakeLast
    // below could send the blank to the end of the row; as it is, only the order among the
    // children changes.
    LayOutNow(*wordRoot);  wordRoot->Get<GridLayout>()->SetEnabled(false);
    if (blank)
        blank->object().Parent()->MakeLast();
    // PopUpWord and SpellWord run beside this routine, and the fixed waits keep them apart. A word
    // of 5 letters takes 0.1 + 3.2 + 3 + 2 + 0.2 = 8.5 seconds, so a change to either routine's
    // length must be matched here.
    Start(PopUpWord());                                             co_await Seconds(3.2);
    Start(SpellWord());                                             co_await Seconds(kSecondsPerLetter * float(imageSpellOrGuess.size()));
    PackVoice(0);                                                   co_await Seconds(2);
    if (blank)
        TweenAlpha(blank, 0, 0.4f);
                                                                    co_await Seconds(0.2);
}

Routine GameAlphabetUIController::PopUpWord()
{
    MinorEffect("Au#_card_18");                                     co_await BounceIn(mFruit, 0.4, 1.4);
                                                                    co_await BounceIn(wordRoot);
    PackVoice(0);
}

Routine GameAlphabetUIController::SpellWord()
{
    for (int index = 0; index < std::ssize(imageSpellOrGuess); ++index) {
        const Ref<Image> letter = imageSpellOrGuess[index];
        // A tile without a sprite is skipped without a pause. Callers wait as if each tile took
        // its time, so spelling may end early but not late.
        if (!letter->sprite)
            continue;
        const Ref<Object> tile = letter->object().Parent();
        // The sprite's name must begin with its letter: one that begins with b leads to the clip
        // ending in B.ogg.
        const char capital = char(std::toupper(letter->sprite->name.front()));
        VoiceFromFile(Data().GetResource(fmt::format("Au_Card_Alp_Answer_Single_{}.ogg", capital)));
        // The tile returns to its own scale, not to 1: in a word of 7 letters it goes from 0.9 to
        // 1.08 and back.
        Bounce(tile, 0.2, 0.2, ScaleOfTile(index) * 1.2f, ScaleOfTile(index));
                                                                    co_await Seconds(kSecondsPerLetter);
    }
}

// The card is taken by value because the routine is suspended several times, and a reference could
// outlive the caller's string. A known or ignored card gets no tile, but the farmer and the fruit
// still move.
Routine GameAlphabetUIController::ShowAnswer(std::string card, Judge::Verdict verdict)
{
    using enum Judge::Verdict;
                                                                    co_await Seconds(0.2);
    if (verdict == Right || verdict == Wrong) {
        const Ref<Image> letter = Template::Load("Card/Alphabet/Prefabs/Answer")->Copy(answerTrans)->Get<Image>("Image");
        ShowLetter(letter, card);
        if (verdict == Wrong) {
            MinorEffect("Au#_card_20");
            // The routine is started, not awaited, and goes on after ShowAnswer has returned. The
            // count is raised at once and handed over by value, so wrong cards in quick succession
            // get slots of their own.
            Start(ShowWrong(letter, card, ++wrongSum));
        } else {
            if (Data().GetGameState() == GameState::Guide) {             co_await ShowGuide(false); }
            MinorEffect("Au#_card_19");
            Voice(ConfigAudio::clipGuideRight[RandomInt(0, ConfigAudio::clipGuideRight.size())]);
            Start(ShowRight(card));
        }
    }
    Effect("Au#_card_17"); // As a minor effect it would cut the verdict's own sound.
    Plays(ipFamer, fmt::format("daiji_nongfuchuo{}", std::clamp(int(mQuestion.playType), 1, 3)))
        .ThenAfter(0.8f, "daiji_nongfu2");                          co_await Seconds(0.8);
                                                                    co_await Wiggle(0.6);
}

Routine GameAlphabetUIController::Wiggle(double seconds)
{
    // The player is on only during the wiggle, since tweens move, scale and turn the same object
    // afterwards.
    const Ref<StatePlayer> questionAnimator = mFruit->Get<StatePlayer>();
    questionAnimator->SetEnabled(true);
    questionAnimator->PlayFromStart(IsLetter() ? "AlphaShake" : "FillWord");
                                                                    co_await Seconds(seconds);
    questionAnimator->SetEnabled(false);
}

Routine GameAlphabetUIController::ShowRight(std::string s)
{
                                                                    co_await Seconds(0.8);
    TalkIpFamerStart();                                             co_await Seconds(0.8);
    TalkIpFamerEnd();
    for (int index = 0; index < std::ssize(imageSpellOrGuess); ++index) {
        const bool isBlank = index == mQuestion.missingLetterIndex;
        // Case is ignored here. For the card p and the text apple, a word to spell lights both
        // tiles; in the other types only the blank can light up.
        if (LowerCase(mQuestion.text.substr(index, 1)) != LowerCase(s) || (!isBlank && mQuestion.playType != PlayType::SPELL))
            continue;
        const Ref<Image> letter = imageSpellOrGuess[index];
        if (isBlank)
            ShowLetter(letter, s);
        // The alpha is kept because PresentWord has faded the blank to 0. It can then fade in
        // already inked, where a full alpha would make it appear at once.
        letter->color = {kRightInk.r, kRightInk.g, kRightInk.b, letter->color.a};
        TweenAlpha(letter, 1, 0.2f);  MinorEffect("Au#_card_44");  TweenScale(letter->object(), ScaleOfTile(index), 0.2f);
    }
}

Routine GameAlphabetUIController::ShowWrong(Ref<Image> img, std::string s, int mark)
{
    // Marks count from 1 and slots from 0, so the first wrong card goes to child 0.
    const Ref<Object> letter = img->object(), tile = letter->Parent(), slot = wrongRoot->Child(mark - 1);
                                                                    co_await Seconds(1.4);
    // The tile's background fades while its letter flies on alone. Letter and slot have different
    // parents, so the flight uses world positions.
    MinorEffect("Au#_card_21");  TweenColor(tile->Get<Image>(), {1, 1, 1, 0}, 0.2f);  img->color = kWrongInk;
        TweenWorldPosition(letter, Get("targetPos2")->WorldPosition(), 0.8f);
                                                                    co_await Seconds(0.8);
    TweenWorldPosition(letter, slot->WorldPosition(), 0.8f);
        TweenScale(letter, 0.6f, 0.8f);                             co_await Seconds(0.8);
    // The slot's own image takes over where the letter lands. The flown one is destroyed a moment
    // later, so there is no gap; ResetGame may have removed its tile by then.
    ShowLetter(slot->Get<Image>("Image1"), s);  Show(slot->Get("Image1"));  slot->SetScale(1);
        IpThinkAgain(true);                                         co_await Seconds(0.1);
    if (tile)
        tile->Destroy();
}

Routine GameAlphabetUIController::Celebrate()
{
    // Home is read before any tween starts, as the question has to return there before it can
    // fall.
    const Vec3 home = questionTrans->WorldPosition();
    const Vec3 target = Get(IsLetter() ? "targetPos1" : "targetPos2")->WorldPosition();

    MinorEffect("Au#_card_22");  TweenWorldPosition(questionTrans, target, 0.4f);
        TweenScale(questionTrans, Vec3{1.2f, 1.2f, 1}, 0.4f);
        closeUp->SetWorldPosition({target.x, target.y, 8});         co_await Seconds(0.4);
    Show(closeUp);  PackVoice(1);                                   co_await Seconds(3.6);
    Hide(closeUp);  TweenWorldPosition(questionTrans, home, 0.4f);
        TweenScale(questionTrans, 1, 0.4f);                         co_await Seconds(0.4);
    // A letter question has no tiles, so nothing is spelled and this wait is zero.
    Start(SpellWord());                                             co_await Seconds(kSecondsPerLetter * float(imageSpellOrGuess.size()));
    // A word to guess gives way to its phrase, with the third clip. A letter has the third clip
    // alone, and a word to spell has neither.
    if (mQuestion.playType == PlayType::GUESS) {
        TweenScale(wordRoot, 0, 0.4f);                              co_await Seconds(0.4);
        PackVoice(2);  MinorEffect("Au#_card_44");  wordPhrase->text = mQuestion.phrase;
            wordPhrase->object().SetScale(0);  Show(wordPhrase);
            TweenScale(wordPhrase->object(), 1, 0.4f);              co_await Seconds(0.4);
    } else if (IsLetter()) {
        PackVoice(2);
    }
                                                                    co_await Seconds(3);
}

/// A right answer falls into the basket. One that has failed falls beside it, and rolls away.
Routine GameAlphabetUIController::ShowAllRight(bool right)
{
    Hide(ipThink);
    if (right) {                                                    co_await Celebrate(); }
    MinorEffect("Au#_card_43");                                     co_await Wiggle(0.7);

    // For a right answer the front is put before the question, so the fruit drops behind the rim.
    // One that has failed stays in front of the basket.
    basketTransFront->SetPlace(right ? kBeforeQuestion : kBehindQuestion);
    TweenWorldPosition(mFruit, (right ? basketTrans : Get("targetPos3"))->WorldPosition(), 0.4f);
    TweenScale(mFruit, right ? 0.2f : mQuestion.playType == PlayType::GUESS ? 0.5f : 0.8f, 0.4f);
    // A letter question builds no phrase, so this may be empty.
    if (wordPhrase)
        TweenScale(wordPhrase->object(), 0, 0.4f).OnComplete({this, [this] { Hide(wordPhrase); }});
                                                                    co_await Seconds(0.4);
    Effect(right ? "Au#_card_23" : "Au#_card_24"); // A minor effect follows in this very frame.
    if (!right) {
        MinorEffect("Au#_card_26");  TweenWorldPosition(mFruit, Get("endPos")->WorldPosition(), 1.8f);
            TweenAngles(mFruit, {0, 0, 320}, 1.8f);                 co_await Seconds(1.8);
    }
    // The question is hidden in the same step in which the harvest gains a fruit, so the one seems
    // to become the other.
    Hide(questionTrans);
    if (right)
        HeapHarvest();
}
// clang-format on

void GameAlphabetUIController::HeapHarvest()
{
    for (const Ref<Object>& fruit : basketTrans->Get("Harvest")->Children())
        if (!fruit->OwnActiveFlag())
            return Show(fruit);
}

/// The save keeps only the score. It begins where all had run away, and each fruit that was picked lifts it from there.
void GameAlphabetUIController::RefillBasket()
{
    // A level that is over has questionId -1, which counts as no past questions and leaves the
    // basket as it is.
    const auto past = data.questions | std::views::take(std::max(questionId, 0));
    int score = 0;
    for (const Question& question : past)
        score += Judge::WRONG_MAX * question.wrongScore;
    for (const Question& question : past) {
        // Take three past questions with rightScore 10 and wrongScore -1, and a saved score of 8.
        // The sum starts at -24, and each fruit adds 18: -6, then 12, which stops at two fruits.
        // Mistakes made before a right answer only lower the saved score, so the last step may
        // overshoot.
        if (score >= scoreNum)
            break;
        HeapHarvest();
        score += question.rightScore - Judge::WRONG_MAX * question.wrongScore;
    }
}

} // namespace Zelto::Card::Alphabet
