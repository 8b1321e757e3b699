// How enemies choose whom to attack and where to go, how the game notices that they are stuck, and whether
// the player can see them.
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

// What an enemy can hide behind.
constexpr engine::LayerMask kSightMask =
    engine::LayerMask::Of(DLayer::Fence, DLayer::Ground, DLayer::Consumable);
constexpr float kSightRadius = 0.1f;  // metres; a gap must be wider than this line of sight

// The squad raid has several players. In all other battles the player fights alone, and only his double can
// draw enemies away from him.
bool HasManyTargets() { return GameHub::instance()->missiontype() == MissionType::RaidBoss; }

// The double of the player that some skins send into the battle ("hologram" in the code). None if there is no
// living double, or if this enemy ignores it, as the boss of the battle does.
PlayerRef DoubleFor(ZombieBase& enemy) {
    for (const PlayerRef& twin : *PlayerController::holograms)
        if (twin && !twin->isDead() && enemy.IsAffectedByHologram()) return twin;
    return {};
}

// Whether something that bullets can't go through is between the player and the part. The line doesn't start
// at the camera, because the camera may follow an arrow at the moment.
bool IsHiddenFromPlayer(const engine::Component& part) {
    const Vec3 eye = GameHub::instance()->player->Position();
    const Vec3 toPart = part.Position() - eye;
    const auto stopsBullets = [](const engine::RaycastHit& hit) {
        return !DUtil::IsPenetrable(hit.collider->Object());
    };
    return std::ranges::any_of(
        engine::Physics::RaycastAll(eye, toPart, toPart.Length(), GlobalLayersMask::GroundMask),
        stopsBullets);
}

}  // namespace

// ---- Whom the enemy attacks

// Despite the name, a target can also be a beacon. `targetObject` becomes null if the target is
// destroyed; `_targetPlayer` would not.
void ZombieBase::SetTargetPlayer(IEnemyTarget* target) {
    _targetPlayer = target;
    targetObject = target ? &target->GetTransform() : nullptr;
}

// There is always somebody to attack, so this returns true.
bool ZombieBase::FindTargetPlayer() {
    const PlayerRef twin = DoubleFor(*this);
    SetTargetPlayer(twin ? twin.Get() : GameHub::instance()->player.Get());
    return true;
}

bool ZombieBase::IsAffectedByHologram() { return GameHub::instance()->boss() != this; }

// Living doubles draw the enemy away from the players themselves.
std::vector<PlayerRef> ZombieBase::FindAlivePlayers() {
    const auto living = [](std::vector<PlayerRef> players) {
        std::erase_if(players, [](const PlayerRef& player) { return !player || player->isDead(); });
        return players;
    };
    const std::vector<PlayerRef> holograms =
        IsAffectedByHologram() ? living(*PlayerController::holograms) : std::vector<PlayerRef>{};
    return holograms.empty() ? living(GameHub::instance()->players) : holograms;
}

// `order` is 0 for the nearest player, 1 for the second nearest. If there are fewer players, the result is
// the farthest. In battles that the player fights alone, the result is null.
PlayerRef ZombieBase::FindNearestTarget(int order) {
    if (!HasManyTargets()) return {};
    std::vector<PlayerRef> players = FindAlivePlayers();
    if (players.empty()) return {};
    std::ranges::stable_sort(
        players, {}, [this](const PlayerRef& player) { return Distance(player->Position(), Position()); });
    return players[std::min(static_cast<std::size_t>(order), players.size() - 1)];
}

// With several players, this chooses another one than last time. It gives up after 20 random draws.
bool ZombieBase::FindRandomTargetPlayer() {
    PlayerRef choice = DoubleFor(*this);
    if (!choice) choice = GameHub::instance()->player;
    const std::vector<PlayerRef> players = HasManyTargets() ? FindAlivePlayers() : std::vector<PlayerRef>{};
    if (!players.empty()) {
        const int mostDraws = players.size() > 1 ? 20 : 1;
        for (int draw = 0; draw < mostDraws; ++draw) {
            choice = players[static_cast<std::size_t>(Random::Range(0, static_cast<int>(players.size())))];
            if (choice != _lastTargetPlayer) break;
        }
    }
    SetTargetPlayer(choice.Get());
    if (choice) _lastTargetPlayer = choice;
    return true;
}

// Aims at the nearest beacon, where the player defends beacons. The result is always false and tells nothing.
bool ZombieBase::FindBeacon() {
    if (!BeaconManager::IsInstanceValid()) return false;
    const auto& beacons = BeaconManager::instance()->Beacons;
    const auto distance = [this](const auto& beacon) { return Distance(beacon->Position(), Position()); };
    if (!beacons.empty()) SetTargetPlayer(std::ranges::min(beacons, {}, distance).Get());
    return false;
}

// Chooses a new target if the old one is too far away or has gone. Returns whether it did. A player who
// fights alone stays the target when he is defeated, since there is nobody else.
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

// The object to walk to and to hit. Without a target of his own, the enemy heads for the place of the player.
ZombieBase::ObjectRef ZombieBase::GetTarget() {
    const bool hasOwnTarget =
        targetPlayer() && !GameHub::instance()->endBattle && (HasManyTargets() || IsAffectedByHologram());
    return hasOwnTarget ? targetObject : TargetPositionZombie::instance()->getTarget();
}

bool ZombieBase::IsStandingOnSameHeightWithTarget() {
    constexpr float kSameHeight = 3;  // metres
    return std::abs(GetTargetPosition().y - Position().y) < kSameHeight;
}

void ZombieBase::UpdateDistanceToTarget() {
    const ObjectRef target = GetTarget();
    curDistanceToTarget = target ? (target->Position() - Position()).Flat().Length() : kFarAway;
}

// Here only the distance counts. Kinds that override this can also ask for a clear line (`raycast`).
bool ZombieBase::IsTargetReached(bool) { return curDistanceToTarget < GetAttackRange(); }
float ZombieBase::GetAttackRange() { return zombieConfig->AttackRange; }

// ---- Where the enemy goes

// A random place from which the enemy can attack the player or his double.
Vec3 ZombieBase::ShuffledDestination() {
    FindTargetPlayer();
    constexpr float kSearched = 3;  // metres around the random place
    const PlayerRef twin = DoubleFor(*this);
    if (twin && targetPlayer() == twin.Get())
        return engine::Navigation::Nearest(GetRandomPos(twin->Position()), kSearched)
            .value_or(twin->Position());
    return ZombieDestinationLimit::Instance()->ShuffledDestination();
}

// A place around `origin`, well within the enemy's attack range. It is in a direction in which a player who
// fights alone can look.
Vec3 ZombieBase::GetRandomPos(Vec3 origin) {
    const bool comesCloser =
        IsOneOf(GameHub::instance()->missiontype(), {MissionType::Endless, MissionType::AR});
    const float shareOfRange = comesCloser ? 0.5f : 0.7f;
    const IEnemyTarget* target = HasManyTargets() ? nullptr : targetPlayer();
    const float yaw =
        target ? Random::Range(target->minimumX, target->maximumX) : Random::Range(-360.0f, 360.0f);
    return origin + Rotation::Euler(0, yaw, 0).Forward() * (GetAttackRange() * shareOfRange);
}

// Sends a patrolling enemy to the next place of his round, and moves this place to the end of the list.
void ZombieBase::MoveNextPos() {
    if (loopPos.empty()) return;
    const ConfigZombieTargetPosRecord* place =
        ConfigManager::instance()->configZombieTargetPos()->GetRecordByName(loopPos.front());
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

// Root motion means that the walking clip moves the enemy. If developers let the game run faster than
// `timeScaleToUpdateAgent`, the navigation agent moves him instead.
void ZombieBase::SetApplyRootMotion(bool value) {
    CacheApplyRootMotion = value;
    GetAnimator()->SetMovesObject(value &&
                                  CheatManager::Instance()->CurrentTimeScale() < timeScaleToUpdateAgent);
}

// If developers let the game run fast, the agent's steps are so long that it cuts corners and runs past its
// goal. This corrects both.
void ZombieBase::UpdateAgent() {
    const Vec3 from = std::exchange(prePos, Position());
    if (CheatManager::Instance()->CurrentTimeScale() < timeScaleToUpdateAgent) return;
    const auto agent = GetNavMeshAgent();
    const bool isWalking = agent && agent->IsEnabled() && agent->MovesObject() && agent->HasPath();
    if (!isWalking || curDistanceToTarget <= GetAttackRange()) return;

    // A step that leads too far away from the path has cut a corner. This only happens to fast agents.
    constexpr float kFast = 3;         // metres a second
    constexpr float kCutsCorner = 60;  // degrees between the step and the path
    const Vec3 step = agent->NextPosition() - from;
    if (agent->Speed() >= kFast && step.Length() > 0.01f) {
        const auto path =
            engine::Navigation::Path(from, agent->Destination(), {agent->Type(), agent->Areas()});
        const Vec3 onPath =
            path.IsComplete() ? DUtil::GetPathWithDistance(path.corners, step.Length()).back() : from + step;
        if (Angle(onPath - from, step) > kCutsCorner) {
            agent->SetNextPosition(onPath);
            agent->SetVelocity((onPath - from).Normalized() * zombieConfig->zombieSpeed);
        }
    }
    // Stops the agent at its goal if the goal lies on the step. The faster the game runs, the longer is the
    // step, and the more points of it are tested.
    for (float share = 0; share < 1 && Time::Scale() > 0; share += 1 / (2 * Time::Scale())) {
        const Vec3 passed = Lerp(from, agent->NextPosition(), share);
        constexpr float kAtGoal = 0.05f;  // metres
        if (Distance(passed, agent->Destination()) < kAtGoal) return agent->SetNextPosition(passed);
    }
}

// ---- Being stuck. An enemy whom the player can't shoot would hold up the battle, so DoStuck kills him.
// Every few seconds a check looks whether he is out of sight and hasn't moved since the last check.

void ZombieBase::UpdateCheckStuck() {
    if (!IsLiving() || checkStuckState == CheckStuckState::Done || GameHub::instance()->IsGameEnd()) return;
    if (IsSafeForTooLong()) {
        checkStuckState = CheckStuckState::Done;
        return DoStuck();
    }
    counterCheckStuck -= Time::Delta();
    if (counterCheckStuck > 0) return;
    counterCheckStuck = timeCheckStuck();
    DoCheckStuck();
}

void ZombieBase::DoCheckStuck() {
    if (isDead() || TeleportBlocker::IsProtectedZb(*this) || !CheckStuck()) return;
    checkStuckState = CheckStuckState::Done;
    DoStuck();
}

// Whether nothing could hurt the enemy for a minute: he was dead without being counted, hidden, or far
// outside the scene. This also counts if the player sees him. By the rules of the game the longest such time
// is 25 seconds, in which a fallen enemy waits for his revival. CanAffect() leaves out a parasite on a living
// host, which can't be hit either, but may ride for as long as it likes.
bool ZombieBase::IsSafeForTooLong() {
    constexpr float kTooLong = 60;         // seconds
    constexpr float kOutOfTheWorld = 500;  // metres from the middle of the scene
    const bool isOutOfTheWorld = Position().SquaredLength() > kOutOfTheWorld * kOutOfTheWorld;
    const bool isSafe = !IsBoss() && (isDead() || (IsOutOfReach() && CanAffect()) || isOutOfTheWorld);
    secondsSafe = isSafe ? secondsSafe + Time::Delta() : 0;
    return secondsSafe > kTooLong;
}

// Whether the enemy is stuck: the player can hit neither his head nor his body, and he hasn't moved since the
// last check. An enemy who is held or slowed is never stuck, because he can't get away now.
bool ZombieBase::CheckStuck() {
    if (beingFrozen || beingRoot || animSpeed < 1) return false;
    const PartRef body = bodyPart ? bodyPart : GetPart(ZombiePart::BodyBelow);
    const bool isStuck = headPart && IsHiddenFromPlayer(*headPart) && (!body || IsHiddenFromPlayer(*body)) &&
                         CheckStuckPosition();
    cacheCheckStuck = Position();
    return isStuck;
}

// Whether the enemy is still where he was at the last check.
bool ZombieBase::CheckStuckPosition() {
    constexpr float kSamePlace = 0.2f;  // metres
    return Distance(Position(), cacheCheckStuck) <= kSamePlace;
}

// ---- Sight

bool ZombieBase::IsBlocked(Vec3 from, Vec3 to, engine::LayerMask layers, float radius) {
    const Vec3 line = to - from;
    const auto hit = radius > 0 ? engine::Physics::SphereCast(from, radius, line, line.Length(), layers)
                                : engine::Physics::Raycast(from, line, line.Length(), layers);
    return hit.has_value();
}

// Whether something hides the enemy's head from this eye. Skills, guns and the bot ask this.
// `isbehindwall` keeps the last answer, which also serves for an enemy without a head.
bool ZombieBase::isBehindWall(Vec3 eyePos) {
    if (traits->isVehicle) return false;
    if (headCollider) isbehindwall = IsBlocked(eyePos, headCollider->Position(), kSightMask, kSightRadius);
    return isbehindwall;
}

// Here, an enemy without a head counts as hidden, unless he is a vehicle.
bool ZombieBase::isBehindWall(const engine::SceneObject& eye) {
    return (!headCollider && !traits->isVehicle) || isBehindWall(eye.Position());
}

// Stricter than isBehindWall: the line to the enemy must be clear for `radius` metres around. Once he has
// been in clear view, a thin line is enough. Only isExposed calls this, and nothing calls isExposed today.
bool ZombieBase::isBehindWallAutoplay(float radius, Vec3 eyePos) {
    const Vec3 aim = headCollider ? headCollider->Position() : bodyPart->Position();
    isbehindwall = IsBlocked(eyePos, aim, kSightMask, onceExposed ? 0 : radius);
    return isbehindwall;
}

bool ZombieBase::isBehindWallAutoplay(float radius, const engine::SceneObject& eye) {
    return !headCollider || isBehindWallAutoplay(radius, eye.Position());
}

// Whether the head is hidden completely: its middle, and its rim on all four sides.
bool ZombieBase::isBehindWallExtent(Vec3 eyePos) {
    if (!headCollider || !IsBlocked(eyePos, headCollider->Position(), kSightMask, kSightRadius)) return false;
    const Vec3 centre = headCollider->GetWorldCenter();
    const Vec3 side = Cross(Vec3::Up(), (eyePos - centre).Flat().Normalized());
    return std::ranges::all_of(std::array{-side, side, Vec3::Up(), -Vec3::Up()}, [&](Vec3 toRim) {
        return IsBlocked(eyePos, centre + toRim * headCollider->radiusHead, kSightMask);
    });
}

// Whether the enemy has been in clear view since he appeared, with two metres of free space around the line
// from the camera. Near the ground there is less space: the street or a kerb would always be in the way.
bool ZombieBase::isExposed() {
    constexpr float kClearView = 2, kAboveKerb = 0.25f;  // metres
    if (onceExposed) return true;
    const Vec3 eye = GameHub::instance()->player->mainCamera->Position();
    const float clearance = std::min(eye.y, HeadPosition().y) - Position().y;
    const float radius = std::clamp(clearance - kAboveKerb, 0.0f, kClearView);
    onceExposed = !isBehindWallAutoplay(radius, eye);
    return onceExposed;
}

// ---- Turning

// Turns the enemy a part of the way to `direction`, unless he already faces it to within `minAngle` degrees.
// `speed` was tuned per physics step. ShareOfFrame makes it the same at every frame rate.
void ZombieBase::RotateTowards(Vec3 direction, float speed, float minAngle) {
    const Rotation wanted = Rotation::Look(direction);
    if (Angle(Turn(), wanted) < minAngle) return;
    const float share = ShareOfFrame(engine::Clamp01(Time::PhysicsStep() * speed));
    const float yaw = Slerp(Turn(), wanted, share).EulerAngles().y;
    SetTurn(Rotation::Euler(0, yaw, 0));
}

// Carries the enemy round `centre`, as a whirlpool does. He stops where he would get closer than three metres
// to the player, or to where the player can't look.
Vec3 ZombieBase::RotateAround(Vec3 centre, Vec3 axis, float angle) {
    const Rotation turn = Rotation::AngleAxis(angle, axis);
    const Vec3 point = centre + turn * (Position() - centre);
    const ZombieDestinationLimit& limit = *ZombieDestinationLimit::Instance();
    constexpr float kNearest = 3;  // metres
    const Vec3 fromPlayer = point - limit.Position();
    const bool isInView = Angle(fromPlayer, limit.Object().Forward()) < limit.Limit / 2;
    if (fromPlayer.SquaredLength() > kNearest * kNearest && isInView) Object().SetPlace(point, turn * Turn());
    return Position();
}

void ZombieBase::LookAtTarget() {
    if (targetPlayer()) Object().LookAt(targetObject->Position());
}

}  // namespace Orvale
