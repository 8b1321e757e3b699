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

// What the bot shoots at. In each frame, every enemy in sight gets a score. The bot's target is the enemy
// with the highest score, and the last part of this file chooses which part of him to aim at.
namespace Orvale {

using engine::Distance, engine::Vec3;

namespace {

constexpr engine::LayerMask kInTheWay = engine::LayerMask::Of(DLayer::DynamicObject) |
                                        engine::LayerMask::Of(DLayer::Ground) |
                                        engine::LayerMask::Of(DLayer::Window);
constexpr float kFarthestHeadShot = 12;  // metres
constexpr float kSameDirection = 15;     // degrees between two places that count as one (see Remember)
constexpr float kArmsLength = 4;         // metres from which walkers bite
// The score of a walker at 15 metres. So enemies who are nearer than that come before a boss.
constexpr float kBossScore = 17;
constexpr float kSecondsOfNewTarget = 2;  // a new target gets extra points for so long
// Metres in which FindTargetZombieRaidBoss looks: around the bot, around another player, and around the bot
// if the balance harness limits how far it shoots.
constexpr float kSafeRange = 5, kSafeRangeOfOthers = 3, kLimitedRaidRange = 10;
constexpr EquipmentTypeNew kWeapons[] = {EquipmentTypeNew::L_Knife,  EquipmentTypeNew::R_Knife,
                                         EquipmentTypeNew::R_MP5,    EquipmentTypeNew::R_Taser,
                                         EquipmentTypeNew::R_Drill,  EquipmentTypeNew::R_LaboratoryContainer,
                                         EquipmentTypeNew::L_Speaker};

// Whether the gun finds its targets by itself.
bool LocksOn(const GunController& gun) { return gun.Is(GunType::AutoAim) || gun.Is(GunType::RocketLauncher); }

// Returns 1 for the value 0, and less for larger values: 0 from `most` on.
float Nearness(float value, float most) { return 1 - std::min(value / most, 1.0f); }

// False if the enemy has no head, or if shots can't hit it any more.
bool HasHead(const ZombieBase& zombie) { return zombie.headPart && zombie.headPart->IsEnabled(); }
Vec3 PlaceOfHead(const ZombieBase& zombie) {
    return (zombie.headCollider ? zombie.headCollider : zombie.bodyPart->fastCollider)->Position();
}

// The point itself, but at the height of the eye for enemies such as those at a ceiling (`isAloft`).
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

// In a squad raid, a first target comes from FindTargetZombieRaidBoss. FindTargetZombie then still replaces
// it if any enemy in sight has a score.
void PlayerAutoPlay::CheckFindTarget() {
    if (!currentTarget && GameHub::instance()->missiontype() == MissionType::RaidBoss)
        FindTargetZombieRaidBoss();
    FindTargetZombie();
    if (!stone) FindStone();
}

// Chooses the enemy with the highest score. The present target stays if no enemy is worth a shot.
void PlayerAutoPlay::FindTargetZombie() {
    const auto& zombies = GameHub::instance()->zombilePool->zombiesSpawned;
    if (currentTarget && currentTarget->IsOutOfReach() && !profile.TriesInVain) SetCurrentTarget({});
    double mostHealth = 0;
    int others = 0;  // living enemies other than deer
    for (const Zombie& zombie : zombies) {
        mostHealth = std::max(mostHealth, zombie->CurTotalHP());
        // IsLiving() stays true until an enemy begins to die, even if he has no health left.
        others += zombie->GetZombieType() != ZombieModel::Deer && zombie->IsLiving() && !zombie->isDead();
    }

    float best = 0;
    for (const Zombie& zombie : zombies) {
        if (!IsWorthAShot(*zombie, others)) continue;
        RecheckShotHead(zombie);
        zombie->shouldAttackPoint = ScoreOf(*zombie, mostHealth);  // points of the score, and no place
        if (zombie->shouldAttackPoint <= best) continue;
        best = zombie->shouldAttackPoint;
        currentTarget = zombie;
    }

    const bool isSameTarget = lastTarget == currentTarget;
    lastTarget = currentTarget;
    if (isSameTarget) {
        currentTargetTimer -= engine::Time::Delta();
        return;
    }
    ResetStatus();
    currentTargetTimer = kSecondsOfNewTarget;
    if (currentTarget) Remember(*currentTarget);
}

// Whether the bot can and should shoot at this enemy now. `others` is the number of living enemies other than
// deer. The slow tests of lines of fire come last. This also sets `shothead` (whether to aim at the head),
// which ScoreOf reads.
bool PlayerAutoPlay::IsWorthAShot(ZombieBase& zombie, int others) {
    constexpr int kManyOthers = 3;
    constexpr float kSecondsToNotice = 0.1f;  // a new enemy stays unnoticed for so long
    if (!zombie.IsLiving() || zombie.isImmune()) return false;
    // Enemies who are out of reach are hidden or curled up, so no shot hurts them now. Only with
    // `TriesInVain` the bot shoots at them.
    if (zombie.IsOutOfReach() ? !profile.TriesInVain : zombie.CurTotalHP() <= 0) return false;
    const ZombieModel kind = zombie.GetZombieType();
    // An unhurt deer is left alone while there are enough other enemies.
    const bool isUnhurtDeer = kind == ZombieModel::Deer && zombie.CurTotalHP() >= zombie.TotalHP();
    if (isUnhurtDeer && others >= kManyOthers) return false;

    const BotKnowledge& known = BotKnowledge::Of(kind);
    const engine::Camera& camera = *engine::Camera::Main();
    const bool isLimited = !zombie.IsBoss() && !known.strikesFromAfar;
    const float range =
        std::min(camera.Far(), isLimited ? TestLevelDesignUGUI::GetLimitRange() : engine::kInfinity);
    if (Distance(Eye(), zombie.Position()) > range) return false;
    if (engine::Time::Now() <= zombie.timeappear + kSecondsToNotice) return false;
    if (zombie.IsBoss()) return CanShootZombiePart(OpenPartOf(zombie), /*offsetUp=*/{});
    if (zombie.isBehindWallExtent(camera.Position())) return false;  // the enemy's whole head is hidden

    shothead =
        HasHead(zombie) && known.aim != BotKnowledge::Aim::Body && known.aim != BotKnowledge::Aim::Pelvis;
    const Part& part = HasHead(zombie) ? zombie.headPart : zombie.bodyPart;
    return CanShootZombiePart(part, GetOffsetUp(zombie)) && !(PlaysByHand() && IsBehindBoss(part));
}

// Whether the boss stands in the line of fire, so that he would be hit instead.
bool PlayerAutoPlay::IsBehindBoss(const Part& part) const {
    const auto boss = GameHub::instance()->boss();
    const Vec3 eye = Eye(), target = CentreOf(part);
    if (!boss || Distance(eye, boss->Position()) > Distance(eye, target)) return false;
    std::vector<engine::Ref<FastCollider>> bossColliders, met;
    for (const Part& bossPart : boss->listParts)
        if (bossPart) bossColliders.push_back(bossPart->fastCollider);
    std::vector<Vec3> points;
    DUtil::GetColForGun(eye, target, bossColliders, /*radius=*/0, points, met);
    return !met.empty();
}

// `mostHealth` is the health of the healthiest enemy. The score is a sum of points. The most points that an
// enemy can get are:
// - 128 for an attack. They fall to 0 within a second, and at once if a shot hits him
// - 64 if the player is within his reach, and more if the bot plays like a person
// - 16 for a short distance, 16 if he has thrown something, and 16 if he is the target already
// - 8 if he will soon reach the player, 4 for little health, and 2 if the bot hardly has to turn
// - the bonus of his kind
// A boss gets only `kBossScore`, the points of the present target and the bonus.
float PlayerAutoPlay::ScoreOf(ZombieBase& zombie, double mostHealth) const {
    const BotKnowledge& known = BotKnowledge::Of(zombie.GetZombieType());
    const Vec3 eye = Eye();
    const float distance = Distance(eye, AsBotSeesIt(zombie, zombie.Position(), eye));
    const float reach =
        known.reach + (zombie.zombieEquipmentNew ? zombie.zombieEquipmentNew->GetAttackRangeBonus() : 0);
    const float secondsAway = distance > reach ? (distance - reach) / zombie.moveSpeed : 0;

    const Vec3 aim = AsBotSeesIt(zombie, CentreOf(shothead ? zombie.headPart : zombie.bodyPart), eye);

    zombie.pointReachTime = Nearness(secondsAway, 10) * 8;
    zombie.pointRotationTime = Nearness(AngleTo(aim), 180) * 2;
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
    // A person shoots at enemies who can bite him before he minds those who throw something from afar.
    if (PlaysByHand() && distance < kArmsLength) score += Nearness(distance, 24) * 1024;
    return score < 0 ? 0.1f : score;  // above 0, as FindTargetZombie ignores lower scores
}

// In a squad raid, the bot chooses among the enemies near itself. If there are none, it helps the player who
// has the most enemies near him. If nobody has any, it chooses among all enemies.
void PlayerAutoPlay::FindTargetZombieRaidBoss() {
    const GameHub& system = *GameHub::instance();
    const ZombiePoolManager& pool = *system.zombilePool;
    std::vector<Zombie> group = pool.GetZombieInRange(Eye(), kSafeRange);
    if (group.empty())
        for (const auto& other : system.players) {
            auto near = pool.GetZombieInRange(other->Position(), kSafeRangeOfOthers);
            if (near.size() > group.size()) group = std::move(near);
        }
    if (group.empty())
        group = TestLevelDesignUGUI::GetLimitRange() < engine::kInfinity
                    ? pool.GetZombieInRange(Eye(), kLimitedRaidRange)
                    : pool.zombiesSpawned;
    FindBestZombieInGroup(group);
}

// The best enemy has the lowest score here: a metre of distance counts as much as 40 degrees of turning.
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

// Whether the thrown object arrives before a person could turn to it.
bool PlayerAutoPlay::LandsTooSoon(const OBThrowByZombie& thrown) const {
    const float degreesAway = AngleTo(CentreOf(thrown.Object()));
    const float secondsToLand = Distance(Eye(), thrown.Position()) / thrown.speed;
    return degreesAway > profile.EarlyShotAngle &&
           secondsToLand < profile.Reaction + degreesAway / profile.TurnSpeed;
}

// Chooses the best of all thrown objects, as FindBestZombieInGroup does. Whoever threw it gets more points.
void PlayerAutoPlay::FindStone() {
    engine::Ref<OBThrowByZombie> nearest;
    float best = engine::kInfinity;
    for (const auto& thrown : OBThrowByZombie::obthrows()) {
        if (!thrown || !thrown->isActive || !thrown->HasThrown || !thrown->Object().GetBelow<FastCollider>())
            continue;
        if (PlaysByHand() && LandsTooSoon(*thrown)) continue;
        const float score =
            Distance(Eye(), thrown->Position()) * 10 + AngleTo(CentreOf(thrown->Object())) * 0.25f;
        if (score >= best) continue;
        nearest = thrown;
        best = score;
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

// Starts a new glide of the view, and draws random numbers for what to aim at.
void PlayerAutoPlay::ResetStatus() {
    constexpr float kNear = 4, kAhead = 7.5f;  // metres and degrees
    lerpTime = amplitude = 0;
    lerpDuration = profile.TimeToTarget;
    will_shot_weak_point = engine::Random::Range(0, 100) < profile.BossWeakPointFocusRatio;
    RecheckShotHead(currentTarget);
    start_shot_in_angle = profile.EarlyShotAngle;
    // The view turns at once to a target who is far enough away and not straight ahead, even if it still
    // rests after a kill.
    if (!stone && currentTarget && Distance(Eye(), PlaceOfHead(*currentTarget)) > kNear && angle > kAhead)
        time_ready_rotate = engine::Time::Now();
}

// A helmet protects the head. So the bot sometimes aims at the body of an enemy with a helmet, unless its
// bullets go through the helmet. This matters for allies only: for the player's own bot, GetPartToShoot
// chooses the part.
void PlayerAutoPlay::RecheckShotHead(const Zombie& zombie) {
    if (!shothead || stone || !zombie || zombie == checkedTarget) return;
    const bool goesThrough = gunController().gunConfig->penetrateLimit >= 2;  // enemies that one bullet hits
    if (goesThrough) return;
    const auto& gear = zombie->zombieEquipment;
    if (!gear || !gear->hasHat || gear->hasShield) return;  // with a shield, the head stays the aim
    if (engine::Random::Range(0, 100) >= profile.HelmetAvoidanceRatio) return;
    shothead = false;
    checkedTarget = zombie;
}

// Keeps the enemy's place for Sweep, which looks there again when no enemy is in sight.
void PlayerAutoPlay::Remember(const ZombieBase& zombie) {
    const Vec3 point = PlaceOfHead(zombie);
    if (!CanAddPointThatZombieUsedToAppear(point)) return;
    PointsOriginZombieUsedToAppear.push_back(point);
    PointsZombieUsedToAppear.push_back(point);
}

// Whether the player can turn so far, and no remembered point lies in nearly the same direction.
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

// `offsetUp` moves the end of the tested line up, for targets close to the ground.
bool PlayerAutoPlay::CanShoot(Vec3 to, Vec3 from, Vec3 offsetUp, engine::SceneObject* target) const {
    constexpr float kMargin = 0.05f;   // metres around the bullet
    constexpr float kAtTarget = 0.2f;  // metres; an obstacle so close to the target stops no shot
    const Vec3 way = to + offsetUp - from;
    // A gun that aims by itself has a wide radius only to find its targets. Its bullets are thin.
    const float radius = LocksOn(gunController()) ? 0 : gunController().gunConfig->radiusCast;
    const auto hit = engine::Physics::SphereCast(from, radius + kMargin, way, way.Length(), kInTheWay);
    if (!hit || Distance(hit->point, from) + kAtTarget > way.Length()) return true;
    // Parts that have come off the armoured car of a hijack lie in front of it, but belong to the same
    // object.
    return target && &hit->collider->Object().Root() == &target->Root();
}

bool PlayerAutoPlay::CanShootZombiePart(const Part& part, Vec3 offsetUp) const {
    return part && part->IsEnabled() && CanShoot(CentreOf(part), Eye(), offsetUp, &part->Object());
}

// Returns a weak point of the boss that can be hit from here. If all of them are hidden, returns the first.
PlayerAutoPlay::Part PlayerAutoPlay::OpenPartOf(ZombieBase& boss) const {
    const Part first = boss.OpenPart();
    if (CanShootZombiePart(first, /*offsetUp=*/{})) return first;
    for (const auto& collider : boss.GetWeakPointColliers()) {
        const Part other = collider->Get<ZombiePartDetectOnHit>();
        if (CanShootZombiePart(other, /*offsetUp=*/{})) return other;
    }
    return first;
}

// ---- Which part

// Returns the part to aim at, or sets `collider` if it is a weapon in the enemy's hand. The first rule that
// fits decides: a boss's weak point, limbs that a test has asked for, an open weak point, and then what
// BotKnowledge says about this kind of enemy.
PlayerAutoPlay::Part PlayerAutoPlay::GetPartToShoot(ZombieBase& zombie, float distance,
                                                    engine::Ref<engine::Collider>& collider) const {
    using Aim = BotKnowledge::Aim;
    const BotKnowledge& known = BotKnowledge::Of(zombie.GetZombieType());
    if (zombie.IsBoss()) return OpenPartOf(zombie);
    for (const ZombiePart limb : *BotKnowledge::Wanted) {
        const Part part = zombie.GetPart(limb);
        if (CanShootZombiePart(part, /*offsetUp=*/{})) return part;
    }
    if (zombie.GetWeakPart() != ZombiePart::None) return zombie.OpenPart();
    if (known.part) return known.part(zombie);
    const Aim aim = known.aim;
    const bool isBodyFirst = distance >= kFarthestHeadShot || !HasHead(zombie) || aim == Aim::Body;
    if (aim != Aim::Pelvis && aim != Aim::Head && zombie.zombieEquipmentNew && !LocksOn(gunController()))
        return PartBesideGear(zombie, isBodyFirst, collider);
    const Part& wantedPart = aim == Aim::Pelvis                 ? zombie.pelvis
                             : aim == Aim::Head || !isBodyFirst ? zombie.headPart
                                                                : zombie.bodyPart;
    const bool canHit = CanShootZombiePart(wantedPart, GetOffsetUp(zombie));
    return canHit ? wantedPart : AnyOtherPart(zombie, isBodyFirst);
}

// For enemies with gear. The bot shoots a weapon out of the enemy's hand: it then sets `collider` to the
// weapon's, and returns no part. Otherwise it aims at a part that no helmet, vest or shield protects.
PlayerAutoPlay::Part PlayerAutoPlay::PartBesideGear(ZombieBase& zombie, bool isBodyFirst,
                                                    engine::Ref<engine::Collider>& collider) const {
    const Vec3 offset = GetOffsetUp(zombie);
    for (const auto& [id, item] : zombie.zombieEquipmentNew->dicCurEquipmentNew) {
        if (!item->IsLive() || !IsOneOf(item->equipmentTypeNew, kWeapons)) continue;
        collider = item->Get<engine::BoxCollider>();
        if (collider && CanShoot(collider->Object().ToWorld(collider->Centre()), Eye(), offset)) return {};
        break;  // only the first weapon is tried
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

// Returns a leg or the pelvis that can be hit from here. If there is none, returns the head or the body,
// although something protects it.
PlayerAutoPlay::Part PlayerAutoPlay::AnyOtherPart(ZombieBase& zombie, bool isBodyFirst) const {
    for (const Part& part :
         {zombie.GetPart(ZombiePart::RightLegBelow), zombie.GetPart(ZombiePart::LeftLegBelow), zombie.pelvis})
        if (CanShootZombiePart(part, /*offsetUp=*/{})) return part;
    return isBodyFirst ? zombie.bodyPart : zombie.headPart;
}

}  // namespace Orvale
