#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/util/skill_values.h"

namespace Orvale {

// What the skills and special bullets of a skin are worth. Those of the newer generation are in `rates`, all
// others have fields. By their names, `SpearRate` is a skill's chance in per cent, `SpearDamageRate` (or
// `DmgRate`) what it multiplies the damage with, and `SpearDelayMin` the least time between two triggers.
// Times are in seconds.
struct SkinSkills {
    float SpearRate = 0, SpearDamageRate = 0, SpearDelayMin = 0;
    std::string skillBundleName;
    int HintUS = -1;
    bool hasToxic = false;
    float toxicDamageRate = 0, toxicTime = 0;
    bool hasBoostDamageOnFreezedZombie = false;
    float damageRateOnFreezedZombie = 0;
    bool hasExcellentDamage = false;
    float excellentDamageRate = 0, excellentDamageCriticalDamageRate = 0;
    bool hasBurningDamage = false;
    float burningDamageRate = 0;
    bool hasLightingDamage = false;
    float lightingDamageRate = 0, lightingDamageDamageRate = 0;
    bool hasFireDamageRate = false;
    float fireDamageRate = 0;
    bool hasWildLotusDamage = false;
    float wildLotusRate = 0;
    int wildLotusExplodeDamageRate = 0;
    float wildLotusExplodeDelay = 0;
    bool hasHowlDamage = false;
    float howlReduceRate = 0;
    bool hasSurvivalDamage = false;
    float survivalHPRate = 0, survivalRate = 0;
    bool hasCyberDamage = false;
    int cyberNonCritHit = 0;
    float cyberActiveDuration = 0;
    bool hasDecimator = false;
    float decimatorRate = 0, decimatorDamageRate = 0;
    bool hasMortisDamage = false;
    float mortisRate = 0, mortisDamageRate = 0;
    bool hasVirusDamage = false;
    float virusDamageRate = 0;
    std::vector<float> virusDamageRange = {0, 0};
    bool hasCommerationBuff = false;
    float commemorationRate = 0, commemorationAmount = 0;
    int commemorationAmountBonus = 0;
    bool hasAristocratDamage = false;
    float aristocratLastTimeMax = 0, aristocratThresholdTime = 0, aristocratDmgRate = 0;
    bool hasPAWEff = false;
    float PAWRate = 0, PAWDmgRate = 0;
    bool hasMysticEff = false;
    float mysticRate = 0;
    bool hasSNSkill = false, hasHadesSkill = false;
    float HadesRate = 0, SNRate = 0, HadesDmgRate = 0;
    bool hasZeusSkill = false;
    float ZeusRate = 0, ZeusDmgRate = 0;
    bool hasFireworkSkill = false;
    float FireworkDmgRate = 0, FireworkRate = 0, ZeusDmgDuration = 0;
    bool hasBeerSkill = false;
    float BeerRate = 0, BeerDmgRate = 0;
    int BeerDelayMin = 0;
    bool hasBoatSkill = false;
    float BoatRate = 0, BoatDmgRate = 0;
    int BoatDelayMin = 0, BoatStunDuration = 0;
    int GhostRate = 0;
    float GhostTime = 0;
    int GhostAttackPerSecs = 0, GhostLimit = 0;
    int PumpkinRate = 0;
    float PumpkinDamageRate = 0;
    int PumpkinLimit = 0;
    int SunShineRate = 0;
    float SunShineDamageRate = 0;
    std::uint8_t SunShineStuneTime = 0, SunShineCountDown = 0;
    float TrapperRate = 0, TrapperDamageRate = 0, TrapperStunTime = 0, TrapperSubStunTime = 0,
          TrapperDelayMin = 0;
    int DeerRate = 0;
    float DeerDamageRate = 0;
    std::uint8_t DeerCountDown = 0;
    int DeathTimerRate = 0;
    float DeathTimerDPS = 0;
    std::uint8_t DeathTimerLifttime = 0, DeathTimerCountDown = 0;
    float DeathTimerSlowRate = 0;
    float SpartanRate = 0, SpartanDamageRate = 0, SpartanDelayMin = 0;
    float BombRate = 0, BombDamageRate = 0;
    int BombExplodeCount = 0;
    float BombDelayMin = 0;
    float LavaRate = 0, LavaDamageRate = 0, LavaSubDamageRate = 0, LavaBurnDuration = 0, LavaDelayMin = 0;
    float DeathRoseRate = 0, DeathRoseDamageRate = 0, DeathRoseDelayMin = 0, DeathRoseStunDuration = 0;
    float HeatWaveRate = 0, HeatWaveDamageRate = 0, HeatWaveDelayMin = 0;
    float BouncingBettyRate = 0, BouncingBettyDamageRate = 0, BouncingBettyDelayMin = 0;
    float RainingArrowRate = 0, RainingArrowDamageRate = 0, RainingArrowDelayMin = 0;
    float NavalMineRate = 0, NavalMineDamageRate = 0, NavalMineDelayMin = 0;
    float TrickTreatRate = 0, TrickTreatDamageRate = 0, TrickTreatDelayMin = 0, TrickTreatMaxDamageRate = 0,
          TrickTreatIncreaseDamageRate = 0;
    float VoidCallRate = 0, VoidCallDamageRate = 0, VoidCallDelayMin = 0, VoidCallBurnDamageRate = 0,
          VoidCallBurnDuration = 0;
    float TornadoStrikeRate = 0, TornadoStrikeDamageRate = 0, TornadoStrikeDelayMin = 0,
          TornadoStrikeDamageOverTimeRate = 0, TornadoStrikeDamageOverTimeInterval = 0,
          TornadoStrikeDuration = 0;
    float RoyalFlushRate = 0, RoyalFlushDamageRate = 0, RoyalFlushDelayMin = 0, RoyalFlushDamageInterval = 0,
          RoyalFlushJQKDamageRate = 0, RoyalFlushACEDamageRate = 0;
    float BouncingBubbleRate = 0, BouncingBubbleDamageRate = 0, BouncingBubbleDelayMin = 0;
    float WindWallRate = 0, WindWallDamageRate = 0, WindWallDelayMin = 0, WindWallBuffInterval = 0,
          WindWallBuffDuration = 0, WindWallDamageBuff = 0, WindWallFireRateBuff = 0;
    float BloodSeekerRate = 0, BloodSeekerDamageRate = 0, BloodSeekerDelayMin = 0, BloodSeekerDuration = 0,
          BloodSeekerZombieDieHealRate = 0;
    float UAVFireScoutRate = 0, UAVFireScoutDamageRate = 0, UAVFireScoutDelayMin = 0,
          UAVFireScoutShootDuration = 0;
    float SnowManRate = 0, SnowManDamageRate = 0, SnowManDelayMin = 0, SnowManOtherZombieDamageRate = 0;
    float HeartDropRate = 0, HeartDropDamageRate = 0, HeartDropDelayMin = 0;
    float WhirlingSawRate = 0, WhirlingSawDamageRate = 0, WhirlingSawDelayMin = 0;
    float ShurikenRate = 0, ShurikenDamageRate = 0, ShurikenDelayMin = 0;
    float LuniSolarRate = 0, LuniSolarDamageRate = 0, LuniSolarDelay = 0, LuniSolarBurnDamageRate = 0,
          LuniSolarBurnInterval = 0, LuniSolarOtherZombieDamageRate = 0;
    float SummonShadowRate = 0, SummonShadowDamageRate = 0, SummonShadowDelayMin = 0;
    float IncendiaryRate = 0, IncendiaryDamageRate = 0, IncendiaryDelayMin = 0, IncendiaryFireDamageRate = 0,
          IncendiaryFireDuration = 0;
    bool HasHologram = false;
    float HologramCooldown = 0, HologramActive = 0;
    bool HologramNova = false;
    float OctopusRate = 0, OctopusDamageRate = 0, OctopusDelayMin = 0, OctopusStunDuration = 0;
    float ChainLinkRate = 0, ChainLinkDamageRate = 0, ChainLinkDelayMin = 0;
    float ExterminatusRate = 0, ExterminatusDamageRate = 0, ExterminatusDelayMin = 0;
    float ExterminatusPremiumRate = 0, ExterminatusPremiumDamageRate = 0, ExterminatusPremiumDelayMin = 0,
          ExterminatusPremiumFireRate = 0, ExterminatusPremiumFireDuration = 0;
    float BusRate = 0, BusDamageMainRate = 0, BusDamageSubRate = 0, BusDelayMin = 0;
    std::vector<float> CrystalTypeRatio;
    float CrystalAffectedTime = 0, CrystalXDamageRate = 0, CrystalDelayAppear = 0, CrystalExistDur = 0;
    std::vector<float> FruitTypeRatio;
    float FruitAffectedTime = 0, FruitXDamageRate = 0, FruitDelayAppear = 0, FruitExistDur = 0;
    int WhirlPoolRate = 0;
    float WhirlPoolDamagePerSec = 0, WhirlPoolTime = 0, WhirlPoolDelay = 0;
    int WhirlPoolSpecialEffectRate = 0;
    float AscendedRate = 0, AscendedDamageRate = 0, AscendedDelayMin = 0;
    int PhoenixRate = 0;
    float PhoenixDamageRate = 0;
    int PhoenixDuration = 0, PhoenixDelay = 0;
    float PhoenixFireRateIncrease = 0, PhoenixCriticalRateIncrease = 0;
    bool HasGod = false;
    float GodRate = 0, GodDelayMin = 0;
    float HellBeckonRate = 0, HellBeckonDamageRate = 0, HellBeckonDelayMin = 0;
    float PrismXDamageRate = 0, PrismDelayAppear = 0, PrismExistDur = 0;
    int PrismMaxTargetCount = 0;
    float BrutalBeastXDamageRate = 0, BrutalBeastXDamageRate_Second = 0, BrutalBeastStunDuration = 0,
          BrutalBeastDelayMin = 0;

    SkillValues rates;

    float GetValue(DamageType skill, int element) const {
        return DUtil::GetSkillValue(rates, skill, element);
    }
    float GetRate(DamageType skill) const { return GetValue(skill, 0); }
    float GetDamageRate(DamageType skill) const { return GetValue(skill, 1); }
    float GetDelayMin(DamageType skill) const { return GetValue(skill, 2); }
    void SetValue(DamageType skill, float value, int element, int elementCount) {
        DUtil::SetSkillValue(rates, skill, value, element, elementCount);
    }

    // Takes one entry of a skin's table, such as "spear" with "5", "3" and "10". False for an unknown
    // keyword, which does nothing; a missing or wrong value is an error.
    bool ReadEntry(std::string_view keyword, std::span<const std::string> values);
    void ReadEntry(DamageType newSkill, std::span<const std::string> values);
};

}  // namespace Orvale
