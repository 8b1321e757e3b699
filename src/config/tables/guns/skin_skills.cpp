/*
 * Turns an entry of a skin's skills, a keyword with a list of texts, into values of a SkinSkills.
 * For the older skills, a static table maps each keyword to slots, and a slot says which field to
 * fill, how many values it takes and what happens when the entry is short. ReadEntry walks through
 * slots and values side by side, so the order of the slots is the format of the entry. Newer
 * skills need no table: the second ReadEntry passes their numbers by position to SetValue. Both
 * throw engine::Error for a missing or wrong value, and what was written before that stays
 * changed.
 */
#include "config/tables/guns/skin_skills.h"

#include <optional>
#include <type_traits>
#include <unordered_map>
#include <variant>

#include "debug/cheats/fast_play.h"
#include "engine/core/error.h"
#include "engine/text/format.h"

namespace Orvale {

namespace {

// A field of SkinSkills, and the values of an entry that go there. Most fields take one value.
struct SkillSlot {
    // The conversion is implicit so that the table below can list a bare `&S::toxicTime` among
    // slots that the functions make. A field whose type is not in the variant does not compile.
    template <class T>
    SkillSlot(T SkinSkills::*field) : field(field) {}

    // A pointer to a member names a field but no object, so one table serves every SkinSkills. The
    // type held here also decides later how the text is parsed.
    std::variant<float SkinSkills::*, int SkinSkills::*, std::uint8_t SkinSkills::*, bool SkinSkills::*,
                 std::vector<float> SkinSkills::*>
        field;
    std::size_t count = 1;   // how many values the field takes; with 0 the field becomes true without a value
    bool isChance = false;   // whether developers can set the field to 100 with a cheat
    // This is compared with the size of the whole entry, not with the slot's own position.
    // ReadEntry heeds it only for number fields, not for bools or lists.
    std::size_t needed = 0;  // if the entry has fewer values than this, the field gets `otherwise`
    std::optional<float> otherwise;  // empty: the field keeps its value
};

// The functions below make the different kinds of slots. `Chance` is for probabilities, and for a few other
// fields that the cheat sets to 100 as well, such as `howlReduceRate`.

SkillSlot Chance(SkillSlot slot) {
    // Each of these functions changes only its own members of the slot, so calls can be nested:
    // `Chance(List(7, ...))` keeps the count of 7.
    slot.isChance = true;
    return slot;
}
SkillSlot List(std::size_t count, SkillSlot slot) {
    // The values of a list stand next to each other in the entry: "virusdamage" has one value for
    // the probability and then two for the range.
    slot.count = count;
    return slot;
}
// `needed` can be smaller than the position of the value. In "trick" the slots for the fourth and
// the fifth value both need 4: three values give the defaults 14 and 2, five values fill both
// fields, and four make ReadEntry throw because the fifth is missing.
SkillSlot IfGiven(std::size_t needed, SkillSlot slot, std::optional<float> otherwise = {}) {
    slot.needed = needed;
    slot.otherwise = otherwise;
    return slot;
}
SkillSlot Flag(bool SkinSkills::*field) {
    SkillSlot slot = field;
    // With a count of 0 the flag uses up no value, so the first text of the entry goes to the slot
    // after it.
    slot.count = 0;
    return slot;
}

// The values of an entry go to these fields, in this order. Null for an unknown keyword. The keywords are
// spelt as in the table, with all their mistakes.
//
// The entries "snt", "snb", "snf", "snw" and those that begin with "god" belong to the skills "sndamage" and
// "god". They write fields of other skills, but leave their `has` fields false.
//
// IfGiven(4, field, 3) is for a value that was added to the skill later: an entry with fewer than 4 values
// stands for the value 3.
const std::vector<SkillSlot>* SlotsOfKeyword(std::string_view keyword) {
    using S = SkinSkills;
    // The table is built at the first call and does not change afterwards, so the pointers handed
    // out stay valid. The keys are views of string literals, which live as long as the program.
    // The order of the slots can differ from that of the fields in the struct: "holo" gives the
    // active time before the cooldown.
    static const std::unordered_map<std::string_view, std::vector<SkillSlot>> slotsByKeyword = {
        {"toxic", {Flag(&S::hasToxic), &S::toxicDamageRate, &S::toxicTime}},
        {"snt", {&S::toxicDamageRate, &S::toxicTime}},
        {"boostdamageonzombiefreeze",
         {Flag(&S::hasBoostDamageOnFreezedZombie), &S::damageRateOnFreezedZombie}},
        {"snb", {&S::damageRateOnFreezedZombie}},
        {"excellentdamage",
         {Flag(&S::hasExcellentDamage), Chance(&S::excellentDamageRate),
          IfGiven(2, &S::excellentDamageCriticalDamageRate, 4)}},
        {"burningdamage", {Flag(&S::hasBurningDamage), Chance(&S::burningDamageRate)}},
        {"lightingdamage",
         {Flag(&S::hasLightingDamage), Chance(&S::lightingDamageRate),
          IfGiven(2, &S::lightingDamageDamageRate, 3)}},
        {"godlight", {&S::lightingDamageRate}},
        {"flamedamage", {Flag(&S::hasFireDamageRate), Chance(&S::fireDamageRate)}},
        {"snf", {&S::fireDamageRate}},
        {"wildlotusdamage",
         {Flag(&S::hasWildLotusDamage), Chance(&S::wildLotusRate), &S::wildLotusExplodeDamageRate,
          &S::wildLotusExplodeDelay}},
        {"snw", {Chance(&S::wildLotusRate), &S::wildLotusExplodeDamageRate, &S::wildLotusExplodeDelay}},
        {"howlreduce", {Flag(&S::hasHowlDamage), Chance(&S::howlReduceRate)}},
        {"survivaldamage",
         {Flag(&S::hasSurvivalDamage), Chance(&S::survivalHPRate), Chance(&S::survivalRate)}},
        {"cybernetikdamage", {Flag(&S::hasCyberDamage), &S::cyberNonCritHit, &S::cyberActiveDuration}},
        {"decimatordamage", {Flag(&S::hasDecimator), Chance(&S::decimatorRate), &S::decimatorDamageRate}},
        {"mortisdamage", {Flag(&S::hasMortisDamage), Chance(&S::mortisRate), &S::mortisDamageRate}},
        {"virusdamage",
         {Flag(&S::hasVirusDamage), Chance(&S::virusDamageRate), List(2, &S::virusDamageRange)}},
        {"commerationbuff",
         {Flag(&S::hasCommerationBuff), Chance(&S::commemorationRate), &S::commemorationAmount,
          &S::commemorationAmountBonus}},
        {"aristocratdamage",
         {Flag(&S::hasAristocratDamage), &S::aristocratLastTimeMax, &S::aristocratThresholdTime,
          &S::aristocratDmgRate}},
        {"pawdamage", {Flag(&S::hasPAWEff), Chance(&S::PAWRate), &S::PAWDmgRate}},
        {"mysticdamage", {Flag(&S::hasMysticEff), Chance(&S::mysticRate)}},
        {"sndamage", {Flag(&S::hasSNSkill), Chance(&S::SNRate)}},
        {"hadesdamage", {Flag(&S::hasHadesSkill), Chance(&S::HadesRate), &S::HadesDmgRate}},
        {"godhades", {&S::HadesDmgRate}},
        {"zeusdamage", {Flag(&S::hasZeusSkill), Chance(&S::ZeusRate), &S::ZeusDmgRate, &S::ZeusDmgDuration}},
        {"godzeus", {&S::ZeusDmgRate, &S::ZeusDmgDuration}},
        {"fireworkdamage", {Flag(&S::hasFireworkSkill), Chance(&S::FireworkRate), &S::FireworkDmgRate}},
        {"beerdmg", {Flag(&S::hasBeerSkill), Chance(&S::BeerRate), &S::BeerDmgRate, &S::BeerDelayMin}},
        {"boatdmg",
         {Flag(&S::hasBoatSkill), Chance(&S::BoatRate), &S::BoatDmgRate, &S::BoatDelayMin,
          IfGiven(4, &S::BoatStunDuration, 3)}},
        {"ghostdmg", {Chance(&S::GhostRate), &S::GhostTime, &S::GhostAttackPerSecs, &S::GhostLimit}},
        {"pumpkindmg", {Chance(&S::PumpkinRate), &S::PumpkinDamageRate, &S::PumpkinLimit}},
        {"sunshine",
         {Chance(&S::SunShineRate), &S::SunShineDamageRate, &S::SunShineStuneTime, &S::SunShineCountDown}},
        {"trapper",
         {Chance(&S::TrapperRate), &S::TrapperDamageRate, &S::TrapperStunTime, &S::TrapperSubStunTime,
          &S::TrapperDelayMin}},
        {"deerdamage", {Chance(&S::DeerRate), &S::DeerDamageRate, &S::DeerCountDown}},
        {"deathtimer",
         {Chance(&S::DeathTimerRate), &S::DeathTimerDPS, &S::DeathTimerLifttime, &S::DeathTimerCountDown,
          &S::DeathTimerSlowRate}},
        {"spartan", {Chance(&S::SpartanRate), &S::SpartanDamageRate, &S::SpartanDelayMin}},
        {"bomb", {Chance(&S::BombRate), &S::BombDamageRate, &S::BombExplodeCount, &S::BombDelayMin}},
        {"lava",
         {Chance(&S::LavaRate), &S::LavaDamageRate, &S::LavaSubDamageRate, &S::LavaBurnDuration,
          &S::LavaDelayMin}},
        {"rose",
         {Chance(&S::DeathRoseRate), &S::DeathRoseDamageRate, &S::DeathRoseDelayMin,
          IfGiven(4, &S::DeathRoseStunDuration, 3)}},
        {"heatwave", {Chance(&S::HeatWaveRate), &S::HeatWaveDamageRate, &S::HeatWaveDelayMin}},
        {"betty", {Chance(&S::BouncingBettyRate), &S::BouncingBettyDamageRate, &S::BouncingBettyDelayMin}},
        {"arrow", {Chance(&S::RainingArrowRate), &S::RainingArrowDamageRate, &S::RainingArrowDelayMin}},
        {"godrain", {&S::RainingArrowDamageRate, &S::RainingArrowDelayMin}},
        {"naval", {Chance(&S::NavalMineRate), &S::NavalMineDamageRate, &S::NavalMineDelayMin}},
        {"trick",
         {Chance(&S::TrickTreatRate), &S::TrickTreatDamageRate, &S::TrickTreatDelayMin,
          IfGiven(4, &S::TrickTreatMaxDamageRate, 14), IfGiven(4, &S::TrickTreatIncreaseDamageRate, 2)}},
        {"voidcall",
         {Chance(&S::VoidCallRate), &S::VoidCallDamageRate, &S::VoidCallDelayMin,
          IfGiven(4, &S::VoidCallBurnDamageRate, 2), IfGiven(4, &S::VoidCallBurnDuration, 2)}},
        {"tornado",
         {Chance(&S::TornadoStrikeRate), &S::TornadoStrikeDamageRate, &S::TornadoStrikeDelayMin,
          IfGiven(5, &S::TornadoStrikeDamageOverTimeRate, 2),
          IfGiven(5, &S::TornadoStrikeDamageOverTimeInterval, 0.5),
          IfGiven(6, &S::TornadoStrikeDuration, 5)}},
        {"royal",
         {Chance(&S::RoyalFlushRate), &S::RoyalFlushDamageRate, &S::RoyalFlushDelayMin,
          IfGiven(4, &S::RoyalFlushDamageInterval, 0.5), IfGiven(4, &S::RoyalFlushJQKDamageRate, 5),
          IfGiven(4, &S::RoyalFlushACEDamageRate, 9)}},
        {"boucingBubble",
         {Chance(&S::BouncingBubbleRate), &S::BouncingBubbleDamageRate, &S::BouncingBubbleDelayMin}},
        {"windWall",
         {Chance(&S::WindWallRate), &S::WindWallDamageRate, &S::WindWallDelayMin,
          IfGiven(4, &S::WindWallBuffInterval, 5), IfGiven(4, &S::WindWallBuffDuration, 3),
          IfGiven(4, &S::WindWallDamageBuff, 0.5), IfGiven(4, &S::WindWallFireRateBuff, 0.5)}},
        {"bloodseeker",
         {Chance(&S::BloodSeekerRate), &S::BloodSeekerDamageRate, &S::BloodSeekerDelayMin,
          IfGiven(4, &S::BloodSeekerDuration, 5), IfGiven(4, &S::BloodSeekerZombieDieHealRate, 0.01)}},
        {"uavfirescout",
         {Chance(&S::UAVFireScoutRate), &S::UAVFireScoutDamageRate, &S::UAVFireScoutDelayMin,
          IfGiven(4, &S::UAVFireScoutShootDuration, 5)}},
        {"snowman",
         {Chance(&S::SnowManRate), &S::SnowManDamageRate, &S::SnowManDelayMin,
          IfGiven(4, &S::SnowManOtherZombieDamageRate, 3)}},
        {"heartdrop", {Chance(&S::HeartDropRate), &S::HeartDropDamageRate, &S::HeartDropDelayMin}},
        {"whirlingsaw", {Chance(&S::WhirlingSawRate), &S::WhirlingSawDamageRate, &S::WhirlingSawDelayMin}},
        {"shuriken", {Chance(&S::ShurikenRate), &S::ShurikenDamageRate, &S::ShurikenDelayMin}},
        {"lunisolar",
         {Chance(&S::LuniSolarRate), &S::LuniSolarDamageRate, &S::LuniSolarDelay,
          IfGiven(4, &S::LuniSolarBurnDamageRate, 2), IfGiven(4, &S::LuniSolarBurnInterval, 1),
          IfGiven(4, &S::LuniSolarOtherZombieDamageRate, 3)}},
        {"shadow", {Chance(&S::SummonShadowRate), &S::SummonShadowDamageRate, &S::SummonShadowDelayMin}},
        {"incendiary",
         {Chance(&S::IncendiaryRate), &S::IncendiaryDamageRate, &S::IncendiaryDelayMin,
          IfGiven(4, &S::IncendiaryFireDamageRate, 2), IfGiven(4, &S::IncendiaryFireDuration)}},
        {"holo", {Flag(&S::HasHologram), &S::HologramActive, &S::HologramCooldown, &S::HologramNova}},
        {"octopus",
         {Chance(&S::OctopusRate), &S::OctopusDamageRate, &S::OctopusDelayMin,
          IfGiven(4, &S::OctopusStunDuration, 3)}},
        {"chainlink", {Chance(&S::ChainLinkRate), &S::ChainLinkDamageRate, &S::ChainLinkDelayMin}},
        {"Exterminatus",
         {Chance(&S::ExterminatusRate), &S::ExterminatusDamageRate, &S::ExterminatusDelayMin}},
        {"ExterminatusPremium",
         {Chance(&S::ExterminatusPremiumRate), &S::ExterminatusPremiumDamageRate,
          &S::ExterminatusPremiumDelayMin, IfGiven(4, &S::ExterminatusPremiumFireRate, 2),
          IfGiven(5, &S::ExterminatusPremiumFireDuration, 2)}},
        {"Bus", {Chance(&S::BusRate), &S::BusDamageMainRate, &S::BusDamageSubRate, &S::BusDelayMin}},
        {"crystal",
         {Chance(List(7, &S::CrystalTypeRatio)), &S::CrystalAffectedTime, &S::CrystalXDamageRate,
          &S::CrystalDelayAppear, &S::CrystalExistDur}},
        {"fruit",
         {Chance(List(4, &S::FruitTypeRatio)), &S::FruitAffectedTime, &S::FruitXDamageRate,
          &S::FruitDelayAppear, &S::FruitExistDur}},
        {"whirlpool",
         {Chance(&S::WhirlPoolRate), &S::WhirlPoolDamagePerSec, &S::WhirlPoolTime, &S::WhirlPoolDelay,
          &S::WhirlPoolSpecialEffectRate}},
        {"ascended", {Chance(&S::AscendedRate), &S::AscendedDamageRate, &S::AscendedDelayMin}},
        {"phoenix",
         {Chance(&S::PhoenixRate), &S::PhoenixDamageRate, &S::PhoenixDuration, &S::PhoenixDelay,
          IfGiven(5, &S::PhoenixFireRateIncrease, 1), IfGiven(5, &S::PhoenixCriticalRateIncrease, 0.5)}},
        {"god", {Flag(&S::HasGod), Chance(&S::GodRate), &S::GodDelayMin}},
        {"hellbeckons", {Chance(&S::HellBeckonRate), &S::HellBeckonDamageRate, &S::HellBeckonDelayMin}},
        {"prism",
         {Chance(&S::PrismXDamageRate), &S::PrismDelayAppear, &S::PrismExistDur,
          IfGiven(4, &S::PrismMaxTargetCount, 5)}},
        {"brutalbeast",
         {&S::BrutalBeastXDamageRate, &S::BrutalBeastXDamageRate_Second,
          IfGiven(3, &S::BrutalBeastStunDuration, 2), IfGiven(3, &S::BrutalBeastDelayMin, 17)}},
        {"spear", {Chance(&S::SpearRate), &S::SpearDamageRate, &S::SpearDelayMin}},
        {"hint_us", {&S::HintUS}},
    };
    // The match is exact, capital letters included: "windWall" is found, but "windwall" is not.
    const auto found = slotsByKeyword.find(keyword);
    return found == slotsByKeyword.end() ? nullptr : &found->second;
}

// Gets one value of an entry as the type that the field needs. `index` counts from 0 but the
// message from 1: with two values, index 2 gives "value 3 is missing".
template <class Number>
Number ReadSkillValue(std::span<const std::string> values, std::size_t index) {
    // This must come before the parsing, since a span does not check its index.
    if (index >= values.size()) throw engine::Error("value " + std::to_string(index + 1) + " is missing");
    std::optional<Number> number;
    // The choice is made at compile time, so each type of number uses only its own parser.
    if constexpr (std::is_floating_point_v<Number>)
        number = engine::ParseReal<Number>(values[index]);
    else
        number = engine::ParseInt<Number>(values[index]);
    // This tests whether there is a number, not whether it is 0, so a parsed 0 is accepted.
    if (!number) throw engine::Error("\"" + values[index] + "\" is not a valid value");
    return *number;
}

}  // namespace

// Finds the slots of the keyword, then gives each slot its share of the values. Without the cheat,
// "beerdmg" with "5", "3" and "10" sets hasBeerSkill, then BeerRate to 5, BeerDmgRate to 3 and
// BeerDelayMin to 10. Values after the last slot are ignored. If two entries write the same field,
// as "toxic" and "snt" do with toxicTime, the later one wins.
bool SkinSkills::ReadEntry(std::string_view keyword, std::span<const std::string> values) {
    const std::vector<SkillSlot>* slots = SlotsOfKeyword(keyword);
    // Nothing has been written yet, so an unknown keyword leaves the object as it was.
    if (!slots) return false;

    std::size_t next = 0;  // the value after those of the present slot
    for (const SkillSlot& slot : *slots) {
        // The slot owns the values from `first` up to, but without, `next`. In "crystal" the list
        // takes 0 to 6, so CrystalAffectedTime reads 7 and CrystalExistDur reads 10.
        const std::size_t first = next;
        // The position moves on even for a slot that is not given. "tornado" with five values
        // fills its fields from all five, and only the duration gets its default of 5.
        next += slot.count;
        const bool isGiven = values.size() >= slot.needed;
        const bool isSure = slot.isChance && FastPlay::IsCheatSkill();
        // std::visit calls this with the pointer that the slot holds, and `Field` becomes the type
        // of that field. The branches are `if constexpr` because code for one type, such as
        // `clear`, would not compile for another.
        const auto read = [&]<class Field>(Field SkinSkills::*member) {
            Field& field = this->*member;
            if constexpr (std::is_same_v<Field, std::vector<float>>) {
                // The list can hold values already, such as the two zeros of virusDamageRange.
                // Without this the new ones would be added behind them.
                field.clear();
                for (std::size_t i = first; i < next; ++i) field.push_back(ReadSkillValue<float>(values, i));
                // The values are read first even with the cheat, so a wrong entry is still an
                // error. Then all kinds get the same ratio.
                if (isSure) field.assign(slot.count, 100);
            } else if constexpr (std::is_same_v<Field, bool>) {
                // A flag stops at the first test and reads nothing. HologramNova has a count of 1,
                // so it reads a number, and only 1 makes it true.
                field = slot.count == 0 || ReadSkillValue<int>(values, first) == 1;
            } else if (!isGiven) {
                // The cheat does not change these defaults. The cast is for fields such as the int
                // BoatStunDuration, which becomes 3 if "boatdmg" has three values.
                // IncendiaryFireDuration has no default, so an earlier value remains.
                if (slot.otherwise) field = static_cast<Field>(*slot.otherwise);
            } else {
                // A slot without IfGiven comes here even when the entry is too short, and then
                // this throws.
                field = ReadSkillValue<Field>(values, first);
                // 100 fits all the number types here, std::uint8_t included.
                if (isSure) field = 100;
            }
        };
        std::visit(read, slot.field);
    }
    return true;
}

// The first value is the probability in per cent. A developer's cheat makes it 100, but leaves skills with 1
// per cent or less as they are.
void SkinSkills::ReadEntry(DamageType newSkill, std::span<const std::string> values) {
    // The position of a value is its meaning: GetRate, GetDamageRate and GetDelayMin read the
    // elements 0, 1 and 2. An empty entry sets nothing.
    for (std::size_t i = 0; i < values.size(); ++i) {
        float value = ReadSkillValue<float>(values, i);
        const bool isProbability = i == 0;
        // With the cheat a first value of 5 becomes 100, while 1 stays 1. A second value of 5 is
        // not touched.
        if (isProbability && value > 1 && FastPlay::IsCheatSkill()) value = 100;
        SetValue(newSkill, value, static_cast<int>(i), static_cast<int>(values.size()));
    }
}

}  // namespace Orvale
