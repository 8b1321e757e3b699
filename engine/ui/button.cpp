#include "engine/ui/button.h"

#include "engine/core/per_run.h"
#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(Button, icon, iconAfter, corner, flat, rim, rimColour, click, sound, Click)

namespace {

constexpr float kFoot = 9;             // the height of the dark edge below the face of a raised button
constexpr float kSideRoom = 42;        // between the text and the sides, in a button as wide as its content
constexpr float kLeastSideRoom = 18;   // the same in a narrower button
constexpr float kPressedSize = 0.95f;  // the scale of a pressed button

PerRun<Event<Button&>> anyClicked;

// A mixture with the alpha of the first colour. `t` is the share of the second one.
Colour Mixed(const Colour& a, const Colour& b, float t) { return Lerp(a, b, t).WithAlpha(a.a); }
// From 0 to 1, as the eye sees it: green looks brighter than red and blue.
float Brightness(const Colour& c) { return c.r * 0.3f + c.g * 0.59f + c.b * 0.11f; }

}  // namespace

Button::Button() : TextWidget(Palette::Plain) {
    align = Align::Centre;
    overflow = Overflow::Shrink;
}

Event<Button&>& Button::AnyClicked() { return *anyClicked; }

void Button::SetClick(std::function<void()> next) {
    action = std::move(next);
    click = {};
}

void Button::SetIcon(Ref<Picture> next) {
    icon = std::move(next);
    ContentChanged();
}

void Button::Click() {
    if (!IsInteractable()) return;
    // A handler may set another action or destroy the button. So `action` is copied before it runs, and
    // `self` tells afterwards whether the button still exists.
    const Ref<Button> self = this;
    AnyClicked().Raise(*this);
    const auto currentAction = action;
    click.Run(Object());
    if (currentAction) currentAction();
    if (self) clicked.Raise();
}

Vec2 Button::ContentSize(float maxWidth) const {
    const float iconWidth = icon ? size * 1.6f : 0;  // with the gap to the text
    constexpr float kRoomAboveAndBelow = 38, kLeastHeight = 84;
    // Without a text, the button has room for one line (1.28 times the size of the letters).
    const Vec2 textSize =
        Text().empty() ? Vec2{0, size * 1.28f} : TextSize(maxWidth - 2 * kLeastSideRoom - iconWidth);
    return {textSize.x + iconWidth + 2 * kSideRoom,
            std::max(textSize.y + kRoomAboveAndBelow + kFoot, kLeastHeight)};
}

void Button::Surround(Painter& painter, const Rect& area) const {
    if (isPressed) painter.Zoom(area.Centre(), kPressedSize);
}

Colour Button::FaceColour() const {
    if (!IsInteractable()) return Mixed(colour, Palette::PanelTop, 0.75f);
    return isPressed ? Mixed(colour, Colour::Black(), 0.15f) : colour;
}

Rect Button::PaintFace(Painter& painter, const Rect& area, const engine::Colour& face) const {
    const float foot = flat ? 0 : std::min(kFoot, area.height / 10);
    const Rect top{area.x, area.y + foot, area.width, area.height - foot};
    painter.Shadow(area.Moved({0, -4}), /*softness=*/16, Palette::Ink.WithAlpha(0.45f * face.a), corner);
    // The face hides this darker box except for the foot.
    if (!flat) painter.Box(area, Mixed(face, Colour::Black(), 0.34f), corner);
    painter.Box(top,
                {Mixed(face, Colour::White(), flat ? 0.04f : 0.12f),
                 Mixed(face, Colour::Black(), flat ? 0.3f : 0.12f)},
                corner);
    // A streak of light along the upper edge of bright buttons.
    if (!flat && Brightness(face) > 0.5f && top.width > 4 * corner)
        painter.Box({top.x + corner * 0.7f, top.Top() - 12, top.width - corner * 1.4f, 4},
                    Colour::White().WithAlpha(0.55f * face.a), 2);
    if (rim > 0) painter.Border(top, rim, rimColour.WithAlpha(rimColour.a * Presence()), corner);
    return top;
}

void Button::Paint(Painter& painter, const Rect& area) const {
    const engine::Colour face = FaceColour();
    const bool hasFace = colour.a > 0, isUsable = IsInteractable(), hasText = !Text().empty();
    const Rect inside = hasFace ? PaintFace(painter, area, face) : area;
    engine::Colour textColour = Palette::Text;
    const bool needsDarkText = hasFace && !flat && Brightness(face) > 0.58f;
    if (needsDarkText) textColour = Mixed(face, Colour::Black(), 0.74f).WithAlpha(1);
    if (!isUsable) textColour = Palette::QuietText.WithAlpha(0.6f);

    const float margin = hasFace ? kLeastSideRoom : 0;
    Rect room{inside.x + margin, inside.y, inside.width - 2 * margin, inside.height};
    if (icon) {
        const bool isWhite = icon->IsWhite();  // white icons take the colour of the text
        // The width and height of the icon.
        const float side = hasText ? std::min(size * (isWhite ? 0.95f : 1.25f), inside.height)
                                   : std::min(inside.width, inside.height) * 0.58f;
        const float gap = hasText ? size * 0.35f : 0;
        const float textWidth = hasText ? std::min(TextSize(kInfinity).x, room.width - side - gap) : 0;
        const float left = inside.Centre().x - (side + gap + textWidth) / 2;  // of icon and text together
        const float iconLeft = iconAfter ? left + textWidth + gap : left;
        painter.Image(*icon, {iconLeft, inside.Centre().y - side / 2, side, side},
                      isWhite || !isUsable ? textColour : Colour::White());
        room = {iconAfter ? left : left + side + gap, room.y, textWidth, room.height};
    }
    PaintText(painter, room, textColour);
}

}  // namespace engine
