/*
 * Applies sortingOther once, at the scene start: to the object's visual if there is one and, for
 * canvas particles, to a canvas on the same object, which is added if missing.
 */
#include "unused/effects/scenery/up_particle_ui.h"

#include "engine/render/visual.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_particles.h"

namespace Orvale {

DESCRIBE(UpParticleUI, sortingOther)

void UpParticleUI::OnSceneStart() {
    if (const auto visual = Get<engine::Visual>()) visual->SetOrder(sortingOther);
    if (!Get<engine::CanvasParticles>()) return;
    engine::Canvas& canvas = *Object().GetOrAdd<engine::Canvas>();
    canvas.SetOwnOrder(true);
    canvas.SetOrder(sortingOther);
}

}  // namespace Orvale
