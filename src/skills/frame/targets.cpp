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

template <class Condition>
Zombies Those(const Condition& holds) {
    Zombies found;
    if (const auto& pool = ZombiePoolManager::Instance())
        for (const auto& zombie : pool->zombiesSpawned)
            if (IsAffectable(zombie.Get()) && holds(*zombie)) found.push_back(zombie);
    return found;
}

// Of his place, his head and his body.
template <class Condition>
bool AnyPart(const ZombieBase& zombie, const Condition& holds) {
    return holds(zombie.Position()) || (zombie.headPart && holds(zombie.headPart->Position())) ||
           (zombie.bodyPart && holds(zombie.bodyPart->Position()));
}

}  // namespace

bool IsAffectable(ZombieBase* zombie) {
    return zombie && zombie->IsLiving() && !zombie->isDead() && zombie->CanAffect();
}

Zombies Spawned() {
    Zombies all = ZombiePoolManager::Instance() ? ZombiePoolManager::Instance()->zombiesSpawned : Zombies();
    std::erase_if(all, [](const Ref<ZombieBase>& zombie) { return !zombie; });
    return all;
}

Zombies All() {
    return Those([](const ZombieBase&) { return true; });
}

Zombies InBall(Vec3 centre, float radius) {
    return Those([&](const ZombieBase& zombie) { return Distance(zombie.Position(), centre) < radius; });
}

Zombies InDisc(Vec3 centre, float radius) {
    const auto isAbove = [&](Vec3 part) { return (part - centre).Flat().Length() < radius; };
    return Those([&](const ZombieBase& zombie) { return AnyPart(zombie, isAbove); });
}

Zombies InColumn(Vec3 foot, float radius, float height) {
    constexpr float kBelow = 0.5f;
    const auto isIn = [&](Vec3 part) {
        return part.y > foot.y - kBelow && part.y < foot.y + height && (part - foot).Flat().Length() < radius;
    };
    return Those([&](const ZombieBase& zombie) { return AnyPart(zombie, isIn); });
}

Zombies OnLine(Vec3 from, Vec3 to, float radius) {
    const Vec3 way = to - from;
    const float square = std::max(Dot(way, way), 1e-6f);
    const auto isNear = [&](Vec3 part) {
        return Distance(part, from + way * Clamp01(Dot(part - from, way) / square)) < radius;
    };
    return Those([&](const ZombieBase& zombie) { return AnyPart(zombie, isNear); });
}

Zombies InCone(Vec3 tip, Vec3 forward, float length, float angle) {
    const auto isIn = [&](Vec3 part) {
        return Distance(part, tip) < length && Angle(part - tip, forward) < angle;
    };
    return Those([&](const ZombieBase& zombie) { return AnyPart(zombie, isIn); });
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
    for (const RaycastHit& hit : hits)
        if (const auto zombie = hit.collider ? hit.collider->Object().GetAbove<ZombieBase>() : nullptr;
            IsAffectable(zombie.Get()))
            return zombie;
    return nullptr;
}

Ref<ZombieBase> NearestInView(PlayerController& player) {
    constexpr float kOutOfView = 1000;  // times as far
    const Camera& camera = *player.mainCamera;
    Ref<ZombieBase> nearest;
    float lowest = kInfinity;
    for (const auto& zombie : All()) {
        const Vec3 way = zombie->Position() - player.Position();
        const float score =
            way.Length() *
            (Angle(camera.Object().Forward().Flat(), way.Flat()) > camera.FieldOfView() ? kOutOfView : 1);
        if (score < lowest) lowest = score, nearest = zombie;
    }
    return nearest;
}

Ref<ZombieBase> BossOrNearest(const Zombies& among, Vec3 from) {
    const auto nearest = std::ranges::min_element(among, {}, [&](const auto& zombie) {
        return std::pair(!zombie->IsBoss(), Distance(zombie->Position(), from));
    });
    return nearest == among.end() ? nullptr : *nearest;
}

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
    const auto hit = Physics::Raycast(point + Vec3::Up(), -Vec3::Up(), 100, GlobalLayersMask::GroundMask);
    return hit ? hit->point + Vec3::Up() * 0.01f : point;
}

Vec3 GroundPoint(Vec3 point) {
    const auto hit = Physics::Raycast(point + Vec3::Up(), -Vec3::Up(), 100, DDefine::WallLayerMask);
    const Vec3 below = hit ? hit->point : point;
    const auto walkable = Navigation::Nearest(point, 5);
    const bool isNearer =
        walkable && below.y <= walkable->y && Distance(below, point) < Distance(*walkable, point);
    return walkable && !isNearer ? *walkable : below;
}

Vec3 CeilingPoint(Vec3 point, float height) {
    constexpr float kBelow = 0.25f, kLowest = 3;
    const auto hit = Physics::Raycast(point, Vec3::Up(), height, DDefine::WallLayerMask);
    if (!hit) return point + Vec3::Up() * height;
    return hit->distance > kLowest ? hit->point - Vec3::Up() * kBelow : point + Vec3::Up() * (height - 2);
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
    float least = kInfinity;
    for (const auto& zombie : among)
        if (const float off = std::abs(Distance(zombie->Position(), from) - away);
            off < least && !taken.contains(zombie))
            least = off, next = zombie;
    if (next) taken.insert(next);
    return next;
}

Ref<ZombieBase> Claims::Next(const Targets::Zombies& among, Vec3 from, float away) {
    if (const auto free = NextFree(among, from, away)) return free;
    const auto boss = BossAmong(among);
    return boss ? boss : ListExtensions::RandomElement(among);
}

Ref<ZombieBase> Claims::NextOrFirst(const Targets::Zombies& among, Vec3 from) {
    if (const auto free = NextFree(among, from)) return free;
    const auto boss = BossAmong(among);
    return boss || among.empty() ? boss : among.front();
}

Targets::Zombies Contacts::New(const Targets::Zombies& there) {
    Targets::Zombies entered;
    std::set<ZombieHandle> now;
    for (const auto& zombie : there) {
        if (!known.contains(zombie)) entered.push_back(zombie);
        now.insert(zombie);
    }
    again == Again::Yes ? known.swap(now) : known.merge(now);
    return entered;
}

Vec3 LastPlace::Get() {
    if (zombie) place = zombie->Position();
    return place;
}

}  // namespace Orvale
