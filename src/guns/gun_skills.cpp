#include "guns/gun_skills.h"

#include "config/tables/guns/config_upgrade_weapon.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "terms/damage_type.h"
#include "terms/e_popup.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using namespace engine;

void GunSkills::InitSkillParams(const UpgradeWeaponRecord& gun, int skin) {
    CopyValues(gun, skin);
    ZeusSubDmgRate = ZeusDmgRate / 2;
    if (virusDmgRange.size() >= 2) {
        virusMinDmg = virusDmgRange[0], virusMaxDmg = virusDmgRange[1];
        virusDmgRangeAbs = std::abs(virusMaxDmg - virusMinDmg);
    }
    SNSkillActive = SNSkill::None;
    haveTrapperSkill = haveSpartanSkill = haveBusSkill = haveLavaSkill = haveBombSkill = haveAscendedSkill =
        false;
    activeCyberDamage = false;
    cyberNonCritHitCount = 0;
    cyberActiveTimeCount = 0;
    cooldownBoat = static_cast<float>(boatDelayMin);
    cooldownBeerRush = static_cast<float>(beerDelayMin);
    if (summonShadowTimerCount == 0) summonShadowTimerCount = 5;
}

void GunSkills::UpdateSkillTimes(float seconds) {
    if (boatRate > 0) cooldownBoat += seconds;
    if (beerRate > 0) cooldownBeerRush += seconds;
    if (!activeCyberDamage || (cyberActiveTimeCount -= seconds) > 0) return;
    activeCyberDamage = false;
    cyberNonCritHitCount = 0;
}

// ---- Rolls

float GunSkills::Roll() { return static_cast<float>(GameHub::instance()->random.Range(0, 100)); }

bool GunSkills::HasSkill(float rate, float delayMin, float& counter) {
    if (counter >= Time::Now() || !Chance(rate)) return false;
    counter = Time::Now() + delayMin;
    return true;
}

bool GunSkills::HasCooledDown(float rate, int delayMin, float& cooldown) {
    if (cooldown < static_cast<float>(delayMin) || !Chance(rate)) return false;
    cooldown = 0;
    return true;
}

bool GunSkills::HasBusSkill() {
    haveBusSkill = busDelayMin > 0 && busCount < Time::Now();
    if (haveBusSkill) busCount = Time::Now() + busDelayMin;
    return haveBusSkill;
}

// Each element in turn has a fresh roll, against 25, 50, 75 and 100.
bool GunSkills::ActiveSNSkill() {
    if (SNSkillRate <= 0) return false;
    SNSkillActive = SNSkill::None;
    if (!Chance(SNSkillRate)) return false;
    int element = 0;
    while (Roll() >= static_cast<float>(25 * (element + 1))) ++element;
    SNSkillActive = SNSkill{element};
    return true;
}

// A roll that brings another god than the one asked for starts no delay.
bool GunSkills::ActiveGodSkill(GodSkill checkSkill) {
    if (GodTimer >= Time::Now() || !Chance(GodRate)) return false;
    const bool comes = Chance(GodRate);
    if (GodSkill{ToInt(Roll()) / 25} != checkSkill || !comes) return false;
    GodSkillActive = checkSkill;
    GodTimer = Time::Now() + GodDelay;
    if (const auto hud = MainUIEvent::Current()) hud->ShotPopupByDamageType(DamageType::God, ePopup::None);
    return true;
}

double GunSkills::GetAristocratDamageV1(double gunDamage) {
    holdingFireTime = std::min(holdingFireTime, AristocratLastTimeMax);
    return ToInt(holdingFireTime / AristocratThresholdTime) * gunDamage * AristocratIncreaseRate;
}

float GunSkills::VirusDmg() const { return virusMinDmg + Random::Range(0.0f, virusDmgRangeAbs); }

// ---- From the skin. Where it has shares of 1, they become per cent.

void GunSkills::CopyValues(const UpgradeWeaponRecord& gun, int skin) {
    _isToxicEffect = gun.HasToxic(skin);
    toxicDamageRate = gun.ToxicDamageRate(skin);
    toxicDamageTime = gun.ToxicDamageTime(skin);
    hasWildLotusDamage = gun.HasWildLotus(skin);
    wildLotusRate = gun.wildLotusRate(skin);
    wildLotusExplodeDamageRate = gun.wildLotusExplodeDamageRate(skin);
    wildLotusExlodeDelay = gun.wildLotusExplodeDelay(skin);
    survivalHPRate = gun.survivalHpRate(skin);
    survivalRate = gun.survivalRate(skin) * 100;
    hasCyberDamage = gun.hasCybernetikSkill(skin);
    cyberActiveDur = gun.cyberActiveDuration(skin);
    cyberNonCritHit = gun.cyberNonCritHit(skin);
    decimatorRate = gun.decimatorRate(skin);
    decimatorDamageRate = gun.decimatorDamageRate(skin);
    mortisRate = gun.mortisRate(skin) * 100;
    mortisDamageRate = gun.mortisDamageRate(skin);
    virusRate = gun.virusRate(skin) * 100;
    virusDmgRange = gun.virusDmgRange(skin);
    AristocratLastTimeMax = gun.AristocratLastTimeMax(skin);
    AristocratThresholdTime = gun.AristocratThresholeTime(skin);
    AristocratIncreaseRate = gun.AristocratIncreaseRate(skin);
    commemorationRate = gun.commemorationRate(skin) * 100;
    commemorationAmount = gun.commemorationAmount(skin) * 100;
    commemorationAmountBonus = gun.commemorationAmountBonus(skin);
    PAWRate = gun.PAWRate(skin) * 100;
    PAWDmgRate = gun.PAWDmgRate(skin);
    MysticRate = gun.MysticRate(skin) * 100;
    howlDamageRate = gun.hasHowlDamage(skin) ? HOWL_DAMAGE_RATE : 0;
    howlReduceRate = gun.howlReduceRate(skin);
    HadesRate = gun.HadesRate(skin) * 100;
    HadesDmgRate = gun.HadesDmgRate(skin);
    SNSkillRate = gun.SNRate(skin) * 100;
    GodRate = gun.GodRate(skin) * 100;
    GodDelay = gun.GodDelayMin(skin);
    ActiveBabyPumpkinRate = static_cast<float>(gun.PumpkinRate(skin));
    BabyPumpkinDamageRate = gun.PumpkinDamageRate(skin);
    BabyPumpkinLimit = gun.PumpkinLimit(skin);
    ActiveGhostRate = gun.GhostRate(skin);
    GhostTime = gun.GhostTime(skin);
    GhostAttackPerSecs = gun.GhostAttackPerSecs(skin);
    GhostLimit = gun.GhostLimit(skin);
    ActiveSunShineRate = gun.SunShineRate(skin);
    SunShineDamageRate = gun.SunShineDamageRate(skin);
    SunShineStuneTime = gun.SunShineStuneTime(skin);
    SunShineCountDown = gun.SunShineCountDown(skin);
    ActiveDeerRate = gun.DeerRate(skin);
    DeerDamageRate = gun.DeerDamageRate(skin);
    DeerCountDown = gun.DeerCountDown(skin);
    DeathTimerRate = gun.DeathTimerRate(skin);
    DeathTimerDPS = gun.DeathTimerDPS(skin);
    DeathTimerLifetime = gun.DeathTimerLiftTime(skin);
    DeathTimerCountDown = gun.DeathTimerCountDown(skin);
    DeathTimerSlowRate = gun.DeathTimerSlowRate(skin);
    ZeusRate = gun.ZeusRate(skin) * 100;
    ZeusDmgRate = gun.ZeusDmgRate(skin);
    ZeusDuration = gun.ZeusDmgDuration(skin);
    FireworkRate = gun.FireworkRate(skin) * 100;
    FireworkDmgRate = gun.FireworkDmgRate(skin);
    _hasBoostDamageOnFreezedZombie = gun.HasBoostDamageOnFreezedZombie(skin);
    boostDamageOnFreezedZombie = gun.BoostDamageOnFreezedZombieRate(skin);
    excellentDamageRate = gun.excellentDamageRate(skin);
    excellentDamageCriticalDamageRate = gun.excellentDamageCriticalDamageRate(skin);
    burningDamageRate = gun.burningDamageRate(skin);
    lightingDamageRate = gun.lightingDamageRate(skin);
    lightingDamageDamageRate = gun.lightingDamageDamageRate(skin);
    hasFlameFireDamage = gun.HasFlameFireDamage(skin);
    flameFireDamageRate = gun.FlameFireDamageRate(skin);
    beerRate = gun.BeerRate(skin);
    beerDmgRate = gun.BeerDmgRate(skin);
    beerDelayMin = gun.BeerDelayMin(skin);
    boatRate = gun.BoatRate(skin);
    boatDmgRate = gun.BoatDmgRate(skin);
    boatDelayMin = gun.BoatDelayMin(skin);
    boatStunDuration = gun.BoatStunDuration(skin);
    trapperRate = gun.TrapperRate(skin);
    trapperDmgRate = gun.TrapperDmgRate(skin);
    trapperStunDuration = gun.TrapperStunDuration(skin);
    trapperSubStunDuration = gun.TrapperSubStunDuration(skin);
    trapperDelayMin = gun.TrapperDelayMin(skin);
    spartanRate = gun.SpartanRate(skin);
    spartanDmgRate = gun.SpartanDmgRate(skin);
    spartanDelayMin = gun.SpartanDelayMin(skin);
    bombRate = gun.BombRate(skin);
    bombDmgRate = gun.BombDmgRate(skin);
    bombDelayMin = gun.BombDelayMin(skin);
    ascendedRate = gun.AscendedRate(skin);
    ascendedDmgRate = gun.AscendedDmgRate(skin);
    ascendedDelayMin = gun.AscendedDelayMin(skin);
    CrystalTypeRatio = gun.CrystalTypeRatio(skin);
    CrystalAffectedTime = gun.CrystalAffectedTime(skin);
    CrystalXDamageRate = gun.CrystalXDamageRate(skin);
    CrystalDelayAppear = gun.CrystalDelayAppear(skin);
    CrystalExistDur = gun.CrystalExistDur(skin);
    FruitTypeRatio = gun.FruitTypeRatio(skin);
    FruitAffectedTime = gun.FruitAffectedTime(skin);
    FruitXDamageRate = gun.FruitXDamageRate(skin);
    FruitDelayAppear = gun.FruitDelayAppear(skin);
    FruitExistDur = gun.FruitExistDur(skin);
    WhirlPoolRate = gun.WhirlPoolRate(skin);
    WhirlPoolDamagePerSec = gun.WhirlPoolDamagePerSec(skin);
    WhirlPoolTime = gun.WhirlPoolTime(skin);
    WhirlPoolDelay = gun.WhirlPoolDelay(skin);
    WhirlPoolSpecialEffectRate = gun.WhirlPoolSpecialEffectRate(skin);
    PhoenixRate = gun.PhoenixRate(skin);
    PhoenixDamage = gun.PhoenixDamageRate(skin);
    PhoenixTime = gun.PhoenixTime(skin);
    PhoenixDelay = gun.PhoenixDelay(skin);
    PhoenixFireRateIncrease = gun.PhoenixFireRateIncrease(skin);
    PhoenixCriticalRateIncrease = gun.PhoenixCriticalRateIncrease(skin);
    lavaRate = gun.LavaRate(skin);
    lavaDmgRate = gun.LavaDmgRate(skin);
    lavaSubDmgRate = gun.LavaSubDmgRate(skin);
    lavaDelayMin = gun.LavaDelayMin(skin);
    lavaBurnDuration = gun.LavaBurnDuration(skin);
    deathRoseRate = gun.DeathRoseRate(skin);
    deathRoseDmgRate = gun.DeathRoseDmgRate(skin);
    deathRoseDelayMin = gun.DeathRoseDelayMin(skin);
    deathRoseStunDuration = gun.DeathRoseStunDuration(skin);
    navalMineRate = gun.NavalMineRate(skin);
    navalMineDmgRate = gun.NavalMineDmgRate(skin);
    navalMineDelayMin = gun.NavalMineDelayMin(skin);
    trickTreatRate = gun.TrickTreatRate(skin);
    trickTreatDmgRate = gun.TrickTreatDmgRate(skin);
    trickTreatDelayMin = gun.TrickTreatDelayMin(skin);
    trickTreatMaxDamageRate = gun.TrickTreatMaxDamageRate(skin);
    trickTreatIncreaseDamageRate = gun.TrickTreatIncreaseDamageRate(skin);
    voidCallRate = gun.VoidCallRate(skin);
    voidCallDmgRate = gun.VoidCallDmgRate(skin);
    voidCallDelayMin = gun.VoidCallDelayMin(skin);
    voidCallBurnDmgRate = gun.VoidCallBurnDmgRate(skin);
    voidCallBurnDuration = gun.VoidCallBurnDuration(skin);
    tornadoStrikeRate = gun.TornadoStrikeRate(skin);
    tornadoStrikeDmgRate = gun.TornadoStrikeDmgRate(skin);
    tornadoStrikeDelayMin = gun.TornadoStrikeDelayMin(skin);
    tornadoStrikeDmgOverTimeRate = gun.TornadoStrikeDmgOverTimeRate(skin);
    tornadoStrikeDmgOverTimeInterval = gun.TornadoStrikeDmgOverTimeInterval(skin);
    tornadoStrikeDuration = gun.TornadoStrikeDuration(skin);
    royalFlushRate = gun.RoyalFlushRate(skin);
    royalFlushDmgRate = gun.RoyalFlushDmgRate(skin);
    royalFlushDelayMin = gun.RoyalFlushDelayMin(skin);
    royalFlushDmgInterval = gun.RoyalFlushDmgInterval(skin);
    royalFlushJQKDamageRate = gun.RoyalFlushJQKDmgRate(skin);
    royalFlushACEDamageRate = gun.RoyalFlushAceDmgRate(skin);
    bouncingBubbleRate = gun.BouncingBubbleRate(skin);
    bouncingBubbleDmgRate = gun.BouncingBubbleDmgRate(skin);
    bouncingBubbleDelayMin = gun.BouncingBubbleDelayMin(skin);
    windWallRate = gun.WindWallRate(skin);
    windWallDmgRate = gun.WindWallDmgRate(skin);
    windWallDelayMin = gun.WindWallDelayMin(skin);
    windWallBuffInterval = gun.WindWallBuffInterval(skin);
    windWallBuffDuration = gun.WindWallBuffDuration(skin);
    windWallDamageBuff = gun.WindWallDamageBuff(skin);
    windWallFireRateBuff = gun.WindWallFireRateBuff(skin);
    bloodSeekerRate = gun.BloodSeekerRate(skin);
    bloodSeekerDmgRate = gun.BloodSeekerDmgRate(skin);
    bloodSeekerDelayMin = gun.BloodSeekerDelayMin(skin);
    bloodSeekerDuration = gun.BloodSeekerDuration(skin);
    bloodSeekerZombieDieHealRate = gun.BloodSeekerZombieDieHealRate(skin);
    uavFireScoutRate = gun.UAVFireScoutRate(skin);
    uavFireScoutDmgRate = gun.UAVFireScoutDmgRate(skin);
    uavFireScoutDelayMin = gun.UAVFireScoutDelayMin(skin);
    uavFireScoutShootDuration = gun.UAVFireScoutShootDuration(skin);
    snowManRate = gun.SnowManRate(skin);
    snowManDmgRate = gun.SnowManDmgRate(skin);
    snowManDelayMin = gun.SnowManDelayMin(skin);
    snowManOtherZombieDmgRate = gun.SnowManOtherZombieDmgRate(skin);
    HeartDropRate = gun.HeartDropRate(skin);
    HeartDropDmgRate = gun.HeartDropDmgRate(skin);
    HeartDropDelayMin = gun.HeartDropDelayMin(skin);
    SpearRate = gun.SpearRate(skin);
    SpearDmgRate = gun.SpearDmgRate(skin);
    SpearDelayMin = gun.SpearDelayMin(skin);
    WhirlingSawRate = gun.WhirlingSawRate(skin);
    WhirlingSawDmgRate = gun.WhirlingSawDmgRate(skin);
    WhirlingSawDelayMin = gun.WhirlingSawDelayMin(skin);
    ShurikenRate = gun.ShurikenRate(skin);
    ShurikenDmgRate = gun.ShurikenDmgRate(skin);
    ShurikenDelayMin = gun.ShurikenDelayMin(skin);
    lunisolarRate = gun.LuniSolarRate(skin);
    lunisolarDmgRate = gun.LuniSolarDmgRate(skin);
    lunisolarDelay = gun.LuniSolarDelay(skin);
    lunisolarBurnDamageRate = gun.LunisolarBurnDmgRate(skin);
    lunisolarBurnInterval = gun.LunisolarBurnInterval(skin);
    lunisolarOtherZombieDamageRate = gun.LunisolarOtherZombieDamageRate(skin);
    heatWaveRate = gun.HeatWaveRate(skin);
    heatWaveDmgRate = gun.HeatWaveDmgRate(skin);
    heatWaveDelayMin = gun.HeatWaveDelayMin(skin);
    bouncingBettyRate = gun.BouncingBettyRate(skin);
    bouncingBettyDmgRate = gun.BouncingBettyDmgRate(skin);
    bouncingBettyDelayMin = gun.BouncingBettyDelayMin(skin);
    rainingArrowRate = gun.RainingArrowRate(skin);
    rainingArrowDmgRate = gun.RainingArrowDmgRate(skin);
    rainingArrowDelayMin = gun.RainingArrowDelayMin(skin);
    summonShadowRate = gun.SummonShadowRate(skin);
    summonShadowDmgRate = gun.SummonShadowDmgRate(skin);
    summonShadowDelay = gun.SummonShadowDelay(skin);
    incendiaryRate = gun.IncendiaryRate(skin);
    incendiaryDmgRate = gun.IncendiaryDmgRate(skin);
    incendiaryDelay = gun.IncendiaryDelay(skin);
    incendiaryFireDmgRate = gun.IncendiaryFireDmgRate(skin);
    incendiaryFireDuration = gun.IncendiaryFireDuration(skin);
    octopusRate = gun.OctopusRate(skin);
    octopusDmgRate = gun.OctopusDmgRate(skin);
    octopusDelayMin = gun.OctopusDelayMin(skin);
    octopusStunDuration = gun.OctopusStunDuration(skin);
    chainLinkRate = gun.ChainLinkRate(skin);
    chainLinkDmgRate = gun.ChainLinkDmgRate(skin);
    chainLinkDelayMin = gun.ChainLinkDelayMin(skin);
    exterminatusRate = gun.ExterminatusRate(skin);
    exterminatusDmgRate = gun.ExterminatusDmgRate(skin);
    exterminatusDelayMin = gun.ExterminatusDelayMin(skin);
    exterminatusPremiumRate = gun.ExterminatusPremiumRate(skin);
    exterminatusPremiumDmgRate = gun.ExterminatusPremiumDmgRate(skin);
    exterminatusPremiumDelayMin = gun.ExterminatusPremiumDelayMin(skin);
    exterminatusPremiumFireRate = gun.ExterminatusPremiumFireRate(skin);
    exterminatusPremiumFireDuration = gun.ExterminatusPremiumFireDuration(skin);
    busRateMain = gun.BusRate(skin);
    busDmgMainRate = gun.BusDmgMainRate(skin);
    busDmgSubRate = gun.BusDmgSubRate(skin);
    busDelayMin = gun.BusDelayMin(skin);
    HellBeckonRate = gun.HellBeckonRate(skin);
    HellBeckonDmgRate = gun.HellBeckonDmgRate(skin);
    HellBeckonDelayMin = gun.HellBeckonDelayMin(skin);
}

}  // namespace Orvale
