#include "zombies/kinds/humvee/humvee_component.h"

#include "engine/animation/clip_player.h"
#include "engine/audio/sound_source.h"
#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/render/solids.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace Orvale {

using engine::Colour, engine::ForceMode, engine::Tween, engine::Vec3;

DESCRIBE(HumveeComponent, explosionEff, orignal_Object, broken_Object, Max_DestroyPhase, Max_BehitCount,
         lst_HPThreshold, wheelCollider, animator, audSource, meshRenderer, canBe_Disable)
DESCRIBE(HumveeBodyComponent, group_Eff_1, group_Eff_2, group_Eff_3, group_Eff_4)
DESCRIBE(HumveeCapoComponent)
DESCRIBE(HumveeShotOffComponent)
DESCRIBE(HumveeDoorComponent)
DESCRIBE(HumveeGlassComponent)
DESCRIBE(HumveeWheelComponent)
DESCRIBE(HumveeTurretComponent)
DESCRIBE(HumveeAntenaComponent)
DESCRIBE(HumveeAddForce, doneAddForce, rgBody)

namespace {

constexpr float kBlastRadius = 100, kBonnetPush = -800, kFlatTyre = 0.3f;

void SetFalling(engine::RigidBody& body, bool falls) {
    body.SetKinematic(!falls);
    body.SetGravity(falls);
}

Tween TweenProperty(engine::Solids& mesh, const char* property, Colour end, float seconds) {
    return Tween::To(
        mesh, [&mesh, property] { return mesh.OwnMaterial().Colour(property); },
        [&mesh, property](const Colour& colour) { mesh.OwnMaterial().Set(property, colour); }, end, seconds);
}

}  // namespace

// ---- All parts

void HumveeComponent::OnCreate() {
    hinge_Joint = Get<engine::HingeJoint>();
    rgBody = Get<engine::RigidBody>();
    zbDetectOnHit = Get<ZombiePartDetectOnHit>();
    col = Get<engine::Collider>();
    if (!meshRenderer) meshRenderer = Get<engine::Solids>();
}

void HumveeComponent::SetPhaseBehit() {
    if (++Current_BehitCount >= Max_BehitCount && !isDestroyed && canBe_Disable) StopTakingHits();
}

void HumveeComponent::SetPhaseDestroy(double hpThreshold) {
    if (Current_DestroyPhase >= Max_DestroyPhase) return;
    if (Current_DestroyPhase < std::ssize(lst_HPThreshold) &&
        hpThreshold > lst_HPThreshold[Current_DestroyPhase])
        return;
    if (++Current_DestroyPhase >= Max_DestroyPhase) isDestroyed = true;
    if (canBe_Disable) StopTakingHits();
}

void HumveeComponent::SetPhaseExplosion(Vec3) { StopTakingHits(); }
void HumveeComponent::EnablePhysics(bool enable) { SetFalling(*rgBody, enable); }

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
    if (isDestroyed) return;
    TweenProperty(*meshRenderer, "_Color", {1, 0, 0, 1}, 0.25f).OnEnd([&mesh = *meshRenderer] {
        mesh.OwnMaterial().Set("_Color", Colour::White());
    });
}

void HumveeComponent::TakeDamageChangeEmission() {
    if (!isDestroyed) PulseEmission(*meshRenderer, {1.5f, 1.5f, 1.5f, 1.5f});
}

void HumveeComponent::PulseEmission(engine::Solids& mesh, Colour towards) {
    TweenProperty(mesh, "_EmissionColor", towards, 1).Delay(3).Loops(-1);
}

// ---- What the car's health breaks

void HumveeBodyComponent::SetPhaseDestroy(double hpThreshold) {
    HumveeComponent::SetPhaseDestroy(hpThreshold);
    if (Current_DestroyPhase == 1) group_Eff_3->SetActive(true), group_Eff_1->SetActive(true);
    if (Current_DestroyPhase == 2) group_Eff_2->SetActive(true);
    if (Current_DestroyPhase == 3) group_Eff_4->SetActive(true);
}

void HumveeBodyComponent::SetPhaseExplosion(Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    explosionEff->SetActive(true);
    ShowBroken();
    col->SetEnabled(false);
    broken_Object->Get<engine::RigidBody>()->ApplyExplosion(exploPos, 4000, kBlastRadius, 2);
    if (DSystem::instance()->userData->isEnableSoundEffect()) audSource->Play();
}

void HumveeCapoComponent::SetPhaseDestroy(double hpThreshold) {
    HumveeComponent::SetPhaseDestroy(hpThreshold);
    if (Current_DestroyPhase == 1 && !rgBody->HasGravity()) {
        ComeLoose();
        rgBody->ApplyForce(Object().Up() * kBonnetPush, ForceMode::Acceleration);
    }
    if (Current_DestroyPhase != 2) return;
    col->SetEnabled(true);
    if (!hinge_Joint) return;
    hinge_Joint->SetBreakForce(10);
    FlyFrom(Position(), 1000, 5);
}

void HumveeCapoComponent::SetPhaseExplosion(Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    col->SetEnabled(true);
    if (hinge_Joint) hinge_Joint->SetBreakForce(100);
    FlyFrom(exploPos, 2000, 3);
}

void HumveeTurretComponent::SetPhaseDestroy(double hpThreshold) {
    HumveeComponent::SetPhaseDestroy(hpThreshold);
    animator->SetEnabled(true);
    Object().SetLayer(engine::Index(DLayer::Ground));
}

void HumveeTurretComponent::SetPhaseExplosion(Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    animator->SetEnabled(false);
    FlyFrom(exploPos, 400, 2);
}

// ---- What bullets break

void HumveeShotOffComponent::SetPhaseExplosion(Vec3 exploPos) {
    HumveeComponent::SetPhaseExplosion(exploPos);
    FlyFrom(exploPos, 300, 1);
}

void HumveeDoorComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    const auto strength = static_cast<float>(engine::Random::Range(5, 10));
    Tween::TurnLocal(Object(), engine::Rotation::Euler({12, 12, 20}), 0.25f).OnEnd([this, strength] {
        StopTakingHits();
        ComeLoose();
        rgBody->ApplyForce(Object().Forward() * strength);
    });
}

void HumveeGlassComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    ComeLoose();
    rgBody->ApplyForce(Object().Forward() * -20, ForceMode::Acceleration);
}

void HumveeWheelComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    wheelCollider->SetRadius(kFlatTyre);
    isDestroyed = true;
    ShowBroken();
}

void HumveeAntenaComponent::SetPhaseBehit() {
    HumveeComponent::SetPhaseBehit();
    ComeLoose();
    rgBody->ApplyForceAt(Position(), (Position() - DSystem::instance()->player->Position()) * 100,
                         ForceMode::Acceleration);
}

void HumveeAddForce::OnFrame() {
    if (!engine::Input::KeyPressed("Space")) return;
    doneAddForce = true;
    SetFalling(*rgBody, true);
    rgBody->ApplyForce(Object().Up() * kBonnetPush, ForceMode::Acceleration);
}

}  // namespace Orvale
