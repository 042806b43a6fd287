/*
 * Lets a parent pick the area code that is put before the number. SetUpAreacodePicker binds the
 * buttons and leaves the page hidden with its list lowered; opening shows the page and raises the
 * list, and a choice closes it again. The result is areacodeNumber, by which the number's page
 * checks what is typed and the code request picks its prefix.
 */
#include "shell/login/login_scene.h"

#include "engine/motion/tween.h"
#include "shell/kit/click_action.h"
#include "shell/login/area_codes.h"

namespace Zelto {
namespace {

constexpr float kListHiddenY = -1888, kListShownY = -856;
constexpr float kListRiseSeconds = 0.5f, kListSinkSeconds = 0.3f;

} // namespace

void LoginScene::SetUpAreacodePicker()
{
    const Ref<Button> areacodeBtn = Get<Button>("PhonePage/PhoneInput/AreacodeBtn");
    areacodeTxt = areacodeBtn->Get<Text>("Text");
    areacodePage = Get("PhonePage/AreacodePage");
    areacodeUITrans = areacodePage->Get("areacodeUI");
    const Ref<Button> closeAreacodeBtn = areacodeUITrans->Get<Button>("closeBtn");
    const Ref<Button> closeareacodePageBtn = areacodePage->Get<Button>();

    ClickAction::Bind(areacodeBtn, {this, &LoginScene::OnClickAreacode});
    ClickAction::Bind(closeAreacodeBtn, {this, &LoginScene::OnClickCloseAreacode});
    ClickAction::Bind(closeareacodePageBtn, {this, &LoginScene::OnClickCloseAreacode});
    // The button's number is the index into kAreaCodes, so Button0 must stand for the table's
    // first entry.
    for (int index = 0; index < int(kAreaCodes.size()); ++index)
        ClickAction::Bind(areacodeUITrans->Get<Button>(fmt::format("Button{}", index)),
                          {this, [this, index] { OnClickAreacodeData(index); }});

    // Only mainland numbers are offered: the login request carries no prefix.
    areacodeBtn->clickable = false;
    areacodePage->SetActive(false);
    areacodeUITrans->SetLocalPosition({0, kListHiddenY, 0});
}

void LoginScene::OnClickAreacode()
{
    areacodePage->SetActive(true);
    TweenLocalY(areacodeUITrans, kListShownY, kListRiseSeconds);
}

void LoginScene::OnClickCloseAreacode()
{
    TweenLocalY(areacodeUITrans, kListHiddenY, kListSinkSeconds);
    // The list is a child of the page, so hiding the page before the 0.3 seconds are over would
    // cut the movement short.
    WaitMoment(kListSinkSeconds, [this] { areacodePage->SetActive(false); });
}

void LoginScene::OnClickAreacodeData(int index)
{
    areacodeTxt->text = At(kAreaCodes, index).shown;
    OnClickCloseAreacode();
    areacodeNumber = index;
}

} // namespace Zelto
