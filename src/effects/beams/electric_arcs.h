#pragma once

#include "engine/core/random.h"
#include "engine/render/line.h"
#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;

// Two arcs that crackle from a top over a middle into two feet, until their time is up. From the gun's pool.
class ElectricArcs : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    using Place = engine::Ref<engine::SceneObject>;

    void Begin(engine::SceneObject& body, GunController& source, float seconds);  // once the places are set
    bool IsOver() const;
    void SetupLines();
    engine::Vec3 Jitter(float reach);
    void Despawn();

    engine::Ref<engine::Line> leftLine, rightLine;
    engine::Ref<engine::ParticleSystem> burstVFX;
    engine::Vec3 headOffset;
    float randValue = 0.1f;

    engine::Ref<GunController> gun;
    Place top, middle, left, right;
    float radius = 0.2f, time = 0;

private:
    void SetupLine(engine::Line& line, const Place& foot);

    engine::RandomSource chance{Id()};
};

}  // namespace Orvale
