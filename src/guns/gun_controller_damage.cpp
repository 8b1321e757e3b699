#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "core/is_one_of.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "game/d_system.h"
#include "game/helpers/effect_paths.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_base.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"
#include "guns/gun_in_battle.h"
#include "guns/gun_skin_manager.h"
#include "guns/hand_and_gun_anim_controller.h"
#include "guns/techs/gun_techs.h"
#include "liveops/passes/pass_system.h"
#include "meta/boosters/booster_manager.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "player/players_guns.h"
#include "skills/companions/baby_pumpkin.h"
#include "skills/companions/ghost.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_part_detect_on_hit.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

// ---- Stats

void GunController::InitStats() {
    DamageRate = 1 + (buffDamage ? BoosterManager::GetValue(BoosterType::Damage) : 0);
    if (DSystem::instance()->missiontype() == MissionType::RaidBoss_QZ2 &&
        PassSystem::instance()->HasRunningRaidPass())
        DamageRate += 0.2f;

    CalculateGunData();
    originalDamage = damage + CardDamageBonus(damage);
    damage = originalDamage * GunBuffs::Damage(*this);
    fatalPercent += std::trunc(static_cast<float>(CardSystemController::ActiveCard(CardStat::CritRate, 1)));
    originalFatalPercent = fatalPercent;
    fatalPercent *= static_cast<float>(GunBuffs::Criticals(*this));
    penetrateLimit = gunConfig->GetPenetrateLimit(skinIndex);
    iceBulletPercent = gunConfig->GetIceBulletRate(skinIndex);
    alphaUpRadius = gunConfig->alphaUpRadius;
    alphaDownRadius = gunConfig->alphaDownRadius;
    maxRadius = gunConfig->GetRaidus(skinIndex);
}

double GunController::CardDamageBonus(double base) const { return GunInBattle::DamageOfCards(gunID, base); }

void GunController::CalculateGunData() {
    skinIndex = PlayersGuns::SkinOf(*playerController, gunID);
    originalDamage = damage =
        gunConfig->GetDamage(skinIndex, false, GunTechs::Boost(*this, TechEffectType::BOOST_DAMAGE) / 100);
    originalFirerate = gunConfig->fire_Rate(skinIndex);
    GunBuffs::SetPace(*this, "Revolvers", 1);  // they never fire twice alike
    originalFatalPercent = fatalPercent = baseFatalPercent = gunConfig->riticalRate(skinIndex);
}

// The shooting clips keep pace with the gun.
void GunController::SetFireRate(int interval) {
    fireRate = interval;
    animController->GunAnimSpeed =
        static_cast<float>(gunConfig->fireRate) / static_cast<float>(std::max(interval, 1));
}

void GunController::UpdateFireRate(double rate) {
    lastFirerate = rate;
    if (gunConfig) SetFireRate(ToInt(originalFirerate * rate));
}

void GunController::ReCalculateGunFireRate() {
    originalFirerate = gunConfig->fire_Rate(skinIndex, true);
    SetFireRate(ToInt(originalFirerate * lastFirerate));
}

void GunController::ReCalculateGunPower() {
    damage = originalDamage * GunBuffs::Damage(*this) +
             cardEquipment->GetGunPowerIncreasement(*gunConfig, skinIndex);
}

void GunController::ReCalculateFatal() {
    const float increase = cardEquipment->GetFatalPercentIncreasement(*gunConfig, skinIndex);
    fatalPercent = originalFatalPercent * static_cast<float>(GunBuffs::Criticals(*this)) + increase;
    if (increase != 0) baseFatalPercent = gunConfig->riticalRate(skinIndex);
}

// The worse he is hurt, the faster he fires: up to three times.
void GunController::UpdateIntoxication() {
    if (playerController->IsMain() && playerController->maxHP() > 0 &&
        Gameplay::instance()->specialMissionType == SpecialMissionType::INTOXICATED)
        GunBuffs::SetPace(*this, "Intoxication", 1 / (3 - 2 * playerController->CurrentHpRate()));
}

// ---- The damage of one hit

double GunController::GetDamage(DamageType& damageType) {
    CheatManager& cheats = *CheatManager::Instance();
    double base = cheats.GetDamage(*playerController);
    if (CurrentGun && CurrentGun->IsMainWeapon()) base *= CurrentGun->GetModifiedBaseDmg();
    if (DamageRate > 1) base *= DamageRate;
    const double bonus = HasAristocratEffect() ? GetAristocratDamageV1(base) : 0;

    int roll = ToInt(Roll());
    const bool isBotsRoll = cheats.UseLogicAccuracyForAuto(playerController.Get());
    if (isBotsRoll) roll = cheats.RandomNext(0, 100);
    damageType = RollDamageType(roll);
    critDamageByCard = damageType == DamageType::Critical && baseFatalPercent < static_cast<float>(roll);
    damageOverHeat = DamageOfType(damageType, base, bonus);
    if (_isHowl && howlDamageRate > 0) {
        damageType = DamageType::Howl;
        damageOverHeat *= howlDamageRate;
    }

    if (hasCyberDamage) shotRecordDamageType.push_back(lastDamageType = damageType);
    damageTypeRecords.push_back(damageType);
    if (damageType == DamageType::Survival || damageType == DamageType::Cybernetik)
        SetBulletTrailColor(damageType == DamageType::Survival ? SurvivalBulletColor : CybernetikBulletColor,
                            false);
    else
        RestoreBulletTrailColor(false);
    GetGunDamageDone(damageOverHeat, damageType);
    DSystem::instance()->LogDamage(gunID, damageOverHeat);
    if (cardEquipment->IsAddDamage()) damageOverHeat *= cardEquipment->multiplyDamage;

    // The bot's drawn hits have their head shots counted in already.
    const double dealt = FastPlay::ForcedDamage().value_or(damageOverHeat) * cheats.BuffDamageWhenTimeScale;
    return isBotsRoll && cheats.IsHeadshot ? dealt / 1.5 : dealt;
}

// The first that applies; each question draws its own roll.
DamageType GunController::RollDamageType(int roll) {
    using enum DamageType;
    if (isExcelentDamage()) return Excellent;
    if (isBurningDamage()) return DamageType::Fire;
    if (haveSpartanSkill) return Spartan;
    if (haveTrapperSkill) return Trapper;
    if (ActiveBoatSkill()) return Boat;
    if (ActiveFireworkSkill()) return Firework;
    if (ActiveBabyPumpkin(BabyPumpkin::ActivePumpkin())) return BabyPumpkin;
    if (ActiveGhost(Ghost::GetActiveGhost(*playerController))) return Ghost;
    if (Fires(SunShine)) return SunShine;
    if (Fires(Deer)) return Deer;
    if (Fires(DeathTimer)) return DeathTimer;
    if (HasPAWEff()) return PAW;
    if (hasCyberDamage && activeCyberDamage) return Cybernetik;
    if (fatalPercent * (cardEquipment->IsAddCritChange() ? cardEquipment->multiplyCritChange : 1) >= roll)
        return Critical;
    if (ActiveSurvivalDamage()) return Survival;
    return HasAristocratEffect() ? Aristocrat : Normal;
}

double GunController::DamageOfType(DamageType type, double base, double bonus) {
    switch (type) {
        case DamageType::Excellent:
            return 2 * base * excellentDamageCriticalDamageRate;
        case DamageType::Boat:
            return base * boatDmgRate;
        case DamageType::Firework:
            return base * FireworkDmgRate;
        case DamageType::Cybernetik:
            return 2 * (base + bonus);
        case DamageType::Critical:
            return (base + bonus) *
                   (2 + (cardEquipment->IsAddCritDamage() ? cardEquipment->addCritDamage : 0));
        case DamageType::Survival:
            excellentDamageCriticalDamageRate = 2;
            return 4 * (base + bonus);
        default:
            return base + bonus;
    }
}

void GunController::GetGunDamageDone(double dealt, DamageType dmgType) {
    using enum DamageType;
    const std::pair<DamageType, float> launches[] = {{PAW, PAWDmgRate},
                                                     {Firework, 1},
                                                     {Boat, 1},
                                                     {BabyPumpkin, BabyPumpkinDamageRate},
                                                     {Ghost, 1},
                                                     {Deer, DeerDamageRate},
                                                     {DeathTimer, DeathTimerDPS}};
    for (const auto& [skill, rate] : launches)
        if (skill == dmgType) playerController->LaunchSkill(skill, nullptr, {}, dealt * rate);
    if (dmgType == SunShine)
        playerController->UseSunShine(dealt * SunShineDamageRate,
                                      static_cast<std::uint8_t>(SunShineStuneTime));
}

bool GunController::ActiveSurvivalDamage() {
    return HasSurvivalEffect() && playerController->CurrentHpRate() < survivalHPRate &&
           survivalRate >= Roll();
}

bool GunController::IsForcedDead(ZombiePart part) {
    if (!gunConfig) return false;
    const float rate =
        part == ZombiePart::Head ? gunConfig->instantKillOnHeadRate : gunConfig->instantKillOnBodyRate;
    return rate >= static_cast<float>(Random::Range(1, 101)) / 100;
}

// ---- Skills that follow a hit

void GunController::CheckSpecialSkill(ZombieBase* zombie, double dealt) {
    CheckIfLightOrFlameDamage(zombie, dealt);
    CheckIfSpecialSkill(zombie, dealt);
}

void GunController::CheckIfLightOrFlameDamage(ZombieBase* zombie, double dealt) {
    const bool byGod = ActiveGodSkill(GodSkill::Poseidon);
    const float lightning = Random::Range(0.0f, 100.0f), fire = Random::Range(0.0f, 100.0f);
    if (byGod || lightning < lightingDamageRate * 100) {
        playerController->UseLightning(zombie->Position(), 3.5f, lightingDamageDamageRate * dealt, true,
                                       false);
    } else if ((hasFlameFireDamage && fire < flameFireDamageRate * 100) || SNSkillActive == SNSkill::Flame) {
        if (!zombie->traits->isAboveFire && zombie->GetZombieType() != ZombieModel::JumperElite)
            playerController->UseHellFire(zombie->Position(), 2, 4 * dealt);
    }
}

void GunController::CheckIfSpecialSkill(ZombieBase* zombie, double) {
    if (!zombie) return;
    if (ActiveHadesSkill() && !zombie->traits->isAboveFire) playerController->UseHadesSkill(zombie);
    if (ActiveZeusSkill()) playerController->UseZeusSkill(*zombie, zombie->Position());
}

// A run of hits without a critical one of the gun's own doubles the damage for a while.
void GunController::BulletHitZombie() {
    if (!hasCyberDamage) return;
    const bool wasCritical = lastDamageType == DamageType::Critical && !critDamageByCard;
    cyberNonCritHitCount = activeCyberDamage || wasCritical ? 0 : cyberNonCritHitCount + 1;
    if (!activeCyberDamage && cyberNonCritHitCount >= cyberNonCritHit) StartCyberDamage();
}

void GunController::FireDoneEnd() {
    if (!hasCyberDamage) return;
    const bool hadCritical = IsOneOf(DamageType::Critical, shotRecordDamageType);
    shotRecordDamageType.clear();
    if (hadCritical || activeCyberDamage)
        cyberNonCritHitCount = 0;
    else if (std::exchange(hasHitZombie, false))
        ++cyberNonCritHitCount;
    if (!activeCyberDamage && cyberNonCritHitCount >= cyberNonCritHit) StartCyberDamage();
}

void GunController::StartCyberDamage() {
    activeCyberDamage = true;
    cyberActiveTimeCount = cyberActiveDur;
    cyberNonCritHitCount = 0;
}

void GunController::UpdatetBrutalBeastKill() {
    const float rate = 1 - 0.05f * static_cast<float>(++brutalBeastKilledCount);
    if (rate >= 0.5f) GunBuffs::SetPace(*this, "BrutalBeast", rate);
    GunBuffs::SetCriticals(*this, "BrutalBeast", rate);
    brutalBeastEnd.Dispose();
    const auto end = [this] {
        brutalBeastKilledCount = 0;
        GunBuffs::SetPace(*this, "BrutalBeast", 1);
        GunBuffs::SetCriticals(*this, "BrutalBeast", 1);
    };
    brutalBeastEnd = Timer::After(5, end, this);
}

void GunController::GunHowl() {
    _isHowl = true;
    SetBulletTrailColor({1, 0, 0, 1}, false);
}

void GunController::GunUnHowl() {
    _isHowl = false;
    RestoreBulletTrailColor(true);
}

void GunController::PlayGunHowlEffect() {
    if (const auto glow =
            EffectPoolManager::instance()->SpawnEff(DUtil::GetPathEffByID(EffectID::Gun_Howl_Skill)))
        StartRoutine(UpdateGunHowlEffect(glow));
}

Routine<> GunController::UpdateGunHowlEffect(Ref<SceneObject> gunHowlEff) {
    struct Ending {  // also when the gun's routines are stopped
        Ref<SceneObject> glow;
        ~Ending() {
            if (glow && EffectPoolManager::IsInstanceValid()) EffectPoolManager::instance()->DeSpawnEff(glow);
        }
    } ending{gunHowlEff};

    while (_isHowl && gunHowlEff) {
        gunHowlEff->SetPosition(OBFire().Position());
        gunHowlEff->SetTurn(OBFire().Turn());
        co_await NextFrame();
    }
}

// ---- What lies along a line

int GunController::PenetrationNow() const {
    return playerController->pow ? std::numeric_limits<int>::max() : penetrateLimit;
}

std::vector<BulletHit> GunController::Trace(Vec3 fromPoint, Vec3 des) const {
    DUtil::PhysicsHits colliders;
    std::vector<BulletHit> hits;
    const int limit = playerController->pow ? std::numeric_limits<int>::max() : gunConfig->penetrateLimit;
    if (DUtil::GetZombieColForGun(fromPoint, des, gunConfig->radiusCast, colliders))
        DUtil::GetZombiePartColForGun(fromPoint, des, colliders, gunConfig->radiusCast, limit,
                                      gunConfig->armorPiercing, hits);
    return hits;
}

ZombiePart GunController::GetPartHit(const std::vector<BulletHit>& hits) {
    for (const BulletHit& hit : hits)
        if (const auto detector = hit.hitObject->Get<ZombiePartDetectOnHit>()) return detector->part;
    return ZombiePart::None;
}

Vec3 GunController::GetGunDirection(const std::vector<BulletHit>& hits, Vec3 desPoint,
                                    Vec3& realDesPoint) const {
    realDesPoint = hits.empty() ? desPoint : hits.front().hitPosition;
    return desPoint - OBFire().Position();
}

}  // namespace Orvale
