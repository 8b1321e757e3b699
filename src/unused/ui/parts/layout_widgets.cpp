/*
 * Holds four independent helpers that limit a box's width, line boxes up, scroll an object and
 * change a drawing order. The first works on request and at scene start, the next two keep up with
 * each frame, and the last remembers the order it replaces.
 */
#include "unused/ui/parts/layout_widgets.h"

#include <cmath>

#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/render/drawable.h"
#include "engine/ui/canvas.h"

namespace Orvale {

using engine::Screen;

DESCRIBE(StretchWithMaxWidth, maxWidth, stretch)
DESCRIBE(AlignMultiItems, items, space)
DESCRIBE(ScrollBackGround, item, length, speed)
DESCRIBE(SortingLayerName, order, Init, SetLastSort)

void StretchWithMaxWidth::ApplyChange() {
    engine::Canvas::LayoutNow();
    engine::Box& box = *Get<engine::Box>();
    if (box.Width() == maxWidth) return;
    // The box's height times the screen's aspect stands for the full width: height 1080 on a 1920
    // by 1080 screen gives 1920, so a maxWidth of 1500 centres the box.
    if (box.Width() > maxWidth || maxWidth < box.Height() * Screen::Size().x / Screen::Size().y) {
        box.SetAnchor({{0.5f, 0}, {0.5f, 1}});
        box.SetSize({maxWidth, 0});
    } else {
        box.SetAnchor(engine::Anchor::Fill());
        // The size is relative to the filled parent, so a stretch of 20 takes 40 off the width.
        box.SetSize({-2.0f * static_cast<float>(stretch), 0});
    }
}

void AlignMultiItems::OnChangeSize() {
    // Starting at minus one space leaves gaps only between items: widths 100 and 60 with space 10
    // make 170, and the middles land at -35 and 55.
    int length = -space;
    for (const auto& item : items)
        if (item) length += engine::ToInt(item->Width()) + space;
    int x = -length / 2;
    for (const auto& item : items) {
        if (!item) continue;
        const int half = engine::ToInt(item->Width()) / 2;
        item->SetOffset({static_cast<float>(x + half), item->Offset().y});
        x += 2 * half + space;
    }
}

void ScrollBackGround::OnFrame() {
    const float way = speed * engine::Time::Now(), round = static_cast<float>(length);
    // The floor keeps the shift from 0 up to `length` for either direction: with length 100, 250
    // gives 50 and -30 gives 70.
    item->SetLocalPosition(initPos + engine::Vec3{way - std::floor(way / round) * round, 0, 0});
}

void SortingLayerName::Init() {
    // A second call would otherwise save the changed order as the one to restore.
    if (lastSort) return;
    lastSort = Get<engine::Drawable>()->Order();
    Get<engine::Drawable>()->SetOrder(order);
}

void SortingLayerName::SetLastSort() {
    if (lastSort) Get<engine::Drawable>()->SetOrder(*lastSort);
}

}  // namespace Orvale
