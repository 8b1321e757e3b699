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
    // Such a way point lets the animator begin with grazing.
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

// Makes the deer flinch, and its first flinch makes it angry. Hits by anything but a gun are only forgotten.
void ZombieDeer::CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) {
    if (cacheGunDmg) Bounding::CheckStateManagerBehit(beHitPart);
    beHitPart.clear();
}

void ZombieDeer::SetAnimBehitSkill(Skill_Type skillType, bool fromGun) {
    if (fromGun) Bounding::SetAnimBehitSkill(skillType, fromGun);
}

// ---- Walking and grazing

void ZombieDeer::SetWalkSpeed() {
    NewAgent->SetSpeed(1);
    NewAgent->SetAcceleration(240);  // so much that it walks at full speed at once
    NewAgent->SetAngularSpeed(100);
}

void ZombieDeer::ForcedUpdateTransformToAgent() {
    if (isPushBack) return AgentUpdate();  // a hit pushes the body, so this time the agent follows
    NewAgent->SetSpeed(animSpeed);
    SetPosition(NewAgent->Position());
    desRot = NewAgent->Turn();
}

Vec3 ZombieDeer::NextPatrolPos() {
    if (!patrol) patrol = InitPatrolPos();
    const bool goesRight = patrol->isRightNext;
    patrol->isRightNext = !goesRight;
    return patrol->ends[goesRight];  // 0 is the left end, 1 the right end
}

// The two ends are to the left and right of the spawn point. If there are walls or things in between, the
// ends are closer together.
ZombieDeer::Patrol ZombieDeer::InitPatrolPos() const {
    // All in metres, from the middle to one end.
    constexpr float kWidest = 3.5f, kNarrowest = 0.5f, kStep = 0.5f;
    constexpr float kSpare = 0.75f;  // room for the body between an end and the wall
    constexpr float kFarthestGround = 1.5f;
    const Vec3 middle = Position() + Vec3::Up(), right = Object().Right();
    float half = kWidest;
    while (half > kNarrowest &&
           IsBlocked(middle + right * half, middle - right * half, engine::LayerMask::Of(DLayer::Ground)))
        half -= kStep;
    half -= kSpare;
    const auto onGround = [](Vec3 point) {
        return engine::Navigation::Nearest(point, kFarthestGround,
                                           {/*agentType=*/{}, engine::AreaMask::Named("Humanoid")})
            .value_or(point - Vec3::Up());
    };
    return {.ends = {onGround(middle - right * half), onGround(middle + right * half)},
            .isRightNext = engine::Random::Range(0, 100) < 50};
}

// A deer with a way point goes there first and takes a mouthful of grass.
void ZombieDeer::UpdateIsTargetReached() {
    if (!WayPointPath) return Bounding::UpdateIsTargetReached();
    if (InBlockStep() || !IsTargetReached(/*raycast=*/false)) return;
    SetWayPoint(nullptr);
    SetTrigger(engine::NameHash{"EatGrass"});
}

// A whirl carries the deer along only if it is angry. While it grazes, it stays where it is, and the result
// (the point 0, 0, 0) has no meaning.
Vec3 ZombieDeer::RotateAround(Vec3 centre, Vec3 axis, float angle) {
    const bool isAngry = GetBool(DAnimParam::InAngry) || GetBool(DAnimParam::HaveAngry);
    return isAngry ? Bounding::RotateAround(centre, axis, angle) : Vec3{};
}

// ---- The dash

void ZombieDeer::GenZigZagPath() {
    zigZagPathHelper->zigZagAngle = zbLevel == 1 ? 7.5f : 15;  // degrees; higher levels swerve more
    zigZagPathHelper->GenZigZagPath(ShuffledDestination());
}

// Sends the agent to the next bend of the path. The agent is far faster than the deer, because it has only a
// moment to get there.
void ZombieDeer::ForcedUpdateGetNextZigZagPointDestination() {
    NewAgent->SetSpeed(20);
    NewAgent->SetAcceleration(1000);
    NewAgent->SetAngularSpeed(1000);
    NewAgent->SetDestination(zigZagPathHelper->GetNextZigZagPoint());
}

// Stops the agent where the deer can reach the player. The next leap then ends there.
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
