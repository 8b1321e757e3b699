#pragma once

#include "engine/core/random.h"
#include "engine/render/line.h"
#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;

// Two electric arcs on a body that a gun has struck. Both run from the top of the body through its middle,
// and then each into one foot. They get a new random shape again and again. The objects with this component
// come from the pool of guns.
class ElectricArcs : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    using Place = engine::Ref<engine::SceneObject>;

    // The derived class has to set `top`, `middle`, `left` and `right` before it calls Begin. `source` is
    // the gun that struck.
    void Begin(engine::SceneObject& body, GunController& source, float seconds);
    bool IsOver() const;
    void SetupLines();                 // gives the arcs a new shape
    engine::Vec3 Jitter(float reach);  // a random offset of at most `reach` metres on each axis
    void Despawn();

    engine::Ref<engine::Line> leftLine, rightLine;
    engine::Ref<engine::ParticleSystem> burstVFX;  // plays once, at the middle of the body
    engine::Vec3 headOffset;                       // from `top` to the start of the arcs
    float randValue = 0.1f;                        // how far the arcs stray, as a part of `radius`

    engine::Ref<GunController> gun;
    // `left` and `right` are the feet, which can be absent.
    Place top, middle, left, right;
    float radius = 0.2f;  // metres: the radius of the body
    float time = 0;       // seconds until the arcs are over

private:
    void SetupLine(engine::Line& line, const Place& foot);

    // Separate random numbers, so that drawing arcs doesn't change the random events of the battle.
    engine::RandomSource random{Id()};
};

}  // namespace Orvale
