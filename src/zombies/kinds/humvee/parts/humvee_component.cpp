#include "zombies/kinds/humvee/parts/humvee_component.h"

#include "engine/animation/clip_player.h"
#include "engine/audio/sound_source.h"
#include "engine/core/tween.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/solids.h"
#include "terms/d_layer.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace Orvale {

using engine::Colour, engine::Tween, engine::Vec3;

DESCRIBE(HumveeComponent, explosionEff, orignal_Object, broken_Object, Max_DestroyPhase, Max_BehitCount,
         lst_HPThreshold, wheelCollider, animator, audSource, meshRenderer, canBe_Disable)

namespace {

// Changes a colour of the mesh's material smoothly to `end`.
Tween TweenProperty(engine::Solids& mesh, const char* property, Colour end, float seconds) {
    return Tween::To(
        mesh, [&mesh, property] { return mesh.OwnMaterial().Colour(property); },
        [&mesh, property](const Colour& colour) { mesh.OwnMaterial().Set(property, colour); }, end, seconds);
}

}  // namespace

void HumveeComponent::OnCreate() {
    hinge_Joint = Get<engine::HingeJoint>();
    rgBody = Get<engine::RigidBody>();
    zbDetectOnHit = Get<ZombiePartDetectOnHit>();
    col = Get<engine::Collider>();
    if (!meshRenderer) meshRenderer = Get<engine::Solids>();
}

void HumveeComponent::SetPhaseBehit() {
    ++Current_BehitCount;
    if (Current_BehitCount >= Max_BehitCount && !isDestroyed && canBe_Disable) StopTakingHits();
}

void HumveeComponent::SetPhaseDestroy(double hpThreshold) {
    if (Current_DestroyPhase >= Max_DestroyPhase) return;
    const bool hasThreshold = Current_DestroyPhase < std::ssize(lst_HPThreshold);
    if (hasThreshold && hpThreshold > lst_HPThreshold[Current_DestroyPhase]) return;
    ++Current_DestroyPhase;
    if (Current_DestroyPhase >= Max_DestroyPhase) isDestroyed = true;
    if (canBe_Disable) StopTakingHits();
}

void HumveeComponent::SetPhaseExplosion(Vec3) { StopTakingHits(); }

void HumveeComponent::EnablePhysics(bool enable) {
    rgBody->SetKinematic(!enable);
    rgBody->SetGravity(enable);
}

void HumveeComponent::StopTakingHits() {
    if (zbDetectOnHit) zbDetectOnHit->DisableDetect();
}

void HumveeComponent::ComeLoose() {
    Object().SetLayer(engine::Index(DLayer::Ground));
    EnablePhysics(true);
}

void HumveeComponent::FlyFrom(Vec3 centre, float force, float lift) {
    EnablePhysics(true);
    rgBody->ApplyExplosion(centre, force, kBlastRadius, lift);
}

void HumveeComponent::ShowBroken() {
    orignal_Object->SetActive(false);
    broken_Object->SetActive(true);
}

void HumveeComponent::TakeDamageChangeColor() {
    constexpr Colour kRed{1, 0, 0, 1};
    constexpr float kSeconds = 0.25f;
    if (isDestroyed) return;
    TweenProperty(*meshRenderer, "_Color", kRed, kSeconds).OnEnd([&mesh = *meshRenderer] {
        mesh.OwnMaterial().Set("_Color", Colour::White());
    });
}

void HumveeComponent::TakeDamageChangeEmission() {
    constexpr Colour kBright{1.5f, 1.5f, 1.5f, 1.5f};
    if (!isDestroyed) PulseEmission(*meshRenderer, kBright);
}

void HumveeComponent::PulseEmission(engine::Solids& mesh, Colour towards) {
    constexpr float kSeconds = 1, kDelay = 3;
    constexpr int kForEver = -1;
    TweenProperty(mesh, "_EmissionColor", towards, kSeconds).Delay(kDelay).Loops(kForEver);
}

}  // namespace Orvale
