#pragma once

#include "engine/core/event.h"
#include "engine/ui/image.h"

namespace Orvale {

// Tells when a finger comes down on its object and when it lets go, and tints an icon meanwhile.
class DetectHolding final : public engine::Widget {
    DESCRIBED(engine::Widget)
public:
    engine::Event<const engine::Touch&> onPointerDown, onPointerUp;

    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture == Gesture::Press; }
    void OnPress(const engine::Touch& touch) override;
    void OnRelease(const engine::Touch& touch) override;
    void OnClick(const engine::Touch& touch) override;

private:
    engine::Ref<engine::Image> icon;
    engine::Colour normalColor, clickColor;
};

}  // namespace Orvale
