#include "skills/frame/targets.h"

#include <algorithm>
#include <cmath>

#include "battle/fast_collider.h"
#include "core/is_one_of.h"
#include "core/list_extensions.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

namespace Targets {

namespace {

// The affectable enemies whom the condition fits.
template <class Condition>
Zombies AffectableWhere(const Condition& fits) {
    Zombies found;
    if (const auto& pool = ZombiePoolManager::Instance())
        for (const auto& zombie : pool->zombiesSpawned)
            if (IsAffectable(zombie.Get()) && fits(*zombie)) found.push_back(zombie);
    return found;
}

// Whether the condition fits the place of the enemy's feet, head or body.
template <class Condition>
bool AnyPart(const ZombieBase& zombie, const Condition& fits) {
    return fits(zombie.Position()) || (zombie.headPart && fits(zombie.headPart->Position())) ||
           (zombie.bodyPart && fits(zombie.bodyPart->Position()));
}

}  // namespace

// IsLiving is false before an enemy has appeared and after he has begun to die. isDead is already true when
// his health is used up. CanAffect is false while skills can't reach him, for example a worm in the ground.
bool IsAffectable(ZombieBase* zombie) {
    return zombie && zombie->IsLiving() && !zombie->isDead() && zombie->CanAffect();
}

Zombies Spawned() {
    Zombies all = ZombiePoolManager::Instance() ? ZombiePoolManager::Instance()->zombiesSpawned : Zombies();
    std::erase_if(all, [](const Ref<ZombieBase>& zombie) { return !zombie; });
    return all;
}

Zombies All() {
    return AffectableWhere([](const ZombieBase&) { return true; });
}

Zombies InBall(Vec3 centre, float radius) {
    return AffectableWhere(
        [&](const ZombieBase& zombie) { return Distance(zombie.Position(), centre) < radius; });
}

Zombies InDisc(Vec3 centre, float radius) {
    const auto isAboveOrBelow = [&](Vec3 part) { return (part - centre).Flat().Length() < radius; };
    return AffectableWhere([&](const ZombieBase& zombie) { return AnyPart(zombie, isAboveOrBelow); });
}

Zombies InColumn(Vec3 foot, float radius, float height) {
    constexpr float kBelowFoot = 0.5f;  // metres
    const auto isInside = [&](Vec3 part) {
        return part.y > foot.y - kBelowFoot && part.y < foot.y + height &&
               (part - foot).Flat().Length() < radius;
    };
    return AffectableWhere([&](const ZombieBase& zombie) { return AnyPart(zombie, isInside); });
}

Zombies OnLine(Vec3 from, Vec3 to, float radius) {
    constexpr float kLeastSquare = 1e-6f;  // so that a line without a length doesn't divide by 0
    const Vec3 line = to - from;
    const float squaredLength = std::max(Dot(line, line), kLeastSquare);
    const auto isNear = [&](Vec3 part) {
        const Vec3 nearestOnLine = from + line * Clamp01(Dot(part - from, line) / squaredLength);
        return Distance(part, nearestOnLine) < radius;
    };
    return AffectableWhere([&](const ZombieBase& zombie) { return AnyPart(zombie, isNear); });
}

Zombies InCone(Vec3 tip, Vec3 forward, float length, float angle) {
    const auto isInside = [&](Vec3 part) {
        return Distance(part, tip) < length && Angle(part - tip, forward) < angle;
    };
    return AffectableWhere([&](const ZombieBase& zombie) { return AnyPart(zombie, isInside); });
}

Zombies Visible(PlayerController& player) {
    Zombies seen = All();
    std::erase_if(seen, [&](const auto& zombie) { return zombie->isBehindWall(player.Object()); });
    std::ranges::stable_sort(
        seen, {}, [&](const auto& zombie) { return Distance(zombie->Position(), player.Position()); });
    return seen;
}

Ref<ZombieBase> FirstOnWay(Vec3 from, Vec3 to, float radius) {
    const Vec3 way = to - from;
    auto hits = Physics::SphereCastAll(from, radius, way, way.Length(), LayerMask::Of(DLayer::Zombie));
    std::ranges::stable_sort(hits, {}, &RaycastHit::distance);
    for (const RaycastHit& hit : hits) {
        const auto zombie = hit.collider ? hit.collider->Object().GetAbove<ZombieBase>() : nullptr;
        if (IsAffectable(zombie.Get())) return zombie;
    }
    return nullptr;
}

Ref<ZombieBase> Nearest(const Zombies& among, Vec3 from) {
    const auto nearest = std::ranges::min_element(
        among, {}, [&](const auto& zombie) { return Distance(zombie->Position(), from); });
    return nearest == among.end() ? nullptr : *nearest;
}

Ref<ZombieBase> NearestInView(PlayerController& player) {
    // Somebody out of view counts as this many times as far away, so he is only chosen if nobody is in view.
    constexpr float kOutOfView = 1000;
    // The camera's angle from its lower to its upper edge is used to each side, where it covers a little more
    // than the screen shows.
    const Camera& camera = *player.mainCamera;
    Ref<ZombieBase> nearest;
    float lowestScore = kInfinity;
    for (const auto& zombie : All()) {
        const Vec3 toZombie = zombie->Position() - player.Position();
        const float turnToZombie = Angle(camera.Object().Forward().Flat(), toZombie.Flat());
        const float score = toZombie.Length() * (turnToZombie > camera.FieldOfView() ? kOutOfView : 1);
        if (score < lowestScore) {
            lowestScore = score;
            nearest = zombie;
        }
    }
    return nearest;
}

Ref<ZombieBase> BossOrNearest(const Zombies& among, Vec3 from) {
    // `false` is less than `true`, so every boss comes before all others.
    const auto first = std::ranges::min_element(among, {}, [&](const auto& zombie) {
        return std::pair(!zombie->IsBoss(), Distance(zombie->Position(), from));
    });
    return first == among.end() ? nullptr : *first;
}

// An activated parasite has raised its dead host, and no skill can hold such a body.
bool CanHold(ZombieBase& zombie) {
    return !zombie.isDead() && !zombie.IsBoss() && !zombie.CCImmune() && !zombie.IsZombieActivatedParasite();
}

bool CanLift(ZombieBase& zombie) {
    using enum ZombieState;
    return CanHold(zombie) && !zombie.isAffectZeroGravity && !zombie.isInRagdoll && !zombie.isThrowUp &&
           !IsOneOf(zombie.GetCurrentState(), {ClimbUp, ClimbDown, Jump, StepUpFenceAndJump, StandUp});
}

bool IsTooBusyToFlee(const ZombieBase& zombie) {
    using enum ZombieModel;
    return IsOneOf(zombie.GetCurrentState(), {ZombieState::Attack, ZombieState::Throw}) &&
           IsOneOf(zombie.GetZombieType(), {Patient, Nurse, Athlete});
}

SceneObject& PartOf(ZombieBase& zombie, ZombiePart part) {
    const auto found = zombie.GetPart(part);
    return found ? found->Object() : zombie.Object();
}

Vec3 AimPoint(ZombieBase& zombie, ZombiePart part) {
    const auto found = zombie.GetPart(part);
    return found && found->fastCollider ? found->fastCollider->GetWorldCenter() : zombie.Position();
}

Vec3 GroundBelow(Vec3 point) {
    constexpr float kFarthest = 100, kOverGround = 0.01f;  // metres
    const auto ground =
        Physics::Raycast(point + Vec3::Up(), -Vec3::Up(), kFarthest, GlobalLayersMask::GroundMask);
    return ground ? ground->point + Vec3::Up() * kOverGround : point;
}

// There are two candidates: the surface straight below the point, and the nearest place on the navigation
// mesh. The surface is only taken if it is the nearer of the two and not higher than the mesh.
Vec3 StandingPoint(Vec3 point) {
    constexpr float kFarthest = 100, kMeshWithin = 5;  // metres
    const auto hit = Physics::Raycast(point + Vec3::Up(), -Vec3::Up(), kFarthest, DDefine::WallLayerMask);
    const Vec3 surface = hit ? hit->point : point;
    const auto walkable = Navigation::Nearest(point, kMeshWithin);
    if (!walkable) return surface;
    const bool isSurfaceBetter =
        surface.y <= walkable->y && Distance(surface, point) < Distance(*walkable, point);
    return isSurfaceBetter ? surface : *walkable;
}

// If the ceiling is lower than 3 metres, it is ignored: things then begin above it and fall through it.
Vec3 CeilingPoint(Vec3 point, float height) {
    constexpr float kBelowCeiling = 0.25f, kLowestCeiling = 3;  // metres
    constexpr float kLowerIfIgnored = 2;                        // metres less than `height`
    const auto ceiling = Physics::Raycast(point, Vec3::Up(), height, DDefine::WallLayerMask);
    if (!ceiling) return point + Vec3::Up() * height;
    if (ceiling->distance <= kLowestCeiling) return point + Vec3::Up() * (height - kLowerIfIgnored);
    return ceiling->point - Vec3::Up() * kBelowCeiling;
}

}  // namespace Targets

namespace {

Ref<ZombieBase> BossAmong(const Targets::Zombies& zombies) {
    const auto boss = std::ranges::find_if(zombies, [](const auto& zombie) { return zombie->IsBoss(); });
    return boss == zombies.end() ? nullptr : *boss;
}

}  // namespace

Ref<ZombieBase> Claims::NextFree(const Targets::Zombies& among, Vec3 from, float away) {
    Ref<ZombieBase> next;
    float leastError = kInfinity;  // metres by which a distance differs from `away`
    for (const auto& zombie : among) {
        const float error = std::abs(Distance(zombie->Position(), from) - away);
        const bool isBetter = error < leastError;
        if (!isBetter || taken.contains(zombie)) continue;
        leastError = error;
        next = zombie;
    }
    if (next) taken.insert(next);
    return next;
}

Ref<ZombieBase> Claims::NextOrRandom(const Targets::Zombies& among, Vec3 from, float away) {
    if (const auto free = NextFree(among, from, away)) return free;
    const auto boss = BossAmong(among);
    return boss ? boss : ListExtensions::RandomElement(among);
}

Ref<ZombieBase> Claims::NextOrFirst(const Targets::Zombies& among, Vec3 from) {
    if (const auto free = NextFree(among, from)) return free;
    const auto boss = BossAmong(among);  // null without a boss, so also for an empty list
    return boss || among.empty() ? boss : among.front();
}

// With Again::Yes, only the enemies that are there now are remembered. So an enemy who leaves counts as new
// when he comes back.
Targets::Zombies Contacts::New(const Targets::Zombies& there) {
    Targets::Zombies entered;
    std::set<ZombieHandle> present;
    for (const auto& zombie : there) {
        if (!known.contains(zombie)) entered.push_back(zombie);
        present.insert(zombie);
    }
    if (again == Again::Yes)
        known.swap(present);
    else
        known.merge(present);
    return entered;
}

void LastPlace::Refresh() {
    if (zombie) place = zombie->Position();
}

}  // namespace Orvale
