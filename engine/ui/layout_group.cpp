/*
 * Works out sizes for the children of an object and places them in rows, columns or grids.
 * ContentSize measures how much room is needed and Arrange hands out the rectangles; both go
 * through the same helpers (Sizes for lines; ColumnsIn, CellIn and UsedBy for grids), so a change
 * there affects measuring and placing alike. An infinite length stands for room that is not
 * limited yet and switches off stretching and growing along it. Setters don't arrange anything
 * themselves but ask the Canvas for a layout. Since y grows upward, columns and grids are filled
 * from the top edge down.
 */
#include "engine/ui/layout_group.h"

#include "engine/ui/canvas.h"

namespace engine {

DESCRIBE(LayoutGroup, padding, gap, align)
DESCRIBE(LineLayout, stretch)
DESCRIBE(RowLayout)
DESCRIBE(ColumnLayout)
DESCRIBE(GridLayout, cell, columns, stretch)

namespace {

Rect WithoutPadding(const Rect& area, const Vec4& padding) {
    return {area.x + padding.x, area.y + padding.y, area.width - padding.x - padding.z,
            area.height - padding.y - padding.w};
}

// The lower left corner of something of this size that stands in an area.
Vec2 CornerIn(const Rect& area, Vec2 size, Align align) {
    // PlaceOf scales the room left over on each axis. For something larger than the area this room
    // is negative, so the corner can lie outside the area.
    return area.Corner() + PlaceOf(align) * (area.Size() - size);
}

}  // namespace

void LayoutGroup::OnEnable() {
    Widget::OnEnable();
    Canvas::LayoutSoon();
}
void LayoutGroup::OnDisable() { Canvas::LayoutSoon(); }

void LayoutGroup::SetPadding(const Vec4& next) {
    padding = next;
    Canvas::LayoutSoon();
}
void LayoutGroup::SetGap(Vec2 next) {
    gap = next;
    Canvas::LayoutSoon();
}

// Looks at direct children only and keeps their order, which becomes the order in the layout.
// Inactive children, those without a box and those whose box is not in the layout take no room and
// no gap.
std::vector<Box*> LayoutGroup::Members() const {
    std::vector<engine::Box*> boxes;
    for (const SceneObject* child : Object().Children())
        if (const auto box = child->Get<engine::Box>(); box && child->IsActive() && box->IsInLayout())
            boxes.push_back(box.Get());
    return boxes;
}

// ---- Rows and columns

std::vector<Vec2> LineLayout::Sizes(const std::vector<engine::Box*>& boxes, Vec2 room) const {
    constexpr int kWidth = 0, kHeight = 1;
    std::vector<Vec2> sizes;
    float spare = isRow ? room.x : room.y;  // the length that is left; below 0 there is too little room
    float shares = 0;                       // the sum of what all boxes say under `grow`
    const float between = isRow ? gap.x : gap.y;
    for (const engine::Box* box : boxes) {
        // The test for infinity keeps an unlimited width from becoming the width of a box while
        // measuring.
        const bool fillsWidth = !isRow && stretch && box->HasContentSize(kWidth) && room.x < kInfinity;
        const float width = fillsWidth ? room.x : box->WantedWidth();
        // The height in a row stays 0 here because it depends on the final width, which the second
        // loop settles.
        sizes.push_back({width, isRow ? 0 : box->WantedHeight(width)});
        spare -= isRow ? width : sizes.back().y;
        shares += box->Grow();
    }
    // The sizes are unsigned, so without the lower limit of 1 an empty list would wrap around to a
    // huge number of gaps.
    spare -= between * static_cast<float>(std::max<std::size_t>(boxes.size(), 1) - 1);
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        // Shares the spare length in proportion to Grow. In a row 300 wide with a gap of 10, boxes
        // of 100 and 50 leave 140; with Grow 1 and 3 they gain 35 and 105 and end at 135 and 155.
        // In a row 100 wide, `spare` is -60, and they shrink to 85 and 5. Boxes with a Grow of 0
        // keep their length, and no length falls below 0.
        if (shares > 0 && spare < kInfinity) {  // with too little room, `spare` is negative and boxes shrink
            float& length = isRow ? sizes[i].x : sizes[i].y;
            length = std::max(length + spare * boxes[i]->Grow() / shares, 0.0f);
        }
        if (!isRow) continue;
        // In a row, the heights follow last: a text needs more lines in a narrower box.
        const bool fillsHeight = stretch && boxes[i]->HasContentSize(kHeight) && room.y < kInfinity;
        sizes[i].y = fillsHeight ? room.y : boxes[i]->WantedHeight(sizes[i].x);
    }
    return sizes;
}

Vec2 LineLayout::ContentSize(float maxWidth) const {
    const auto boxes = Members();
    Vec2 needed;
    // The width is passed on so that heights follow from the real width, but the height is
    // unlimited. So boxes in a column don't grow here, and those in a row report their own height
    // instead of a stretched one.
    for (const Vec2 size : Sizes(boxes, {maxWidth - padding.x - padding.z, kInfinity})) {
        needed.x = isRow ? needed.x + size.x : std::max(needed.x, size.x);
        needed.y = isRow ? std::max(needed.y, size.y) : needed.y + size.y;
    }
    const float gapCount = static_cast<float>(std::max<std::size_t>(boxes.size(), 1) - 1);
    if (isRow)
        needed.x += gapCount * gap.x;
    else
        needed.y += gapCount * gap.y;
    return needed + Vec2{padding.x + padding.z, padding.y + padding.w};
}

void LineLayout::Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const {
    const Rect room = WithoutPadding(area, padding);
    const std::vector<Vec2> sizes = Sizes(boxes, room.Size());
    float length = 0;
    for (const Vec2 size : sizes) length += isRow ? size.x + gap.x : size.y + gap.y;
    // The loop adds a gap after every box, so the last one is taken off again. Without boxes the
    // length is wrong by this gap, but then nothing is placed.
    length -= isRow ? gap.x : gap.y;

    // A row uses only the x of `start`, and a column only the y.
    const Vec2 start = CornerIn(room, {length, length}, align);
    // A row advances from its left end, a column from its upper end downward. Boxes 30 and 20 high
    // with a gap of 10 have a length of 60; with `start.y` at 0 they stand at y 30 and y 0.
    float x = start.x, top = start.y + length;
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        // Each box is aligned by itself across the line; its position along the line comes from
        // `x` or `top`.
        const Vec2 corner = CornerIn(room, sizes[i], align);
        if (isRow) {
            boxes[i]->Take({x, corner.y, sizes[i].x, sizes[i].y});
            x += sizes[i].x + gap.x;
        } else {
            boxes[i]->Take({corner.x, top - sizes[i].y, sizes[i].x, sizes[i].y});
            top -= sizes[i].y + gap.y;
        }
    }
}

// ---- Grids

void GridLayout::SetCell(Vec2 size) {
    cell = size;
    Canvas::LayoutSoon();
}

int GridLayout::ColumnsIn(float width, int count) const {
    if (columns > 0) return columns;
    // With unlimited width, all children go into one row. The result is at least 1, since it is a
    // divisor later.
    if (width == kInfinity) return std::max(count, 1);
    constexpr float kRoundingError = 0.01f;
    // A row has one gap fewer than cells, so one gap is added to the width. Cells of 160 with a
    // gap of 10 fit three times into 500, as 510 / 170 is 3, and the small extra keeps such an
    // exact fit from being lost to rounding.
    return std::max(1, ToInt((width + gap.x + kRoundingError) / (cell.x + gap.x)));
}

Vec2 GridLayout::CellIn(float width, int columnCount) const {
    if (!stretch || width == kInfinity) return cell;
    // Solves the width for the cell: 500 with 2 columns and a gap of 10 gives 510 / 2 - 10 = 245.
    // The height is never stretched.
    return {(width + gap.x) / static_cast<float>(columnCount) - gap.x, cell.y};
}

Vec2 GridLayout::UsedBy(int count, int columnCount, Vec2 cellSize) const {
    const auto length = [](int cells, float size, float between) {
        return cells > 0 ? static_cast<float>(cells) * (size + between) - between : 0;
    };
    // Rounds up, so that a row that is partly filled counts: 7 children in 3 columns need 3 rows.
    const int rowCount = (count + columnCount - 1) / columnCount;
    return {length(std::min(count, columnCount), cellSize.x, gap.x), length(rowCount, cellSize.y, gap.y)};
}

Vec2 GridLayout::ContentSize(float maxWidth) const {
    const int count = static_cast<int>(Members().size());
    const Vec2 around{padding.x + padding.z, padding.y + padding.w};
    const int columnCount = ColumnsIn(maxWidth - around.x, count);
    return UsedBy(count, columnCount, CellIn(maxWidth - around.x, columnCount)) + around;
}

void GridLayout::Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const {
    const Rect room = WithoutPadding(area, padding);
    const int count = static_cast<int>(boxes.size());
    const int columnCount = ColumnsIn(room.width, count);
    const Vec2 cellSize = CellIn(room.width, columnCount), used = UsedBy(count, columnCount, cellSize);
    // The grid is aligned as one block, so a last row that is not full still begins at the left
    // column.
    const Vec2 corner = CornerIn(room, used, align);
    for (int i = 0; i < count; ++i) {
        const Vec2 columnAndRow{static_cast<float>(i % columnCount), static_cast<float>(i / columnCount)};
        const Vec2 place = columnAndRow * (cellSize + gap);  // from the upper left, with y growing downward
        // Turns the downward offset into a lower edge. With two rows of 160 and a gap of 10,
        // `used.y` is 330, so the rows stand 170 and 0 above the corner.
        boxes[static_cast<std::size_t>(i)]->Take(
            {corner.x + place.x, corner.y + used.y - place.y - cellSize.y, cellSize.x, cellSize.y});
    }
}

}  // namespace engine
