#pragma once

#include "engine/core/event.h"
#include "engine/ui/widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// A value that is dragged along a line, from `least` to `most`.
class Slider final : public ColouredWidget {
    DESCRIBED(ColouredWidget)
public:
    Slider();

    float Value() const { return value; }
    void SetValue(float next);          // tells those who listen
    void SetValueSilently(float next);  // for the code that shows how things are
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
    void Follow(const Touch& touch);

    float value = 0, least = 0, most = 1;
    bool whole = false;  // only whole numbers
    WidgetCall change, release;
};

}  // namespace engine
