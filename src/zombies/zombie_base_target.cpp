#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "battle/level/beacon_controller.h"
#include "battle/level/beacon_manager.h"
#include "battle/level/target_position_zombie.h"
#include "battle/level/zombie_destination_limit.h"
#include "battle/portals/teleport_blocker.h"
#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_behavior.h"
#include "core/global_layers_mask.h"
#include "core/is_one_of.h"
#include "core/pace.h"
#include "core/util/geometry.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::Random, engine::Rotation, engine::Time, engine::Vec3;

namespace {

constexpr engine::LayerMask kSightMask =
    engine::LayerMask::Of(DLayer::Fence, DLayer::Ground, DLayer::Consumable);

bool HasManyTargets() { return GameHub::instance()->missiontype() == MissionType::RaidBoss; }

// The player's double, while he stands and draws this enemy.
PlayerRef DoubleFor(ZombieBase& enemy) {
    for (const PlayerRef& twin : *PlayerController::holograms)
        if (twin && !twin->isDead() && enemy.IsAffectedByHologram()) return twin;
    return {};
}

// By something that bullets don't go through. His view may be elsewhere, with an arrow.
bool IsHiddenFromPlayer(const engine::Component& part) {
    const Vec3 eye = GameHub::instance()->player->Position(), way = part.Position() - eye;
    return std::ranges::any_of(
        engine::Physics::RaycastAll(eye, way, way.Length(), GlobalLayersMask::GroundMask),
        [](const engine::RaycastHit& hit) { return !DUtil::IsPenetrable(hit.collider->Object()); });
}

}  // namespace

// ---- Whom it attacks

void ZombieBase::SetTargetPlayer(IEnemyTarget* target) {
    _targetPlayer = target;
    targetObject = target ? &target->GetTransform() : nullptr;
}

bool ZombieBase::FindTargetPlayer() {
    const PlayerRef twin = DoubleFor(*this);
    SetTargetPlayer(twin ? twin.Get() : GameHub::instance()->player.Get());
    return true;
}

bool ZombieBase::IsAffectedByHologram() { return GameHub::instance()->boss() != this; }

std::vector<PlayerRef> ZombieBase::FindAlivePlayers() {
    const auto living = [](std::vector<PlayerRef> players) {
        std::erase_if(players, [](const PlayerRef& player) { return !player || player->isDead(); });
        return players;
    };
    const std::vector<PlayerRef> holograms =
        IsAffectedByHologram() ? living(*PlayerController::holograms) : std::vector<PlayerRef>{};
    return holograms.empty() ? living(GameHub::instance()->players) : holograms;
}

PlayerRef ZombieBase::FindNearestTarget(int order) {
    if (!HasManyTargets()) return {};
    std::vector<PlayerRef> players = FindAlivePlayers();
    if (players.empty()) return {};
    std::ranges::stable_sort(
        players, {}, [this](const PlayerRef& player) { return Distance(player->Position(), Position()); });
    return players[std::min(static_cast<std::size_t>(order), players.size() - 1)];
}

bool ZombieBase::FindRandomTargetPlayer() {
    PlayerRef choice = DoubleFor(*this);
    if (!choice) choice = GameHub::instance()->player;
    if (const std::vector<PlayerRef> players =
            HasManyTargets() ? FindAlivePlayers() : std::vector<PlayerRef>{};
        !players.empty()) {
        int draws = players.size() > 1 ? 20 : 1;
        do choice = players[static_cast<std::size_t>(Random::Range(0, static_cast<int>(players.size())))];
        while (--draws > 0 && choice == _lastTargetPlayer);
    }
    SetTargetPlayer(choice.Get());
    if (choice) _lastTargetPlayer = choice;
    return true;
}

bool ZombieBase::FindBeacon() {
    if (!BeaconManager::IsInstanceValid()) return false;
    const auto& beacons = BeaconManager::instance()->Beacons;
    if (!beacons.empty())
        SetTargetPlayer(std::ranges::min(beacons, {}, [this](const auto& beacon) {
                            return Distance(beacon->Position(), Position());
                        }).Get());
    return false;
}

bool ZombieBase::CheckRefreshTarget() {
    constexpr float kTooFar = 250;  // metres
    if (GameHub::instance()->IsGameEnd()) return false;
    const IEnemyTarget* target = targetPlayer();
    const bool isFar = target && Distance(Position(), targetObject->Position()) > kTooFar;
    const bool hasOnlyPlayer = !HasManyTargets() && (!target || target == GameHub::instance()->player.Get());
    const bool isGone = !hasOnlyPlayer && (!target || target->isDead());
    if (!isFar && !isGone) return false;
    FindTargetPlayer();
    return true;
}

void ZombieBase::FindAndGoToTarget() {
    const IEnemyTarget* before = targetPlayer();
    FindTargetPlayer();
    if (targetPlayer() != before) ChooseDestination();
}

ZombieBase::ObjectRef ZombieBase::GetTarget() {
    if (targetPlayer() && !GameHub::instance()->endBattle && (HasManyTargets() || IsAffectedByHologram()))
        return targetObject;
    return TargetPositionZombie::instance()->getTarget();
}

bool ZombieBase::IsStandingOnSameHeightWithTarget() {
    return std::abs(GetTargetPosition().y - Position().y) < 3;
}

void ZombieBase::UpdateDistanceToTarget() {
    const ObjectRef target = GetTarget();
    curDistanceToTarget = target ? (target->Position() - Position()).Flat().Length() : kFarAway;
}

bool ZombieBase::IsTargetReached(bool) { return curDistanceToTarget < GetAttackRange(); }
float ZombieBase::GetAttackRange() { return zombieConfig->AttackRange; }

// ---- Where it goes

Vec3 ZombieBase::ShuffledDestination() {
    FindTargetPlayer();
    if (const PlayerRef twin = DoubleFor(*this); twin && targetPlayer() == twin.Get())
        return engine::Navigation::Nearest(GetRandomPos(twin->Position()), 3).value_or(twin->Position());
    return ZombieDestinationLimit::Instance()->ShuffledDestination();
}

Vec3 ZombieBase::GetRandomPos(Vec3 origin) {
    const float share =
        IsOneOf(GameHub::instance()->missiontype(), {MissionType::Endless, MissionType::AR}) ? 0.5f : 0.7f;
    const IEnemyTarget* target = HasManyTargets() ? nullptr : targetPlayer();
    const float angle =
        target ? Random::Range(target->minimumX, target->maximumX) : Random::Range(-360.0f, 360.0f);
    return origin + Rotation::Euler(0, angle, 0).Forward() * (GetAttackRange() * share);
}

void ZombieBase::MoveNextPos() {
    const ConfigZombieTargetPosRecord* place =
        loopPos.empty()
            ? nullptr
            : ConfigManager::instance()->configZombieTargetPos()->GetRecordByName(loopPos.front());
    if (!place) return;
    CurTargetPos = {place->PosX, place->PosY, place->PosZ};
    curTargetPosRadius = place->Radius;
    std::rotate(loopPos.begin(), loopPos.begin() + 1, loopPos.end());
    ChangeDestination();
    Idle();
}

void ZombieBase::RefreshNavigationDest() {
    CurTargetPos = GetTargetPosition();
    curTargetPosRadius = GetAttackRange();
}

engine::Ref<engine::Animator> ZombieBase::GetAnimator() const { return Get<engine::Animator>(); }
engine::Ref<engine::NavigationAgent> ZombieBase::GetNavMeshAgent() const {
    return Get<engine::NavigationAgent>();
}

void ZombieBase::SetApplyRootMotion(bool value) {
    CacheApplyRootMotion = value;
    GetAnimator()->SetMovesObject(value &&
                                  CheatManager::Instance()->CurrentTimeScale() < timeScaleToUpdateAgent);
}

// When developers let the game run fast, an agent's steps are long enough to cut corners and to pass its
// goal.
void ZombieBase::UpdateAgent() {
    const Vec3 from = std::exchange(prePos, Position());
    if (CheatManager::Instance()->CurrentTimeScale() < timeScaleToUpdateAgent) return;
    const auto agent = GetNavMeshAgent();
    if (!agent || !agent->IsEnabled() || !agent->MovesObject() || !agent->HasPath() ||
        curDistanceToTarget <= GetAttackRange())
        return;

    const Vec3 step = agent->NextPosition() - from;
    if (agent->Speed() >= 3 && step.Length() > 0.01f) {
        const auto path =
            engine::Navigation::Path(from, agent->Destination(), {agent->Type(), agent->Areas()});
        const Vec3 onPath =
            path.IsComplete() ? DUtil::GetPathWithDistance(path.corners, step.Length()).back() : from + step;
        if (Angle(onPath - from, step) > 60) {
            agent->SetNextPosition(onPath);
            agent->SetVelocity((onPath - from).Normalized() * zombieConfig->zombieSpeed);
        }
    }
    for (float t = 0; t < 1 && Time::Scale() > 0; t += 1 / (2 * Time::Scale()))
        if (const Vec3 passed = Lerp(from, agent->NextPosition(), t);
            Distance(passed, agent->Destination()) < 0.05f)
            return agent->SetNextPosition(passed);
}

// ---- Being stuck

void ZombieBase::UpdateCheckStuck() {
    if (!IsLiving() || checkStuckState == CheckStuckState::Done || GameHub::instance()->IsGameEnd()) return;
    if (IsSafeForTooLong()) {
        checkStuckState = CheckStuckState::Done;
        return DoStuck();
    }
    if ((counterCheckStuck -= Time::Delta()) > 0) return;
    counterCheckStuck = timeCheckStuck();
    DoCheckStuck();
}

void ZombieBase::DoCheckStuck() {
    if (isDead() || TeleportBlocker::IsProtectedZb(*this) || !CheckStuck()) return;
    checkStuckState = CheckStuckState::Done;
    DoStuck();
}

// Also one in plain sight. The longest that is meant are the 25 s in which a fallen one waits to be raised. A
// parasite may ride for as long as its host lives.
bool ZombieBase::IsSafeForTooLong() {
    constexpr float kTooLong = 60;         // seconds
    constexpr float kOutOfTheWorld = 500;  // metres from its middle
    const bool isSafe = !IsBoss() && (isDead() || (IsOutOfReach() && CanAffect()) ||
                                      Position().SquaredLength() > kOutOfTheWorld * kOutOfTheWorld);
    secondsSafe = isSafe ? secondsSafe + Time::Delta() : 0;
    return secondsSafe > kTooLong;
}

bool ZombieBase::CheckStuck() {
    if (beingFrozen || beingRoot || animSpeed < 1) return false;
    const PartRef body = bodyPart ? bodyPart : GetPart(ZombiePart::BodyBelow);
    const bool isStuck = headPart && IsHiddenFromPlayer(*headPart) && (!body || IsHiddenFromPlayer(*body)) &&
                         CheckStuckPosition();
    cacheCheckStuck = Position();
    return isStuck;
}

bool ZombieBase::CheckStuckPosition() { return Distance(Position(), cacheCheckStuck) <= 0.2f; }

// ---- Sight

bool ZombieBase::IsBlocked(Vec3 from, Vec3 to, engine::LayerMask layers, float radius) {
    const Vec3 way = to - from;
    return (radius > 0 ? engine::Physics::SphereCast(from, radius, way, way.Length(), layers)
                       : engine::Physics::Raycast(from, way, way.Length(), layers))
        .has_value();
}

bool ZombieBase::isBehindWall(Vec3 eyePos) {
    if (traits->isVehicle) return false;
    if (headCollider) isbehindwall = IsBlocked(eyePos, headCollider->Position(), kSightMask, 0.1f);
    return isbehindwall;
}

bool ZombieBase::isBehindWall(const engine::SceneObject& eye) {
    return (!headCollider && !traits->isVehicle) || isBehindWall(eye.Position());
}

bool ZombieBase::isBehindWallAutoplay(float radius, Vec3 eyePos) {
    return isbehindwall = IsBlocked(eyePos, headCollider ? headCollider->Position() : bodyPart->Position(),
                                    kSightMask, onceExposed ? 0 : radius);
}

bool ZombieBase::isBehindWallAutoplay(float radius, const engine::SceneObject& eye) {
    return !headCollider || isBehindWallAutoplay(radius, eye.Position());
}

bool ZombieBase::isBehindWallExtent(Vec3 eyePos) {
    if (!headCollider || !IsBlocked(eyePos, headCollider->Position(), kSightMask, 0.1f)) return false;
    const Vec3 centre = headCollider->GetWorldCenter(),
               side = Cross(Vec3::Up(), (eyePos - centre).Flat().Normalized());
    return std::ranges::all_of(std::array{-side, side, Vec3::Up(), -Vec3::Up()}, [&](Vec3 rim) {
        return IsBlocked(eyePos, centre + rim * headCollider->radiusHead, kSightMask);
    });
}

// A ball of two metres would always touch the street that the player stands on, or the pavement beside it.
bool ZombieBase::isExposed() {
    constexpr float kClearView = 2, kAboveKerb = 0.25f;  // metres
    if (onceExposed) return true;
    const Vec3 eye = GameHub::instance()->player->mainCamera->Position();
    const float clearance = std::min(eye.y, HeadPosition().y) - Position().y;
    return onceExposed = !isBehindWallAutoplay(std::clamp(clearance - kAboveKerb, 0.0f, kClearView), eye);
}

// ---- Turning

void ZombieBase::RotateTowards(Vec3 direction, float speed, float minAngle) {
    const Rotation wanted = Rotation::Look(direction);
    if (Angle(Turn(), wanted) < minAngle) return;
    SetTurn(Rotation::Euler(
        0, Slerp(Turn(), wanted, ShareOfFrame(engine::Clamp01(Time::PhysicsStep() * speed))).EulerAngles().y,
        0));
}

// Only as far as the player can still turn to it.
Vec3 ZombieBase::RotateAround(Vec3 centre, Vec3 axis, float angle) {
    const Rotation turn = Rotation::AngleAxis(angle, axis);
    const Vec3 point = centre + turn * (Position() - centre);
    const ZombieDestinationLimit& limit = *ZombieDestinationLimit::Instance();
    const Vec3 way = point - limit.Position();
    if (way.SquaredLength() > 9 && Angle(way, limit.Object().Forward()) < limit.Limit / 2)
        Object().SetPlace(point, turn * Turn());
    return Position();
}

void ZombieBase::LookAtTarget() {
    if (targetPlayer()) Object().LookAt(targetObject->Position());
}

}  // namespace Orvale
