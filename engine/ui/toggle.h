#pragma once

#include "engine/core/event.h"
#include "engine/ui/text_widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// Something that is on or off: a switch with a text. One with a `mark` shows and hides that object instead.
// Of the toggles below a common `group` one at most is on, and only the one that goes on calls its handler.
class Toggle final : public TextWidget {
    DESCRIBED(TextWidget)
public:
    Toggle();

    bool IsOn() const { return isOn; }
    void SetOn(bool on);          // tells those who listen
    void SetOnSilently(bool on);  // for the code that shows how things are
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
