#include "engine/ui/canvas_group.h"

#include "engine/render/painter.h"

namespace engine {

DESCRIBE(CanvasGroup, alpha, blocksTouches)
DESCRIBE(Mask)

Tween CanvasGroup::FadeTo(float end, float seconds) {
    const Ref<CanvasGroup> group = this;
    return Tween::To(
        *this, [group] { return group->alpha; }, [group](float now) { group->SetAlpha(now); }, end, seconds);
}

void CanvasGroup::Surround(Painter& painter, const Rect&) const { painter.Fade(alpha); }

void Mask::Surround(Painter& painter, const Rect& area) const { painter.Clip(area); }

}  // namespace engine
