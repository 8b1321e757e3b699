#include "engine/ui/button.h"

#include "engine/core/per_run.h"
#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(Button, icon, corner, click, sound, Click)

namespace {

constexpr float kFoot = 9;       // of the raised box, below its face
constexpr float kSideRoom = 42;  // between the text and the sides
constexpr float kLeastSideRoom = 18;
constexpr float kPressedSize = 0.95f;

PerRun<Event<Button&>> anyClicked;

Colour Mixed(const Colour& a, const Colour& b, float t) { return Lerp(a, b, t).WithAlpha(a.a); }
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
    const Ref<Button> self = this;
    AnyClicked().Raise(*this);
    const auto now = action;  // a tap may set another one, or take the button away
    if (click) click.Run(Object());
    if (now) now();
    if (self) clicked.Raise();
}

Vec2 Button::ContentSize(float maxWidth) const {
    const float iconWidth = icon ? size * 1.6f : 0;
    const Vec2 words =
        text.empty() ? Vec2{0, size * 1.28f} : TextSize(maxWidth - 2 * kLeastSideRoom - iconWidth);
    return {words.x + iconWidth + 2 * kSideRoom, std::max(words.y + 38 + kFoot, 84.0f)};
}

void Button::Surround(Painter& painter, const Rect& area) const {
    if (!isPressed) return;
    const Vec2 middle = area.Centre();
    painter.Place(Matrix::Place(Vec3(middle * (1 - kPressedSize)), {}, Vec3::One() * kPressedSize));
}

void Button::Paint(Painter& painter, const Rect& area) const {
    const bool isUsable = interactable;
    engine::Colour face = isUsable ? colour : Mixed(colour, Palette::PanelTop, 0.75f);
    if (isPressed) face = Mixed(face, Colour::Black(), 0.15f);
    engine::Colour words = Palette::Text;
    Rect inside = area;
    if (colour.a > 0) {
        const float foot = std::min(kFoot, area.height / 6);
        inside = {area.x, area.y + foot, area.width, area.height - foot};
        painter.Shadow(area.Moved({0, -4}), 16, Palette::Ink.WithAlpha(0.5f * face.a), corner);
        painter.Box(area, Mixed(face, Colour::Black(), 0.42f), corner);
        painter.Box(inside, {Mixed(face, Colour::White(), 0.12f), Mixed(face, Colour::Black(), 0.14f)},
                    corner);
        if (Brightness(face) > 0.5f) words = Mixed(face, Colour::Black(), 0.74f).WithAlpha(1);
    }
    if (!isUsable) words = Palette::QuietText.WithAlpha(0.6f);

    const float margin = colour.a > 0 ? kLeastSideRoom : 0;
    Rect room{inside.x + margin, inside.y, inside.width - 2 * margin, inside.height};
    if (icon) {
        const float side = std::min(text.empty() ? inside.height * 0.62f : size * 1.2f, inside.height);
        const float gap = size * 0.4f;
        const float used =
            text.empty() ? side : side + gap + std::min(TextSize(kInfinity).x, room.width - side - gap);
        const float left = inside.Centre().x - used / 2;
        painter.Image(*icon, {left, inside.Centre().y - side / 2, side, side},
                      isUsable ? Colour::White() : words);
        room = {left + side + gap, room.y, used - side - gap, room.height};
    }
    PaintText(painter, room, words);
}

}  // namespace engine
