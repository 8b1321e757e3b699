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

// ---- Stats. In the names, "fatal" means a critical hit, and a fire rate is the time between two shots.

void GunController::InitDamageAndSpread() {
    DamageRate = 1 + (buffDamage ? BoosterManager::GetValue(BoosterType::Damage) : 0);
    constexpr float kBonusOfRaidPass = 0.2f;  // only in the daily raid
    const bool isDailyRaid = DSystem::instance()->missiontype() == MissionType::RaidBoss_QZ2;
    if (isDailyRaid && PassSystem::instance()->HasRunningRaidPass()) DamageRate += kBonusOfRaidPass;

    CalculateGunData();
    originalDamage = damage + GunInBattle::DamageOfCards(gunID, damage);
    damage = originalDamage * GunBuffs::Damage(*this);
    // The card's value is in per cent, like `fatalPercent`, so the factor is 1.
    fatalPercent += std::trunc(static_cast<float>(CardSystemController::ActiveCard(CardStat::CritRate, 1)));
    originalFatalPercent = fatalPercent;
    fatalPercent *= static_cast<float>(GunBuffs::Criticals(*this));
    penetrateLimit = gunConfig->GetPenetrateLimit(skinIndex);
    iceBulletPercent = gunConfig->GetIceBulletRate(skinIndex);
    // How fast the spread grows and shrinks, and its widest radius.
    alphaUpRadius = gunConfig->alphaUpRadius;
    alphaDownRadius = gunConfig->alphaDownRadius;
    maxRadius = gunConfig->GetRaidus(skinIndex);
}

void GunController::CalculateGunData() {
    skinIndex = PlayersGuns::SkinOf(*playerController, gunID);
    const auto boost = GunTechs::Boost(*this, TechEffectType::BOOST_DAMAGE) / 100;
    damage = gunConfig->GetDamage(skinIndex, /*ismain=*/false, boost);  // `ismain` changes nothing
    originalDamage = damage;
    originalFirerate = gunConfig->fire_Rate(skinIndex);
    // The revolvers set this buff with each shot. It ends here, so that the next gun doesn't inherit it.
    GunBuffs::SetInterval(*this, "Revolvers", 1);
    // All three begin with the gun's own chance. Later the second and third get the cards' bonus, and only
    // `fatalPercent` gets buffs.
    baseFatalPercent = gunConfig->riticalRate(skinIndex);
    fatalPercent = baseFatalPercent;
    originalFatalPercent = baseFatalPercent;
}

// The faster a gun fires, the faster its shooting clips play. `interval` is in milliseconds.
void GunController::SetFireRate(int interval) {
    fireRate = interval;
    animController->GunAnimSpeed =
        static_cast<float>(gunConfig->fireRate) / static_cast<float>(std::max(interval, 1));
}

// `rate` is a factor on the time between two shots: with 0.5 the gun fires twice as fast.
void GunController::UpdateFireRate(double rate) {
    lastFirerate = rate;
    if (gunConfig) SetFireRate(ToInt(originalFirerate * rate));
}

// A reload calls the next three functions, and a change of a buff calls ReCalculateGunPower as well. They add
// the second effects of awakened cards.
void GunController::ReCalculateGunFireRate() {
    originalFirerate = gunConfig->fire_Rate(skinIndex, /*checkCardAwaken=*/true);
    SetFireRate(ToInt(originalFirerate * lastFirerate));
}

void GunController::ReCalculateGunPower() {
    damage = originalDamage * GunBuffs::Damage(*this) +
             cardEquipment->GetGunPowerIncreasement(*gunConfig, skinIndex);
}

void GunController::ReCalculateFatal() {
    const float increase = cardEquipment->GetFatalPercentIncreasement(*gunConfig, skinIndex);
    fatalPercent = originalFatalPercent * static_cast<float>(GunBuffs::Criticals(*this)) + increase;
    if (increase != 0) baseFatalPercent = gunConfig->riticalRate(skinIndex);  // still without the cards
}

// In the special mission INTOXICATED the player fires faster the less health he has: at the usual speed with
// full health, and nearly three times as fast shortly before his death.
void GunController::UpdateIntoxication() {
    if (!playerController->IsMain() || playerController->maxHP() <= 0) return;
    if (Gameplay::instance()->specialMissionType != SpecialMissionType::INTOXICATED) return;
    GunBuffs::SetInterval(*this, "Intoxication", 1 / (3 - 2 * playerController->CurrentHpRate()));
}

// ---- The damage of one hit

// Returns the damage of one hit, and sets its type. The order of the steps is:
// 1. the gun's damage, with boosters and the special gun's own factor
// 2. the type of the hit, which random numbers decide, and the damage of this type
// 3. the howl of some skins, which replaces the type
// 4. skills that the hit starts, with the damage so far
// 5. the card that doubles the damage
double GunController::GetDamage(DamageType& damageType) {
    CheatManager& cheats = *CheatManager::Instance();
    double base = cheats.GetDamage(*playerController);  // `damage`, unless the bot plays or a cheat is on
    // `CurrentGun` is the component of a special gun, and null for plain guns.
    if (CurrentGun && CurrentGun->IsMainWeapon()) base *= CurrentGun->GetModifiedBaseDmg();
    if (DamageRate > 1) base *= DamageRate;
    // With the Aristocrat skill, the damage grows while the player goes on firing.
    const double bonus = HasAristocratEffect() ? GetAristocratDamageV1(base) : 0;

    int roll = ToInt(Roll());
    // The hits of the bot (docs/bot.md) use the random numbers of CheatManager.
    const bool isBotsRoll = cheats.UseLogicAccuracyForAuto(playerController.Get());
    if (isBotsRoll) roll = cheats.RandomNext(0, 100);
    damageType = RollDamageType(roll);
    critDamageByCard = damageType == DamageType::Critical && baseFatalPercent < static_cast<float>(roll);
    damageOverHeat = DamageOfType(damageType, base, bonus);  // the damage of this hit; heat plays no part
    if (_isHowl && howlDamageRate > 0) {
        damageType = DamageType::Howl;
        damageOverHeat *= howlDamageRate;
    }

    // BulletHitZombie and FireDoneEnd read the first two records, and the effects on enemies the third.
    if (hasCyberDamage) {
        lastDamageType = damageType;
        shotRecordDamageType.push_back(damageType);
    }
    damageTypeRecords.push_back(damageType);
    // These two skills have a colour for the bullet's trail.
    if (damageType == DamageType::Survival || damageType == DamageType::Cybernetik)
        SetBulletTrailColor(damageType == DamageType::Survival ? SurvivalBulletColor : CybernetikBulletColor,
                            /*isDefault=*/false);
    else
        RestoreBulletTrailColor(/*isDefault=*/false);
    GetGunDamageDone(damageOverHeat, damageType);
    DSystem::instance()->LogDamage(gunID, damageOverHeat);
    if (cardEquipment->IsAddDamage()) damageOverHeat *= cardEquipment->multiplyDamage;

    // When the bot plays, `base` already contains the average bonus of headshots. An enemy's head multiplies
    // the damage once more, so a headshot is divided by that bonus here.
    constexpr double kBonusOfHeadshot = 1.5;
    // Only cheats can force a damage, or set a `BuffDamageWhenTimeScale` other than 1.
    const double dealt = FastPlay::ForcedDamage().value_or(damageOverHeat) * cheats.BuffDamageWhenTimeScale;
    return isBotsRoll && cheats.IsHeadshot ? dealt / kBonusOfHeadshot : dealt;
}

// Returns the first type in this list whose skill takes effect. Nearly every function that is called here
// draws a random number, even if its name begins with "is" or "Has", and some start a cooldown. So the order
// must stay. `roll`, from 0 to 99, decides only about critical hits.
DamageType GunController::RollDamageType(int roll) {
    using enum DamageType;
    if (isExcelentDamage()) return Excellent;
    if (isBurningDamage()) return DamageType::Fire;
    // Spartan and Trapper drew their random numbers after an earlier hit or shot, which set these flags.
    if (haveSpartanSkill) return Spartan;
    if (haveTrapperSkill) return Trapper;
    if (ActiveBoatSkill()) return Boat;
    if (ActiveFireworkSkill()) return Firework;
    // The arguments are how many pumpkins and ghosts are in the battle already.
    if (ActiveBabyPumpkin(BabyPumpkin::ActivePumpkin())) return BabyPumpkin;
    if (ActiveGhost(Ghost::GetActiveGhost(*playerController))) return Ghost;
    if (Fires(SunShine)) return SunShine;
    if (Fires(Deer)) return Deer;
    if (Fires(DeathTimer)) return DeathTimer;
    if (HasPAWEff()) return PAW;
    if (hasCyberDamage && activeCyberDamage) return Cybernetik;
    // A card can multiply the chance of critical hits ("CritChange").
    const double cardFactor = cardEquipment->IsAddCritChange() ? cardEquipment->multiplyCritChange : 1;
    if (fatalPercent * cardFactor >= roll) return Critical;
    if (ActiveSurvivalDamage()) return Survival;
    return HasAristocratEffect() ? Aristocrat : Normal;
}

// `bonus` is what the Aristocrat skill adds, and 0 for other skins.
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
            // This value stays until the player takes up a gun again, so later Excellent hits and the ghost
            // skill use it, too.
            excellentDamageCriticalDamageRate = 2;
            return 4 * (base + bonus);
        default:
            return base + bonus;
    }
}

// Starts the skill that belongs to this type of damage, if there is one.
void GunController::GetGunDamageDone(double dealt, DamageType dmgType) {
    using enum DamageType;
    // For each skill, its damage as a factor on that of the hit.
    const std::pair<DamageType, float> launches[] = {{PAW, PAWDmgRate},
                                                     {Firework, 1},
                                                     {Boat, 1},
                                                     {BabyPumpkin, BabyPumpkinDamageRate},
                                                     {Ghost, 1},
                                                     {Deer, DeerDamageRate},
                                                     {DeathTimer, DeathTimerDPS}};
    for (const auto& [skill, rate] : launches)
        if (skill == dmgType)
            playerController->LaunchSkill(skill, /*target=*/nullptr, /*hitPoint=*/{}, dealt * rate);
    if (dmgType == SunShine)
        playerController->UseSunShine(dealt * SunShineDamageRate,
                                      static_cast<std::uint8_t>(SunShineStuneTime));
}

// The Survival skill works only while the player has little health, and then with a chance of `survivalRate`
// per cent.
bool GunController::ActiveSurvivalDamage() {
    return HasSurvivalEffect() && playerController->CurrentHpRate() < survivalHPRate &&
           survivalRate >= Roll();
}

// With some guns each hit has a chance to kill at once, whatever health the enemy has left. Hits to the head
// have a chance of their own.
bool GunController::IsForcedDead(ZombiePart part) {
    if (!gunConfig) return false;
    const float rate =
        part == ZombiePart::Head ? gunConfig->instantKillOnHeadRate : gunConfig->instantKillOnBodyRate;
    return rate >= static_cast<float>(Random::Range(1, 101)) / 100;
}

// ---- Skills that follow a hit. The functions that "check" a skill also start it.

void GunController::CheckSpecialSkill(ZombieBase* zombie, double dealt) {
    CheckIfLightOrFlameDamage(zombie, dealt);
    CheckIfSpecialSkill(zombie, dealt);
}

void GunController::CheckIfLightOrFlameDamage(ZombieBase* zombie, double dealt) {
    constexpr float kReachOfLightning = 3.5f, kReachOfFire = 2;  // metres
    const bool byGod = ActiveGodSkill(GodSkill::Poseidon);
    const float lightningRoll = Random::Range(0.0f, 100.0f);
    const float fireRoll = Random::Range(0.0f, 100.0f);
    // `lightingDamageRate` is the chance of lightning, and `lightingDamageDamageRate` its damage as a factor
    // on that of the hit.
    if (byGod || lightningRoll < lightingDamageRate * 100) {
        playerController->UseLightning(zombie->Position(), kReachOfLightning,
                                       lightingDamageDamageRate * dealt, /*fromskill=*/true,
                                       /*skipboss=*/false);
        return;
    }
    const bool bySkin = hasFlameFireDamage && fireRoll < flameFireDamageRate * 100;
    // The SN skill gives some shots one of four elements at random.
    const bool burns = bySkin || SNSkillActive == SNSkill::Flame;
    // This fire, which does four times the damage of the hit, starts neither at enemies above the ground
    // (`isAboveFire`) nor at JumperElite. The fire of the Hades skill also starts at JumperElite.
    if (burns && !zombie->traits->isAboveFire && zombie->GetZombieType() != ZombieModel::JumperElite)
        playerController->UseHellFire(zombie->Position(), kReachOfFire, 4 * dealt);
}

// The damage of the hit is ignored: each of these two skills works out its own.
void GunController::CheckIfSpecialSkill(ZombieBase* zombie, double) {
    if (!zombie) return;
    if (ActiveHadesSkill() && !zombie->traits->isAboveFire) playerController->UseHadesSkill(zombie);
    if (ActiveZeusSkill()) playerController->UseZeusSkill(*zombie, zombie->Position());
}

// The Cybernetik skill: after `cyberNonCritHit` hits in a row without a critical one, the gun deals double
// damage for a while. Critical hits that only a card has made possible don't end the row.
//
// For most guns BulletHitZombie counts each hit. Shotguns and a few others can hit often with one shot: for
// them FireDoneEnd counts the whole shot as one hit.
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
    if (hadCritical || activeCyberDamage) {
        cyberNonCritHitCount = 0;
    } else if (hasHitZombie) {
        hasHitZombie = false;
        ++cyberNonCritHitCount;
    }
    if (!activeCyberDamage && cyberNonCritHitCount >= cyberNonCritHit) StartCyberDamage();
}

void GunController::StartCyberDamage() {
    activeCyberDamage = true;
    cyberActiveTimeCount = cyberActiveDur;
    cyberNonCritHitCount = 0;
}

// The BrutalBeast skill: with each kill the gun fires faster, up to twice as fast, and fewer of its hits are
// critical. Both end when the player has killed nobody for some seconds.
void GunController::UpdatetBrutalBeastKill() {
    constexpr float kStep = 0.05f, kLeastInterval = 0.5f;
    constexpr float kLasts = 5;  // seconds
    ++brutalBeastKilledCount;
    const float rate = 1 - kStep * static_cast<float>(brutalBeastKilledCount);
    if (rate >= kLeastInterval) GunBuffs::SetInterval(*this, "BrutalBeast", rate);
    GunBuffs::SetCriticals(*this, "BrutalBeast", rate);
    brutalBeastEnd.Dispose();
    const auto end = [this] {
        brutalBeastKilledCount = 0;
        // A factor of 1 ends a buff.
        GunBuffs::SetInterval(*this, "BrutalBeast", 1);
        GunBuffs::SetCriticals(*this, "BrutalBeast", 1);
    };
    brutalBeastEnd = Timer::After(kLasts, end, this);
}

void GunController::GunHowl() {
    _isHowl = true;
    constexpr Colour kRed{1, 0, 0, 1};
    SetBulletTrailColor(kRed, /*isDefault=*/false);
}

void GunController::GunUnHowl() {
    _isHowl = false;
    RestoreBulletTrailColor(/*isDefault=*/true);
}

void GunController::PlayGunHowlEffect() {
    if (const auto glow =
            EffectPoolManager::instance()->SpawnEff(DUtil::GetPathEffByID(EffectID::Gun_Howl_Skill)))
        StartRoutine(UpdateGunHowlEffect(glow));
}

Routine<> GunController::UpdateGunHowlEffect(Ref<SceneObject> gunHowlEff) {
    // The destructor gives the glow back to its pool even if this routine is stopped in the middle.
    struct Ending {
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

// `pow` means that the player is in a rage. Nothing stops his bullets then.
int GunController::PenetrationNow() const {
    return playerController->pow ? std::numeric_limits<int>::max() : penetrateLimit;
}

std::vector<BulletHit> GunController::Trace(Vec3 fromPoint, Vec3 des) const {
    // PenetrationNow() would add the penetration of the skin, which does not count here.
    const int limit = playerController->pow ? std::numeric_limits<int>::max() : gunConfig->penetrateLimit;
    return DUtil::HitsAlong(fromPoint, des, gunConfig->radiusCast, limit, gunConfig->armorPiercing);
}

ZombiePart GunController::GetPartHit(const std::vector<BulletHit>& hits) {
    for (const BulletHit& hit : hits)
        if (const auto detector = hit.hitObject->Get<ZombiePartDetectOnHit>()) return detector->part;
    return ZombiePart::None;
}

// Returns the way from the muzzle to `desPoint`. `realDesPoint` becomes the first point that the shot hits.
Vec3 GunController::GetGunDirection(const std::vector<BulletHit>& hits, Vec3 desPoint,
                                    Vec3& realDesPoint) const {
    realDesPoint = hits.empty() ? desPoint : hits.front().hitPosition;
    return desPoint - OBFire().Position();
}

}  // namespace Orvale
