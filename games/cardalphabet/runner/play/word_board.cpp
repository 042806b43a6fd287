#include "games/cardalphabet/runner/play/word_board.h"

#include "engine/base/names.h"

namespace Zelto::CardAlphabet {
namespace {

constexpr float kLetterNameSeconds = 0.836f, kLetterSoundSeconds = 2.116f;
constexpr float kLetterPuppetScale = 0.4f, kLetterPuppetSwollen = 0.48f;
constexpr float kWordSwollen = 1.2f;
constexpr float kWrongLetterGrowsFor = 2.088f / 4;

/// "word_7" speaks of the first letter.
constexpr int kFirstPlaceVoice = 7;

} // namespace

COMPONENT(WordBoard);

void WordBoard::OnBuilt()
{
    const Ref<Object> board = Get("bord/bg");
    mText = WordText(board->Get<Text>("word"));
    mLetterPuppet = board->Get<Puppet>("word/skele");
    mPicture = board->Get<Image>("wordImg");
    mBadge = board->Get("sucess");
    mBurst = Get<Puppet>("skeleQz");
    mSoundButtons = {board->Get<Button>("soundBtn"), board->Get<Button>("soundWordBtn")};
}

void WordBoard::OnCreated()
{
    mWordPuppet = Make(Data().wordAni, mPicture->object().Parent(), "skeleWord")->Get<Puppet>();
    mWordPuppet->object().SetPlace(1);
}

void WordBoard::OnReplay(const Action& replay)
{
    for (const Ref<Button>& button : mSoundButtons)
        button->onClick.Add(replay);
}

void WordBoard::SetReplayable(bool isReplayable)
{
    for (const Ref<Button>& button : mSoundButtons)
        button->clickable = isReplayable;
}

void WordBoard::Write(const Word& word)
{
    mWord = word;
    SetActive(true);
    object().SetScale(0);
    Hide(mBadge, mBurst);
    SetReplayable(false);
    mText.Write(word.text);
    mText.Set(word.missingLetterIndex, Ink::Unseen);
    PlaceLetterPuppet();
    Show(mLetterPuppet);
    Plays(mLetterPuppet, Idle(Letter()), Looping);
    Depict(word, mWordPuppet, mPicture);
}

void WordBoard::PlaceLetterPuppet()
{
    const bool isInside = Data().mCurrentLevelId == Common::kLevelOfX;
    const Vec2 anchor{isInside ? 1.f : 0.f, 0.5f};
    const Vec2 place = isInside ? Vec2{Data().questionNum == Common::kWordsInLevel - 1 ? -111.f : -66.f, -162}
                                : Vec2{38, MathUtils::HasDropChar(mWord.text) ? -114.f : -148.f};
    mLetterPuppet->object().SetAnchors(anchor, anchor);
    mLetterPuppet->object().SetAnchoredPosition(place);
    mText.FitAround(mWord.missingLetterIndex, place);
}

TaskHandle WordBoard::Present()
{
    mPresentation.Stop();
    return mPresentation = Start(SayAll());
}

// clang-format off
Routine WordBoard::SayAll()
{
    const std::string name = LowerCase(mWord.text);
    const int place = mWord.missingLetterIndex;
    const float secondsPerLetter = mWord.audioSpellTime / float(name.size());
    const auto swellPuppet = [this](float seconds, int times) {
        Swell(mLetterPuppet, kLetterPuppetSwollen, kLetterPuppetScale, seconds, times);
    };

    if (Data().HasWordPuppets() && mWordPuppet->Has(name))
        Plays(mWordPuppet, name, Looping);
    SwellLetters(place, 1, kLetterNameSeconds);  swellPuppet(kLetterNameSeconds, 1);
        Plays(mLetterPuppet, Speak(Letter()), Looping);  Voice(NameOf(Letter()));   co_await Seconds(kLetterNameSeconds);
                                                                                    co_await SayWord();
    SwellLetters(place, 1, kLetterSoundSeconds / 2, kEndless);
        swellPuppet(kLetterSoundSeconds, 2);                                        co_await Voice(SoundOf(Letter()));
    StopSwelling();                                                                 co_await SayWord();
    SwellLetters(0, int(name.size()), secondsPerLetter);  swellPuppet(secondsPerLetter, 1);
        Voice(mWord.audioSpellName);                                                co_await Seconds(mWord.audioSpellTime);
    StopSwelling();                                                                 co_await SayWord();

    if (Data().HasWordPuppets())
        Plays(mWordPuppet, name + "_idle", Looping);
    Plays(mLetterPuppet, Idle(Letter()), Looping);                                  co_await Voice(kYourTurn);

    if (mLetterPuppet->IsActive())
        mText.Set(place, Ink::Grey);
    mLetterPuppet->Clear();
    Hide(mLetterPuppet);
    SetReplayable(true);
}
// clang-format on

Seconds WordBoard::SayWord()
{
    Swell(mText.object(), kWordSwollen, 1, mWord.audioTime);
    Voice(mWord.audioName);
    return Seconds(mWord.audioTime);
}

/// One after the other.
void WordBoard::SwellLetters(int first, int count, float secondsEach, int times)
{
    const Sequence swelling;
    for (int place = first; place < first + count; ++place)
        swelling.Append(ResizeLetter(place, WordText::kRestSize, WordText::kSwollenSize, secondsEach / 2))
            .Append(ResizeLetter(place, WordText::kSwollenSize, WordText::kRestSize, secondsEach / 2));
    StopSwelling();
    mSwelling = swelling.SetLoops(times);
}

Tween WordBoard::ResizeLetter(int place, float from, float to, float seconds)
{
    const auto resize = [=, this](float size) {
        if (place != mWord.missingLetterIndex || !mLetterPuppet->IsActive()) // That stands in its place.
            mText.Resize(place, size);
    };
    return TweenValue(from, to, seconds, {this, resize}).SetEase(Ease::Linear);
}

void WordBoard::StopSwelling()
{
    mSwelling.Kill();
    mText.Rest();
}

void WordBoard::Mark(const LaidWord& laid)
{
    const std::vector<bool> matches = mWord.MatchAnswer(laid.text);
    const Ink mistake = laid.verdict == LaidWord::Verdict::Unclear ? Ink::Grey : Ink::Wrong;
    for (int place = 0; place < std::ssize(matches); ++place)
        mText.Set(place, place >= std::ssize(laid.text) ? Ink::Grey : matches[place] ? Ink::Right : mistake);
}

void WordBoard::PointOut(int place)
{
    mText.Set(place, Ink::Wrong);
    mPointing = Start(SayLetterAt(place));
}

/// It grows while its place is named, and shrinks as it is said itself.
Routine WordBoard::SayLetterAt(int place)
{
    const float rest = WordText::kRestSize, swollen = WordText::kSwollenSize;
    mSwelling = ResizeLetter(place, rest, swollen, kWrongLetterGrowsFor);
    co_await Voice(fmt::format("word_{}", kFirstPlaceVoice + place));
    mSwelling.Kill();
    mSwelling = ResizeLetter(place, swollen, rest, kWrongLetterGrowsFor);
    co_await Voice(NameOf(mWord.text[place]));
}

Tween WordBoard::Celebrate()
{
    const std::string happy = LowerCase(mWord.text) + "_happy";
    if (Data().HasWordPuppets() && mWordPuppet->Has(happy))
        Plays(mWordPuppet, happy);
    Show(mBurst, mBadge);
    Plays(mBurst, "animation");
    After(mBurst->Length("animation"), [this] { Hide(mBurst); });
    mBadge->SetScale(0);
    return Sequence().Append(TweenScale(mBadge, 1, 0.3f)).Append(TweenScale(mBadge, 0.9f, 1.1f));
}

void WordBoard::StopTalking()
{
    mPresentation.Stop();
    mPointing.Stop();
    StopSwelling();
}

} // namespace Zelto::CardAlphabet
