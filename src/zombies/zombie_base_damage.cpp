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

constexpr double kLeastHealth = 1;  // with less his bar is empty, and nobody lives on so

// While that skill lasts, the gun's hits go to it.
bool IsTakenByExplosiveTouch(const PlayerRef& player, bool gunDmg) {
    return gunDmg && player && player->IsActiveSkillExplosiveTouch();
}

double WithHeadBonus(const PlayerRef& player, double damage) {
    return player && player->IsMain()
               ? damage + damage * GunTechs::Boost(*player->gun, TechEffectType::BOOST_DAMAGE_HEAD_SHOT) / 100
               : damage;
}

bool IsRaid() { return DSystem::instance()->missiontype() == MissionType::RaidBoss; }

// Of several parts of a kind the nearest, as each head of the giant snake has a neck; of all for none.
ZombiePartDetectOnHit* NearestPart(const ZombieBase& zombie, ZombiePart kind, Vec3 point) {
    ZombiePartDetectOnHit* nearest = nullptr;
    float best = engine::kInfinity;
    for (const auto& part : zombie.listParts) {
        if (!part || !part->fastCollider || !part->fastCollider->isActive ||
            (kind != ZombiePart::None && part->part != kind))
            continue;
        const float distance = Distance(part->fastCollider->GetWorldCenter(), point);
        if (distance >= best) continue;
        best = distance;
        nearest = part.Get();
    }
    return nearest;
}

// Blades and blasts name no part that they have met, but for an open one that they break.
ZombiePartDetectOnHit* PartMet(const ZombieBase& zombie, const PartHit& hit) {
    if (hit.zombiePartDetectOnHit) return hit.zombiePartDetectOnHit;
    const bool isOpen = zombie.weakpoint && zombie.weakpoint->HasWeak(hit.beHitPart);
    return NearestPart(zombie, isOpen ? hit.beHitPart : ZombiePart::None, hit.pointHit);
}

// What a hit there is worth, whichever way it comes: what lies open pays several times, and what covers the
// part takes its share. Every rule on parts belongs here, or it doesn't hold for all guns. Blasts have no
// part: the grenade itself has hit one before.
template <class Hit>
const SpecialBullet& Weigh(ZombieBase& zombie, Hit& hit, ZombiePart part) {
    constexpr bool isSkill = std::is_same_v<Hit, SkillHit>;
    if (WeakPoints& open = *zombie.weakpoints; open.HasWeak(part)) {
        hit.damage *= open.weakPointMulti;
        open.RecordDmg(part, hit.damage);
    }
    zombie.ReceiveDmg(hit.damage);
    hit.damage = zombie.HandleProtectedPart(hit.damage, part, isSkill);
    isSkill ? zombie.HandleWeakpointV2BehitSkill(hit.gunDmg, part, hit.damage)
            : zombie.HandleWeakpointV2Behit(hit.gunDmg, part, hit.damage);
    zombie.CalculatePlayerDamOnZombie(hit.damage);
    const SpecialBullet& bullet = zombie.CheckSpecialBullet(hit.player, hit.gunDmg, hit.damageType);
    hit.damage = zombie.OnProtect(hit.damage, part, bullet);
    return bullet;
}

}  // namespace

ZombiePart ZombieBase::RandomPartBelowHead() { return ZombiePart{1 << engine::Random::Range(1, 11)}; }

// ---- Whether it lives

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

bool ZombieBase::CheckReward() {
    return !IsOneOf(DSystem::instance()->missiontype(), {MissionType::RaidBoss, MissionType::P2P});
}
bool ZombieBase::CheckMainPlayer() const { return !IsRaid() || (LastShotPlayer && LastShotPlayer->IsMain()); }

bool ZombieBase::SubTotalHP(double damage) {
    const double left = _curTotalHP - damage;
    const double least = IsRaidBoss_QZ2() ? kLeastHealth : 0;  // he can't be killed, and fights on
    SetCurTotalHP(left < kLeastHealth ? least : left);
    return _curTotalHP == 0;
}

bool ZombieBase::SubHeadHP(double damage) {
    curHeadHP = std::max(curHeadHP - damage, 0.0);
    return curHeadHP == 0;
}

// ---- A hit on a part

void ZombieBase::BeHit(PartHit hit) {
    checkEffectOnZb = false;
    if (TeleportBlocker::IsProtectedZb(*this) || IsZombieActivatedParasite() || isDead() ||
        !CanCauseDamageOn(hit.beHitPart, hit.pointHit, hit.damage) || isImmune() || !IsLiving() ||
        !isStartedAction || IsTakenByExplosiveTouch(hit.player, hit.gunDmg))
        return;
    const ZombieBehitEvent trigger{hit.player, this,           hit.damage, hit.beHitPart, hit.pointHit,
                                   hit.dir,    hit.damageType, false,      false,         hit.gunDmg};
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
    ReceivedDmg = hit.damage *= bullet.HealthDmgRate;
    if (hit.damage <= 0) {
        CheckZbBehit(trigger, hit.lastDamDealer);
        if (hit.forceBehitAnim) _beHitPart.push_back(hit.beHitPart);
        return;
    }

    CountRaidBossDamage(hit.damage);
    const double before = _curTotalHP;
    TakeDamageOnPart(hit, gearDamage);
    if (hit.gunDmg) ThrowZombiePartHitEvent(PartMet(*this, hit), before - _curTotalHP);
    if (hit.damageType != DamageType::Skill) ZombieTally::UltraRocket(hit.player, *this);
    OnHpDecreased(hit.beHitPart, hit.damage);
    if (_deadbyHead && isDead()) ShowHeadKill();

    _pointHit = hit.pointHit;
    _dir = hit.dir;
    if (!hit.byFlameThrower && !Has(ZombiePart::Shield | ZombiePart::Hat, hit.beHitPart))
        _beHitPart.push_back(hit.beHitPart);
    if (hit.gunDmg && !IsBoss() && ZOMBIE_TYPE() != ZombieModel::Queen) CheckElectricEffects();
    if (isDead())
        DieOfHit(hit);
    else
        BulletHitZombie(hit);
    CheckZbBehit(trigger, hit.lastDamDealer);
    BehitDone(hit.damage);
}

// What the shooter's side adds and the enemy's armour takes away.
const SpecialBullet& ZombieBase::ModifyDamage(PartHit& hit) {
    if (hit.isForcedDead) {
        hit.damage = totalHP;
        _instantKill = true;
    }
    hit.damage = GetMortisHitDamage(hit.player, hit.damage);
    hit.damage = DSystem::instance()->BuffModifierController()->ApplyBuff(
        BuffModifierController::BuffType::Damage, hit.damage);
    const auto* met = hit.gunDmg ? PartMet(*this, hit) : nullptr;
    return Weigh(*this, hit, met ? met->part : hit.beHitPart);
}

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
        ReceivedDmg = hit.damage = gearDamage;
        return TakeGearDamage(hit);
    } else {
        BehitOrtherPart(hit.damage, part, hit.damageType);
    }
    if (zombieSbApEffControl) zombieSbApEffControl->ShowHit();
}

void ZombieBase::TakeHeadDamage(PartHit& hit) {
    if (hit.damageType == DamageType::CritHeadshot && hit.player && hit.player->gun->Is(GUNID::Magnum)) {
        hit.damage *= 2.5;
        ReceivedDmg = hit.damage / HeadShotModifer;
    }
    _deadbyHead = SubHeadHP(hit, _deadbyHead);
    ReceiveDmgToHp(hit.damage);
    CutAfterKillCam(hit, _deadbyHead && curHeadUpperHP > 0);
    if (_deadbyHead && LastShotPlayer) MainQuestHelper::PushGunHeadKill(LastShotPlayer->gun->gunID);
}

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
    if (curBodyHP > 0 && (curBodyHP -= hit.damage) <= 0) curBodyHP = isSpecicalState() ? 1 : 0;
    if (curBodySubHP > 0) curBodySubHP -= hit.damage;
    DecalProjector(hit.player, hit.beHitPart, hit.pointHit);
    SubTotalHP(hit.damage);
    AddShotEffectForSniper(ePopup::BodyShot);
    CutAfterKillCam(hit, CutOf(hit.player) == Cut::Cut && isDead());
}

void ZombieBase::TakeLimbDamage(const PartHit& hit, const Limb& limb) {
    ReceiveDmgToHp(hit.damage);
    const bool wasWhole = limb.hp > 0;
    WearLimb(limb, hit.damage, isSpecicalState());
    SubTotalHP(hit.damage);
    CutAfterKillCam(hit, wasWhole && isDead() && limb.belowHp > 0);
    AddShotEffectForSniper(Has(PartGroups::Arms, limb.upper) ? ePopup::ArmShot : ePopup::LegShot);
}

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
    if (worn || !isHat) _showHpType = isHat ? ShowHPType::Hat : ShowHPType::Shield;
    if (worn) listHpShow.push_back({worn->HealthShare(), _showHpType});

    if (!CheckReward() || !hit.player || hit.player->lastAct == LastAction::FireMGL) return;
    ZombieTally::Quest(isHat ? QuestType::ShotHat : QuestType::ShotShield);
    if (!worn || worn->curHP <= 0)
        ZombieTally::Quest(isHat ? QuestType::ShotOffHat : QuestType::ShotOffShield, -1, type);
}

// The fall itself waits for the next frame's reactions, unless it is frozen.
void ZombieBase::DieOfHit(const PartHit& hit) {
    const PlayerRef& player = hit.player;
    if (CutOf(player) == Cut::Fire) PartTakeDamageByFire(hit.damage);
    if (hit.gunDmg && !IsBoss()) ZombieTally::Card(CardStat::ExplosiveHead, player, *this);
    if (player && hit.damageType == DamageType::BrutalBeast) player->gun->UpdatetBrutalBeastKill();
    if (DSystem::instance()->missiontype() == MissionType::Endless)
        ZombieTally::Quest(QuestType::KillZombieModeEndless);
    AddFinalBehit();
    if (_beHitPart.empty()) _beHitPart.push_back(hit.beHitPart);  // flames queue no reaction

    if (beingFrozen && !hasDeactivateParasite()) DieFrozen(player);
    if (CheckMainPlayer() && !isHeadshot) ZombieTally::Daily(DailyQuestType::KillZombieNoHeadshot);
    if (player && player->gun->isToxicEffect()) deadByToxic = true;
    if (player && player->gun->HasDecimatorEffect()) DecimatorEffect();
    VirusEffect();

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

// ---- A hit by a skill

void ZombieBase::BeHitSkill(SkillHit hit) {
    _pointHit = hit.pointHit;
    hit.damage = FastPlay::ForcedDamage().value_or(hit.damage);
    if (!AdmitsSkill(hit)) return;
    const bool isGrenade = DUtil::IsGrenade(hit.skillType);
    ZombieBehitEvent trigger{hit.player, this,           hit.damage, hit.part,     hit.pointHit,
                             hit.dir,    hit.damageType, isGrenade,  hit.fromSpab, hit.gunDmg};

    if (zombieEquipmentNew) zombieEquipmentNew->BehitSkill(hit.damage, hit.powerFirstBullet);
    const bool wasDead = isDead();
    if (!wasDead) LastShotPlayer = hit.player;
    const SpecialBullet& bullet = Weigh(*this, hit, hit.part);
    ReceiveDmgToHp(hit.damage);
    hit.damage *= bullet.HealthDmgRate;
    if (isGrenade) StopStandUpAction();
    if (!IsLiving() || !isStartedAction) return;
    if (hit.damage <= 0) return CheckZbBehit(trigger, nullptr);

    const double before = _curTotalHP;
    const HealthLoss loss(*this);
    TakeSkillDamage(hit);
    if (hit.gunDmg) ThrowZombiePartHitEvent(NearestPart(*this, hit.part, hit.pointHit), before - _curTotalHP);
    if (hit.gunDmg && !wasDead) {
        _deadbyHead = hit.part == ZombiePart::Head && isDead();
        // A blast counts for its quests by itself whom it has killed.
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

bool ZombieBase::AdmitsSkill(SkillHit& hit) {
    if (TeleportBlocker::IsProtectedZb(*this)) return false;
    if (hit.blaster || hit.flame || IsOneOf(hit.skillType, {Skill_Type::Fire, Skill_Type::FireMiniGrenade})) {
        ZombieTally::UltraRocket(hit.player, *this);
        hit.gunDmg = true;
    }
    const bool hidesParasite =
        (hasDeactivateParasite() && curAppearType == AnimAppearType::CreepOut) || IsZombieActivatedParasite();
    if ((hit.skillType != Skill_Type::Fire && hidesParasite) || isImmune() ||
        IsTakenByExplosiveTouch(hit.player, hit.gunDmg))
        return false;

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
    if (hit.flame) hit.flame->damageType = DamageType::Normal;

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
    CheckExplodeBody(player, hit.gunDmg, hit.damageType, hit.pointHit, false);
    if (hit.gunDmg && !IsBoss()) ZombieTally::Card(CardStat::ExplosiveHead, player, *this);
    if (!hit.flame && zombieSbApEffControl) zombieSbApEffControl->DeActiveEffect();
    ApplyRagdoll(player, hit.pointHit, hit.dir, hit.isRagdoll, hit.blaster);
    if (!isDeadAlready) AddFinalBehit();

    if (hit.isRagdoll) {
        Dead(hit.blaster ? hit.part : ZombiePart::None, hit.skill, AnimStrength::Normal, hit.skillType);
    } else {
        const ZombiePart part = hit.skillType == Skill_Type::Trapper ? ZombiePart::None
                                : hit.flame                          ? ZombiePart::BodyBelow
                                                                     : RandomPartBelowHead();
        Dead(part, AnimSkill::None, AnimStrength::Normal, hit.skillType);
    }

    const auto boss = IsRaid() ? DSystem::instance()->boss() : nullptr;
    if (!IsRaid() || (LastShotPlayer && LastShotPlayer->IsRelatingToMain() && boss && !boss->isDead()))
        ZombieTally::Combo();
    if (hit.blaster) hit.blaster->AddKill();
    if (hit.shockWave) hit.shockWave->AddKill();
    if (hit.flame) hit.flame->AddKill();
    if (!player) return;

    using enum Skill_Type;
    if ((hit.flame || hit.shockWave) && player->gun->isToxicEffect()) {
        ToxicEffect(player, hit.damage);
        Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    }
    if (!IsOneOf(hit.skillType, {Fire, Ice, DecimatorExplode}) && player->gun->HasDecimatorEffect())
        DecimatorEffect();
    if (!IsOneOf(hit.skillType, {Fire, Ice, VirusExplode})) VirusEffect();
    if (hit.blaster) player->gun->BlasterKillZb(hit.blaster);
}

// ---- Damage without a reaction

bool ZombieBase::BeHitWithoutAnim(const PlayerRef& player, double dmg, float skillRagdollForce) {
    if (isDead() || isImmune() || CheckDamOnEnergyShield(SpecialBullet::None(), Position(), dmg, player))
        return false;
    if (protector) protector->Take(dmg, ZombiePart::None, false);
    if (_curTotalHP - dmg < kLeastHealth) {
        // The last point goes by a whole hit, with all that follows from a kill.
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

void ZombieBase::ReduceHPBySkill(AnimSkill skill, double damage) {
    if (zombieEquipment && zombieEquipment->hat)
        zombieEquipment->BeHit(damage, EquipType::Hat, Gameplay::ZOMBIE_HIDDEN_PLACE, nullptr);
    else
        SubHeadHP(damage);
    curBodyHP = std::max(curBodyHP - damage, 0.0);
    for (const Limb& limb : Limbs()) WearLimb(limb, damage, false);
    SubTotalHP(damage);
    if (!isDead()) return;

    if (zombieSbApEffControl) zombieSbApEffControl->DeActiveEffect();
    if (Has(myRagdollState, RagdollState::DeadSpecialState) && isSpecicalState())
        myRagdollEff.emplace().SetForceEffect({}, Position());
    else if (myRagdollState != RagdollState::None)
        myRagdollEff.reset();
    Dead(ZombiePart::None, skill, AnimStrength::Normal);
}

// ---- What changes a hit

double ZombieBase::BoostedByMortis(const PlayerRef& player, double damage) {
    damage *= player->gun->mortisDamageRate;
    HealthLoss::Show(*this, damage, DamageType::Mortis, bodyPart ? bodyPart->Position() : Position());
    if (player->IsRelatingToMain()) ShowPopup(DamageType::Mortis);
    return damage;
}

double ZombieBase::GetMortisHitDamage(const PlayerRef& player, double damage) {
    return beingFrozen && freezeReason == "ice" && player && player->gun->HasMortisEffect()
               ? BoostedByMortis(player, damage)
               : damage;
}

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
    return protector ? protector->Take(specialBullet.EnergyShieldDmgRate * damage, beHitPart, false) : damage;
}

bool ZombieBase::CheckDamOnEnergyShield(const SpecialBullet& specialBullet, Vec3 pointHit, double damage,
                                        const PlayerRef& player) {
    if (!zombieEquipment || !zombieEquipment->energyShield) return false;
    const engine::Ref<Equipment>& field = zombieEquipment->energyShield;
    field->BeHit(specialBullet.EnergyShieldDmgRate * damage, pointHit, player);
    listHpShow.push_back({field ? field->HealthShare() : 0, ShowHPType::EnergyShield});
    return true;
}

// ---- Who else takes note

void ZombieBase::HandleWeakpointV2Behit(bool isGunDmg, ZombiePart hitpart, double dmg) {
    if (!isGunDmg) return;
    if (weakpoint) weakpoint->RecordDmg(hitpart, dmg);
    if (const auto own = _weakpoints.find(hitpart); own != _weakpoints.end() && own->second)
        own->second->RecordDmg(hitpart, dmg);
}

void ZombieBase::HandleWeakpointV2BehitSkill(bool isGunDmg, ZombiePart, double dmg) {
    if (!isGunDmg) return;
    for (const auto& points : WeakPointSets()) points->RecordAoeDmg(dmg);
}

RaidbossPlayerInfo& ZombieBase::ShootersRaidRecord() const {
    const PlayerRef& shooter = LastShotPlayer->isHologram ? LastShotPlayer->hologramOwner : LastShotPlayer;
    return RaidbossPlayerInfo::Of(shooter->id);
}

void ZombieBase::CalculatePlayerDamOnZombie(double damage) {
    if (IsRaid() && LastShotPlayer && !isDead())
        ShootersRaidRecord().CalcDam(std::min(_curTotalHP, damage), IsBoss());
}

void ZombieBase::CountRaidBossDamage(double damage) {
    if (!IsRaidBoss_QZ2()) return;
    RaidBossManager_QZ2::instance()->CountDamage(damage);
    if (const auto hud = MainUIEvent::Current()) hud->UpdateBossHeathBar(*this, false);
}

}  // namespace Orvale
