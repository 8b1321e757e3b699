#pragma once

#include <functional>

#include "engine/core/event.h"
#include "engine/render/picture.h"
#include "engine/ui/text_widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// Something to tap: a raised box in its colour with an icon and a text. One whose colour is clear has no look
// of its own; an image or other widgets on and below its object give it one.
//
//     buy->SetClick([this, id = gun.id] { Buy(id); });     or in data  "click": "OnBuyClick"
class Button final : public TextWidget {
    DESCRIBED(TextWidget)
public:
    Button();

    // What a tap does from now on, in place of anything set before.
    void SetClick(std::function<void()> action);
    Event<> clicked;  // for others who want to know, after that

    void SetIcon(Ref<Picture> next);
    void Click();  // as if it were tapped; nothing happens while it is not interactable

    // Raised for every button that is tapped: for the sound of taps, and for help that waits for one.
    static Event<Button&>& AnyClicked();
    const std::string& Sound() const { return sound; }

    Vec2 ContentSize(float maxWidth) const override;
    void Surround(Painter& painter, const Rect& area) const override;
    void Paint(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture == Gesture::Press; }
    void OnPress(const Touch&) override { isPressed = true; }
    void OnRelease(const Touch&) override { isPressed = false; }
    void OnClick(const Touch&) override { Click(); }

private:
    engine::Colour FaceColour() const;
    Rect PaintFace(Painter& painter, const Rect& area, const engine::Colour& face) const;  // gives its inside
    void OnDisable() override { isPressed = false; }

    Ref<Picture> icon;
    bool iconAfter = false;  // the text
    float corner = 27;
    bool flat = false;  // not raised: a see-through disc or a tile
    float rim = 0;
    engine::Colour rimColour = engine::Colour::White();
    WidgetCall click;
    std::string sound;  // in place of the usual one

    std::function<void()> action;
    bool isPressed = false;
};

}  // namespace engine
