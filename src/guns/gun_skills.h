#pragma once

#include <map>
#include <vector>

#include "engine/core/enum_info.h"

namespace Orvale {

struct UpgradeWeaponRecord;
enum class DamageType : int;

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
    bool ActiveBabyPumpkin(int out) const {
        return out < BabyPumpkinLimit && Chance(static_cast<float>(ActiveBabyPumpkinRate));
    }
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
    bool ActiveBoatSkill() { return HasCooledDown(boatRate, boatDelayMin, cooldownBoat); }
    bool ActiveBeerSkill() { return HasCooledDown(beerRate, beerDelayMin, cooldownBeerRush); }
    void CheckAvailableSkills();
    void ForceRemoveTrapperSkill() { haveTrapperSkill = false; }
    // One that a hit may set off.
    bool Fires(DamageType skill);

    // ---- The values of the skin. Where it has shares of 1, they have become per cent.
#define GETTER(TYPE, NAME, VALUE)
#define KEPT(TYPE, NAME, FIELD, VALUE) TYPE FIELD{};
#include "config/tables/guns/skin_skill_getters.inc"
    float howlDamageRate = 0;
    float ZeusSubDmgRate = 0, virusMinDmg = 0, virusMaxDmg = 0, virusDmgRangeAbs = 0;

    // ---- What goes on
    SNSkill SNSkillActive = SNSkill::None;
    GodSkill GodSkillActive = GodSkill::None;
    bool haveTrapperSkill = false, haveSpartanSkill = false;
    bool activeCyberDamage = false;
    int cyberNonCritHitCount = 0;
    float cyberActiveTimeCount = 0, holdingFireTime = 0, cooldownBoat = 0, cooldownBeerRush = 0;

protected:
    static float Roll();  // a whole number from 0 to 99
    static bool Chance(float rate) { return rate > 0 && rate > Roll(); }

private:
    void CopyValues(const UpgradeWeaponRecord& gun, int skin);
    static bool HasCooledDown(float rate, int delayMin, float& cooldown);

    std::map<DamageType, float> nextTime;  // when each may fire again, also after a change of guns
};

}  // namespace Orvale
