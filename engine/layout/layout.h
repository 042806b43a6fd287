#pragma once

#include "engine/scene/component.h"

namespace engine {

/// Room kept free inside a rectangle. In a scene file: left, bottom, right, top.
struct Padding
{
    float left = 0, bottom = 0, right = 0, top = 0;
    FIELDS(left, bottom, right, top)

    Vec2 Total() const { return {left + right, bottom + top}; }
};

/// Places its object's children by their sizes, whatever their scale; hidden ones take no room. It writes their
/// positions only when the arrangement changes, so a child can be tweened in between. Switched off, it leaves them.
class Layout : public Component
{
public:
    Padding padding;
    /// Where the children gather in spare room: 0,1 is the upper left, 0.5,0.5 the middle.
    Vec2 alignment{0, 1};
    FIELDS(padding, alignment)

    /// The size that holds all children, with the padding.
    Vec2 ContentSize() const { return Arrange(Children()).size + padding.Total(); }
    void PlaceChildren();

protected:
    /// Each child's place, from the upper left corner of a block of that size; so y is never above 0.
    struct Arrangement
    {
        std::vector<Vec2> middles;
        Vec2 size;
    };
    using ChildList = std::vector<Ref<Object>>;

    virtual Arrangement Arrange(const ChildList& children) const = 0;
    virtual void SizeChild(Object&) const {}
    Vec2 Room() const { return object().Size() - padding.Total(); }

private:
    void OnShown() override;
    void OnHidden() override;
    ChildList Children() const;

    std::vector<std::pair<Ref<Object>, Vec2>> mWritten;
    Vec2 mWrittenSize;
};

/// Children of any size, one after the other.
class LineLayout : public Layout
{
public:
    float spacing = 0;
    FIELDS_AFTER(Layout, spacing)

protected:
    explicit LineLayout(int axis) : mAxis(axis) {}

private:
    Arrangement Arrange(const ChildList& children) const override;
    int mAxis;
};

/// From left to right.
class RowLayout final : public LineLayout
{
public:
    RowLayout() : LineLayout(0) {}
};

/// From the top down.
class ColumnLayout final : public LineLayout
{
public:
    ColumnLayout() : LineLayout(1) {}
};

/// Gives every child the size of a cell, and fills row after row from the top.
class GridLayout final : public Layout
{
public:
    Vec2 cellSize{100, 100}, spacing;
    /// 0 means as many as fit.
    int columns = 0;
    FIELDS_AFTER(Layout, cellSize, spacing, columns)

private:
    Arrangement Arrange(const ChildList& children) const override;
    void SizeChild(Object& child) const override { child.SetSize(cellSize); }
};

/// Sizes its object to what its Layout holds, or else to its Text.
class FitToContent final : public Component
{
public:
    bool width = false, height = false;
    /// A text is never made wider than this, if it is set, and breaks its lines instead.
    float maxTextWidth = 0;
    FIELDS(width, height, maxTextWidth)

    void Fit();

private:
    void OnShown() override;
    void OnHidden() override;
};

/// Layout runs when its object is shown, and in every frame before drawing. This is for a step that cannot wait.
void LayOutNow(Object& tree);

} // namespace engine
