#pragma once

#include <map>
#include <vector>

#include "engine/core/enum_info.h"

namespace Orvale {

struct UpgradeWeaponRecord;
enum class DamageType : int;

// The older skills that a gun has from its skin. Their values are copied from the tables when the player
// takes the gun up. The functions say whether a skill takes effect now. Rates are in per cent, unless a
// comment says otherwise.
//
// Most functions draw a random number with each call, and a skill with a delay starts it when the answer is
// true. So ask only once for each hit or shot.
class GunSkills {
public:
    // Two skills choose at random what they do: the SN skill one of four elements, and the god skill one of
    // four gods.
    DESCRIBED_NESTED_ENUM(SNSkill, int, None = -1, Toxic = 0, Ice = 1, Flame = 2, WildLotus = 3)
    DESCRIBED_NESTED_ENUM(GodSkill, int, None = -1, Zues = 0, Hades = 1, Poseidon = 2, Rain = 3)
    static constexpr float HOWL_DAMAGE_RATE = 5;

    void InitSkillParams(const UpgradeWeaponRecord& gun, int skin);
    void UpdateSkillTimes(float seconds);  // call this in each frame

    // ---- What the skin has
    // Whether hits poison enemies.
    bool isToxicEffect() const { return SNSkillActive == SNSkill::Toxic || _isToxicEffect; }
    // Whether hits freeze enemies, and do more damage to frozen ones.
    bool HasBoostDamageOnFreezedZombie() const {
        return SNSkillActive == SNSkill::Ice || _hasBoostDamageOnFreezedZombie;
    }
    bool HasAristocratEffect() const { return AristocratLastTimeMax > 0; }
    bool HasSurvivalEffect() const { return survivalHPRate > 0; }  // stronger hits while he has little health
    bool HasDecimatorEffect() const { return decimatorRate > 0; }  // enemies explode when they die
    bool HasMysticSkill() const { return MysticRate > 0; }         // nothing calls this
    double GetAristocratDamageV1(double gunDamage);  // additional damage; grows while the trigger is held
    float VirusDmg() const;  // the damage of HasVirusEffect's explosion, as a factor on that of a hit

    // ---- By chance. "Active…" asks whether the skill takes effect now. The caller then starts the skill.
    // The rates of the first two skills are shares of 1.
    bool isExcelentDamage() const { return excellentDamageRate * 100 > Roll(); }  // a very strong hit
    bool isBurningDamage() const { return burningDamageRate * 100 > Roll(); }     // sets the enemy on fire
    bool HasPAWEff() const { return Chance(PAWRate); }                            // sends out a drone
    bool ActiveFireworkSkill() const { return Chance(FireworkRate); }
    // `active` is how many pumpkins or ghosts are already in the battle.
    bool ActiveBabyPumpkin(int active) const {
        return active < BabyPumpkinLimit && Chance(static_cast<float>(ActiveBabyPumpkinRate));
    }
    bool ActiveGhost(int active) const {
        return active < GhostLimit && Chance(static_cast<float>(ActiveGhostRate));
    }
    bool HasMortisEffect() const { return Chance(mortisRate); }            // more damage to a frozen enemy
    bool HasVirusEffect() const { return Chance(virusRate); }              // a dead enemy explodes
    bool HasCommerationBuff() const { return Chance(commemorationRate); }  // an enemy's gift contains more
    bool ActiveMysticSkill() const { return Chance(MysticRate); }          // nothing calls this
    // Roots hold the enemy, and then explode.
    bool HasWildLotusEffect() const {
        return SNSkillActive == SNSkill::WildLotus || (hasWildLotusDamage && wildLotusRate > Roll());
    }
    bool ActiveSNSkill();  // call this once for each shot: chooses the element of `SNSkillActive`
    bool ActiveGodSkill(GodSkill checkSkill);  // whether the god `checkSkill` acts now
    bool ActiveHadesSkill() { return HadesRate > 0 ? Chance(HadesRate) : ActiveGodSkill(GodSkill::Hades); }
    bool ActiveZeusSkill() { return ZeusRate > 0 ? Chance(ZeusRate) : ActiveGodSkill(GodSkill::Zues); }

    // ---- By chance, but not again before a delay is over
    bool ActiveBoatSkill() { return HasCooledDown(boatRate, boatDelayMin, cooldownBoat); }
    bool ActiveBeerSkill() { return HasCooledDown(beerRate, beerDelayMin, cooldownBeerRush); }
    void CheckAvailableSkills();  // after each shot: decides whether the next hit sets off Trapper
    void ForceRemoveTrapperSkill() { haveTrapperSkill = false; }  // the next hit doesn't set off Trapper
    // Whether a hit sets off this skill (and not whether the gun fires). Always false for skills that the
    // gun's skin doesn't have.
    bool Fires(DamageType skill);

    // ---- The values of the skin: one field for each KEPT row of the included file
#define GETTER(TYPE, NAME, VALUE)
#define KEPT(TYPE, NAME, FIELD, VALUE) TYPE FIELD{};
#include "config/tables/guns/skin_skill_getters.inc"
    float howlDamageRate = 0;
    float ZeusSubDmgRate = 0, virusMinDmg = 0, virusMaxDmg = 0, virusDmgRangeAbs = 0;

    // ---- The state of the skills
    SNSkill SNSkillActive = SNSkill::None;
    GodSkill GodSkillActive = GodSkill::None;
    // Whether the latest random numbers for these two skills let them take effect.
    bool haveTrapperSkill = false, haveSpartanSkill = false;
    bool activeCyberDamage = false;                // whether the Cybernetik skill doubles the damage now
    int cyberNonCritHitCount = 0;                  // hits in a row that were not critical
    float cyberActiveTimeCount = 0;                // seconds until the Cybernetik skill ends
    float holdingFireTime = 0;                     // seconds for which the trigger has been held
    float cooldownBoat = 0, cooldownBeerRush = 0;  // seconds since the skill last took effect

protected:
    static float Roll();  // a whole number from 0 to 99
    static bool Chance(float rate) { return rate > 0 && rate > Roll(); }

private:
    void CopyValues(const UpgradeWeaponRecord& gun, int skin);
    // Whether `delayMin` seconds have passed and the chance `rate` allows the skill. If so, resets
    // `cooldown`.
    static bool HasCooledDown(float rate, int delayMin, float& cooldown);

    // When each skill may take effect again. Changing guns does not end a delay.
    std::map<DamageType, float> nextTime;
};

}  // namespace Orvale
