/*
 * Keeps a list of the shown components that lay something out and works through it in the Layout
 * phase of every frame, from the deepest object outwards. Showing such a component also lays out
 * its object's tree at once. The layout classes only work out an arrangement in Arrange, measured
 * from an upper left corner; PlaceChildren turns it into positions and writes them.
 */
#include "engine/layout/layout.h"

#include "engine/time/frame.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

/// The shown components that lay something out.
std::vector<Ref<Component>> sLayingOut;

void LayOutOne(Object& object)
{
    // The fit comes first, because PlaceChildren reads the size that it sets.
    if (const auto fit = object.Find<FitToContent>(); fit && fit->IsEnabled())
        fit->Fit();
    if (const auto layout = object.Find<Layout>(); layout && layout->IsEnabled())
        layout->PlaceChildren();
}

int DepthOf(const Object& object)
{
    const Ref<Object> parent = object.Parent();
    return parent ? DepthOf(*parent) + 1 : 0;
}

// The innermost first, since their sizes decide the places further out.
const FrameWork kLayOut(Phase::Layout, [] {
    std::ranges::stable_sort(sLayingOut, std::greater(), [](const auto& one) { return DepthOf(one->object()); });
    for (const Ref<Component>& one : sLayingOut)
        Guarded([&] { LayOutOne(one->object()); });
});

} // namespace

COMPONENT(RowLayout);
COMPONENT(ColumnLayout);
COMPONENT(GridLayout);
COMPONENT(FitToContent);

// Children come before their parent, whose arrangement reads their sizes. Hidden branches are
// passed over.
void LayOutNow(Object& tree)
{
    for (const auto& child : tree.ChildList())
        if (child->OwnActiveFlag())
            LayOutNow(*child);
    LayOutOne(tree);
}

void Layout::OnShown()
{
    sLayingOut.push_back(this);
    // Forgetting the old places makes a layout that is shown again write them anew, even if the
    // arrangement is the same.
    mWritten.clear();
    LayOutNow(object());
}

void Layout::OnHidden()
{
    std::erase(sLayingOut, Ref<Component>(this));
}

Layout::ChildList Layout::Children() const
{
    ChildList children = object().Children();
    std::erase_if(children, [](const Ref<Object>& child) { return !child->OwnActiveFlag(); });
    return children;
}

void Layout::PlaceChildren()
{
    const ChildList children = Children();
    const Arrangement arrangement = Arrange(children);
    const Rect rect = object().LocalRect();
    // With room for 200 by 100, a block of 120 by 40 and an alignment of 0.5,0.5, the block's
    // lower left corner lies 40,30 inside the padding. Adding its height gives the upper left
    // corner at 40,70.
    const Vec2 upperLeft = rect.min + Vec2{padding.left, padding.bottom} + (Room() - arrangement.size) * alignment +
                           Vec2{0, arrangement.size.y};

    std::vector<std::pair<Ref<Object>, Vec2>> places;
    for (size_t i = 0; i < children.size(); ++i)
        places.emplace_back(children[i], upperLeft + arrangement.middles[i]);
    if (places == mWritten && rect.Size() == mWrittenSize)
        return;

    for (const auto& [child, middle] : places) {
        // The size is set first, since the child's centre, used in the next line, depends on it.
        SizeChild(*child);
        child->SetLocalPosition({middle - child->LocalRect().Center(), child->LocalPosition().z});
    }
    mWritten = std::move(places);
    mWrittenSize = rect.Size();
}

// The first pass finds the thickness of the line, which the second needs to align each child
// across it. A row of 50 by 20 and 30 by 40 with spacing 10 has its middles at 25,-10 and 75,-20
// when aligned to the upper left, and measures 90 by 40.
Layout::Arrangement LineLayout::Arrange(const ChildList& children) const
{
    const int across = 1 - mAxis;
    Arrangement line;
    for (const Ref<Object>& child : children)
        line.size[across] = std::max(line.size[across], child->Size()[across]);

    // Corners are measured downwards here while alignment.y counts upwards, so it is turned round.
    const Vec2 shareFromUpperLeft{alignment.x, 1 - alignment.y};
    for (const Ref<Object>& child : children) {
        const Vec2 size = child->Size();
        Vec2 corner = (line.size - size) * shareFromUpperLeft;
        corner[mAxis] = line.middles.empty() ? 0 : line.size[mAxis] + spacing;
        line.size[mAxis] = corner[mAxis] + size[mAxis];
        line.middles.push_back((corner + size / 2) * Vec2{1, -1});
    }
    return line;
}

Layout::Arrangement GridLayout::Arrange(const ChildList& children) const
{
    const int count = int(children.size());
    // Without children the clamp below would get an upper bound under its lower one.
    if (count == 0)
        return {};

    const Vec2 step = cellSize + spacing;
    // The last cell needs no spacing after it, so one is added to the room: 320 wide with cells of
    // 100 and spacing 10 gives 330 / 110 = 3. The small extra keeps rounding from losing a cell
    // that just fits.
    const float fitting = step.x > 0 ? (Room().x + spacing.x) / step.x + 0.001f : float(count);
    const int perRow = std::clamp(columns > 0 ? columns : int(std::min(fitting, float(count))), 1, count);

    // The rows are rounded up: 7 children at 3 per row take 3 rows.
    Arrangement grid{.size = step * Vec2{float(perRow), float((count + perRow - 1) / perRow)} - spacing};
    for (int i = 0; i < count; ++i)
        grid.middles.push_back((step * Vec2{float(i % perRow), float(i / perRow)} + cellSize / 2) * Vec2{1, -1});
    return grid;
}

void FitToContent::OnShown()
{
    sLayingOut.push_back(this);
    LayOutNow(object());
}

void FitToContent::OnHidden()
{
    std::erase(sLayingOut, Ref<Component>(this));
}

void FitToContent::Fit()
{
    const auto layout = Find<Layout>();
    const auto text = Find<Text>();
    if (!layout && !text)
        return;

    // The width first: the height depends on it.
    if (width) {
        const float wanted = layout ? layout->ContentSize().x : text->PreferredWidth();
        object().SetSize({!layout && maxTextWidth > 0 ? std::min(wanted, maxTextWidth) : wanted, object().Size().y});
    }
    // ContentSize is worked out again after the width was set, so a grid without fixed columns
    // wraps to the new width.
    if (height)
        object().SetSize({object().Size().x, layout ? layout->ContentSize().y : text->PreferredHeight()});
}

} // namespace engine
