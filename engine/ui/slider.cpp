#include "engine/ui/slider.h"

#include "engine/render/painter.h"
#include "engine/ui/palette.h"

namespace engine {

DESCRIBE(Slider, value, least, most, whole, change, release)

namespace {
constexpr float kKnob = 24;  // the knob's radius
}

Slider::Slider() : ColouredWidget(Palette::Gold) {}

void Slider::SetValueSilently(float next) {
    if (whole) next = std::round(next);
    // `least` may be larger than `most`: then the values fall from left to right.
    value = std::clamp(next, std::min(least, most), std::max(least, most));
}

void Slider::SetValue(float next) {
    const float before = value;
    SetValueSilently(next);
    if (value == before) return;
    change.Run(Object(), value);
    changed.Raise(value);
}

void Slider::OnRelease(const Touch&) { release.Run(Object(), value); }

void Slider::SetRange(float from, float to) {
    least = from;
    most = to;
    SetValueSilently(value);
}

void Slider::Follow(const Touch& touch) {
    const Rect area = Box().Area();
    SetValue(Lerp(least, most, InverseLerp(area.x + kKnob, area.Right() - kKnob, PointOf(touch).x)));
}

Vec2 Slider::ContentSize(float) const { return {360, 72}; }

void Slider::Paint(Painter& painter, const Rect& area) const {
    const float alpha = IsInteractable() ? 1 : 0.5f, middle = area.Centre().y;
    const float knobX = Lerp(area.x + kKnob, area.Right() - kKnob, InverseLerp(least, most, value));
    painter.Box({area.x, middle - 9, area.width, 18}, Palette::Ink.WithAlpha(0.8f * alpha), 9);
    painter.Box({area.x, middle - 9, knobX - area.x, 18}, colour.WithAlpha(colour.a * alpha), 9);
    painter.Disc({knobX, middle}, kKnob, Palette::Text.WithAlpha(alpha));
}

}  // namespace engine
