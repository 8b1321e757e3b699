#include <algorithm>
#include <cmath>

#include "battle/fast_collider.h"
#include "battle/gun_hits.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "core/is_one_of.h"
#include "debug/bot/bot_knowledge.h"
#include "debug/bot/player_auto_play.h"
#include "debug/harness/test_level_design_ugui.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/d_layer.h"
#include "terms/equipment_type_new.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

// What the bot shoots at: every enemy in sight gets a score, anew in each frame.
namespace Orvale {

using engine::Distance, engine::Vec3;

namespace {

constexpr engine::LayerMask kInTheWay = engine::LayerMask::Of(DLayer::DynamicObject) |
                                        engine::LayerMask::Of(DLayer::Ground) |
                                        engine::LayerMask::Of(DLayer::Window);
constexpr float kFarthestHeadShot = 12;  // metres
constexpr float kSameDirection = 15;     // degrees
constexpr float kArmsLength = 4;         // metres: from there walkers bite
constexpr float kBossScore = 17;         // that of a walker 15 metres away: who is nearer comes before him
constexpr float kSafeRange = 5, kSafeRangeOfOthers = 3, kLimitedRaidRange = 10;  // metres
constexpr EquipmentTypeNew kWeapons[] = {EquipmentTypeNew::L_Knife,  EquipmentTypeNew::R_Knife,
                                         EquipmentTypeNew::R_MP5,    EquipmentTypeNew::R_Taser,
                                         EquipmentTypeNew::R_Drill,  EquipmentTypeNew::R_LaboratoryContainer,
                                         EquipmentTypeNew::L_Speaker};

bool LocksOn(const GunController& gun) { return gun.Is(GunType::AutoAim) || gun.Is(GunType::RocketLauncher); }

// From 1 at nothing to 0 at `most` and beyond.
float Nearness(float value, float most) { return 1 - std::min(value / most, 1.0f); }

bool HasHead(const ZombieBase& zombie) { return zombie.headPart && zombie.headPart->IsEnabled(); }
Vec3 PlaceOfHead(const ZombieBase& zombie) {
    return (zombie.headCollider ? zombie.headCollider : zombie.bodyPart->fastCollider)->Position();
}

Vec3 AsBotSeesIt(const ZombieBase& zombie, Vec3 point, Vec3 eye) {
    return BotKnowledge::Of(zombie.GetZombieType()).isAloft ? Vec3{point.x, eye.y, point.z} : point;
}

}  // namespace

void PlayerAutoPlay::SetCurrentTarget(const Zombie& zombie) {
    currentTarget = zombie;
    if (zombie) return;
    CurrentPartToAim = nullptr;
    CurrentColliderToAim = nullptr;
}

void PlayerAutoPlay::CheckFindTarget() {
    if (!currentTarget && GameHub::instance()->missiontype() == MissionType::RaidBoss)
        FindTargetZombieRaidBoss();
    FindTargetZombie();
    if (!stone) FindStone();
}

void PlayerAutoPlay::FindTargetZombie() {
    const auto& zombies = GameHub::instance()->zombilePool->zombiesSpawned;
    if (currentTarget && currentTarget->IsOutOfReach() && !profile.TriesInVain) SetCurrentTarget({});
    double mostHealth = 0;
    int others = 0;
    for (const Zombie& zombie : zombies) {
        mostHealth = std::max(mostHealth, zombie->CurTotalHP());
        others += zombie->GetZombieType() != ZombieModel::Deer && zombie->IsLiving() && !zombie->isDead();
    }

    float best = 0;
    for (const Zombie& zombie : zombies) {
        if (!IsWorthAShot(*zombie, others)) continue;
        RecheckShotHead(zombie);
        zombie->shouldAttackPoint = ScoreOf(*zombie, mostHealth);
        if (zombie->shouldAttackPoint <= best) continue;
        best = zombie->shouldAttackPoint;
        currentTarget = zombie;
    }

    if (std::exchange(lastTarget, currentTarget) == currentTarget) {
        currentTargetTimer -= engine::Time::Delta();
        return;
    }
    ResetStatus();
    currentTargetTimer = 2;
    if (currentTarget) Remember(*currentTarget);
}

// The cheap questions first. Also sets `shothead`, for ScoreOf.
bool PlayerAutoPlay::IsWorthAShot(ZombieBase& zombie, int others) {
    if (!zombie.IsLiving() || zombie.isImmune()) return false;
    if (zombie.IsOutOfReach() ? !profile.TriesInVain : zombie.CurTotalHP() <= 0) return false;
    const ZombieModel kind = zombie.GetZombieType();
    if (kind == ZombieModel::Deer && others >= 3 && zombie.CurTotalHP() >= zombie.TotalHP()) return false;

    const BotKnowledge& known = BotKnowledge::Of(kind);
    const engine::Camera& camera = *engine::Camera::Main();
    const bool isLimited = !zombie.IsBoss() && !known.strikesFromAfar;
    const float range =
        std::min(camera.Far(), isLimited ? TestLevelDesignUGUI::GetLimitRange() : engine::kInfinity);
    if (Distance(Eye(), zombie.Position()) > range || engine::Time::Now() <= zombie.timeappear + 0.1f)
        return false;
    if (zombie.IsBoss()) return CanShootZombiePart(OpenPartOf(zombie), {});
    if (zombie.isBehindWallExtent(camera.Position())) return false;

    shothead =
        HasHead(zombie) && known.aim != BotKnowledge::Aim::Body && known.aim != BotKnowledge::Aim::Pelvis;
    const Part& part = HasHead(zombie) ? zombie.headPart : zombie.bodyPart;
    return CanShootZombiePart(part, GetOffsetUp(zombie)) && !(PlaysByHand() && IsBehindBoss(part));
}

// He would take the shot.
bool PlayerAutoPlay::IsBehindBoss(const Part& part) const {
    const auto boss = GameHub::instance()->boss();
    const Vec3 eye = Eye(), target = CentreOf(part);
    if (!boss || Distance(eye, boss->Position()) > Distance(eye, target)) return false;
    std::vector<engine::Ref<FastCollider>> body, met;
    for (const Part& own : boss->listParts)
        if (own) body.push_back(own->fastCollider);
    std::vector<Vec3> points;
    DUtil::GetColForGun(eye, target, body, 0, points, met);
    return !met.empty();
}

float PlayerAutoPlay::ScoreOf(ZombieBase& zombie, double mostHealth) const {
    const BotKnowledge& known = BotKnowledge::Of(zombie.GetZombieType());
    const Vec3 eye = Eye();
    const float distance = Distance(eye, AsBotSeesIt(zombie, zombie.Position(), eye));
    const float reach =
        known.reach + (zombie.zombieEquipmentNew ? zombie.zombieEquipmentNew->GetAttackRangeBonus() : 0);
    const float secondsAway = distance > reach ? (distance - reach) / zombie.moveSpeed : 0;

    zombie.pointReachTime = Nearness(secondsAway, 10) * 8;
    zombie.pointRotationTime =
        Nearness(AngleTo(AsBotSeesIt(zombie, CentreOf(shothead ? zombie.headPart : zombie.bodyPart), eye)),
                 180) *
        2;
    zombie.pointDistance = Nearness(distance, 50) * 16;
    zombie.pointWeakening = Nearness(static_cast<float>(std::sqrt(zombie.CurTotalHP() / mostHealth)), 1) * 4;
    zombie.pointCurrentTarget = &zombie == lastTarget.Get() ? 8 * std::max(currentTargetTimer, 0.0f) : 0;
    zombie.pointAttack = zombie.attackCooldown * 128;

    float score = zombie.pointAttack + zombie.pointRotationTime + zombie.pointDistance +
                  zombie.pointReachTime + zombie.pointWeakening + zombie.pointCurrentTarget;
    const float bonus = known.bonus ? known.bonus(zombie, distance) : 0;
    if (zombie.IsBoss()) return kBossScore + zombie.pointCurrentTarget + bonus;
    score += bonus;
    if (IsOneOf(&zombie, ZombiesPriorityToShoot, &Zombie::Get)) score += 16;
    if (distance <= reach) score += Nearness(distance, 24) * 64;
    // A person whom somebody bites forgets whoever throws something from afar.
    if (PlaysByHand() && distance < kArmsLength) score += Nearness(distance, 24) * 1024;
    return score < 0 ? 0.1f : score;
}

// Those at the player, else those at the ally who has the most, else all.
void PlayerAutoPlay::FindTargetZombieRaidBoss() {
    const GameHub& system = *GameHub::instance();
    const ZombiePoolManager& pool = *system.zombilePool;
    std::vector<Zombie> group = pool.GetZombieInRange(Eye(), kSafeRange);
    if (group.empty())
        for (const auto& other : system.players)
            if (auto near = pool.GetZombieInRange(other->Position(), kSafeRangeOfOthers);
                near.size() > group.size())
                group = std::move(near);
    if (group.empty())
        group = TestLevelDesignUGUI::GetLimitRange() < engine::kInfinity
                    ? pool.GetZombieInRange(Eye(), kLimitedRaidRange)
                    : pool.zombiesSpawned;
    FindBestZombieInGroup(group);
}

void PlayerAutoPlay::FindBestZombieInGroup(const std::vector<Zombie>& group) {
    float best = engine::kInfinity;
    for (const Zombie& zombie : group) {
        if (!zombie->IsLiving() || zombie->isImmune() || !zombie->headPart ||
            zombie->isBehindWall(engine::Camera::Main()->Object()))
            continue;
        const float score = Distance(Eye(), AsBotSeesIt(*zombie, zombie->Position(), Eye())) * 10 +
                            AngleTo(AsBotSeesIt(*zombie, CentreOf(zombie->headPart), Eye())) * 0.25f;
        if (score >= best) continue;
        best = score;
        currentTarget = zombie;
        shothead = true;
    }
}

// Before a hand could turn to it.
bool PlayerAutoPlay::LandsTooSoon(const OBThrowByZombie& thrown) const {
    const float away = AngleTo(CentreOf(thrown.Object()));
    return away > profile.EarlyShotAngle &&
           Distance(Eye(), thrown.Position()) / thrown.speed < profile.Reaction + away / profile.TurnSpeed;
}

void PlayerAutoPlay::FindStone() {
    engine::Ref<OBThrowByZombie> nearest;
    float best = engine::kInfinity;
    for (const auto& thrown : OBThrowByZombie::obthrows()) {
        if (!thrown || !thrown->isActive || !thrown->HasThrown || !thrown->Object().GetBelow<FastCollider>())
            continue;
        if (PlaysByHand() && LandsTooSoon(*thrown)) continue;
        const float score =
            Distance(Eye(), thrown->Position()) * 10 + AngleTo(CentreOf(thrown->Object())) * 0.25f;
        if (score < best) nearest = thrown, best = score;
    }
    if (!nearest) return;
    stone = nearest->Object();
    if (nearest->zombie && !IsOneOf(nearest->zombie, ZombiesPriorityToShoot)) {
        ZombiesPriorityToShoot.push_back(nearest->zombie);
        Remember(*nearest->zombie);
    }
    ResetStatus();
}

// ---- A new target

void PlayerAutoPlay::ResetStatus() {
    lerpTime = amplitude = 0;
    lerpDuration = profile.TimeToTarget;
    will_shot_weak_point = engine::Random::Range(0, 100) < profile.BossWeakPointFocusRatio;
    RecheckShotHead(currentTarget);
    start_shot_in_angle = profile.EarlyShotAngle;
    if (!stone && currentTarget && Distance(Eye(), PlaceOfHead(*currentTarget)) > 4 && angle > 7.5f)
        time_ready_rotate = engine::Time::Now();
}

void PlayerAutoPlay::RecheckShotHead(const Zombie& zombie) {
    if (!shothead || stone || !zombie || zombie == checkedTarget ||
        gunController().gunConfig->penetrateLimit >= 2)
        return;
    const auto& gear = zombie->zombieEquipment;
    if (!gear || !gear->hasHat || gear->hasShield ||
        engine::Random::Range(0, 100) >= profile.HelmetAvoidanceRatio)
        return;
    shothead = false;
    checkedTarget = zombie;
}

void PlayerAutoPlay::Remember(const ZombieBase& zombie) {
    const Vec3 point = PlaceOfHead(zombie);
    if (!CanAddPointThatZombieUsedToAppear(point)) return;
    PointsOriginZombieUsedToAppear.push_back(point);
    PointsZombieUsedToAppear.push_back(point);
}

bool PlayerAutoPlay::CanAddPointThatZombieUsedToAppear(Vec3 point) const {
    const PlayerController& player = playerController();
    const Vec3 way = point - Eye();
    const Vec3 middle = engine::Rotation::Euler(0, (player.minimumX + player.maximumX) / 2, 0).Forward();
    if (engine::Angle(middle, way.Flat()) > (player.maximumX - player.minimumX) / 2) return false;
    return std::ranges::none_of(PointsOriginZombieUsedToAppear, [&](Vec3 known) {
        return engine::Angle(way, known - Eye()) <= kSameDirection;
    });
}

// ---- Lines of fire

Vec3 PlayerAutoPlay::GetOffsetUp(const ZombieBase& zombie) {
    return {0, BotKnowledge::Of(zombie.GetZombieType()).offsetUp, 0};
}

bool PlayerAutoPlay::CanShoot(Vec3 to, Vec3 from, Vec3 offsetUp, engine::SceneObject* target) const {
    const Vec3 way = to + offsetUp - from;
    // The wide cast of a gun that aims by itself only finds its targets.
    const float radius = LocksOn(gunController()) ? 0 : gunController().gunConfig->radiusCast;
    const auto hit = engine::Physics::SphereCast(from, radius + 0.05f, way, way.Length(), kInTheWay);
    // What has come off a car lies before it, and stops no shot.
    return !hit || Distance(hit->point, from) + 0.2f > way.Length() ||
           (target && &hit->collider->Object().Root() == &target->Root());
}

bool PlayerAutoPlay::CanShootZombiePart(const Part& part, Vec3 offsetUp) const {
    return part && part->IsEnabled() && CanShoot(CentreOf(part), Eye(), offsetUp, &part->Object());
}

// Of his weak points one that nothing hides, if there is any.
PlayerAutoPlay::Part PlayerAutoPlay::OpenPartOf(ZombieBase& boss) const {
    const Part first = boss.OpenPart();
    if (CanShootZombiePart(first, {})) return first;
    for (const auto& collider : boss.GetWeakPointColliers())
        if (const Part other = collider->Get<ZombiePartDetectOnHit>(); CanShootZombiePart(other, {}))
            return other;
    return first;
}

// ---- Which part

PlayerAutoPlay::Part PlayerAutoPlay::GetPartToShoot(ZombieBase& zombie, float distance,
                                                    engine::Ref<engine::Collider>& collider) const {
    using Aim = BotKnowledge::Aim;
    const BotKnowledge& known = BotKnowledge::Of(zombie.GetZombieType());
    if (zombie.IsBoss()) return OpenPartOf(zombie);
    for (const ZombiePart piece : *BotKnowledge::Wanted)
        if (const Part part = zombie.GetPart(piece); CanShootZombiePart(part, {})) return part;
    if (zombie.GetWeakPart() != ZombiePart::None) return zombie.OpenPart();
    if (known.part) return known.part(zombie);
    const Aim aim = known.aim;
    const bool isBodyFirst = distance >= kFarthestHeadShot || !HasHead(zombie) || aim == Aim::Body;
    if (aim != Aim::Pelvis && aim != Aim::Head && zombie.zombieEquipmentNew && !LocksOn(gunController()))
        return PartBesideGear(zombie, isBodyFirst, collider);
    const Part& wish = aim == Aim::Pelvis                 ? zombie.pelvis
                       : aim == Aim::Head || !isBodyFirst ? zombie.headPart
                                                          : zombie.bodyPart;
    return CanShootZombiePart(wish, GetOffsetUp(zombie)) ? wish : AnyOtherPart(zombie, isBodyFirst);
}

// A weapon is shot out of its hand; what protects it is shot around.
PlayerAutoPlay::Part PlayerAutoPlay::PartBesideGear(ZombieBase& zombie, bool isBodyFirst,
                                                    engine::Ref<engine::Collider>& collider) const {
    const Vec3 offset = GetOffsetUp(zombie);
    for (const auto& [id, item] : zombie.zombieEquipmentNew->dicCurEquipmentNew) {
        if (!item->IsLive() || !IsOneOf(item->equipmentTypeNew, kWeapons)) continue;
        collider = item->Get<engine::BoxCollider>();
        if (collider && CanShoot(collider->Object().ToWorld(collider->Centre()), Eye(), offset)) return {};
        break;
    }
    using enum EquipmentTypeNew;
    if (!zombie.Equipped(L_Shield)) {
        const bool hasHat = zombie.Equipped(Hat_01) || zombie.Equipped(Hat_02) || zombie.Equipped(Helmet);
        if (!hasHat && !isBodyFirst && CanShootZombiePart(zombie.headPart, offset)) return zombie.headPart;
        if (!zombie.Equipped(BulletproofVest) && CanShootZombiePart(zombie.bodyPart, offset))
            return zombie.bodyPart;
    }
    return AnyOtherPart(zombie, isBodyFirst);
}

PlayerAutoPlay::Part PlayerAutoPlay::AnyOtherPart(ZombieBase& zombie, bool isBodyFirst) const {
    for (const Part& part :
         {zombie.GetPart(ZombiePart::RightLegBelow), zombie.GetPart(ZombiePart::LeftLegBelow), zombie.pelvis})
        if (CanShootZombiePart(part, {})) return part;
    return isBodyFirst ? zombie.bodyPart : zombie.headPart;
}

}  // namespace Orvale
