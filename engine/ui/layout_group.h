#pragma once

#include <vector>

#include "engine/ui/widget.h"

namespace engine {

// The base of layouts, which place the children of their object. Each child is as large as its own box
// says, or as its content needs.
class LayoutGroup : public Widget {
    DESCRIBED(Widget)
public:
    void SetPadding(const Vec4& next);  // left, bottom, right, top
    void SetGap(Vec2 next);             // x is between columns, and y between rows

    virtual void Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const = 0;  // places the boxes

protected:
    void OnEnable() override;
    void OnDisable() override;
    std::vector<engine::Box*> Members() const;  // the boxes of the children that take part in the layout

    Vec4 padding;                  // the free space at the edges: left, bottom, right, top
    Vec2 gap;                      // the free space between neighbours
    Align align = Align::TopLeft;  // where the children stand if they don't fill the area
};

// A row or a column. Unless `stretch` is off, children without a height of their own are as high as the row,
// and those without a width of their own are as wide as the column. Along the row or column, the children
// that `grow` share the room that is left; if there is too little room, they become smaller.
class LineLayout : public LayoutGroup {
    DESCRIBED(LayoutGroup)
public:
    Vec2 ContentSize(float maxWidth) const override;
    void Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const override;

protected:
    explicit LineLayout(bool isRow) : isRow(isRow) {}

private:
    // The sizes of the boxes, with their margins. `room` is what the padding leaves of the area. A length of
    // `room` is infinite while the layout only measures how much its content needs.
    std::vector<Vec2> Sizes(const std::vector<engine::Box*>& boxes, Vec2 room) const;

    bool isRow;
    bool stretch = true;  // see the comment of this class
};

class RowLayout final : public LineLayout {
    DESCRIBED(LineLayout)
public:
    RowLayout() : LineLayout(/*isRow=*/true) {}
};

class ColumnLayout final : public LineLayout {
    DESCRIBED(LineLayout)
public:
    ColumnLayout() : LineLayout(/*isRow=*/false) {}
};

// Places the children into cells of one size, row after row.
class GridLayout final : public LayoutGroup {
    DESCRIBED(LayoutGroup)
public:
    void SetCell(Vec2 size);

    Vec2 ContentSize(float maxWidth) const override;
    void Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const override;

private:
    int ColumnsIn(float width, int count) const;                   // how many columns `count` children get
    Vec2 CellIn(float width, int columnCount) const;               // the size of a cell, after `stretch`
    Vec2 UsedBy(int count, int columnCount, Vec2 cellSize) const;  // the size of the whole grid

    Vec2 cell{160, 160};
    int columns = 0;       // 0 for as many as fit
    bool stretch = false;  // widens the cells until they fill the row
};

}  // namespace engine
