#pragma once

#include "engine/render/line.h"
#include "engine/render/particle_system.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// A straight beam with what it does at its far end. Only the line is needed.
class LaserEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartAction(engine::Vec3 begin, engine::Vec3 end, bool isHitZomebie);
    void Follow(engine::Vec3 begin, engine::Vec3 end);  // the line alone
    void StopAction();                                  // nothing of it stays
    engine::Vec3 EndPos() const { return _endPos; }

private:
    void OnEnable() override;

    engine::Ref<engine::Line> _laserMesh;
    engine::Ref<engine::ParticleSystem> _spaxParticles, _enviromentHit, _zombieHit, _burnsFireFx;
    engine::Ref<engine::SceneObject> _fireCyclone, _burningTrail;
    engine::Vec3 _endPos;
};

}  // namespace Orvale
