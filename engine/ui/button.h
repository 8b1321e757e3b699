#pragma once

#include <functional>

#include "engine/core/event.h"
#include "engine/render/picture.h"
#include "engine/ui/text_widget.h"
#include "engine/ui/widget_call.h"

namespace engine {

// A button is painted as a raised box with an icon and a text. With a fully transparent colour there is no
// box: then an image or other widgets on or below the button's object are its look.
//
//     buy->SetClick([this, id = gun.id] { Buy(id); });     or in data  "click": "OnBuyClick"
class Button final : public TextWidget {
    DESCRIBED(TextWidget)
public:
    Button();

    // Sets what a tap does. This replaces an earlier action, and also the "click" from data.
    void SetClick(std::function<void()> action);
    Event<> clicked;  // raised after the action has run

    void SetIcon(Ref<Picture> next);
    bool IsPressed() const { return isPressed; }
    void Click();  // does what a tap does; nothing while the button is not interactable

    // Raised before the action of any button that is tapped. The game plays the sound of taps here.
    static Event<Button&>& AnyClicked();
    const std::string& Sound() const { return sound; }  // empty for the usual sound of a tap

    Vec2 ContentSize(float maxWidth) const override;
    void Surround(Painter& painter, const Rect& area) const override;
    void Paint(Painter& painter, const Rect& area) const override;
    bool IsSolid() const override { return true; }
    bool ListensTo(Gesture gesture) const override { return gesture == Gesture::Press; }
    void OnPress(const Touch&) override { isPressed = true; }
    void OnRelease(const Touch&) override { isPressed = false; }
    void OnClick(const Touch&) override { Click(); }

private:
    engine::Colour FaceColour() const;  // darker while pressed, and dull while not interactable
    // Paints the raised box, and gives the part of it that holds the icon and the text.
    Rect PaintFace(Painter& painter, const Rect& area, const engine::Colour& face) const;
    void OnDisable() override { isPressed = false; }

    Ref<Picture> icon;
    bool iconAfter = false;  // the icon stands to the right of the text
    float corner = 27;       // the radius of the round corners
    bool flat = false;       // not raised, for see-through discs and tiles
    float rim = 0;           // the width of the border; 0 for none
    engine::Colour rimColour = engine::Colour::White();
    WidgetCall click;   // from data
    std::string sound;  // see Sound

    std::function<void()> action;  // from SetClick
    bool isPressed = false;
};

}  // namespace engine
