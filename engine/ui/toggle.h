#pragma once

#include "engine/core/event.h"
#include "engine/ui/text_widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// A switch with a text, which is on or off. If data names a `mark`, no switch is painted: the mark is an
// object that is shown while the toggle is on. Toggles can belong to a `group`, an object above all of them.
// Then at most one of them is on, and only the toggle that goes on calls its `change` handler. The event
// `changed` is also raised by the toggle that goes off.
class Toggle final : public TextWidget {
    DESCRIBED(TextWidget)
public:
    Toggle();

    bool IsOn() const { return isOn; }
    void SetOn(bool on);          // raises `changed` if this is a change
    void SetOnSilently(bool on);  // for code that shows a present value and must not react to it
    Event<bool> changed;          // in data  "change": "OnMusicChange"

    Vec2 ContentSize(float maxWidth) const override;
    void Paint(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture == Gesture::Press; }
    void OnClick(const Touch&) override;

private:
    void OnEnable() override;

    bool isOn = false;
    Ref<SceneObject> mark, group;
    WidgetCall change;
};

}  // namespace engine
