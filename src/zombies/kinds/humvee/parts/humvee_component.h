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

// A part of the armoured car (ZombieHumvee), such as a door. Three functions tell the part what happens: a
// bullet has hit it, the car has lost more health, or the car explodes. The derived classes decide when the
// part breaks or comes loose.
class HumveeComponent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void SetPhaseBehit();  // a bullet has hit the part
    // The car's health has fallen to a share of dic_EventsHP. `hpThreshold` is no threshold but the share of
    // its health that is left. The part breaks one phase further at most, even if the health is low enough
    // for two.
    virtual void SetPhaseDestroy(double hpThreshold);
    virtual void SetPhaseExplosion(engine::Vec3 exploPos);  // the car explodes
    virtual void EnablePhysics(bool enable);                // lets the part fall
    bool IsDestroyed() const { return isDestroyed; }

    // ---- Flashes of a single part. The game doesn't use TakeDamageChangeColor and TakeDamageChangeEmission,
    // because the car flashes as a whole.
    void TakeDamageChangeColor();
    void TakeDamageChangeEmission();
    // Lets the glow of a mesh change to the colour `towards`, again and again without end.
    static void PulseEmission(engine::Solids& mesh, engine::Colour towards);

protected:
    using ObjectRef = engine::Ref<engine::SceneObject>;
    static constexpr float kBlastRadius = 100;  // metres

    void OnCreate() override;
    void StopTakingHits();  // bullets no longer hit the part
    void ComeLoose();       // lets the part fall, and moves it to the layer of things that lie on the ground
    // Pushes the part away from `centre`. A larger force throws it farther, and a larger lift higher.
    void FlyFrom(engine::Vec3 centre, float force, float lift);
    void ShowBroken();  // replaces the whole part by the broken one

    // The effect of the explosion, and the looks of the whole and of the broken part.
    ObjectRef explosionEff, orignal_Object, broken_Object;
    engine::Ref<ZombiePartDetectOnHit> zbDetectOnHit;
    bool isDestroyed = false;
    int Max_DestroyPhase = 0, Current_DestroyPhase = 0;  // the part is destroyed when both are equal
    int Max_BehitCount = 0, Current_BehitCount = 0;      // after so many bullets the part takes no more hits
    // For each phase the share of the car's health at which it begins. A phase without an entry begins with
    // the next call of SetPhaseDestroy.
    std::vector<double> lst_HPThreshold;
    engine::Ref<engine::Collider> col;
    engine::Ref<engine::HingeJoint> hinge_Joint;
    engine::Ref<engine::SphereCollider> wheelCollider;  // only wheels have one
    engine::Ref<engine::RigidBody> rgBody;
    engine::Ref<engine::ClipPlayer> animator;
    engine::Ref<engine::SoundSource> audSource;
    engine::Ref<engine::Solids> meshRenderer;
    bool canBe_Disable = true;  // false for the body, which takes hits until the explosion
};

}  // namespace Orvale
