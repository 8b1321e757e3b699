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
// of the explosion. Its kinds below say what then comes loose.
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

class HumveeBodyComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseDestroy(double hpThreshold) override;
    void SetPhaseExplosion(engine::Vec3 exploPos) override;

    ObjectRef group_Eff_1, group_Eff_2, group_Eff_3, group_Eff_4;
};

// The bonnet. Its own up points at the engine.
class HumveeCapoComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseDestroy(double hpThreshold) override;
    void SetPhaseExplosion(engine::Vec3 exploPos) override;
};

// What only bullets and the explosion break.
class HumveeShotOffComponent : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseDestroy(double) override {}
    void SetPhaseExplosion(engine::Vec3 exploPos) override;
};

// It faces outward.
class HumveeDoorComponent final : public HumveeShotOffComponent {
    DESCRIBED(HumveeShotOffComponent)
    void SetPhaseBehit() override;
};

// It faces inward.
class HumveeGlassComponent final : public HumveeShotOffComponent {
    DESCRIBED(HumveeShotOffComponent)
    void SetPhaseBehit() override;
};

class HumveeWheelComponent final : public HumveeShotOffComponent {
    DESCRIBED(HumveeShotOffComponent)
    void SetPhaseBehit() override;
};

class HumveeTurretComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseDestroy(double hpThreshold) override;
    void SetPhaseExplosion(engine::Vec3 exploPos) override;
};

class HumveeAntenaComponent final : public HumveeComponent {
    DESCRIBED(HumveeComponent)
    void SetPhaseBehit() override;
};

// For trying out a bonnet: the space bar pushes it open.
class HumveeAddForce final : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;

    bool doneAddForce = false;
    engine::Ref<engine::RigidBody> rgBody;
};

}  // namespace Orvale
