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

// The lower left corner of something that stands in an area.
Vec2 CornerIn(const Rect& area, Vec2 size, Align align) {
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

std::vector<Box*> LayoutGroup::Members() const {
    std::vector<engine::Box*> boxes;
    for (const SceneObject* child : Object().Children())
        if (const auto box = child->Get<engine::Box>(); box && child->IsActive() && box->IsInLayout())
            boxes.push_back(box.Get());
    return boxes;
}

// ---- Rows and columns

// With their margins, in a room without padding.
std::vector<Vec2> LineLayout::Sizes(const std::vector<engine::Box*>& boxes, Vec2 room) const {
    std::vector<Vec2> sizes;
    float left = isRow ? room.x : room.y, shares = 0;
    const float between = isRow ? gap.x : gap.y;
    for (const engine::Box* box : boxes) {
        const bool fills = !isRow && stretch && box->HasContentSize(0) && room.x < kInfinity;
        const float width = fills ? room.x : box->WantedWidth();
        sizes.push_back({width, isRow ? 0 : box->WantedHeight(width)});
        left -= isRow ? width : sizes.back().y;
        shares += box->Grow();
    }
    left -= between * static_cast<float>(std::max<std::size_t>(boxes.size(), 1) - 1);
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        if (shares > 0 && left < kInfinity) {
            float& length = isRow ? sizes[i].x : sizes[i].y;
            length = std::max(length + left * boxes[i]->Grow() / shares, 0.0f);
        }
        if (isRow)
            sizes[i].y = stretch && boxes[i]->HasContentSize(1) && room.y < kInfinity
                             ? room.y
                             : boxes[i]->WantedHeight(sizes[i].x);
    }
    return sizes;
}

Vec2 LineLayout::ContentSize(float maxWidth) const {
    const auto boxes = Members();
    Vec2 needed;
    for (const Vec2 size : Sizes(boxes, {maxWidth - padding.x - padding.z, kInfinity})) {
        needed.x = isRow ? needed.x + size.x : std::max(needed.x, size.x);
        needed.y = isRow ? std::max(needed.y, size.y) : needed.y + size.y;
    }
    const float gaps = static_cast<float>(std::max<std::size_t>(boxes.size(), 1) - 1);
    (isRow ? needed.x : needed.y) += gaps * (isRow ? gap.x : gap.y);
    return needed + Vec2{padding.x + padding.z, padding.y + padding.w};
}

void LineLayout::Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const {
    const Rect room = WithoutPadding(area, padding);
    const std::vector<Vec2> sizes = Sizes(boxes, room.Size());
    float length = 0;
    for (const Vec2 size : sizes) length += isRow ? size.x + gap.x : size.y + gap.y;
    length -= isRow ? gap.x : gap.y;

    const Vec2 start = CornerIn(room, {length, length}, align);
    float x = start.x, top = start.y + length;
    for (std::size_t i = 0; i < boxes.size(); ++i) {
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
    if (width == kInfinity) return std::max(count, 1);
    return std::max(1, ToInt((width + gap.x + 0.01f) / (cell.x + gap.x)));
}

Vec2 GridLayout::CellIn(float width, int across) const {
    if (!stretch || width == kInfinity) return cell;
    return {(width + gap.x) / static_cast<float>(across) - gap.x, cell.y};
}

Vec2 GridLayout::UsedBy(int count, int across, Vec2 one) const {
    const auto length = [](int n, float size, float between) {
        return n > 0 ? static_cast<float>(n) * (size + between) - between : 0;
    };
    return {length(std::min(count, across), one.x, gap.x),
            length((count + across - 1) / across, one.y, gap.y)};
}

Vec2 GridLayout::ContentSize(float maxWidth) const {
    const int count = static_cast<int>(Members().size());
    const Vec2 around{padding.x + padding.z, padding.y + padding.w};
    const int across = ColumnsIn(maxWidth - around.x, count);
    return UsedBy(count, across, CellIn(maxWidth - around.x, across)) + around;
}

void GridLayout::Arrange(std::vector<engine::Box*>& boxes, const Rect& area) const {
    const Rect room = WithoutPadding(area, padding);
    const int count = static_cast<int>(boxes.size());
    const int across = ColumnsIn(room.width, count);
    const Vec2 one = CellIn(room.width, across), used = UsedBy(count, across, one);
    const Vec2 corner = CornerIn(room, used, align);
    for (int i = 0; i < count; ++i) {
        const Vec2 steps{static_cast<float>(i % across), static_cast<float>(i / across)};
        const Vec2 place = steps * (one + gap);
        boxes[static_cast<std::size_t>(i)]->Take(
            {corner.x + place.x, corner.y + used.y - place.y - one.y, one.x, one.y});
    }
}

}  // namespace engine
