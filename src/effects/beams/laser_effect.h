#pragma once

#include "engine/render/line.h"
#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// A straight beam with sparks, fire and other effects at its far end, and a whirl of fire (`_fireCyclone`) at
// its start. Only the line itself must exist; each of the effects can be absent. The effects for hits on
// enemies and on the scenery only play if both exist.
class LaserEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `isHitZomebie` chooses the effect of a hit on an enemy, and not that of a hit on the scenery.
    void StartAction(engine::Vec3 begin, engine::Vec3 end, bool isHitZomebie);
    void Follow(engine::Vec3 begin, engine::Vec3 end);  // moves the line, but not the effects
    void StopAction();  // hides the line, and ends the fire and the effects of the hit
    engine::Vec3 EndPos() const { return _endPos; }

private:
    void OnEnable() override;

    engine::Ref<engine::Line> _laserMesh;
    engine::Ref<engine::ParticleSystem> _spaxParticles, _enviromentHit, _zombieHit, _burnsFireFx;
    engine::Ref<engine::SceneObject> _fireCyclone, _burningTrail;
    engine::Vec3 _endPos;
};

}  // namespace Orvale
