#pragma once

#include "engine/core/event.h"
#include "engine/ui/text_widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// A line into which the player types after he has tapped it. Return submits the text. A tap
// elsewhere only ends the typing.
class TextField final : public TextWidget {
    DESCRIBED(TextWidget)
public:
    TextField();

    void Select();  // does what a tap does: from now on the player types into this field
    bool IsSelected() const;
    // Whether the player types into any text field. Then keys are letters, and must not control the game.
    static bool IsTyping();
    Event<const std::string&> changed;    // raised for every letter; in data "change"
    Event<const std::string&> submitted;  // raised by Return; in data "submit"

    Vec2 ContentSize(float maxWidth) const override;
    void Paint(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture == Gesture::Press; }
    void OnClick(const Touch&) override { Select(); }

private:
    void OnFrame() override;

    std::string hint;  // shown while the field is empty: a text, or the id of one of the game's texts
    int longest = 64;  // the most letters that the player can type
    bool digitsOnly = false;
    WidgetCall change, submit;

    float eraseTime = 0;  // how many seconds Backspace has been held down
};

}  // namespace engine
