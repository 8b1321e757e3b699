#include "zombies/kinds/flyers/hovering_zombie.h"

#include "battle/level/area_manager.h"
#include "battle/level/route_managers.h"
#include "battle/level/zombie_destination_limit.h"
#include "config/tables/enemies/config_zombie.h"
#include "engine/animation/animator.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "zombies/d_anim_param.h"

namespace Orvale {

using engine::Random, engine::Rotation, engine::Time, engine::Vec3;

DESCRIBE(HoveringZombie, MaxTimeRandomPosition)

bool HoveringZombie::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index,
                                 float zombieRotate) {
    const bool hasStarted = FlyingZombie::StartAction(zombieID, appType, pos, index, zombieRotate);
    const auto route = FlyRouteManager::instance()->GetRoute(index);
    spline = route ? route->spline : nullptr;
    // The areas are numbered from 1. If the mission has a timetable, the director (Gameplay) sets another
    // area after this call.
    AttackAreaRef = AreaManager::GetAttackAreaPosWithIndex(1);
    changeAttackAreaStructs.clear();
    counterChangeAttackArea = 0;
    Speed = MaxSpeedInAttackArea = zombieConfig->zombieSpeed;
    posVelocity = rotVelocity = desAlphaForward = {};
    SetPosition(spline ? spline->PositionAt(0) : AreaCentre());
    if (spline) SetTurn(spline->OrientationAt(0));
    SetMovingState(spline ? MyMovingState::MoveToSpline : MyMovingState::MoveToArea);
    return hasStarted;
}

// Reads the timetable. An entry with an area that the map lacks is left out, and reported as an error.
void HoveringZombie::SetAction(const std::string& strAction) {
    changeAttackAreaStructs.clear();
    if (strAction.empty()) return;
    const auto fields = engine::Split(strAction, "|");
    for (std::size_t i = 0; i + 1 < fields.size(); i += 2) {
        const auto time = engine::ParseReal<float>(fields[i]);
        const auto area = engine::ParseInt(fields[i + 1]);
        if (time && area && AreaManager::GetAttackAreaPosWithIndex(*area))
            changeAttackAreaStructs.push_back({*time, *area});
    }
    if (changeAttackAreaStructs.size() * 2 != fields.size())
        engine::log::Error(
            engine::Format("--> zombie: \"{0}\" in mission row {1} is not a list of times and areas",
                           strAction, IDInMission));
}

// If the map has no attack areas, this is a place in the air in front of the player.
Vec3 HoveringZombie::AreaCentre() const {
    constexpr Vec3 kBeforePlayer{0, 3, 9};  // 3 metres above him and 9 metres in front of him
    return AttackAreaRef ? AttackAreaRef->GetCenterPosition()
                         : ZombieDestinationLimit::Instance()->Object().ToWorld(kBeforePlayer);
}

void HoveringZombie::SetMovingState(MyMovingState state) {
    MyMovingStateRef = state;
    SetBool(DAnimParam::IsMoveToArea, state == MyMovingState::MoveInArea);
    counterPos = 0;
    if (state == MyMovingState::MoveOnSpline || state == MyMovingState::Dead) return;
    realAlphaForward = desAlphaForward = {};
    desForward = state == MyMovingState::MoveToArea ? AreaCentre() - Position() : Object().Forward();
}

void HoveringZombie::OnFrame() {
    FlyingZombie::OnFrame();
    if (!IsActing() || animator->Speed() <= 0 || MyMovingStateRef == MyMovingState::Dead) return;
    if (MyMovingStateRef != MyMovingState::MoveInArea) return FlyIn();
    FollowTimetable();
    // The base class has already called CheckAttackSpeed in this frame, and each call counts down the time
    // until the next attack. So hovering enemies attack twice as often as their row says.
    CheckAttackSpeed();
    Hover();
}

// ---- The way in

float HoveringZombie::GetTotalLenght() const { return spline->Length(); }

Vec3 HoveringZombie::GetPositionBySpeedAndTime(float speed, float time, float alpha) const {
    return spline->PositionAt(engine::Clamp01((speed * time + alpha) / GetTotalLenght()));
}

Vec3 HoveringZombie::GetTangentBySpeedAndTime(float speed, float time) const {
    return spline->OrientationAt(engine::Clamp01(speed * time / GetTotalLenght())).Forward();
}

void HoveringZombie::FlyIn() {
    constexpr float kTurnTimeOfBat = 0.1f, kTurnTime = 0.2f;  // seconds; larger values turn more smoothly
    if (IsHalted()) return;
    if (MyMovingStateRef == MyMovingState::MoveOnSpline)
        FlyOnRoute();
    else if (MyMovingStateRef == MyMovingState::MoveToSpline && FlyTo(spline->PositionAt(0), Speed))
        SetMovingState(MyMovingState::MoveOnSpline);
    else if (MyMovingStateRef == MyMovingState::MoveToArea && FlyTo(AreaCentre(), Speed))
        SetMovingState(MyMovingState::MoveInArea);
    TurnTowards(desForward, ZOMBIE_TYPE() == ZombieModel::Bat ? kTurnTimeOfBat : kTurnTime);
}

void HoveringZombie::FlyOnRoute() {
    constexpr float kBank = 3.5f;     // degrees that it leans into a bend of one degree a metre
    constexpr float kLooksAhead = 1;  // metres
    counterPos += Time::Delta() * animator->Speed();
    const Vec3 place = GetPositionBySpeedAndTime(Speed, counterPos);
    FlyTo(place, 2 * Speed);  // so fast that it gets back to the route if something has moved it away
    if (Speed * counterPos >= GetTotalLenght()) return SetMovingState(MyMovingState::MoveToArea);
    const Vec3 ahead = GetPositionBySpeedAndTime(Speed, counterPos, kLooksAhead) - place;
    desAlphaForward = {0, 0, SignedAngle(ahead.Flat(), Object().Forward().Flat(), Vec3::Up()) * kBank};
    desForward = GetTangentBySpeedAndTime(Speed, counterPos);
}

bool HoveringZombie::FlyTo(Vec3 point, float speed) {
    constexpr float kReached = 0.1f;  // metres
    const float step = speed * Time::Delta() * animator->Speed();
    const bool isPulledBySkill = IsMoveToPosition;
    if (!isPulledBySkill) SetPosition(MoveTowards(Position(), point, step));
    return Distance(Position(), point) <= kReached;
}

// The rotation has two parts: where the enemy heads, and how far he banks and tips (`realAlphaForward`). Each
// part changes smoothly at a speed of its own.
void HoveringZombie::TurnTowards(Vec3 forward, float smoothTime) {
    constexpr float kBankTime = 0.2f;  // seconds; a larger value banks more smoothly
    const Vec3 heading = Turn() * (Rotation::Euler(realAlphaForward).Inverse() * Vec3::Forward());
    const Vec3 newHeading =
        SmoothDamp(heading, forward, posVelocity, smoothTime, engine::kInfinity, Time::Delta());
    realAlphaForward = SmoothDamp(realAlphaForward, desAlphaForward, rotVelocity, kBankTime,
                                  engine::kInfinity, Time::Delta());
    SetTurn(Rotation::Look(newHeading) * Rotation::Euler(realAlphaForward));
}

// ---- In its area

void HoveringZombie::FollowTimetable() {
    if (changeAttackAreaStructs.empty()) return;
    counterChangeAttackArea += Time::Delta();
    if (counterChangeAttackArea < changeAttackAreaStructs.front().Time) return;
    AttackAreaRef = AreaManager::GetAttackAreaPosWithIndex(changeAttackAreaStructs.front().AttackArea);
    changeAttackAreaStructs.pop_front();
    counterChangeAttackArea = 0;
}

void HoveringZombie::Drift(float lift) {
    counterPos -= Time::Delta();
    if (counterPos <= 0) {
        counterPos = Random::Range(0.0f, MaxTimeRandomPosition);
        nextPosition = AttackAreaRef ? AttackAreaRef->GetRandomPositionInSide() : AreaCentre();
    }
    const float speed = Random::Range(0.0f, MaxSpeedInAttackArea);  // another speed in each frame
    FlyTo(nextPosition + Vec3::Up() * lift, speed);
}

}  // namespace Orvale
