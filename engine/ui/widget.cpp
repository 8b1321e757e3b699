/*
 * Holds what widgets share: the check whether they take input, the notice to their box when their
 * content changes, and colours that can fade. Subclasses override the empty size and paint
 * functions.
 */
#include "engine/ui/widget.h"

#include "engine/ui/canvas_group.h"

namespace engine {

DESCRIBE(Widget, interactable)
DESCRIBE(ColouredWidget, colour)

void Widget::SetActive(bool active) { Object().SetActive(active); }
engine::Box& Widget::Box() const { return *Object().GetOrAdd<engine::Box>(); }

bool Widget::IsInteractable() const {
    if (!interactable || !IsEnabled()) return false;
    // One group that blocks input is enough, however far up it is.
    for (const SceneObject* above = &Object(); above; above = above->Parent())
        if (const auto group = above->Get<CanvasGroup>(); group && !group->AllowsInput()) return false;
    return true;
}
void Widget::SetInteractable(bool next) { interactable = next; }

Vec2 Widget::ContentSize(float) const { return {}; }
void Widget::Surround(Painter&, const Rect&) const {}
void Widget::Paint(Painter&, const Rect&) const {}

void Widget::OnEnable() { ContentChanged(); }
void Widget::ContentChanged() {
    // Inactive objects are skipped; OnEnable makes up for it later.
    if (Object().IsActive()) Box().ContentChanged();
}

Vec2 Widget::PointOf(const Touch& touch) const { return Object().ToLocal(Vec3(touch.position)).XY(); }

void ColouredWidget::SetColour(const engine::Colour& next) {
    // Only the first change records the alpha, so later steps of a fade don't move the reference
    // for Presence.
    if (givenAlpha < 0) givenAlpha = colour.a;
    colour = next;
}

// A given alpha of 0.8 that is now 0.4 yields 0.5. A given alpha of 0 yields 1, which avoids a
// division by zero.
float ColouredWidget::Presence() const { return givenAlpha > 0 ? Clamp01(colour.a / givenAlpha) : 1; }

Tween ColouredWidget::FadeTo(float alpha, float seconds) {
    return ColourTo(colour.WithAlpha(alpha), seconds);
}

Tween ColouredWidget::ColourTo(const engine::Colour& end, float seconds) {
    const Ref<ColouredWidget> widget = this;
    return Tween::To(
        *this, [widget] { return widget->colour; },
        [widget](const engine::Colour& now) { widget->SetColour(now); }, end, seconds);
}

}  // namespace engine
