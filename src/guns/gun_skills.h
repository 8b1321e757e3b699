#pragma once

#include <vector>

#include "engine/core/enum_info.h"

namespace Orvale {

struct UpgradeWeaponRecord;

// The older skills of the gun's skin: their values, copied when the gun is taken up, and whether one fires
// now. Rates are per cent unless said; each question rolls anew, and a timed skill that fires starts its
// delay.
class GunSkills {
public:
    DESCRIBED_NESTED_ENUM(SNSkill, int, None = -1, Toxic = 0, Ice = 1, Flame = 2, WildLotus = 3)
    DESCRIBED_NESTED_ENUM(GodSkill, int, None = -1, Zues = 0, Hades = 1, Poseidon = 2, Rain = 3)
    static constexpr float HOWL_DAMAGE_RATE = 5;

    void InitSkillParams(const UpgradeWeaponRecord& gun, int skin);
    void UpdateSkillTimes(float seconds);

    // ---- What the skin has
    bool isToxicEffect() const { return SNSkillActive == SNSkill::Toxic || _isToxicEffect; }
    bool HasBoostDamageOnFreezedZombie() const {
        return SNSkillActive == SNSkill::Ice || _hasBoostDamageOnFreezedZombie;
    }
    bool HasAristocratEffect() const { return AristocratLastTimeMax > 0; }
    bool HasSurvivalEffect() const { return survivalHPRate > 0; }
    bool HasDecimatorEffect() const { return decimatorRate > 0; }
    bool HasMysticSkill() const { return MysticRate > 0; }
    double GetAristocratDamageV1(double gunDamage);  // grows while the trigger is held
    float VirusDmg() const;

    // ---- By chance
    bool isExcelentDamage() const { return excellentDamageRate * 100 > Roll(); }
    bool isBurningDamage() const { return burningDamageRate * 100 > Roll(); }
    bool HasPAWEff() const { return Chance(PAWRate); }
    bool ActiveFireworkSkill() const { return Chance(FireworkRate); }
    bool ActiveBabyPumpkin(int out) const { return out < BabyPumpkinLimit && Chance(ActiveBabyPumpkinRate); }
    bool ActiveGhost(int out) const {
        return out < GhostLimit && Chance(static_cast<float>(ActiveGhostRate));
    }
    bool HasMortisEffect() const { return Chance(mortisRate); }
    bool HasVirusEffect() const { return Chance(virusRate); }
    bool HasCommerationBuff() const { return Chance(commemorationRate); }
    bool ActiveMysticSkill() const { return Chance(MysticRate); }
    bool HasWildLotusEffect() const {
        return SNSkillActive == SNSkill::WildLotus || (hasWildLotusDamage && wildLotusRate > Roll());
    }
    bool ActiveSNSkill();  // once a shot: chooses its element
    bool ActiveGodSkill(GodSkill checkSkill);
    bool ActiveHadesSkill() { return HadesRate > 0 ? Chance(HadesRate) : ActiveGodSkill(GodSkill::Hades); }
    bool ActiveZeusSkill() { return ZeusRate > 0 ? Chance(ZeusRate) : ActiveGodSkill(GodSkill::Zues); }

    // ---- By chance, and not too often
    static bool HasSkill(float rate, float delayMin, float& counter);
    bool ActiveBoatSkill() { return HasCooledDown(boatRate, boatDelayMin, cooldownBoat); }
    bool ActiveBeerSkill() { return HasCooledDown(beerRate, beerDelayMin, cooldownBeerRush); }
    bool ActiveSunShine() { return HasSkill(ActiveSunShineRate, SunShineCountDown, SunShineDelay); }
    bool ActiveDeer() { return HasSkill(ActiveDeerRate, DeerCountDown, DeerDelay); }
    bool ActiveDeathTimer() { return HasSkill(DeathTimerRate, DeathTimerCountDown, DeathTimerDelay); }
    void CheckAvailableSkills() { haveTrapperSkill = HasSkill(trapperRate, trapperDelayMin, trapperCount); }
    void ForceRemoveTrapperSkill() { haveTrapperSkill = false; }
    bool HasBusSkill();
    bool HasSpartanSkill() { return haveSpartanSkill = HasSkill(spartanRate, spartanDelayMin, spartanCount); }
    bool HasLavaSkill() { return haveLavaSkill = HasSkill(lavaRate, lavaDelayMin, lavaTimeCount); }
    bool HasBombSkill() { return haveBombSkill = HasSkill(bombRate, bombDelayMin, bombTimerCount); }
    bool HasAscendedSkill() {
        return haveAscendedSkill = HasSkill(ascendedRate, ascendedDelayMin, ascendedTimerCount);
    }
    bool HasDeathRoseSkill() { return HasSkill(deathRoseRate, deathRoseDelayMin, deathRoseTimerCount); }
    bool HasNavalMineSkill() { return HasSkill(navalMineRate, navalMineDelayMin, navalMineTimerCount); }
    bool HasTrickTreatSkill() { return HasSkill(trickTreatRate, trickTreatDelayMin, trickTreatTimerCount); }
    bool HasVoidCallSkill() { return HasSkill(voidCallRate, voidCallDelayMin, voidCallTimerCount); }
    bool HasTornadoStrikeSkill() {
        return HasSkill(tornadoStrikeRate, tornadoStrikeDelayMin, tornadoStrikeTimerCount);
    }
    bool HasRoyalFlushSkill() { return HasSkill(royalFlushRate, royalFlushDelayMin, royalFlushTimerCount); }
    bool HasWindWallSkill() { return HasSkill(windWallRate, windWallDelayMin, windWallTimerCount); }
    bool HasBloodSeekerSkill() {
        return HasSkill(bloodSeekerRate, bloodSeekerDelayMin, bloodSeekerTimerCount);
    }
    bool HasUAVFireScout() {
        return HasSkill(uavFireScoutRate, uavFireScoutDelayMin, uavFireScoutTimerCount);
    }
    bool HasBouncingBubbleSkill() {
        return HasSkill(bouncingBubbleRate, bouncingBubbleDelayMin, bouncingBubbleTimerCount);
    }
    bool HasSnowManSkill() { return HasSkill(snowManRate, snowManDelayMin, snowManTimerCount); }
    bool HasHeartDropSkill() { return HasSkill(HeartDropRate, HeartDropDelayMin, HeartDropTimerCount); }
    bool HasSpearSkill() { return HasSkill(SpearRate, SpearDelayMin, SpearTimerCount); }
    bool HasWhirlingSawSkill() {
        return HasSkill(WhirlingSawRate, WhirlingSawDelayMin, WhirlingSawTimerCount);
    }
    bool HasShurikenSkill() { return HasSkill(ShurikenRate, ShurikenDelayMin, ShurikenTimerCount); }
    bool HasLuniSolarSkill() { return HasSkill(lunisolarRate, lunisolarDelay, lunisolarTime); }
    bool HasHeatWaveSkill() { return HasSkill(heatWaveRate, heatWaveDelayMin, heatWaveTimerCount); }
    bool HasBouncingBettySkill() {
        return HasSkill(bouncingBettyRate, bouncingBettyDelayMin, bouncingBettyTimerCount);
    }
    bool HasRainingArrowSkill() {
        return HasSkill(rainingArrowRate, rainingArrowDelayMin, rainingArrowTimerCount) ||
               ActiveGodSkill(GodSkill::Rain);
    }
    bool HasSummonShadowSkill() {
        return HasSkill(summonShadowRate, summonShadowDelay, summonShadowTimerCount);
    }
    bool HasIncendiary() { return HasSkill(incendiaryRate, incendiaryDelay, incendiaryTimerCount); }
    bool HasOctopusSkill() { return HasSkill(octopusRate, octopusDelayMin, octopusTimerCount); }
    bool IsActiveWhirlPool() { return HasSkill(WhirlPoolRate, WhirlPoolDelay, WhirlPoolNextActiveTime); }
    bool IsActiveRisingPhoenix() { return HasSkill(PhoenixRate, PhoenixDelay, PhoenixNextActiveTime); }
    bool HasChainLinkSkill() { return HasSkill(chainLinkRate, chainLinkDelayMin, chainLinkTimerCount); }
    bool HasExterminatusSkill() {
        return HasSkill(exterminatusRate, exterminatusDelayMin, exterminatusTimerCount);
    }
    bool HasExterminatusPremiumSkill() {
        return HasSkill(exterminatusPremiumRate, exterminatusPremiumDelayMin, exterminatusTimerCount);
    }
    bool HasHellBeckonSkill() { return HasSkill(HellBeckonRate, HellBeckonDelayMin, HellBeckonTimerCount); }

    // ---- The values, skill by skill
    bool _isToxicEffect = false;
    float toxicDamageRate = 0, toxicDamageTime = 0;
    bool hasWildLotusDamage = false;
    float wildLotusRate = 0, wildLotusExlodeDelay = 0;
    int wildLotusExplodeDamageRate = 0;
    float survivalHPRate = 0, survivalRate = 0;
    bool hasCyberDamage = false;
    float cyberActiveDur = 0;
    int cyberNonCritHit = 0;
    float decimatorRate = 0, decimatorDamageRate = 0;
    float mortisRate = 0, mortisDamageRate = 0;
    float virusRate = 0;
    std::vector<float> virusDmgRange;
    float AristocratLastTimeMax = 0, AristocratThresholdTime = 0, AristocratIncreaseRate = 0;
    float commemorationRate = 0, commemorationAmount = 0;
    int commemorationAmountBonus = 0;
    float PAWRate = 0, PAWDmgRate = 0;
    float MysticRate = 0;
    float howlDamageRate = 0, howlReduceRate = 0;
    float HadesRate = 0, HadesDmgRate = 0;
    float SNSkillRate = 0;
    float GodRate = 0, GodDelay = 0;
    float ActiveBabyPumpkinRate = 0, BabyPumpkinDamageRate = 0;
    int BabyPumpkinLimit = 0;
    int ActiveGhostRate = 0, GhostAttackPerSecs = 0, GhostLimit = 0;
    float GhostTime = 0;
    int ActiveSunShineRate = 0, SunShineStuneTime = 0, SunShineCountDown = 0;
    float SunShineDamageRate = 0;
    int ActiveDeerRate = 0, DeerCountDown = 0;
    float DeerDamageRate = 0;
    int DeathTimerRate = 0, DeathTimerLifetime = 0, DeathTimerCountDown = 0;
    float DeathTimerDPS = 0, DeathTimerSlowRate = 0;
    float ZeusRate = 0, ZeusDmgRate = 0, ZeusDuration = 0;
    float FireworkRate = 0, FireworkDmgRate = 0;
    bool _hasBoostDamageOnFreezedZombie = false;
    float boostDamageOnFreezedZombie = 0;
    float excellentDamageRate = 0, excellentDamageCriticalDamageRate = 0;
    float burningDamageRate = 0;
    float lightingDamageRate = 0, lightingDamageDamageRate = 0;
    bool hasFlameFireDamage = false;
    float flameFireDamageRate = 0;
    float beerRate = 0, beerDmgRate = 0;
    int beerDelayMin = 0;
    float boatRate = 0, boatDmgRate = 0;
    int boatDelayMin = 0, boatStunDuration = 0;
    float trapperRate = 0, trapperDmgRate = 0, trapperStunDuration = 0, trapperSubStunDuration = 0,
          trapperDelayMin = 0;
    float spartanRate = 0, spartanDmgRate = 0, spartanDelayMin = 0;
    float bombRate = 0, bombDmgRate = 0, bombDelayMin = 0;
    float ascendedRate = 0, ascendedDmgRate = 0, ascendedDelayMin = 0;
    std::vector<float> CrystalTypeRatio;
    float CrystalAffectedTime = 0, CrystalXDamageRate = 0, CrystalDelayAppear = 0, CrystalExistDur = 0;
    std::vector<float> FruitTypeRatio;
    float FruitAffectedTime = 0, FruitXDamageRate = 0, FruitDelayAppear = 0, FruitExistDur = 0;
    int WhirlPoolRate = 0, WhirlPoolSpecialEffectRate = 0;
    float WhirlPoolDamagePerSec = 0, WhirlPoolTime = 0, WhirlPoolDelay = 0;
    int PhoenixRate = 0, PhoenixTime = 0, PhoenixDelay = 0;
    float PhoenixDamage = 0, PhoenixFireRateIncrease = 0, PhoenixCriticalRateIncrease = 0;
    float lavaRate = 0, lavaDmgRate = 0, lavaSubDmgRate = 0, lavaDelayMin = 0, lavaBurnDuration = 0;
    float deathRoseRate = 0, deathRoseDmgRate = 0, deathRoseDelayMin = 0, deathRoseStunDuration = 0;
    float navalMineRate = 0, navalMineDmgRate = 0, navalMineDelayMin = 0;
    float trickTreatRate = 0, trickTreatDmgRate = 0, trickTreatDelayMin = 0, trickTreatMaxDamageRate = 0,
          trickTreatIncreaseDamageRate = 0;
    float voidCallRate = 0, voidCallDmgRate = 0, voidCallDelayMin = 0, voidCallBurnDmgRate = 0,
          voidCallBurnDuration = 0;
    float tornadoStrikeRate = 0, tornadoStrikeDmgRate = 0, tornadoStrikeDelayMin = 0,
          tornadoStrikeDmgOverTimeRate = 0, tornadoStrikeDmgOverTimeInterval = 0, tornadoStrikeDuration = 0;
    float royalFlushRate = 0, royalFlushDmgRate = 0, royalFlushDelayMin = 0, royalFlushDmgInterval = 0,
          royalFlushJQKDamageRate = 0, royalFlushACEDamageRate = 0;
    float bouncingBubbleRate = 0, bouncingBubbleDmgRate = 0, bouncingBubbleDelayMin = 0;
    float windWallRate = 0, windWallDmgRate = 0, windWallDelayMin = 0, windWallBuffInterval = 0,
          windWallBuffDuration = 0, windWallDamageBuff = 0, windWallFireRateBuff = 0;
    float bloodSeekerRate = 0, bloodSeekerDmgRate = 0, bloodSeekerDelayMin = 0, bloodSeekerDuration = 0,
          bloodSeekerZombieDieHealRate = 0;
    float uavFireScoutRate = 0, uavFireScoutDmgRate = 0, uavFireScoutDelayMin = 0,
          uavFireScoutShootDuration = 0;
    float snowManRate = 0, snowManDmgRate = 0, snowManDelayMin = 0, snowManOtherZombieDmgRate = 0;
    float HeartDropRate = 0, HeartDropDmgRate = 0, HeartDropDelayMin = 0;
    float SpearRate = 0, SpearDmgRate = 0, SpearDelayMin = 0;
    float WhirlingSawRate = 0, WhirlingSawDmgRate = 0, WhirlingSawDelayMin = 0;
    float ShurikenRate = 0, ShurikenDmgRate = 0, ShurikenDelayMin = 0;
    float lunisolarRate = 0, lunisolarDmgRate = 0, lunisolarDelay = 0, lunisolarBurnDamageRate = 0,
          lunisolarBurnInterval = 0, lunisolarOtherZombieDamageRate = 0;
    float heatWaveRate = 0, heatWaveDmgRate = 0, heatWaveDelayMin = 0;
    float bouncingBettyRate = 0, bouncingBettyDmgRate = 0, bouncingBettyDelayMin = 0;
    float rainingArrowRate = 0, rainingArrowDmgRate = 0, rainingArrowDelayMin = 0;
    float summonShadowRate = 0, summonShadowDmgRate = 0, summonShadowDelay = 0;
    float incendiaryRate = 0, incendiaryDmgRate = 0, incendiaryDelay = 0, incendiaryFireDmgRate = 0,
          incendiaryFireDuration = 0;
    float octopusRate = 0, octopusDmgRate = 0, octopusDelayMin = 0, octopusStunDuration = 0;
    float chainLinkRate = 0, chainLinkDmgRate = 0, chainLinkDelayMin = 0;
    float exterminatusRate = 0, exterminatusDmgRate = 0, exterminatusDelayMin = 0;
    float exterminatusPremiumRate = 0, exterminatusPremiumDmgRate = 0, exterminatusPremiumDelayMin = 0,
          exterminatusPremiumFireRate = 0, exterminatusPremiumFireDuration = 0;
    float busRateMain = 0, busDmgMainRate = 0, busDmgSubRate = 0, busDelayMin = 0;
    float HellBeckonRate = 0, HellBeckonDmgRate = 0, HellBeckonDelayMin = 0;
    float ZeusSubDmgRate = 0, virusMinDmg = 0, virusMaxDmg = 0, virusDmgRangeAbs = 0;

    // ---- What goes on
    SNSkill SNSkillActive = SNSkill::None;
    GodSkill GodSkillActive = GodSkill::None;
    bool haveTrapperSkill = false, haveSpartanSkill = false, haveBusSkill = false, haveLavaSkill = false,
         haveBombSkill = false, haveAscendedSkill = false;
    bool activeCyberDamage = false;
    int cyberNonCritHitCount = 0;
    float cyberActiveTimeCount = 0, holdingFireTime = 0, cooldownBoat = 0, cooldownBeerRush = 0;

protected:
    static float Roll();  // a whole number from 0 to 99
    static bool Chance(float rate) { return rate > 0 && rate > Roll(); }

private:
    void CopyValues(const UpgradeWeaponRecord& gun, int skin);
    static bool HasCooledDown(float rate, int delayMin, float& cooldown);

    // When each may fire again. They hold through a change of guns.
    float deathRoseTimerCount = 0, navalMineTimerCount = 0, trickTreatTimerCount = 0, voidCallTimerCount = 0,
          tornadoStrikeTimerCount = 0, royalFlushTimerCount = 0, windWallTimerCount = 0,
          bloodSeekerTimerCount = 0, uavFireScoutTimerCount = 0, bouncingBubbleTimerCount = 0,
          snowManTimerCount = 0, HeartDropTimerCount = 0, SpearTimerCount = 0, WhirlingSawTimerCount = 0,
          ShurikenTimerCount = 0, lunisolarTime = 0, heatWaveTimerCount = 0, bouncingBettyTimerCount = 0,
          rainingArrowTimerCount = 0, summonShadowTimerCount = 0, incendiaryTimerCount = 0,
          octopusTimerCount = 0, WhirlPoolNextActiveTime = 0, PhoenixNextActiveTime = 0,
          chainLinkTimerCount = 0, exterminatusTimerCount = 0, HellBeckonTimerCount = 0, trapperCount = 0,
          spartanCount = 0, bombTimerCount = 0, lavaTimeCount = 0, ascendedTimerCount = 0, busCount = 0,
          GodTimer = 0, SunShineDelay = 0, DeerDelay = 0, DeathTimerDelay = 0;
};

}  // namespace Orvale
