#include "battle/battle_statistics.h"
#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "battle/portals/teleport_blocker.h"
#include "battle/skill_rolls.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/guns/config_weapon_extent.h"
#include "core/is_one_of.h"
#include "debug/cheats/fast_play.h"
#include "engine/core/random.h"
#include "game/d_system.h"
#include "game/events/zombie_events.h"
#include "guns/blaster/blaster.h"
#include "guns/bullet_controller.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_controller.h"
#include "guns/special_bullet.h"
#include "guns/techs/gun_techs.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "meta/achievements/achievement_v2_manager.h"
#include "meta/quests/main_quest_helper.h"
#include "player/buff_modifier_controller.h"
#include "player/player_controller.h"
#include "skills/in_flight/flame.h"
#include "skills/in_flight/shock_wave.h"
#include "terms/e_popup.h"
#include "terms/quest_type.h"
#include "terms/skill_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/body/health_loss.h"
#include "zombies/body/part_groups.h"
#include "zombies/body/weak_points.h"
#include "zombies/gear/protector.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_sb_ap_eff_control.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using engine::Vec3;

namespace {

// An enemy with less health would live on with an empty health bar, so this enemy dies.
constexpr double kLeastHealth = 1;

// While the skill ExplosiveTouch is active, the player's shots only mark enemies. The marks explode later,
// and do the damage.
bool IsTakenByExplosiveTouch(const PlayerRef& player, bool gunDmg) {
    return gunDmg && player && player->IsActiveSkillExplosiveTouch();
}

// Modules of the player's gun can raise the damage to heads.
double WithHeadBonus(const PlayerRef& player, double damage) {
    if (!player || !player->IsMain()) return damage;
    return damage + damage * GunTechs::Boost(*player->gun, TechEffectType::BOOST_DAMAGE_HEAD_SHOT) / 100;
}

bool IsSquadRaid() { return DSystem::instance()->missiontype() == MissionType::RaidBoss; }

// The part of this kind that is nearest to the point. There can be several: each head of the giant snake has
// a neck. ZombiePart::None looks at all parts.
ZombiePartDetectOnHit* NearestPart(const ZombieBase& zombie, ZombiePart kind, Vec3 point) {
    ZombiePartDetectOnHit* nearest = nullptr;
    float best = engine::kInfinity;
    for (const auto& part : zombie.listParts) {
        const bool canBeHit = part && part->fastCollider && part->fastCollider->isActive;
        if (!canBeHit || (kind != ZombiePart::None && part->part != kind)) continue;
        const float distance = Distance(part->fastCollider->GetWorldCenter(), point);
        if (distance >= best) continue;
        best = distance;
        nearest = part.Get();
    }
    return nearest;
}

// The part that a hit has really struck. The hit of a bullet names this part. For blades and blasts, it is
// the weak point that they aim at, or else the nearest part.
ZombiePartDetectOnHit* PartMet(const ZombieBase& zombie, const PartHit& hit) {
    if (hit.zombiePartDetectOnHit) return hit.zombiePartDetectOnHit;
    const bool isWeakPoint = zombie.weakpoint && zombie.weakpoint->HasWeak(hit.beHitPart);
    return NearestPart(zombie, isWeakPoint ? hit.beHitPart : ZombiePart::None, hit.pointHit);
}

// Changes the damage of a hit by the rules for the part that it has struck: a weak point raises the damage,
// and armour lowers it. Returns the shooter's special ammunition, which has factors of its own. All rules for
// parts belong here, so that they hold for all guns. The blast of a grenade has no part, because the grenade
// itself has hit one before.
template <class Hit>
const SpecialBullet& ApplyRulesOfPart(ZombieBase& zombie, Hit& hit, ZombiePart part) {
    constexpr bool isSkill = std::is_same_v<Hit, SkillHit>;
    WeakPoints& weakPoints = *zombie.weakpoints;
    if (weakPoints.HasWeak(part)) {
        hit.damage *= weakPoints.weakPointMulti;
        weakPoints.RecordDmg(part, hit.damage);
    }
    zombie.ReceiveDmg(hit.damage);
    hit.damage = zombie.HandleProtectedPart(hit.damage, part, isSkill);
    if (isSkill)
        zombie.HandleWeakpointV2BehitSkill(hit.gunDmg, part, hit.damage);
    else
        zombie.HandleWeakpointV2Behit(hit.gunDmg, part, hit.damage);
    zombie.CalculatePlayerDamOnZombie(hit.damage);
    const SpecialBullet& bullet = zombie.CheckSpecialBullet(hit.player, hit.gunDmg, hit.damageType);
    hit.damage = zombie.OnProtect(hit.damage, part, bullet);
    return bullet;
}

}  // namespace

// The parts are single bits. Those from 1 to 10 are the trunk and the pieces of the limbs.
ZombiePart ZombieBase::RandomPartBelowHead() { return ZombiePart{1 << engine::Random::Range(1, 11)}; }

// ---- Whether it lives

// Two enemies never count as dead: the boss of the daily raid, and a host whom his parasite is just raising.
bool ZombieBase::isDead() {
    const bool isSpent = _curTotalHP <= 0 || curHeadHP <= 0 || curBodyHP <= 0 || numOfDeadPart > 2 ||
                         IsDeadExtention() || !Object().IsActive() || isDespawned;
    return isSpent && !IsRaidBoss_QZ2() && !IsZombieActivatedParasite();
}

bool ZombieBase::isExplode(ZombiePart part) {
    if (const auto limb = LimbOf(part)) return limb->hp <= 0;
    if (part == ZombiePart::Head) return curHeadHP <= 0;
    if (part == ZombiePart::Shield) return !zombieEquipment || !zombieEquipment->shield;
    return Has(PartGroups::Body, part) && curBodyHP <= 0;
}

bool ZombieBase::isDeadHeadShot() const {
    return _curTotalHP > 0 && curHeadHP <= 0 && curBodyHP > 0 && numOfDeadPart < 3;
}

// In the squad raid and in duels, shots at gear don't count for quests.
bool ZombieBase::CheckReward() {
    return !IsOneOf(DSystem::instance()->missiontype(), {MissionType::RaidBoss, MissionType::P2P});
}
bool ZombieBase::CheckMainPlayer() const {
    return !IsSquadRaid() || (LastShotPlayer && LastShotPlayer->IsMain());
}

bool ZombieBase::SubTotalHP(double damage) {
    const double healthLeft = _curTotalHP - damage;
    const double lowest = IsRaidBoss_QZ2() ? kLeastHealth : 0;  // the boss of the daily raid can't be killed
    SetCurTotalHP(healthLeft < kLeastHealth ? lowest : healthLeft);
    return _curTotalHP == 0;
}

bool ZombieBase::SubHeadHP(double damage) {
    curHeadHP = std::max(curHeadHP - damage, 0.0);
    return curHeadHP == 0;
}

// ---- A hit on a part of the body
//
// 1. The damage is changed: by the shooter's skins and buffs, by the part that was hit, and by armour.
// 2. The part and the total health lose the damage. A piece may come off.
// 3. A hit that kills prepares the death; any other starts its effects, such as poison.
// 4. The hit can set off skills.
//
// The flinch or the fall follows in the next frame, see BeHitDelay.

void ZombieBase::BeHit(PartHit hit) {
    checkEffectOnZb = false;
    if (TeleportBlocker::IsProtectedZb(*this) || IsZombieActivatedParasite() || isDead()) return;
    if (!CanCauseDamageOn(hit.beHitPart, hit.pointHit, hit.damage) || isImmune()) return;
    if (!IsLiving() || !isStartedAction || IsTakenByExplosiveTouch(hit.player, hit.gunDmg)) return;

    // Skills get the damage that the hit had before anything changed it.
    const ZombieBehitEvent trigger{.player = hit.player,
                                   .zombie = this,
                                   .damage = hit.damage,
                                   .beHitPart = hit.beHitPart,
                                   .pointHit = hit.pointHit,
                                   .dir = hit.dir,
                                   .damageType = hit.damageType,
                                   .fromGun = hit.gunDmg};
    LastShotPlayer = hit.player;
    LastDamageDealer = hit.lastDamDealer;
    _deadbyHead = false;

    const SpecialBullet& bullet = ModifyDamage(hit);
    if (CheckDamOnEnergyShield(bullet, hit.pointHit, hit.damage, hit.player)) {
        *BattleStatistics::headShotContinuously = 0;
        ReceivedDmg = 0;
        return;
    }
    const double gearDamage = hit.damage * bullet.ArmorDmgRate;
    hit.damage *= bullet.HealthDmgRate;
    ReceivedDmg = hit.damage;
    if (hit.damage <= 0) {
        CheckZbBehit(trigger, hit.lastDamDealer);
        if (hit.forceBehitAnim) _beHitPart.push_back(hit.beHitPart);
        return;
    }

    CountRaidBossDamage(hit.damage);
    const double healthBefore = _curTotalHP;
    TakeDamageOnPart(hit, gearDamage);
    if (hit.gunDmg) ThrowZombiePartHitEvent(PartMet(*this, hit), healthBefore - _curTotalHP);
    if (hit.damageType != DamageType::Skill) ZombieTally::UltraRocket(hit.player, *this);  // for a card
    OnHpDecreased(hit.beHitPart, hit.damage);
    if (_deadbyHead && isDead()) ShowHeadKill();

    _pointHit = hit.pointHit;
    _dir = hit.dir;
    // Neither flames nor hits on gear let the enemy flinch.
    if (!hit.byFlameThrower && !Has(ZombiePart::Shield | ZombiePart::Hat, hit.beHitPart))
        _beHitPart.push_back(hit.beHitPart);
    // The lightning of some guns spares bosses. The test for the queen changes nothing, as she is a boss.
    if (hit.gunDmg && !IsBoss() && ZOMBIE_TYPE() != ZombieModel::Queen) CheckElectricEffects();
    if (isDead())
        DieOfHit(hit);
    else
        BulletHitZombie(hit);
    CheckZbBehit(trigger, hit.lastDamDealer);
    BehitDone(hit.damage);
}

// Adds what the shooter's skin and buffs give, and then applies the rules for the part.
const SpecialBullet& ZombieBase::ModifyDamage(PartHit& hit) {
    if (hit.isForcedDead) {
        hit.damage = totalHP;
        _instantKill = true;
    }
    hit.damage = GetMortisHitDamage(hit.player, hit.damage);
    hit.damage = DSystem::instance()->BuffModifierController()->ApplyBuff(
        BuffModifierController::BuffType::Damage, hit.damage);
    const auto* struck = hit.gunDmg ? PartMet(*this, hit) : nullptr;
    return ApplyRulesOfPart(*this, hit, struck ? struck->part : hit.beHitPart);
}

// Gear takes `gearDamage`, because special ammunition has another factor for it. All other parts take the
// damage of the hit. A hit on anything but the head breaks a series of headshots.
void ZombieBase::TakeDamageOnPart(PartHit& hit, double gearDamage) {
    const ZombiePart part = hit.beHitPart;
    const std::optional<Limb> limb = LimbOf(part);
    _showHpType = ShowHPType::Total;
    if (limb || Has(PartGroups::Body | ZombiePart::Shield, part)) *BattleStatistics::headShotContinuously = 0;
    if (part == ZombiePart::Head) {
        TakeHeadDamage(hit);
    } else if (Has(PartGroups::Body, part)) {
        TakeBodyDamage(hit);
    } else if (limb) {
        TakeLimbDamage(hit, *limb);
    } else if (Has(ZombiePart::Shield | ZombiePart::Hat, part)) {
        hit.damage = gearDamage;
        ReceivedDmg = gearDamage;
        return TakeGearDamage(hit);
    } else {
        BehitOrtherPart(hit.damage, part, hit.damageType);
    }
    if (zombieSbApEffControl) zombieSbApEffControl->ShowHit();
}

void ZombieBase::TakeHeadDamage(PartHit& hit) {
    constexpr double kCritOfRevolvers = 2.5;  // times the damage
    if (hit.damageType == DamageType::CritHeadshot && hit.player && hit.player->gun->Is(GUNID::Magnum)) {
        hit.damage *= kCritOfRevolvers;
        // For a hit on the head, the number above the enemy is ReceivedDmg times HeadShotModifer.
        ReceivedDmg = hit.damage / HeadShotModifer;
    }
    _deadbyHead = SubHeadHP(hit, _deadbyHead);
    ReceiveDmgToHp(hit.damage);
    CutAfterKillCam(hit, /*mayShow=*/_deadbyHead && curHeadUpperHP > 0);  // only a whole head is filmed
    if (_deadbyHead && LastShotPlayer) MainQuestHelper::PushGunHeadKill(LastShotPlayer->gun->gunID);
}

// In a movement that nothing may break off, such as an entrance, the parts of the body keep at least 1 point
// of health. Then only the loss of all total health can kill.
bool ZombieBase::SubHeadHP(PartHit& hit, bool deadByHead) {
    const bool wasDead = isDead();
    hit.damage = WithHeadBonus(hit.player, hit.damage);
    if (curHeadHP > 0 && SubHeadHP(hit.damage)) {
        if (isSpecicalState())
            curHeadHP = 1;
        else
            StartRoutine(HeadShotEquipmentDelay());
    }
    SubTotalHP(hit.damage * HeadShotModifer);
    return deadByHead || (!wasDead && isDead());
}

void ZombieBase::TakeBodyDamage(const PartHit& hit) {
    ReceiveDmgToHp(hit.damage);
    if (curBodyHP > 0) {
        curBodyHP -= hit.damage;
        if (curBodyHP <= 0) curBodyHP = isSpecicalState() ? 1 : 0;
    }
    if (curBodySubHP > 0) curBodySubHP -= hit.damage;
    DecalProjector(hit.player, hit.beHitPart, hit.pointHit);
    SubTotalHP(hit.damage);
    AddShotEffectForSniper(ePopup::BodyShot);
    // For guns that let the trunk burst, CheckExplodeBody starts the film.
    CutAfterKillCam(hit, /*mayShow=*/CutOf(hit.player) == Cut::Cut && isDead());
}

void ZombieBase::TakeLimbDamage(const PartHit& hit, const Limb& limb) {
    ReceiveDmgToHp(hit.damage);
    const bool wasWhole = limb.hp > 0;
    WearLimb(limb, hit.damage, /*mustHold=*/isSpecicalState());
    SubTotalHP(hit.damage);
    CutAfterKillCam(hit, /*mayShow=*/wasWhole && isDead() && limb.belowHp > 0);
    AddShotEffectForSniper(Has(PartGroups::Arms, limb.upper) ? ePopup::ArmShot : ePopup::LegShot);
}

// With `mustHold`, the limb keeps at least 1 point of health.
void ZombieBase::WearLimb(const Limb& limb, double damage, bool mustHold) {
    if (limb.hp <= 0) return;
    limb.SetHp(limb.hp - damage);
    if (limb.hp > 0) return;
    limb.hp = mustHold ? 1 : 0;
    if (!mustHold) ++numOfDeadPart;
}

void ZombieBase::TakeGearDamage(const PartHit& hit) {
    if (!zombieEquipment) return;
    const bool isHat = hit.beHitPart == ZombiePart::Hat;
    const engine::Ref<Equipment>& worn = isHat ? zombieEquipment->hat : zombieEquipment->shield;
    if (!worn) return;
    const EquipmentType type = worn->equipmentType;
    AchievementV2Manager::Counter(isHat ? Achievement2Type::RemoveHat : Achievement2Type::RemoveShield,
                                  engine::Index(type));
    zombieEquipment->BeHit(hit.damage, isHat ? EquipType::Hat : EquipType::Shield, hit.pointHit, hit.player);
    // The hit may have knocked the gear away. Then `worn` is empty now.
    if (worn || !isHat) _showHpType = isHat ? ShowHPType::Hat : ShowHPType::Shield;
    if (worn) listHpShow.push_back({worn->HealthShare(), _showHpType});

    // A grenade only counts when the gear comes off, and ZombieEquipment::Remove counts it then.
    if (!CheckReward() || !hit.player || hit.player->lastAct == LastAction::FireMGL) return;
    ZombieTally::Quest(isHat ? QuestType::ShotHat : QuestType::ShotShield);
    constexpr int kAnyObject = -1;
    if (!worn || worn->curHP <= 0)
        ZombieTally::Quest(isHat ? QuestType::ShotOffHat : QuestType::ShotOffShield, kAnyObject, type);
}

// Prepares the death. The fall itself follows in the next frame. Only a frozen enemy dies at once.
void ZombieBase::DieOfHit(const PartHit& hit) {
    const PlayerRef& player = hit.player;
    if (CutOf(player) == Cut::Fire) PartTakeDamageByFire(hit.damage);
    if (hit.gunDmg && !IsBoss()) ZombieTally::Card(CardStat::ExplosiveHead, player, *this);
    if (player && hit.damageType == DamageType::BrutalBeast) player->gun->UpdatetBrutalBeastKill();
    if (DSystem::instance()->missiontype() == MissionType::Endless)
        ZombieTally::Quest(QuestType::KillZombieModeEndless);
    AddFinalBehit();
    // Flames let nobody flinch, but without an entry in this list the enemy would not fall in the next frame.
    if (_beHitPart.empty()) _beHitPart.push_back(hit.beHitPart);

    if (beingFrozen && !hasDeactivateParasite()) DieFrozen(player);
    if (CheckMainPlayer() && !isHeadshot) ZombieTally::Daily(DailyQuestType::KillZombieNoHeadshot);
    if (player && player->gun->isToxicEffect()) deadByToxic = true;
    // With some gun skins, the dead explode. Decimator and Virus are two such explosions.
    if (player && player->gun->HasDecimatorEffect()) DecimatorEffect();
    VirusEffect();

    // What becomes of the body: it bursts, flies far, or just drops. Today, no hit has the last two effects.
    skillRagdollForce = hit.skillRagdollForce;
    if (hit.Has("pushback"))
        deadbyexplosion = true;
    else if (hit.Has("deer_effect"))
        dead_force_ragdoll = true;
    else if (hit.Has("skip_ragdoll"))
        skip_ragdoll = true;

    const bool isSawn = (player && IsOneOf(player->lastAct, {LastAction::ChainSaw, LastAction::Pinwheel})) ||
                        IsOneOf(hit.damageType, {DamageType::DeathRoseSaw, DamageType::OctopusExplode,
                                                 DamageType::SwordMaster});
    if (Gameplay::IsApplyLogicDismemberPart())
        CheckExplodeBody(player, hit.gunDmg, hit.damageType, hit.pointHit, isSawn);
    else if (isSawn)
        CutBySaw(player, hit.beHitPart);
}

// An enemy frozen by ice shatters. An enemy who was stunned falls as usual.
void ZombieBase::DieFrozen(const PlayerRef& player) {
    if (freezeReason == "ice") {
        isDeadByIceExplosion = true;
        zombieSbApEffControl->DeActiveEffect();
        ZombieEffect::instance()->PlayEffectIceExplosionZombie(Position(), player);
    } else if (freezeReason == "stun") {
        DespawnStunEffect(player);
    }
    Dead(_beHitPart.back(), AnimSkill::None, AnimStrength::Normal);
}

// ---- A hit by a skill, a blast, fire or the bolt of a blaster
//
// The steps are those of BeHit, with three differences: the damage comes off the head, the trunk and the
// total health at once, a death follows immediately, and this function itself shows the damage above the
// enemy.

void ZombieBase::BeHitSkill(SkillHit hit) {
    _pointHit = hit.pointHit;
    hit.damage = FastPlay::ForcedDamage().value_or(hit.damage);  // developers can set the damage of all hits
    if (!AdmitsSkill(hit)) return;
    const bool isGrenade = DUtil::IsGrenade(hit.skillType);
    ZombieBehitEvent trigger{.player = hit.player,
                             .zombie = this,
                             .damage = hit.damage,
                             .beHitPart = hit.part,
                             .pointHit = hit.pointHit,
                             .dir = hit.dir,
                             .damageType = hit.damageType,
                             .isGrenade = isGrenade,
                             .fromSpab = hit.fromSpab,
                             .fromGun = hit.gunDmg};

    if (zombieEquipmentNew) zombieEquipmentNew->BehitSkill(hit.damage, hit.powerFirstBullet);
    const bool wasDead = isDead();
    if (!wasDead) LastShotPlayer = hit.player;
    const SpecialBullet& bullet = ApplyRulesOfPart(*this, hit, hit.part);
    ReceiveDmgToHp(hit.damage);
    hit.damage *= bullet.HealthDmgRate;
    if (isGrenade) StopStandUpAction();
    if (!IsLiving() || !isStartedAction) return;
    if (hit.damage <= 0) return CheckZbBehit(trigger, nullptr);

    const double healthBefore = _curTotalHP;
    const HealthLoss loss(*this);
    TakeSkillDamage(hit);
    if (hit.gunDmg)
        ThrowZombiePartHitEvent(NearestPart(*this, hit.part, hit.pointHit), healthBefore - _curTotalHP);
    if (hit.gunDmg && !wasDead) {
        _deadbyHead = hit.part == ZombiePart::Head && isDead();
        // Kills by blasts are counted for this quest where the blast happens.
        const bool isBlast = hit.skillType == Skill_Type::Fire && !hit.flame;
        if (isDead() && !_deadbyHead && !isBlast && CheckMainPlayer())
            ZombieTally::Daily(DailyQuestType::KillZombieNoHeadshot);
    }
    SkillHit shown = hit;
    shown.damage = loss.Of(hit.damage);
    ShowDmgInfo(shown);
    if (isDead() || (hit.skillType == Skill_Type::Fire && IsZombieActivatedParasite())) {
        DieOfSkill(hit);
    } else {
        ApplySpecialEffect(hit);
        UpdateListHpShow();
    }
    trigger.damage = hit.damage;
    CheckZbBehit(trigger, nullptr);
    TriggerBulletCards(hit.player, hit.powerFirstBullet);
}

// Whether the enemy takes this hit. Blasters, flame throwers and grenades are guns whose hits arrive as
// skills, so this function also marks them as damage of a gun.
bool ZombieBase::AdmitsSkill(SkillHit& hit) {
    if (TeleportBlocker::IsProtectedZb(*this)) return false;
    if (hit.blaster || hit.flame || IsOneOf(hit.skillType, {Skill_Type::Fire, Skill_Type::FireMiniGrenade})) {
        ZombieTally::UltraRocket(hit.player, *this);
        hit.gunDmg = true;
    }
    // A parasite protects its host while he creeps out of the ground, and while it raises him. Blasts get
    // through.
    const bool isProtectedByParasite =
        (hasDeactivateParasite() && curAppearType == AnimAppearType::CreepOut) || IsZombieActivatedParasite();
    if ((hit.skillType != Skill_Type::Fire && isProtectedByParasite) || isImmune() ||
        IsTakenByExplosiveTouch(hit.player, hit.gunDmg))
        return false;

    // BoneCorpse, the blast of a dead patient, does no damage to an enemy who wears a hat, a shield and the
    // hat of a season. Instead it knocks off all three.
    const auto& gear = zombieEquipment;
    if (hit.skillType != Skill_Type::BoneCorpse || !gear || !gear->hat || !gear->shield || !gear->eventHat)
        return true;
    for (const EquipType slot : {EquipType::Hat, EquipType::Shield, EquipType::Pumpkin})
        gear->BehitForce(slot, hit.pointHit);
    return false;
}

void ZombieBase::TakeSkillDamage(SkillHit& hit) {
    CountRaidBossDamage(hit.damage);
    if (!IsOneOf(hit.skillType, {Skill_Type::ZeusChain, Skill_Type::Boat}) &&
        hit.damageType != DamageType::BabyPumpkin)
        ShowPopup(hit.damageType);
    if (hit.part == ZombiePart::Head) hit.damage = WithHeadBonus(hit.player, hit.damage);
    hit.damage = GetMortisSkillDamage(hit.player, hit.damage, hit.skillType);
    currentflame = hit.flame;
    if (hit.flame) hit.flame->damageType = DamageType::Normal;  // a headshot or critical hit counts only once

    // Flames only hurt the head if they have hit the head. All other skills always hurt it.
    if (hit.part == ZombiePart::Head || !hit.flame) SubHeadHP(hit.damage);
    curBodyHP = std::max(curBodyHP - hit.damage, 0.0);
    SubTotalHP(hit.damage);
    if (zombieSbApEffControl) zombieSbApEffControl->ShowHit();

    const Cut cut = CutOf(hit.player);
    if (isDead() && hit.flame && cut == Cut::Fire) PartTakeDamageByFire(hit.damage);
    if (!isDead() && cut == Cut::Explode && Gameplay::IsApplyLogicDismemberPart()) CutBySkill(hit);
}

void ZombieBase::DieOfSkill(const SkillHit& hit) {
    const PlayerRef& player = hit.player;
    CheckExplodeBody(player, hit.gunDmg, hit.damageType, hit.pointHit, /*useCutWhenDropBody=*/false);
    if (hit.gunDmg && !IsBoss()) ZombieTally::Card(CardStat::ExplosiveHead, player, *this);
    if (!hit.flame && zombieSbApEffControl) zombieSbApEffControl->DeActiveEffect();
    ApplyRagdoll(player, hit.pointHit, hit.dir, hit.isRagdoll, hit.blaster);  // only prepares the push
    if (!isDeadAlready) AddFinalBehit();

    if (hit.isRagdoll) {
        Dead(hit.blaster ? hit.part : ZombiePart::None, hit.skill, AnimStrength::Normal, hit.skillType);
    } else {
        const ZombiePart part = hit.skillType == Skill_Type::Trapper ? ZombiePart::None
                                : hit.flame                          ? ZombiePart::BodyBelow
                                                                     : RandomPartBelowHead();
        Dead(part, AnimSkill::None, AnimStrength::Normal, hit.skillType);
    }

    // In the squad raid, only the player's own kills count for his combo, and only while the boss lives.
    const auto boss = IsSquadRaid() ? DSystem::instance()->boss() : nullptr;
    const bool isOwnKill = LastShotPlayer && LastShotPlayer->IsRelatingToMain();
    if (!IsSquadRaid() || (isOwnKill && boss && !boss->isDead())) ZombieTally::Combo();
    if (hit.blaster) hit.blaster->AddKill();
    if (hit.shockWave) hit.shockWave->AddKill();
    if (hit.flame) hit.flame->AddKill();
    if (!player) return;

    using enum Skill_Type;
    if ((hit.flame || hit.shockWave) && player->gun->isToxicEffect()) {
        ToxicEffect(player, hit.damage);
        // Usually does nothing, because the enemy has died above.
        Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    }
    // With some skins, the dead explode. Such an explosion must not set off another one of the same kind.
    if (!IsOneOf(hit.skillType, {Fire, Ice, DecimatorExplode}) && player->gun->HasDecimatorEffect())
        DecimatorEffect();
    if (!IsOneOf(hit.skillType, {Fire, Ice, VirusExplode})) VirusEffect();
    if (hit.blaster) player->gun->BlasterKillZb(hit.blaster);
}

// ---- Damage without a flinch

// If the damage kills, BeHit deals it, with everything that follows from a kill. Before that, the enemy is
// left with at most one point of health. So he also dies if armour takes most of the damage.
bool ZombieBase::BeHitWithoutAnim(const PlayerRef& player, double dmg, float skillRagdollForce) {
    if (isDead() || isImmune() || CheckDamOnEnergyShield(SpecialBullet::None(), Position(), dmg, player))
        return false;
    // The armour loses health, but doesn't lower this damage.
    if (protector) protector->Take(dmg, ZombiePart::None, /*force=*/false);
    if (_curTotalHP - dmg < kLeastHealth) {
        SetCurTotalHP(std::min({_curTotalHP, dmg, kLeastHealth}));
        BeHit({.player = player,
               .damage = dmg,
               .beHitPart = ZombiePart::BodyUpper,
               .pointHit = Position(),
               .damageType = DamageType::Skill,
               .skillRagdollForce = skillRagdollForce});
    } else {
        SubTotalHP(dmg);
        UpdateListHpShow();
        CountRaidBossDamage(dmg);
    }
    return true;
}

// Takes the damage from the hat or the head, from the trunk, from each limb and from the total health.
void ZombieBase::ReduceHPBySkill(AnimSkill skill, double damage) {
    if (zombieEquipment && zombieEquipment->hat)
        zombieEquipment->BeHit(damage, EquipType::Hat, Gameplay::ZOMBIE_HIDDEN_PLACE, /*player=*/nullptr);
    else
        SubHeadHP(damage);
    curBodyHP = std::max(curBodyHP - damage, 0.0);
    for (const Limb& limb : Limbs()) WearLimb(limb, damage, /*mustHold=*/false);
    SubTotalHP(damage);
    if (!isDead()) return;

    if (zombieSbApEffControl) zombieSbApEffControl->DeActiveEffect();
    // The body drops without a push.
    if (Has(myRagdollState, RagdollState::DeadSpecialState) && isSpecicalState())
        myRagdollEff.emplace().SetForceEffect(/*mforce=*/{}, Position());
    else if (myRagdollState != RagdollState::None)
        myRagdollEff.reset();
    Dead(ZombiePart::None, skill, AnimStrength::Normal);
}

// ---- Skins, ammunition and gear that change the damage

// Returns the damage that the skin Mortis has raised, and shows it above the enemy.
double ZombieBase::BoostedByMortis(const PlayerRef& player, double damage) {
    damage *= player->gun->mortisDamageRate;
    HealthLoss::Show(*this, damage, DamageType::Mortis, bodyPart ? bodyPart->Position() : Position());
    if (player->IsRelatingToMain()) ShowPopup(DamageType::Mortis);
    return damage;
}

double ZombieBase::GetMortisHitDamage(const PlayerRef& player, double damage) {
    const bool isInIce = beingFrozen && freezeReason == "ice";
    return isInIce && player && player->gun->HasMortisEffect() ? BoostedByMortis(player, damage) : damage;
}

// Unlike in GetMortisHitDamage, the enemy may also have been frozen earlier. Then only the first hit of a
// skill does more damage.
double ZombieBase::GetMortisSkillDamage(const PlayerRef& player, double damage, Skill_Type skillType) {
    if (!(beingFrozen || cacheFrozen) || IsOneOf(skillType, {Skill_Type::Fire, Skill_Type::Ice}) || !player ||
        !player->gun->HasMortisEffect())
        return damage;
    cacheFrozen = false;
    return BoostedByMortis(player, damage);
}

const SpecialBullet& ZombieBase::CheckSpecialBullet(const PlayerRef& player, bool gunDmg, DamageType) {
    if (!player) return SpecialBullet::None();
    const SpecialBullet& bullet = player->bulletController->specialBullet;
    if (gunDmg) bullet.CheckDebuff(*this);
    return bullet;
}

double ZombieBase::OnProtect(double damage, ZombiePart beHitPart, const SpecialBullet& specialBullet) {
    if (!protector) return damage;
    return protector->Take(specialBullet.EnergyShieldDmgRate * damage, beHitPart, /*force=*/false);
}

bool ZombieBase::CheckDamOnEnergyShield(const SpecialBullet& specialBullet, Vec3 pointHit, double damage,
                                        const PlayerRef& player) {
    if (!zombieEquipment || !zombieEquipment->energyShield) return false;
    const engine::Ref<Equipment>& energyShield = zombieEquipment->energyShield;
    energyShield->BeHit(specialBullet.EnergyShieldDmgRate * damage, pointHit, player);
    // The hit may have destroyed the shield.
    const float healthShare = energyShield ? energyShield->HealthShare() : 0;
    listHpShow.push_back({healthShare, ShowHPType::EnergyShield});
    return true;
}

// ---- Records of the damage: for weak points that break, and for raids

void ZombieBase::HandleWeakpointV2Behit(bool isGunDmg, ZombiePart hitpart, double dmg) {
    if (!isGunDmg) return;
    if (weakpoint) weakpoint->RecordDmg(hitpart, dmg);
    const auto setOfPart = _weakpoints.find(hitpart);
    if (setOfPart != _weakpoints.end() && setOfPart->second) setOfPart->second->RecordDmg(hitpart, dmg);
}

// A skill damages all weak points, whichever part it has hit.
void ZombieBase::HandleWeakpointV2BehitSkill(bool isGunDmg, ZombiePart, double dmg) {
    if (!isGunDmg) return;
    for (const auto& points : WeakPointSets()) points->RecordAoeDmg(dmg);
}

// The record of the last shooter in the squad raid. A double (`hologram`) shoots for its owner.
RaidbossPlayerInfo& ZombieBase::ShootersRaidRecord() const {
    const PlayerRef& shooter = LastShotPlayer->isHologram ? LastShotPlayer->hologramOwner : LastShotPlayer;
    return RaidbossPlayerInfo::Of(shooter->id);
}

void ZombieBase::CalculatePlayerDamOnZombie(double damage) {
    if (IsSquadRaid() && LastShotPlayer && !isDead())
        ShootersRaidRecord().CalcDam(std::min(_curTotalHP, damage), IsBoss());
}

// The result of the daily raid is the damage to its boss.
void ZombieBase::CountRaidBossDamage(double damage) {
    if (!IsRaidBoss_QZ2()) return;
    RaidBossManager_QZ2::instance()->CountDamage(damage);
    if (const auto hud = MainUIEvent::Current()) hud->UpdateBossHeathBar(*this, /*isStart=*/false);
}

}  // namespace Orvale
