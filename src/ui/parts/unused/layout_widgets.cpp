#include "ui/parts/unused/layout_widgets.h"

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
DESCRIBE(ManualScale, isScale, isIphoneX, is8x5, screenRatio)
DESCRIBE(NotchSupport::NotchSizeHandleData, safeAreaX, additionalLeft, additionalLeftPadding)
DESCRIBE(NotchSupport, notchSizeHandleData)

void StretchWithMaxWidth::ApplyChange() {
    engine::Canvas::LayoutNow();
    engine::Box& box = *Get<engine::Box>();
    if (box.Width() == maxWidth) return;
    if (box.Width() > maxWidth || maxWidth < box.Height() * Screen::Size().x / Screen::Size().y) {
        box.SetAnchor({{0.5f, 0}, {0.5f, 1}});
        box.SetSize({maxWidth, 0});
    } else {
        box.SetAnchor(engine::Anchor::Fill());
        box.SetSize({-2.0f * static_cast<float>(stretch), 0});
    }
}

void AlignMultiItems::OnChangeSize() {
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
    item->SetLocalPosition(initPos + engine::Vec3{way - std::floor(way / round) * round, 0, 0});
}

void SortingLayerName::Init() {
    if (lastSort) return;
    lastSort = Get<engine::Drawable>()->Order();
    Get<engine::Drawable>()->SetOrder(order);
}

void SortingLayerName::SetLastSort() {
    if (lastSort) Get<engine::Drawable>()->SetOrder(*lastSort);
}

void ManualScale::OnSceneStart() {
    const engine::Vec2 size = Screen::Size();
    screenRatio = size.x / size.y;
    isIphoneX |= size == engine::Vec2{2436, 1125} || size == engine::Vec2{2688, 1242};
    isScale = IsSquat(screenRatio);
    is8x5 = screenRatio > 1.59f && screenRatio < 1.61f;
}

engine::Rect NotchSupport::ScreenRect() { return {0, 0, Screen::Size().x, Screen::Size().y}; }

bool NotchSupport::IS_FULLY_RECTANGLE_DEVICE() {
    const engine::Vec4 edges = Screen::UnsafeEdges();
    return edges.x + edges.y + edges.z + edges.w == 0;
}

bool NotchSupport::HasNotch() const { return Screen::UnsafeEdges().x >= notchSizeHandleData.safeAreaX; }

}  // namespace Orvale
