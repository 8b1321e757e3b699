#pragma once

#include "engine/core/event.h"
#include "engine/ui/text_widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// A line that the player types into, once it was tapped. Return ends it, and so does a tap elsewhere.
class TextField final : public TextWidget {
    DESCRIBED(TextWidget)
public:
    TextField();

    void Select();
    bool IsSelected() const;
    static bool IsTyping();               // into any of them: keys are letters then, not controls
    Event<const std::string&> changed;    // with every letter; in data "change"
    Event<const std::string&> submitted;  // by Return; in data "submit"

    Vec2 ContentSize(float maxWidth) const override;
    void Paint(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture == Gesture::Press; }
    void OnClick(const Touch&) override { Select(); }

private:
    void OnFrame() override;

    std::string hint;  // shown while it is empty; a number is a text's id
    int longest = 64;  // letters
    bool digitsOnly = false;
    WidgetCall change, submit;

    float eraseTime = 0;
};

}  // namespace engine
