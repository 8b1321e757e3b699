#pragma once

#include <vector>

#include "engine/math/colour.h"
#include "engine/scene/component.h"

namespace engine {
class ClipPlayer;
class Collider;
class HingeJoint;
class RigidBody;
class Solids;
class SoundSource;
class SphereCollider;
}  // namespace engine

namespace Orvale {

class ZombiePartDetectOnHit;

// A part of the armoured car. It hears of the bullets that hit it, of the car's health at certain shares, and
// of the explosion. Its kinds say what then comes loose.
class HumveeComponent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void SetPhaseBehit();
    virtual void SetPhaseDestroy(double hpThreshold);  // goes one phase further at most
    virtual void SetPhaseExplosion(engine::Vec3 exploPos);
    virtual void EnablePhysics(bool enable);
    bool IsDestroyed() const { return isDestroyed; }

    void TakeDamageChangeColor();
    void TakeDamageChangeEmission();
    static void PulseEmission(engine::Solids& mesh, engine::Colour towards);  // for ever

protected:
    using ObjectRef = engine::Ref<engine::SceneObject>;
    static constexpr float kBlastRadius = 100;

    void OnCreate() override;
    void StopTakingHits();
    void ComeLoose();
    void FlyFrom(engine::Vec3 centre, float force, float lift);
    void ShowBroken();

    ObjectRef explosionEff, orignal_Object, broken_Object;
    engine::Ref<ZombiePartDetectOnHit> zbDetectOnHit;
    bool isDestroyed = false;
    int Max_DestroyPhase = 0, Current_DestroyPhase = 0;
    int Max_BehitCount = 0, Current_BehitCount = 0;
    std::vector<double> lst_HPThreshold;  // for each phase; one without an entry passes at once
    engine::Ref<engine::Collider> col;
    engine::Ref<engine::HingeJoint> hinge_Joint;
    engine::Ref<engine::SphereCollider> wheelCollider;
    engine::Ref<engine::RigidBody> rgBody;
    engine::Ref<engine::ClipPlayer> animator;
    engine::Ref<engine::SoundSource> audSource;
    engine::Ref<engine::Solids> meshRenderer;
    bool canBe_Disable = true;  // may stop taking hits
};

}  // namespace Orvale
