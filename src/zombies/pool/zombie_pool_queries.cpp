#include <algorithm>

#include "battle/fast_collider.h"
#include "battle/gun_hits.h"
#include "config/tables/enemies/config_zombie.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_danger.h"

namespace Orvale {

using engine::Distance, engine::SceneObject, engine::Vec3;

namespace {

using ZombieList = ZombiePoolManager::List;

constexpr float kFarthestSeen = 250;                 // metres
constexpr float kAimRadius = 0.1f, kAimLength = 25;  // metres
constexpr float kSecondsOfRage = 10;                 // the player's rage almost stops the enemies

SceneObject& MainEye() { return engine::Camera::Main()->Object(); }

// Degrees between the direction in which the eye looks and the enemy's head. An enemy without a head is never
// in view.
float ViewAngle(const SceneObject& eye, const ZombieBase& zombie) {
    return zombie.headPart ? engine::Angle(eye.Forward(), zombie.headPart->Position() - eye.Position())
                           : engine::kInfinity;
}

Vec3 PlaceOfPart(ZombieBase& zombie, ZombiePart part) {
    return ZombieUtils::GetTranformOnZombie(zombie, part)->Position();
}

ZombieList NearestFirst(ZombieList zombies, Vec3 place) {
    std::ranges::stable_sort(zombies, {},
                             [place](const auto& zombie) { return Distance(place, zombie->Position()); });
    return zombies;
}

std::map<ZombieModel, int> CountKindsOf(const ZombieList& zombies) {
    std::map<ZombieModel, int> counts;
    for (const auto& zombie : zombies) ++counts[zombie->GetZombieType()];
    return counts;
}

bool IsAnyZombie(const ZombieBase&) { return true; }
bool IsAttackingPlayer(const ZombieBase& zombie) { return zombie.hasAttackPlayer; }

}  // namespace

template <class Condition>
ZombieList ZombiePoolManager::Living(const Condition& holds, List result) const {
    for (const Zombie& zombie : zombiesSpawned)
        if (zombie->IsLiving() && holds(*zombie)) result.push_back(zombie);
    return result;
}

// ---- Who is there

ZombieList ZombiePoolManager::GetLivingZombie() const {
    return Living([](ZombieBase& zombie) { return !zombie.isDead(); });
}

int ZombiePoolManager::NumOfActiveZombie() const {
    return static_cast<int>(
        std::ranges::count_if(zombiesSpawned, [](const Zombie& zombie) { return zombie->IsLiving(); }));
}

ZombieList ZombiePoolManager::GetWalkingZombieOnScene() const {
    return Living([](ZombieBase& zombie) { return zombie.IsWalkingKind(); });
}

// Despite its name, this also counts enemies whom the player can't see.
std::map<ZombieModel, int> ZombiePoolManager::GetZombieOnScreen() const {
    return CountKindsOf(Living(IsAnyZombie));
}
std::map<ZombieModel, int> ZombiePoolManager::GetZombieAttackPlayer() const {
    return CountKindsOf(Living(IsAttackingPlayer));
}

std::vector<engine::Ref<FastCollider>> ZombiePoolManager::GetActiveFastColliders() const {
    return Object().GetAllBelow<FastCollider>();
}

// ---- Who is seen

ZombieList ZombiePoolManager::GetZombieByState(ZombieLivingState state, SceneObject& eye) const {
    List found;
    for (const Zombie& zombie : zombiesSpawned)
        if (zombie->GetLivingState() == state && !zombie->isDead() && !zombie->isBehindWall(eye))
            found.push_back(zombie);
    return found;
}

ZombieList ZombiePoolManager::GetLivingZombieVisibleTo(SceneObject& eye) const {
    return GetZombieByState(ZombieLivingState::ZOMBIE_LIVING, eye);
}
ZombieList ZombiePoolManager::GetZbByDistance(SceneObject& eye) const {
    return NearestFirst(GetLivingZombieVisibleTo(eye), eye.Position());
}

// Despite the name, the next two functions don't look for enemies near the player, but for enemies near the
// middle of his view.
ZombieList ZombiePoolManager::FindZombiesNearPlayerByAngle(float angle, SceneObject* eye) const {
    return Living([&, &camera = MainEye()](ZombieBase& zombie) {
        return ViewAngle(camera, zombie) < angle && !zombie.isDead() &&
               (!eye ||
                (Distance(eye->Position(), zombie.Position()) < kFarthestSeen && !zombie.isBehindWall(*eye)));
    });
}

ZombieList ZombiePoolManager::FindZombiesNearPlayerByAngle(float angle, float distance, SceneObject* eye,
                                                           ZombiePart zombiePart) const {
    return Living([&, &camera = MainEye()](ZombieBase& zombie) {
        return ViewAngle(camera, zombie) < angle && !zombie.isDead() &&
               (!eye || (Distance(eye->Position(), PlaceOfPart(zombie, zombiePart)) < distance &&
                         !zombie.isBehindWall(*eye)));
    });
}

ZombieList ZombiePoolManager::FindZombiesNearCustomEyeByAngle(float angle, float distance,
                                                              SceneObject& eye) const {
    return Living([&](ZombieBase& zombie) {
        return ViewAngle(eye, zombie) < angle && !zombie.isDead() &&
               Distance(eye.Position(), zombie.Position()) < distance && !zombie.isBehindWall(eye);
    });
}

ZombiePoolManager::Zombie ZombiePoolManager::GetFarestZombie(SceneObject& eye, float angle) const {
    const List seen = NearestFirst(FindZombiesNearPlayerByAngle(angle, &eye), eye.Position());
    return seen.empty() ? nullptr : seen.back();
}

// The enemy at whom the player aims, or else the enemy whose head is nearest to the middle of his view.
ZombiePoolManager::Zombie ZombiePoolManager::FindZombieNearPlayerByAngle() const {
    const GameHub& system = *GameHub::instance();
    const bool isInBattle = system.gameCurState == GameState::GAME_STATE_ACTION_PHRASE ||
                            system.gameCurState == GameState::GAME_STATE_IGM;  // a paused battle
    if (!isInBattle) return {};
    const SceneObject& eye = MainEye();
    DUtil::PhysicsHits hits;
    DUtil::GetZombieColForGun(eye.Position(), system.player->gun->lastTargetPoint, kAimRadius, hits);
    for (const engine::RaycastHit& hit : hits)
        if (const Zombie zombie = hit.collider->Get<ZombieBase>()) return zombie;
    const List withHeads = Living([](ZombieBase& zombie) { return static_cast<bool>(zombie.headPart); });
    if (withHeads.empty()) return {};
    return std::ranges::min(withHeads, {}, [&](const Zombie& zombie) { return ViewAngle(eye, *zombie); });
}

ZombiePoolManager::Zombie ZombiePoolManager::FindHitZombie() const {
    const Vec3 from = MainEye().Position(), to = from + MainEye().Forward() * kAimLength;
    DUtil::PhysicsHits hits;
    std::vector<BulletHit> parts;
    DUtil::GetZombieColForGun(from, to, kAimRadius, hits);
    const bool hitsPart = DUtil::GetZombiePartColForGun(from, to, hits, kAimRadius, /*penetrateLimit=*/1,
                                                        /*isArmorPiercing=*/false, parts);
    if (!hitsPart || parts.empty()) return {};
    const auto part = parts.front().hitObject->Get<ZombiePartDetectOnHit>();
    return part ? part->zombieBase() : nullptr;
}

ZombieList ZombiePoolManager::GetActiveZombieNearest(int count) const {
    const List seen =
        Living([](ZombieBase& zombie) { return !zombie.IsBossType() && !zombie.isBehindWall(MainEye()); });
    List nearest = NearestFirst(seen, GameHub::instance()->player->Position());
    nearest.resize(std::clamp<std::ptrdiff_t>(count, 0, std::ssize(nearest)));
    return nearest;
}

// ---- Who is near

ZombieList ZombiePoolManager::GetZombieInRange(Vec3 pos, float range, bool sameheigh, float diff_heigh,
                                               List result) const {
    const auto isNear = [&](ZombieBase& zombie) {
        const bool fitsHeight = !sameheigh || std::abs(pos.y - zombie.Position().y) <= diff_heigh;
        return fitsHeight && Distance(pos, zombie.Position()) < range;
    };
    return Living(isNear, std::move(result));
}

// One part of the enemy in range is enough. Enemies whom skills can't hurt now are left out.
ZombieList ZombiePoolManager::GetZombieInHorizontalRange(Vec3 pos, float range, List result) const {
    const auto isInRange = [&](const engine::Component* part) {
        return part && (part->Position() - pos).Flat().Length() < range;
    };
    const auto isNear = [&](ZombieBase& zombie) {
        return zombie.CanAffect() &&
               (isInRange(&zombie) || isInRange(zombie.headPart.Get()) || isInRange(zombie.bodyPart.Get()));
    };
    return Living(isNear, std::move(result));
}

ZombieList ZombiePoolManager::GetZombieInRangeByPart(Vec3 pos, float range, ZombiePart zbPart,
                                                     List result) const {
    return Living([&](ZombieBase& zombie) { return Distance(pos, PlaceOfPart(zombie, zbPart)) < range; },
                  std::move(result));
}

bool ZombiePoolManager::IsZombieNearThisPos(Vec3 pos, float distance) const {
    return !GetZombieInRange(pos, distance).empty();
}

ZombiePoolManager::Zombie ZombiePoolManager::FindZombieNearThisPos(Vec3 pos,
                                                                   const ZombieBase* notthiszombie) const {
    const List others =
        NearestFirst(Living([&](ZombieBase& zombie) { return &zombie != notthiszombie; }), pos);
    return others.empty() ? nullptr : others.front();
}

const std::vector<engine::Ref<ZombiePartDetectOnHit>>& ZombiePoolManager::GetListColliderLightning(
    const engine::Ref<ZombiePartDetectOnHit>& firstHit, int numberHit, float distance) {
    hitLightning.clear();
    for (const Zombie& zombie : zombiesSpawned) zombie->lighting = false;  // `lighting`: struck already
    if (!firstHit) return hitLightning;
    // The lightning can begin at something that belongs to no enemy.
    if (firstHit->part == ZombiePart::Stone || firstHit->part == ZombiePart::Enviroment) {
        hitLightning.push_back(firstHit);
    } else if (const Zombie first = firstHit->zombieBase()) {
        first->lighting = true;
        hitLightning.push_back(firstHit);
    }

    Vec3 place = firstHit->Position();
    for (int jump = 1; jump < numberHit; ++jump) {
        Zombie next;
        float shortest = distance;
        for (const Zombie& zombie : zombiesSpawned) {
            const float length = Distance(place, zombie->Position());
            const bool canBeStruck = zombie->CanAffect() && !zombie->lighting;
            if (canBeStruck && length < shortest) {
                next = zombie;
                shortest = length;
            }
        }
        if (!next) break;
        next->lighting = true;
        hitLightning.push_back(next->bodyPart);
        place = next->Position();
    }
    return hitLightning;
}

// ---- Danger

// Adds up the damage of all enemies who attack, and of those who would hurt the player if they burst now. An
// enemy who does both counts twice, and so does the attack of a boss.
bool ZombiePoolManager::isIncomingDamageDangerous(float playerSafeHP, Vec3 pos, double playerHP) const {
    double sum = 0;
    for (const Zombie& zombie : zombiesSpawned) {
        const ZombieModel kind = zombie->GetZombieType();
        const bool isBursting =
            kind == ZombieModel::Boomer && zombie->GetLivingState() == ZombieLivingState::ZOMBIE_DYING;
        if (!zombie->IsLiving() && !isBursting) continue;
        if (Distance(pos, zombie->Position()) <= DangerOf(kind).blast) sum += zombie->zombieConfig->damage;
        if (zombie->hasAttackPlayer) sum += zombie->zombieConfig->damage;
    }
    if (const Zombie boss = GameHub::instance()->boss(); boss && boss->hasAttackPlayer) sum += boss->damage;
    return sum > 0 && sum >= playerHP - playerSafeHP;
}

// Without a grenade the answer is always true. Otherwise the player must not be in a rage yet, and the gun
// must be able to kill all enemies during the rage and the ten seconds after it.
bool ZombiePoolManager::isRageSafe(float gunDPS, bool isPowed, bool isGrenadeAvailable) const {
    double health = 0;
    for (const Zombie& zombie : Living(IsAnyZombie)) health += zombie->CurTotalHP();
    const double healthAfterRage = std::max(0.0, health - kSecondsOfRage * gunDPS);
    return !isGrenadeAvailable || (healthAfterRage / gunDPS < kSecondsOfRage && !isPowed);
}

// Each enemy adds 1 if he is less than a metre from reaching the player, and less the farther he is away.
float ZombiePoolManager::overwhelmingRatio(Vec3 pos) const {
    float sum = 0;
    for (const Zombie& zombie : Living(IsAnyZombie)) {
        const float reach = DangerOf(zombie->GetZombieType()).reach;
        sum += 1 / std::max(Distance(pos, zombie->Position()) - reach, 1.0f);
    }
    return sum;
}

double ZombiePoolManager::incomingDamage() const {
    double most = 0;
    for (const Zombie& zombie : Living(IsAttackingPlayer))
        most = std::max<double>(most, zombie->zombieConfig->damage);
    return most;
}

bool ZombiePoolManager::isSafeToReload(Vec3 pos, float reloadDuration) const {
    float soonestArrival = 1000;  // seconds; longer than any reload
    for (const Zombie& zombie : Living(IsAnyZombie)) {
        const float reach = DangerOf(zombie->GetZombieType()).reachWhileReloading;
        const float distance = Distance(pos, zombie->Position()) - reach;
        const float arrival = distance > 0 ? distance / zombie->moveSpeed : 0;
        soonestArrival = std::min(soonestArrival, arrival);
    }
    return reloadDuration < soonestArrival;
}

// ---- Messages to all enemies

void ZombiePoolManager::PlayerPositionChanged() {
    for (const Zombie& zombie : Living(IsAnyZombie)) zombie->PlayerPositionChanged();
}

void ZombiePoolManager::ZombieHearShot() {
    for (const Zombie& zombie : Living(IsAnyZombie)) zombie->HearShot();
}

// Enemies who are frozen, held or slowed down stay as they are.
void ZombiePoolManager::AllZombiesAngry() {
    const auto isFree = [](const ZombieBase& zombie) { return !zombie.BeingCC() && zombie.animSpeed >= 1; };
    for (const Zombie& zombie : Living(isFree)) zombie->Angry();
}

void ZombiePoolManager::ReselectTarget() {
    for (const Zombie& zombie : List(zombiesSpawned)) zombie->FindAndGoToTarget();
    if (const Zombie boss = GameHub::instance()->boss(); boss && boss->IsWalkingKind())
        boss->FindAndGoToTarget();
}

}  // namespace Orvale
