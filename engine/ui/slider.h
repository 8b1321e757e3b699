#pragma once

#include "engine/core/event.h"
#include "engine/ui/widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// A knob on a line. The player drags it to choose a value from `least` to `most`.
class Slider final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    Slider();

    float Value() const { return value; }
    void SetValue(float next);          // raises `changed` if the value is another
    void SetValueSilently(float next);  // for code that shows a present value and must not react to it
    void SetRange(float least, float most);
    Event<float> changed;  // in data  "change": "OnVolumeChange"

    Vec2 ContentSize(float maxWidth) const override;
    void Paint(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture != Gesture::Wheel; }
    bool CapturesTouch() const override { return true; }
    void OnPress(const Touch& touch) override { Follow(touch); }
    void OnRelease(const Touch&) override;
    void OnDrag(const Touch& touch) override { Follow(touch); }

private:
    void Follow(const Touch& touch);  // moves the knob to the finger

    float value = 0, least = 0, most = 1;
    bool whole = false;          // whether only whole numbers can be chosen
    WidgetCall change, release;  // called with the value: at each change, and when the finger is lifted
};

}  // namespace engine
