#pragma once

#include <vector>

#include "engine/ui/widget.h"

namespace engine {

// Says where the objects right below it are. Each is as large as its own box says, or as its content needs.
class LayoutGroup : public Widget {
    DESCRIBED(Widget)
public:
    void SetPadding(const Vec4& next);
    void SetGap(Vec2 next);

    virtual void Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;
    std::vector<engine::Box*> Members() const;

    Vec4 padding;                  // left, bottom, right, top
    Vec2 gap;                      // between neighbours
    Align align = Align::TopLeft;  // where all of them stand when there is room left
};

// One beside or above the other. Boxes without a size of their own fill the whole height of a row, or width
// of a column; those that `grow` share what is left of its length, or give way.
class LineLayout : public LayoutGroup {
    DESCRIBED(LayoutGroup)
public:
    Vec2 ContentSize(float maxWidth) const override;
    void Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const override;

protected:
    explicit LineLayout(bool isRow) : isRow(isRow) {}

private:
    std::vector<Vec2> Sizes(const std::vector<engine::Box*>& boxes, Vec2 room) const;

    bool isRow;
    bool stretch = true;
};

class RowLayout final : public LineLayout {
    DESCRIBED(LineLayout)
public:
    RowLayout() : LineLayout(true) {}
};

class ColumnLayout final : public LineLayout {
    DESCRIBED(LineLayout)
public:
    ColumnLayout() : LineLayout(false) {}
};

// Cells of one size, row after row.
class GridLayout final : public LayoutGroup {
    DESCRIBED(LayoutGroup)
public:
    void SetCell(Vec2 size);

    Vec2 ContentSize(float maxWidth) const override;
    void Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const override;

private:
    int ColumnsIn(float width, int count) const;
    Vec2 CellIn(float width, int across) const;
    Vec2 UsedBy(int count, int across, Vec2 size) const;

    Vec2 cell{160, 160};
    int columns = 0;       // 0: as many as fit
    bool stretch = false;  // the cells become as wide as it takes to fill the rows
};

}  // namespace engine
