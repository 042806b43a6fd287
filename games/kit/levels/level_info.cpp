/*
 * Fills a level's panel, brings it in, and starts the level or closes the panel on command.
 * SetInfo and SetAlphabetInfo both end in Fill, which remembers the button that Close shows again.
 * Once play has begun, a second play and the close command do nothing; the routine closes the
 * panel itself after onPlay.
 */
#include "games/kit/levels/level_info.h"

#include "engine/scene/scene.h"
#include "games/kit/story/story_words.h"

namespace GameNumberSpace {
namespace {

constexpr int kAddition = 1;
constexpr Color kReviewInk{0.0274f, 0.4941f, 0.6862f, 1};

constexpr float kZoomScale = 9, kZoomSeconds = 0.4f, kPanelAsideX = 350;
constexpr float kSecondsToPlay = 0.5f, kTreeStaySeconds = 3;
constexpr const char* kFadingChildren[] = {"Bg",    "Image_star1", "Image_star2", "Image_star3", "star1",
                                           "star2", "star3",       "Text",        "Best"};

void FadeIn(const Ref<Graphic>& graphic, float seconds)
{
    graphic->SetAlpha(0);
    TweenAlpha(graphic, 1, seconds);
}

} // namespace

COMPONENT(LevelInfo);

void LevelInfo::SetInfo(int gameType, int levelId, std::string str, int star, int bestScore, Ref<Object> btn)
{
    plusUI->SetActive(gameType == kAddition);
    multiplicationUI->SetActive(gameType != kAddition);
    Fill(levelId, std::move(str), star, bestScore, btn);
}

void LevelInfo::SetAlphabetInfo(int levelId, std::string str, int star, int bestScore, Ref<Object> btn, float y,
                                bool isReview)
{
    // Play waits this long between onPlay and closing the panel.
    mSecondsToStay = kTreeStaySeconds;
    if (isReview) {
        playImage->sprite = playSprite;
        infoText->color = kReviewInk;
    }
    object().SetParent(btn->Ancestor(4));
    // Stretches the object over its new parent, so this comes after SetParent; the panel's height
    // is set last because both steps can move it.
    object().SetAnchors({0, 0}, {1, 1});
    object().SetOffsets({}, {});
    infoPanel->SetWorldPosition({infoPanel->WorldPosition().x, y, infoPanel->WorldPosition().z});
    btn->SetActive(false);
    Fill(levelId, std::move(str), star, bestScore, btn);
}

void LevelInfo::Fill(int levelId, std::string str, int star, int bestScore, Ref<Object> btn)
{
    levelNumberText->text = std::to_string(levelId);
    infoText->text = std::move(str);
    bestText->text = std::to_string(bestScore);
    bingBtn = btn;
    // A count out of range leaves the stars as they were. With 2 of 3, the first two show.
    if (star >= 0 && star <= std::ssize(stars))
        for (int i = 0; i < std::ssize(stars); ++i)
            stars[i]->SetActive(i < star);

    Zelto::StageWords::BounceIn(infoPanel, 0.3f);
    FadeIn(infoPanel->Get<Image>(), 0.5f);
    FadeIn(playImage, 0.25f);
}

bool LevelInfo::Perform(std::string_view operation)
{
    // The result tells whether the name is known, not whether anything happened: "Close" gives
    // true even while play is starting.
    if (operation == "PlayGame")
        PlayGame();
    else if (operation != "Close")
        return false;
    else if (!mIsStarting)
        Close();
    return true;
}

void LevelInfo::PlayGame()
{
    // The flag is never set back here, so one panel starts its level once.
    if (!std::exchange(mIsStarting, true))
        Start(Play());
}

Routine LevelInfo::Play()
{
    PlayAnim();
    // Longer than the 0.4 s zoom, so the level starts when the animation is through.
    co_await Seconds(kSecondsToPlay);
    // The game may hide the menu, and this routine with it.
    const Action start = onPlay;
    start();
    if (mSecondsToStay > 0)
        co_await Seconds(mSecondsToStay);
    Close();
}

void LevelInfo::PlayAnim()
{
    Zelto::AudioManager::GetInstance()->PlayMinorEffectAudio("Au#_card_01");
    // The veil stays, or the menu would flash up, and so does a copy of the card until the zoom covers it.
    const Ref<Object> card = infoPanel->Parent(), old = card->Copy(card->Parent());
    old->MakeFirst();
    // At an even pace the zoom from 0 to 9 passes scale 1 after 0.4 / 9, about 0.044 s; from then
    // on the card is at least as large as its copy.
    Scene::DestroyAfter(old, kZoomSeconds / kZoomScale);
    card->SetScale(0);
    TweenScale(card, kZoomScale, kZoomSeconds);
    // A capital R anywhere in the object's name sends the panel to -350, otherwise to 350, so
    // renaming the object can change the side.
    const bool isRight = object().name.find('R') != std::string::npos;
    TweenLocalPosition(infoPanel, {isRight ? -kPanelAsideX : kPanelAsideX, 0, 0}, kZoomSeconds);
    for (const char* child : kFadingChildren)
        TweenAlpha(infoPanel->Get<Graphic>(child), 0, kZoomSeconds);
    TweenAlpha(playImage, 0, kZoomSeconds);
    FadeIn(maskAlpha, kZoomSeconds);
}

void LevelInfo::Close()
{
    if (bingBtn)
        bingBtn->SetActive(true);
    object().Destroy();
}

} // namespace GameNumberSpace
