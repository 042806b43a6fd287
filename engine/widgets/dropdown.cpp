/*
 * Lets the player choose one of several texts. A click copies the list template under the
 * outermost canvas, fills it with a row for each option and fits its panel beside the dropdown. A
 * click on a row closes the list and goes through SetIndex, as do Enter and SetOptions, so the
 * label and onChanged follow the same path.
 */
#include "engine/widgets/dropdown.h"

#include "engine/layout/layout.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scroll_view.h"

namespace engine {
namespace {

constexpr float kGapToList = 12;
constexpr float kGapToScreenEdge = 40;

} // namespace

COMPONENT(Dropdown);

void Dropdown::SetOptions(std::vector<std::string> texts)
{
    // The rows of an open list hold indices into the old options.
    Close();
    options = std::move(texts);
    SetIndex(mIndex);
}

void Dropdown::SetIndex(int index)
{
    // With no options the upper bound is -1, and the outer max makes the index 0. The label is
    // renewed even for an unchanged index, since SetOptions may have put another text there.
    const int old = std::exchange(mIndex, std::max(0, std::min(index, int(options.size()) - 1)));
    ShowChoice();
    if (mIndex != old)
        onChanged.SendGuarded(mIndex);
}

std::string Dropdown::ChosenText() const
{
    return mIndex < std::ssize(options) ? options[mIndex] : "";
}

void Dropdown::Enter(std::string_view value)
{
    const auto option = std::ranges::find(options, value);
    if (option == options.end())
        Fail("{} has no option \"{}\"", object().Path(), value);
    SetIndex(int(option - options.begin()));
}

void Dropdown::ShowChoice()
{
    Get<Text>("Label")->text = ChosenText();
}

void Dropdown::OnHidden()
{
    Pressable::OnHidden();
    Close();
}

void Dropdown::Open()
{
    // Under the outermost canvas, where no mask around the dropdown cuts it off.
    mOpenList = list->Copy(object().AllInAncestors<Canvas>().back()->object());
    mOpenList->Get<ClickHandler>()->onClick.Add({this, &Dropdown::Close});

    const auto panel = mOpenList->Get<ScrollView>("Panel");
    for (int index = 0; index < std::ssize(options); ++index) {
        const Ref<Object> row = item->Copy(panel->content);
        row->name = fmt::format("Item {}", index);
        row->Get<Text>("Text")->text = options[index];
        row->Get("Checkmark")->SetActive(index == mIndex);
        row->Get<Button>()->onClick.Add({this, [this, index] {
                                             Close();
                                             SetIndex(index);
                                         }});
    }

    // The content's height is right only after the layout; the frame is what the panel has beyond
    // its viewport.
    LayOutNow(*panel->content);
    const float frame = panel->object().Size().y - panel->content->Parent()->Size().y;
    PlacePanel(panel->object(), panel->content->Size().y + frame);
    // The first option gives 1 and the last 0: index 1 of 5 gives 0.75. A single option would
    // divide by zero.
    panel->SetNormalisedY(options.size() > 1 ? 1 - float(mIndex) / float(options.size() - 1) : 1);
}

/// The panel's laid-out height is the most it gets. It is as much enlarged as the dropdown.
void Dropdown::PlacePanel(Object& panel, float wantedHeight) const
{
    const Affine toList = mOpenList->ToWorld().Inverse() * object().ToWorld();
    const Rect own{toList * object().LocalRect().min, toList * object().LocalRect().max};
    const Rect screen = mOpenList->LocalRect();
    const float roomBelow = own.min.y - screen.min.y, roomAbove = screen.max.y - own.max.y;

    const float scale = Length(toList.up);
    // Compared in the list's units, hence the scale, which SetSize takes out again. With 300
    // below, 500 above and gaps of 52, a height of 200 goes below, while 400 exceeds 248 and goes
    // above.
    const float height = std::min(std::min(wantedHeight, panel.Size().y) * scale,
                                  std::max(roomBelow, roomAbove) - kGapToList - kGapToScreenEdge);
    const bool fitsBelow = height <= roomBelow - kGapToList - kGapToScreenEdge;
    // The pivot lies on the edge that faces the dropdown, so the position below sets that edge
    // whatever the height.
    panel.SetPivot({0.5f, fitsBelow ? 1.f : 0.f});
    panel.SetScale(scale);
    panel.SetSize(Vec2{own.Size().x, height} / scale);
    panel.SetLocalPosition({own.Center().x, fitsBelow ? own.min.y - kGapToList : own.max.y + kGapToList});
}

void Dropdown::Close()
{
    if (mOpenList)
        mOpenList->Destroy();
}

} // namespace engine
