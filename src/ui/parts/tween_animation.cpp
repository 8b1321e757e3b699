#include "ui/parts/tween_animation.h"

#include "engine/ui/canvas_group.h"

namespace Orvale {

DESCRIBE(TweenAnimation, autoPlay, delay, duration, ease, fromScale, fromAlpha, fromOffset, PlayForward,
         PlayBackwards)

void TweenAnimation::OnEnable() {
    if (autoPlay) PlayForward();
}

// The delay counts only when the object appears. The tween itself is linear, because the callback applies
// `ease`. So the way back is the exact reverse.
void TweenAnimation::Play(float from, float to) {
    tween.Kill();
    Show(from);
    tween = engine::Tween::Run(*this, duration,
                               [=, this](float t) { Show(engine::Eased(ease, engine::Lerp(from, to, t))); });
    tween.Ease(engine::Ease::Linear).Delay(to > from ? delay : 0).Unscaled();
}

void TweenAnimation::Show(float share) {
    if (fromScale != 1)
        Object().SetLocalScale(engine::Vec3::One() * engine::LerpUnclamped(fromScale, 1.0f, share));
    if (fromAlpha != 1)
        Object().GetOrAdd<engine::CanvasGroup>()->SetAlpha(engine::Lerp(fromAlpha, 1.0f, share));
    if (fromOffset == engine::Vec2()) return;
    const auto box = Get<engine::Box>();
    const engine::Vec2 offset = fromOffset * (1 - share);
    // Other code may have moved the object since the last frame, so only the difference is added.
    box->SetOffset(box->Offset() + offset - shownOffset);
    shownOffset = offset;
}

}  // namespace Orvale
