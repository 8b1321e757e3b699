#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/util/skill_values.h"

namespace Orvale {

// The values of the skills that a gun has from its skin. All are 0 for skills that the skin does not have.
// The newer skills are in `rates`. Each older skill has fields, which are named like those of the skill
// Spear:
//     SpearRate        the probability that a hit triggers the skill
//     SpearDamageRate  (or DmgRate) the factor by which the skill multiplies the damage of the hit
//     SpearDelayMin    (or CountDown) the seconds that must pass before the skill can be triggered again
//     SpearLimit       how many of the skill's creatures can be in the battle at a time
//     hasSpear         whether the skin has the skill. Only the oldest skills need such a field
// "Stun" and "Burn" in a name stand for enemies who are stunned or burn for a while, and "OtherZombie" for
// enemies further away than those whom the skill strikes directly. A "Duration" is how long an effect lasts,
// and an "Interval" the time from one effect to the next. All times are in seconds. Probabilities are in per
// cent, except in the first group.
struct SkinSkills {
    float SpearRate = 0, SpearDamageRate = 0, SpearDelayMin = 0;
    std::string skillBundleName;  // the bundle with the skill's models and effects
    int HintUS = -1;              // nothing reads this

    // ---- The oldest skills. Their probabilities are from 0 to 1. In spite of their names, the `DamageRate`
    // fields of the skills Excellent, Burning, Lighting, Fire and Virus are probabilities, not factors.
    bool hasToxic = false;
    // The factor for the poison's damage in a second, and how long the poison lasts.
    float toxicDamageRate = 0, toxicTime = 0;
    bool hasBoostDamageOnFreezedZombie = false;
    float damageRateOnFreezedZombie = 0;  // the factor for hits on frozen enemies
    bool hasExcellentDamage = false;
    // An excellent hit does `2 * excellentDamageCriticalDamageRate` times the usual damage.
    float excellentDamageRate = 0, excellentDamageCriticalDamageRate = 0;
    bool hasBurningDamage = false;  // hits set enemies on fire
    float burningDamageRate = 0;
    bool hasLightingDamage = false;
    // The probability of lightning, and the factor for its damage.
    float lightingDamageRate = 0, lightingDamageDamageRate = 0;
    bool hasFireDamageRate = false;  // hits can start a fire that also hurts enemies nearby
    float fireDamageRate = 0;
    bool hasWildLotusDamage = false;  // roots hold the enemy, and explode after `wildLotusExplodeDelay`
    float wildLotusRate = 0;
    int wildLotusExplodeDamageRate = 0;
    float wildLotusExplodeDelay = 0;
    bool hasHowlDamage = false;
    // The gun howls when the player presses a button, and then does more damage. 0.4 makes the time until it
    // can howl again 40 per cent shorter.
    float howlReduceRate = 0;
    bool hasSurvivalDamage = false;
    // The survival skill makes hits stronger, but only while the player's health is below `survivalHPRate`:
    // 0.3 is 30 per cent.
    float survivalHPRate = 0, survivalRate = 0;
    bool hasCyberDamage = false;  // the gun does twice its damage for a while
    int cyberNonCritHit = 0;      // the skill starts after this many hits without a critical one
    float cyberActiveDuration = 0;
    bool hasDecimator = false;  // with Decimator or Virus, dead enemies can explode
    float decimatorRate = 0, decimatorDamageRate = 0;
    bool hasMortisDamage = false;  // Mortis does more damage to frozen enemies
    float mortisRate = 0, mortisDamageRate = 0;
    bool hasVirusDamage = false;
    float virusDamageRate = 0;
    std::vector<float> virusDamageRange = {0, 0};          // the lowest and the highest factor for the damage
    bool hasCommerationBuff = false;                       // the gifts that enemies drop can contain more
    float commemorationRate = 0, commemorationAmount = 0;  // no skill uses the two amounts
    int commemorationAmountBonus = 0;
    bool hasAristocratDamage = false;
    // While the player fires without a pause, each `aristocratThresholdTime` seconds add `aristocratDmgRate`
    // times the gun's damage. After `aristocratLastTimeMax` seconds the damage grows no more.
    float aristocratLastTimeMax = 0, aristocratThresholdTime = 0, aristocratDmgRate = 0;
    bool hasPAWEff = false;  // PAW sends out a drone that explodes
    float PAWRate = 0, PAWDmgRate = 0;
    bool hasMysticEff = false;  // this skill does nothing any more
    float mysticRate = 0;
    // The SN skill chooses a random element for each shot: poison, ice, fire or lotus. Its values are in the
    // fields of these four skills, although the skin does not have the skills themselves.
    bool hasSNSkill = false, hasHadesSkill = false;
    float HadesRate = 0, SNRate = 0, HadesDmgRate = 0;  // HadesDmgRate: 0.5 is 50 per cent more damage
    bool hasZeusSkill = false;
    float ZeusRate = 0, ZeusDmgRate = 0;
    bool hasFireworkSkill = false;
    float FireworkDmgRate = 0, FireworkRate = 0, ZeusDmgDuration = 0;

    // ---- Skills with probabilities in per cent. Some fields need an explanation:
    // - BombExplodeCount: nothing reads this.
    // - BusRate: the probability that one bus falls (`Main`). Otherwise two buses fall (`Sub`).
    // - BloodSeekerZombieDieHealRate: if the enemy dies, the player can regain this part of his health.
    // - DeathTimerDPS, WhirlPoolDamagePerSec: the damage in a second, as a factor.
    // - DeathTimerSlowRate: enemies in the skill's area keep this part of their speed.
    // - ExterminatusPremiumFireRate: the damage of the fire, as a factor, and not how fast the gun fires.
    // - LavaSubDamageRate: the factor for the fire on enemies who have stepped into the lava.
    // - PhoenixFireRateIncrease: 1 makes the gun fire twice as fast.
    // - RoyalFlushJQKDamageRate: the factor for the playing cards from ten to king that fall on enemies.
    // - TrapperSubStunTime: how long the explosion of the trap stuns enemies.
    // - TrickTreatIncreaseDamageRate: what each second adds to the damage, up to TrickTreatMaxDamageRate.
    // - WhirlPoolSpecialEffectRate: the probability that a shark appears in the whirlpool.
    // - WindWallDamageBuff: makes critical hits more frequent for a while, again and again.
    // - WindWallFireRateBuff: 0.5 halves the time between two shots.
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
    // The hologram is a double of the player, which fights for `HologramActive` seconds. With `HologramNova`,
    // a burst of ice follows if enemies kill the double.
    bool HasHologram = false;
    float HologramCooldown = 0, HologramActive = 0;
    bool HologramNova = false;
    float OctopusRate = 0, OctopusDamageRate = 0, OctopusDelayMin = 0, OctopusStunDuration = 0;
    float ChainLinkRate = 0, ChainLinkDamageRate = 0, ChainLinkDelayMin = 0;
    float ExterminatusRate = 0, ExterminatusDamageRate = 0, ExterminatusDelayMin = 0;
    float ExterminatusPremiumRate = 0, ExterminatusPremiumDamageRate = 0, ExterminatusPremiumDelayMin = 0,
          ExterminatusPremiumFireRate = 0, ExterminatusPremiumFireDuration = 0;
    float BusRate = 0, BusDamageMainRate = 0, BusDamageSubRate = 0, BusDelayMin = 0;
    // Crystals and fruits appear in the battle, and the player shoots them. `DelayAppear` is the time between
    // two of them, `ExistDur` how long one stays, and `TypeRatio` how frequent each kind is. `AffectedTime`
    // is how long the effect on enemies lasts, and `XDamageRate` the factor for the damage. Further below,
    // prisms have some of these fields.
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
    // The god skill calls a random one of four gods. Its damage is in the fields for Zeus, Hades, lightning
    // and arrows.
    bool HasGod = false;
    float GodRate = 0, GodDelayMin = 0;
    float HellBeckonRate = 0, HellBeckonDamageRate = 0, HellBeckonDelayMin = 0;
    float PrismXDamageRate = 0, PrismDelayAppear = 0, PrismExistDur = 0;
    int PrismMaxTargetCount = 0;
    // The beast strikes twice. Each blow has a damage factor of its own.
    float BrutalBeastXDamageRate = 0, BrutalBeastXDamageRate_Second = 0, BrutalBeastStunDuration = 0,
          BrutalBeastDelayMin = 0;

    SkillValues rates;  // all values of the newer skills; the functions below read them

    // These four return 0 for a skill that the skin does not have. `element` is a position in SkillValues.
    float GetValue(DamageType skill, int element) const {
        return DUtil::GetSkillValue(rates, skill, element);
    }
    float GetRate(DamageType skill) const { return GetValue(skill, 0); }
    float GetDamageRate(DamageType skill) const { return GetValue(skill, 1); }
    float GetDelayMin(DamageType skill) const { return GetValue(skill, 2); }
    // `elementCount` is how many values the skill has.
    void SetValue(DamageType skill, float value, int element, int elementCount) {
        DUtil::SetSkillValue(rates, skill, value, element, elementCount);
    }

    // Reads the entry of an older skill from ConfigWeaponSkinExtend, such as "spear" with "5", "3" and "10".
    // Returns false if no skill has this keyword. A missing or wrong value is an error.
    bool ReadEntry(std::string_view keyword, std::span<const std::string> values);
    // The same for a newer skill. It can have any number of values.
    void ReadEntry(DamageType newSkill, std::span<const std::string> values);
};

}  // namespace Orvale
