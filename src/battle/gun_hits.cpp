#include "battle/gun_hits.h"

#include <algorithm>
#include <array>

#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "engine/physics/collider.h"
#include "game/helpers/d_define.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale::DUtil {

using engine::Collider, engine::LayerMask, engine::Physics, engine::RaycastHit, engine::Ref,
    engine::SceneObject, engine::Vec3;

namespace {

constexpr LayerMask kThickBulletMask =
    LayerMask::Of(DLayer::Water, DLayer::DynamicObject, DLayer::Zombie, DLayer::Equipment, DLayer::Window);
constexpr LayerMask kShotMask = kThickBulletMask | GlobalLayersMask::GroundMask;
constexpr LayerMask kZombieMask = LayerMask::Of(DLayer::Zombie, DLayer::Equipment);

constexpr float kThickBullet = 0.2f;   // metres, the radius from which a shot counts as thick
constexpr float kReachBehindWall = 2;  // metres

bool StopsBullets(const RaycastHit& hit) {
    constexpr LayerMask kBlocking =
        LayerMask::Of(DLayer::DynamicObject, DLayer::Ground, DLayer::Fence, DLayer::Equipment);
    return kBlocking.Contains(hit.collider->Object().Layer()) && !IsPenetrable(hit.collider->Object());
}

bool BelongsTo(const EquipmentNew& gear, const Ref<ZombieNormalNew>& zombie) {
    // Thrown gear can outlive its owner. Then there is no holder.
    const Ref<ZombieEquipmentNew>& holder = gear.zombieEquipmentNew;
    return holder && holder->zombieNormalNew == zombie;
}

// Gives the number of hits that the bullet reaches. If the hit after an enemy is gear that he holds, the two
// are swapped, and the bullet ends at the gear. The enemy's collider is a large box, so gear that covers his
// body can lie behind the front of this box.
std::size_t Reach(PhysicsHits& hits) {
    for (std::size_t i = 0; i < hits.size(); ++i) {
        if (!hits[i].collider) continue;
        const Ref<ZombieNormalNew> zombie = hits[i].collider->Get<ZombieNormalNew>();
        if (zombie && i + 1 < hits.size()) {
            if (!hits[i + 1].collider) continue;
            const Ref<EquipmentNew> gear = hits[i + 1].collider->Get<EquipmentNew>();
            if (gear && gear->IsLive() && BelongsTo(*gear, zombie)) {
                std::swap(hits[i], hits[i + 1]);
                return i + 1;
            }
        }
        if (StopsBullets(hits[i])) return i + 1;
    }
    return hits.size();
}

BulletHit ToBulletHit(const RaycastHit& hit) {
    return {&hit.collider->Object(), hit.point, hit.distance, hit.normal};
}

// Leaves only the first hit on each enemy, who can have several colliders. IsBulletHit finds out later which
// of his parts are hit.
void MeetBoxesOnce(PhysicsHits& hits) {
    std::vector<Ref<Collider>> boxes;
    for (RaycastHit& hit : hits) {
        hit.collider = WholeOf(*hit.collider);
        if (!hit.collider->Get<ZombieBase>()) continue;
        if (hit.collider->IsEnabled() && !IsOneOf(hit.collider, boxes))
            boxes.push_back(hit.collider);
        else
            hit.collider = nullptr;
    }
    std::erase_if(hits, [](const RaycastHit& hit) { return !hit.collider; });
}

template <class Test>
bool FindNearest(Vec3 currentPosition, const FastColliders& fastColliders, Vec3& point,
                 Ref<FastCollider>& collider, const Test& test) {
    point = {};
    collider = nullptr;
    float nearestDistance = engine::kInfinity;
    for (const Ref<FastCollider>& candidate : fastColliders) {
        Vec3 hitPoint;
        if (!candidate || !test(*candidate, hitPoint)) continue;
        const float distance = Distance(currentPosition, hitPoint);
        if (distance >= nearestDistance) continue;
        nearestDistance = distance;
        point = hitPoint;
        collider = candidate;
    }
    return static_cast<bool>(collider);
}

}  // namespace

bool IsPenetrable(const SceneObject& thing) { return thing.Tag() == "EnvPenetrate"; }

Ref<Collider> WholeOf(Collider& touched) {
    const bool isLimb = touched.IsTrigger() && touched.Object().Layer() == engine::Index(DLayer::Zombie) &&
                        !touched.Get<ZombieBase>() && !touched.Get<ZombiePartDetectOnHit>();
    const auto owner = isLimb ? touched.Object().GetAbove<ZombieBase>() : nullptr;
    return owner ? owner->colliderZb : touched;
}

// ---- Along a line

bool GetZombieColForGun(Vec3 lineStart, Vec3 lineEnd, float radius, PhysicsHits& hits) {
    return GetZombieColForGun(lineStart, lineEnd, radius, kShotMask, hits);
}

bool GetZombieColForGun(Vec3 lineStart, Vec3 lineEnd, float radius, LayerMask mask, PhysicsHits& hits) {
    const Vec3 direction = (lineEnd - lineStart).Normalized();
    const float length = Distance(lineStart, lineEnd);
    if (radius >= kThickBullet) {
        // The ground counts only where the middle of a thick shot hits, and everything else where its edge
        // touches.
        hits = Physics::RaycastAll(lineStart, direction, length, GlobalLayersMask::GroundMask);
        const PhysicsHits touched =
            Physics::SphereCastAll(lineStart, radius, direction, length, kThickBulletMask);
        hits.insert(hits.end(), touched.begin(), touched.end());
    } else {
        hits = Physics::RaycastAll(lineStart, direction, length, mask);
    }
    std::ranges::stable_sort(hits, {}, &RaycastHit::distance);
    MeetBoxesOnce(hits);
    return !hits.empty();
}

bool SimulateGetZombieColForGun(Vec3 lineStart, Vec3 lineEnd, float radius, std::vector<Vec3>& points,
                                std::vector<Ref<Collider>>& colliders) {
    points.clear();
    colliders.clear();
    const Vec3 direction = (lineEnd - lineStart).Normalized();
    const PhysicsHits hits =
        radius > 0
            ? Physics::SphereCastAll(lineStart, radius, direction, Distance(lineStart, lineEnd), kZombieMask)
            : Physics::RaycastAll(lineStart, direction, engine::kInfinity, kZombieMask);
    for (const RaycastHit& hit : hits) {
        if (!hit.collider) continue;
        points.push_back(hit.point);
        colliders.push_back(hit.collider);
    }
    return !colliders.empty();
}

// ---- What the shot hits of these colliders

bool GetZombiePartColForGun(Vec3 lineStart, Vec3 lineEnd, PhysicsHits& hits, float radius, int penetrateLimit,
                            bool isArmorPiercing, std::vector<BulletHit>& bulletHits,
                            bool /*isWallPiercing*/) {
    bulletHits.clear();
    const std::size_t reach = Reach(hits);
    int count = 0;
    bool isBlocked = false;
    for (std::size_t i = 0; i < reach && count < penetrateLimit && !isBlocked; ++i) {
        if (!hits[i].collider) continue;
        const Ref<ZombieBase> zombie = hits[i].collider->Get<ZombieBase>();
        if (IsPenetrable(hits[i].collider->Object())) {
            bulletHits.push_back(ToBulletHit(hits[i]));  // not counted: the shot loses no force there
        } else if (zombie) {
            zombie->IsBulletHit(lineStart, lineEnd, radius, bulletHits, penetrateLimit, isArmorPiercing,
                                count, isBlocked);
        } else {
            bulletHits.push_back(ToBulletHit(hits[i]));
            ++count;
        }
    }
    return !bulletHits.empty();
}

std::vector<BulletHit> HitsAlong(Vec3 from, Vec3 to, float radius, int penetrateLimit, bool isArmorPiercing) {
    PhysicsHits alongLine;
    std::vector<BulletHit> hits;
    GetZombieColForGun(from, to, radius, alongLine);
    GetZombiePartColForGun(from, to, alongLine, radius, penetrateLimit, isArmorPiercing, hits);
    return hits;
}

// For the atomic strike, which differs from a shot: see the header.
bool GetZombiePartColForGun2(Vec3 lineStart, Vec3 lineEnd, const PhysicsHits& hits, float radius,
                             int penetrateLimit, bool isArmorPiercing, std::vector<BulletHit>& bulletHits,
                             bool isWallPiercing) {
    bulletHits.clear();
    int count = 0;
    bool isBlocked = false;
    const RaycastHit* wall = nullptr;  // the wall through which the strike has gone
    for (const RaycastHit& hit : hits) {
        if (count >= penetrateLimit || isBlocked) break;
        if (!hit.collider) continue;
        if (wall && Distance(hit.point, wall->point) > kReachBehindWall) break;
        if (const Ref<ZombieBase> zombie = hit.collider->Get<ZombieBase>()) {
            zombie->IsBulletHit(lineStart, lineEnd, radius, bulletHits, penetrateLimit, isArmorPiercing,
                                count, isBlocked);
            continue;
        }
        bulletHits.push_back(ToBulletHit(hit));
        ++count;
        if (isWallPiercing || hit.collider->Object().Layer() != engine::Index(DLayer::Ground)) continue;
        if (!isArmorPiercing) break;
        wall = &hit;
    }
    return count > 0;
}

void AddBulletHit(const BulletHit& hit, std::vector<BulletHit>& bulletHits) { bulletHits.push_back(hit); }

// Keeps the hits sorted by their distance.
void AddBulletHit1(const BulletHit& hit, std::vector<BulletHit>& bulletHits) {
    bulletHits.insert(std::ranges::upper_bound(bulletHits, hit.distance, {}, &BulletHit::distance), hit);
}

// Adds a hit on a round thing, for example a barrel. No fast collider is involved.
void HandleColliderWithFastCollider(Vec3 hitPoint, float distance, SceneObject& root,
                                    std::vector<BulletHit>& bulletHits, Vec3 lineStart, Vec3 lineEnd) {
    const Vec3 onShot = lineStart + (lineEnd - lineStart).Normalized() * Distance(hitPoint, lineStart);
    const Vec3 onAxis = NearestPointOnLine(root.Position(), root.Forward(), onShot);
    AddBulletHit({&root, onShot, distance, (onShot - onAxis).Normalized()}, bulletHits);
}

Vec3 NearestPointOnLine(Vec3 linePoint, Vec3 direction, Vec3 point) {
    direction = direction.Normalized();
    return linePoint + direction * Dot(point - linePoint, direction);
}

// ---- Against fast colliders alone

bool GetColForGun(Vec3 lineStart, Vec3 lineEnd, const FastColliders& fastColliders, float radius,
                  std::vector<Vec3>& points, FastColliders& colliders) {
    for (const Ref<FastCollider>& collider : fastColliders) {
        if (!collider) continue;
        Vec3 point;
        const bool isHit = radius > 0 ? collider->IsCylindricalIntersect(lineStart, lineEnd, radius, point)
                                      : collider->IsLineSegmentIntersect(lineStart, lineEnd, point);
        if (!isHit) continue;
        points.push_back(point);
        colliders.push_back(collider);
    }
    return !colliders.empty();
}

// The same as GetColForGun, but with lists that are emptied first.
bool SimulateGetColForGun(Vec3 lineStart, Vec3 lineEnd, const FastColliders& fastColliders, float radius,
                          std::vector<Vec3>& points, FastColliders& colliders) {
    points.clear();
    colliders.clear();
    return GetColForGun(lineStart, lineEnd, fastColliders, radius, points, colliders);
}

bool SimulateGetZombiePartColForGun(Vec3 lineStart, Vec3 lineEnd,
                                    std::span<const Ref<Collider>> zombieColliders, float radius,
                                    std::vector<Vec3>& points, FastColliders& colliders) {
    points.clear();
    colliders.clear();
    for (const Ref<Collider>& zombie : zombieColliders) {
        if (!zombie) continue;
        for (const Ref<FastCollider>& part : zombie->Object().GetAllBelow<FastCollider>()) {
            Vec3 point;
            if (!part->IsCylindricalIntersect(lineStart, lineEnd, radius, point)) continue;
            points.push_back(point);
            colliders.push_back(part);
        }
    }
    return !colliders.empty();
}

bool GetColForShotGun(Vec3 lineStart, Vec3 lineEnd, const FastColliders& fastColliders, float radius,
                      std::vector<Vec3>& points, FastColliders& colliders, float coneAngle, int pelletCount) {
    struct Candidate {
        Vec3 point;
        Ref<FastCollider> collider;
    };
    std::vector<Candidate> candidates;
    for (const Ref<FastCollider>& collider : fastColliders) {
        Vec3 point;
        if (collider && collider->IsCylindricalIntersect(lineStart, lineEnd, radius, point) &&
            Angle(lineEnd - lineStart, point - lineStart) < coneAngle)
            candidates.push_back({point, collider});
    }
    points.clear();
    colliders.clear();
    for (int pellet = 0; pellet < pelletCount && !candidates.empty(); ++pellet) {
        const auto drawn = candidates.begin() + engine::Random::Range(0, static_cast<int>(candidates.size()));
        points.push_back(drawn->point);
        colliders.push_back(drawn->collider);
        candidates.erase(drawn);
    }
    return !colliders.empty();
}

bool GetFirstCollider(Vec3 currentPosition, Vec3 lineStart, Vec3 lineEnd, const FastColliders& fastColliders,
                      Vec3& point, Ref<FastCollider>& collider) {
    return FindNearest(currentPosition, fastColliders, point, collider, [&](FastCollider& each, Vec3& met) {
        return each.IsLineSegmentIntersect(lineStart, lineEnd, met);
    });
}

bool GetFirstColForSkill(Vec3 currentPosition, Vec3 lineStart, Vec3 lineEnd,
                         const FastColliders& fastColliders, float radius, Vec3& point,
                         Ref<FastCollider>& collider) {
    return FindNearest(currentPosition, fastColliders, point, collider, [&](FastCollider& each, Vec3& met) {
        return each.IsCylindricalIntersect(lineStart, lineEnd, radius, met);
    });
}

// ---- Parts and obstacles

Ref<ZombiePartDetectOnHit> GetNearestZombiePartToHitPoint(const ZombieBase& zombie, Vec3 hitPoint,
                                                          float headTolerance) {
    Ref<ZombiePartDetectOnHit> nearest = zombie.bodyPart;
    float leastDistance = engine::kInfinity;
    for (const Ref<ZombiePartDetectOnHit>& part : zombie.listParts) {
        if (!part) continue;
        const float distance =
            Distance(part->Position(), hitPoint) - (part == zombie.headPart ? headTolerance : 0);
        if (distance >= leastDistance) continue;
        leastDistance = distance;
        nearest = part;
    }
    return nearest;
}

bool IsBlockDir(Vec3 from, Vec3 to, LayerMask mask, int minimumCount) {
    std::array<RaycastHit, 10> hits;
    return Physics::RaycastInto(hits, from, to - from, Distance(from, to), mask) > minimumCount;
}

bool WallBlockDir(Vec3 origin, Vec3 direction, float distance) {
    return Physics::Raycast(origin, direction, distance, DDefine::BlockMoveLayer).has_value();
}

}  // namespace Orvale::DUtil
