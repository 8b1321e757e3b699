#include "zombies/kinds/deer/zombie_deer.h"

#include "battle/level/way_point_path.h"
#include "core/paths/zig_zag_path_helper.h"
#include "engine/core/random.h"
#include "terms/d_layer.h"
#include "zombies/d_anim_param.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ZombieDeer, MyEyes, zigZagPathHelper)

bool ZombieDeer::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) {
    const bool hasStarted = Bounding::StartAction(zombieID, appType, pos, index, zombieRotate);
    patrol.reset();
    cacheGunDmg = false;
    zigZagPathHelper->ClearPath();
    SetBool(DAnimParam::HaveSpecialAttack, true);
    SetBool(DAnimParam::HaveWayPoint,
            WayPointPath && WayPointPath->myType == WayPointPath::MyType::AttackNow);
    SetWalkSpeed();
    EnableEyes(false);
    return hasStarted;
}

void ZombieDeer::EnableEyes(bool on) {
    for (const ObjectRef& eye : MyEyes) eye->SetActive(on);
}

void ZombieDeer::Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) {
    EnableEyes(false);
    Bounding::Dead(part, skill, strength, skillType);
}

// ---- Hits

void ZombieDeer::BeHit(PartHit hit) {
    cacheGunDmg = hit.gunDmg;
    Bounding::BeHit(std::move(hit));
}

void ZombieDeer::CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) {
    if (cacheGunDmg) Bounding::CheckStateManagerBehit(beHitPart);
    beHitPart.clear();
}

void ZombieDeer::SetAnimBehitSkill(Skill_Type skillType, bool fromGun) {
    if (fromGun) Bounding::SetAnimBehitSkill(skillType, true);
}

// ---- Walking and grazing

void ZombieDeer::SetWalkSpeed() {
    NewAgent->SetSpeed(1);
    NewAgent->SetAcceleration(240);
    NewAgent->SetAngularSpeed(100);
}

void ZombieDeer::ForcedUpdateTransformToAgent() {
    if (isPushBack) return AgentUpdate();
    NewAgent->SetSpeed(animSpeed);
    SetPosition(NewAgent->Position());
    desRot = NewAgent->Turn();
}

Vec3 ZombieDeer::NextPatrolPos() {
    if (!patrol) patrol = InitPatrolPos();
    return patrol->ends[std::exchange(patrol->isRightNext, !patrol->isRightNext)];
}

// As wide as the walls beside it allow.
ZombieDeer::Patrol ZombieDeer::InitPatrolPos() const {
    const Vec3 middle = Position() + Vec3::Up(), right = Object().Right();
    float half = 3.5f;
    while (half > 0.5f &&
           IsBlocked(middle + right * half, middle - right * half, engine::LayerMask::Of(DLayer::Ground)))
        half -= 0.5f;
    half -= 0.75f;
    const auto onGround = [](Vec3 point) {
        return engine::Navigation::Nearest(point, 1.5f, {{}, engine::AreaMask::Named("Humanoid")})
            .value_or(point - Vec3::Up());
    };
    return {{onGround(middle - right * half), onGround(middle + right * half)},
            engine::Random::Range(0, 100) < 50};
}

void ZombieDeer::UpdateIsTargetReached() {
    if (!WayPointPath) return Bounding::UpdateIsTargetReached();
    if (InBlockStep() || !IsTargetReached(false)) return;
    SetWayPoint(nullptr);
    SetTrigger(engine::NameHash{"EatGrass"});
}

Vec3 ZombieDeer::RotateAround(Vec3 centre, Vec3 axis, float angle) {
    return GetBool(DAnimParam::InAngry) || GetBool(DAnimParam::HaveAngry)
               ? Bounding::RotateAround(centre, axis, angle)
               : Vec3{};
}

// ---- The dash

void ZombieDeer::GenZigZagPath() {
    zigZagPathHelper->zigZagAngle = zbLevel == 1 ? 7.5f : 15;
    zigZagPathHelper->GenZigZagPath(ShuffledDestination());
}

void ZombieDeer::ForcedUpdateGetNextZigZagPointDestination() {
    NewAgent->SetSpeed(20);
    NewAgent->SetAcceleration(1000);
    NewAgent->SetAngularSpeed(1000);
    NewAgent->SetDestination(zigZagPathHelper->GetNextZigZagPoint());
}

void ZombieDeer::CheckRangeAttack() {
    if (IsAgentInRange()) SetAgentIsStopped(true);
}

void ZombieDeer::UnlockZombie() {
    zigZagPathHelper->ClearPath();
    Bounding::UnlockZombie();
}

void ZombieDeer::StopPushBack() {
    zigZagPathHelper->ClearPath();
    Bounding::StopPushBack();
}

void ZombieDeer::StopThrowUp() {
    zigZagPathHelper->ClearPath();
    Bounding::StopThrowUp();
}

}  // namespace Orvale
