#include "battle/gun_hits.h"
#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "terms/equipment_type_new.h"
#include "zombies/body/weak_points.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/protector.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using engine::Ref, engine::Vec3;

namespace {

using BulletLine = ZombieBase::BulletLine;

// The place where the shot meets the collider, if it does. A radius of 0 stands for a thin line.
std::optional<Vec3> Meets(const BulletLine& line, FastCollider& collider) {
    Vec3 point;
    const bool meets =
        line.radius <= 0 ? collider.IsLineSegmentIntersect(line.fromPoint, line.toPoint, point)
                         : collider.IsCylindricalIntersect(line.fromPoint, line.toPoint, line.radius, point);
    return meets ? std::optional(point) : std::nullopt;
}

// Adds a hit on `struck` to the hits of the shot. The normal of the hit points away from the collider's axis.
void Record(BulletLine& line, engine::SceneObject& struck, const FastCollider& collider, Vec3 point) {
    const float distance = Distance(line.fromPoint, point);
    const Vec3 onLine = line.fromPoint + (line.toPoint - line.fromPoint).Normalized() * distance;
    const Vec3 onAxis = DUtil::NearestPointOnLine(collider.Position(), collider.Object().Forward(), onLine);
    const BulletHit hit{&struck, point, distance, /*normal=*/(onLine - onAxis).Normalized()};
    DUtil::AddBulletHit(hit, line.bulletHits);
    ++line.localPenetrate;
}

// A shot hits only one part of the body. If two parts are far apart, the shot hits the one in front. If they
// are close together, it hits the part that is nearer to the middle of the line.
bool IsBetterHit(const BulletLine& line, Vec3 point, Vec3 best) {
    constexpr float kFarApart = 0.5f;  // metres
    const Vec3 wayToPoint = point - line.fromPoint, wayToBest = best - line.fromPoint,
               aim = line.toPoint - line.fromPoint;
    return Distance(point, best) > kFarApart ? wayToPoint.SquaredLength() < wayToBest.SquaredLength()
                                             : Angle(aim, wayToPoint) < Angle(aim, wayToBest);
}

}  // namespace

// A shot can hit the shield of a classic enemy and a part of his body behind it. Which of them it really
// reaches depends on the limit for `penetrateCount`, which each hit raises. If the shot does not pierce
// armour, hits behind a piece of gear don't count.
bool ZombieBase::IsBulletHit(Vec3 fromPoint, Vec3 toPoint, float radius, std::vector<BulletHit>& bulletHits,
                             int penetrateLimit, bool isArmorPiercing, int& penetrateCount,
                             bool& blockRaycast) {
    if (penetrateCount >= penetrateLimit) return false;
    const std::size_t firstOfThisEnemy = bulletHits.size();
    BulletLine line{fromPoint, toPoint, radius, bulletHits, blockRaycast};
    const bool hitsShield = zombieEquipment && zombieEquipment->shield &&
                            zombieEquipment->shield->IsBulletHit(fromPoint, toPoint, radius, bulletHits);
    if (hitsShield) line.localPenetrate = 1;
    const bool hitsFlesh = CheckHeadShot(line) || CheckBodyShot(line);

    if (isArmorPiercing) {
        penetrateCount += line.localPenetrate;
    } else {
        for (std::size_t i = firstOfThisEnemy; i < bulletHits.size(); ++i) {
            ++penetrateCount;
            if (bulletHits[i].hitObject->Layer() == engine::Index(DLayer::Equipment)) break;
        }
    }
    penetrateCount = std::min(penetrateCount, penetrateLimit);
    if (!hitsShield && !hitsFlesh) return false;
    ZombieTally::BulletHit();
    return true;
}

bool ZombieBase::CheckHeadShot(BulletLine& line) {
    return headCollider ? CheckHeadShot(line, *headCollider) : CheckBodyShot(line);
}

// Tests the head. A thing that the enemy wears on his head takes the hit instead, and stops the shot.
bool ZombieBase::CheckHeadShot(BulletLine& line, FastCollider& head) {
    const std::optional<Vec3> point = Meets(line, head);
    isHeadshot = point.has_value();
    if (!point) return false;

    const auto stopAt = [&](engine::SceneObject& gear) {
        Record(line, gear, head, *point);
        line.blockRaycast = true;
    };
    if (zombieEquipment && zombieEquipment->hat) stopAt(*zombieEquipment->hat->rigidCollider);
    for (const auto type : {EquipmentTypeNew::Hat_01, EquipmentTypeNew::Hat_02, EquipmentTypeNew::Helmet}) {
        if (!Equipped(type)) continue;
        stopAt(zombieEquipmentNew->GetEquipmentNew(type)->Object());
        break;
    }
    if (!line.blockRaycast) Record(line, head.Object(), head, *point);
    ZombieTally::HeadShot(GameHub::instance()->player, *this);
    return true;
}

// Looks at `SpecialPart` first, and then at all parts.
bool ZombieBase::CheckBodyShot(BulletLine& line) {
    FastCollider* chosen = SpecialPart ? SpecialPart->fastCollider.Get() : nullptr;
    std::optional<Vec3> point = chosen ? Meets(line, *chosen) : std::nullopt;
    if (!point) {
        for (const Ref<FastCollider>& collider : fastColliders) {
            if (!collider || !collider->Object().IsActive()) continue;
            const std::optional<Vec3> candidate = Meets(line, *collider);
            if (!candidate || (point && !IsBetterHit(line, *candidate, *point))) continue;
            point = candidate;
            chosen = collider.Get();
        }
    }
    if (!point) return false;
    const PartRef detector = chosen->Get<ZombiePartDetectOnHit>();
    if (detector && detector->IsProtected()) line.blockRaycast = true;
    Record(line, chosen->Object(), *chosen, *point);
    return true;
}

// ---- Parts of the body

ZombieBase::PartRef ZombieBase::GetPart(ZombiePart type) const {
    for (const PartRef& detector : listParts)
        if (detector && detector->part == type) return detector;
    return {};
}

ZombieBase::PartRef ZombieBase::GetCachePart(ZombiePart part) {
    if (!zbPart.contains(part)) zbPart[part] = GetPart(part);
    return zbPart[part];
}

ZombieBase::PartRef ZombieBase::GetPartNearHitPoint(Vec3 hitPoint, float radius, bool priorityBody) const {
    PartRef best;
    float nearest = radius;
    for (const PartRef& detector : listParts) {
        if (!detector) continue;
        const float distance = Distance(hitPoint, detector->Position());
        if (priorityBody && detector->part == ZombiePart::BodyUpper && distance <= radius) return detector;
        if (distance >= nearest) continue;
        nearest = distance;
        best = detector;
    }
    return best;
}

ZombieBase::PartRef ZombieBase::GetPartNearHitPointByAngle(Vec3 fromPoint, Vec3 hitPoint) const {
    PartRef best;
    float smallest = engine::kInfinity;
    for (const PartRef& detector : listParts) {
        if (!detector) continue;
        const float angle = Angle(hitPoint - fromPoint, detector->Position() - fromPoint);
        if (angle >= smallest) continue;
        smallest = angle;
        best = detector;
    }
    return best;
}

void ZombieBase::RefreshFastColliders() {
    fastColliders = Object().GetAllBelow<FastCollider>(/*withInactive=*/true);
}

void ZombieBase::ListDetectExplosion() {
    for (const std::string_view name : {"Bip001 Head", "Bip001 Spine", "Bip001 Footsteps"})
        if (const ObjectRef bone = ZombieBone::Find(Object(), name)) listDetectExplosion.push_back(bone);
}

float ZombieBase::GetRadius() const { return (Object().Scale().x + Object().Scale().z) / 2; }

// ---- Parts at which automatic aiming may aim

std::vector<std::shared_ptr<WeakPointsV2>> ZombieBase::WeakPointSets() const {
    std::vector<std::shared_ptr<WeakPointsV2>> sets;
    if (weakpoint) sets.push_back(weakpoint);
    for (const auto& [part, points] : _weakpoints)
        if (points) sets.push_back(points);
    return sets;
}

// The chest, a stone, a thing of the scenery, the chassis of a vehicle, or a weak point.
bool ZombieBase::CheckAimablePart(const ZombiePartDetectOnHit& detector) {
    using enum ZombiePart;
    return IsOneOf(detector.part, {BodyUpper, Stone, Enviroment, Humvee_Body}) ||
           IsOneOf(detector.part, GetWeakpointParts());
}

// In spite of its name, this overload adds the first suitable part to the list. The head is only suitable if
// it is a weak point.
void ZombieBase::CheckAimablePart(std::vector<Ref<FastCollider>>& colliders) {
    for (const ZombiePart place : {ZombiePart::BodyUpper, ZombiePart::Head, ZombiePart::Humvee_Body})
        if (const PartRef part = GetPart(place); part && CheckAimablePart(*part))
            return colliders.push_back(part->fastCollider);
}

bool ZombieBase::CheckAimableParts(std::vector<Ref<FastCollider>>&) { return false; }

ZombieBase::PartRef ZombieBase::GetRandomHitPart(float percentAutoAimHitHead) {
    if (percentAutoAimHitHead > static_cast<float>(engine::Random::Range(0, 100))) return headPart;
    std::vector<PartRef> others = listParts;
    std::erase(others, headPart);
    if (others.empty()) return headPart;
    const int choice = engine::Random::Range(0, static_cast<int>(others.size()));
    return others[static_cast<std::size_t>(choice)];
}

std::vector<Ref<FastCollider>> ZombieBase::GetWeakPointColliers() {
    std::vector<Ref<FastCollider>> colliders;
    for (const ZombiePart part : GetWeakpointParts())
        if (const PartRef detector = GetPart(part)) colliders.push_back(detector->fastCollider);
    return colliders;
}

// The weak points of both generations: those in `weakpoints` and those of the class WeakPointsV2.
std::vector<ZombiePart> ZombieBase::GetWeakpointParts() const {
    std::vector<ZombiePart> parts = weakpoints->GetWeakPoints();
    for (const auto& points : WeakPointSets())
        parts.insert(parts.end(), points->GetWeakPoints().begin(), points->GetWeakPoints().end());
    return parts;
}

ZombiePart ZombieBase::GetWeakPart() const {
    if (weakpoints->GetWeakPart() != ZombiePart::None) return weakpoints->GetWeakPart();
    for (const auto& points : weakpoint ? std::vector{weakpoint} : WeakPointSets())
        for (const ZombiePart part : points->GetWeakPoints())
            if (part != ZombiePart::None && !points->IsBroken(part)) return part;
    return ZombiePart::None;
}

float ZombieBase::ShownArmour() const { return protector ? protector->ShownShare() : 0; }

ZombieBase::PartRef ZombieBase::OpenPart() const {
    const PartRef weak = GetPart(GetWeakPart());
    if (weak && weak->Object().IsActive()) return weak;
    return headPart ? headPart : bodyPart;
}

double ZombieBase::GetCurArmor() { return protector && !isDead() ? protector->GetCurHP() : 0; }

}  // namespace Orvale
