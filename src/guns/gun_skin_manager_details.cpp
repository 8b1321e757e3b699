#include "game/helpers/decimals.h"
#include "guns/gun_skin_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "core/util/markup.h"
#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/helpers/game_text.h"
#include "terms/damage_type.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

namespace {

struct DetailLine {
    int index;  // the number of the line; the skin's skills are numbered in the same way
    std::string colour;
    int text;  // text id
};

// A skin's `detailID` has a colour and a text id for each line: "FFCB45:5306;57D9A3:5313".
std::vector<DetailLine> DetailLinesOf(std::string_view detailID) {
    std::vector<DetailLine> lines;
    int index = 0;
    for (const std::string& entry : engine::Split(detailID, ";")) {
        if (entry.empty()) continue;
        if (const auto parts = engine::Split(entry, ":"); parts.size() == 2) {
            const auto text = engine::ParseInt(parts[1]);
            if (!text) throw engine::Error("a skin's detail has no text id: " + entry);
            lines.push_back({index, parts[0], *text});
        }
        ++index;
    }
    return lines;
}

// The number in a line about a plain bonus, such as "Holds {0} more rounds." (text 5313). Empty if the text
// id belongs to a skill.
std::optional<float> CommonDetailValue(const WeaponSkinRecord& skin, int text) {
    const std::pair<int, float> values[] = {
        {5306, skin.damageBonus * 100},   {5311, skin.iceBulletRate * 100},
        {5313, skin.clipSizeExt},         {5314, skin.criticalRateBonus * 100},
        {5330, skin.fireRateBonus * 100}, {100483, skin.penetrateBonus}};
    const auto* found = std::ranges::find(values, text, &std::pair<int, float>::first);
    return found == std::end(values) ? std::nullopt : std::optional(found->second);
}

// ---- Newer skills. The tables give each of them a list of values: element 0 is the chance, 1 the damage, 2
// the delay, and what follows depends on the skill. The texts show some of these values, multiplied by a
// factor: 100 turns a share into per cent.

struct ScaledElement {
    int element;
    float factor = 1;
};
struct NewSkillDetail {
    DamageType skill;
    std::vector<ScaledElement> values;
};
constexpr float kStonesOfMeteorRain = 9;
const NewSkillDetail kNewSkillDetails[] = {
    {DamageType::MeteorRain, {{1, 100}, {1, 100 * kStonesOfMeteorRain}, {2}}},
    {DamageType::RockStar, {{0}, {1, 100}}},
    {DamageType::Megalodon, {{0}, {1, 100}}},
    {DamageType::Cupid, {{0}, {1, 100}}},
    {DamageType::SwordMaster, {{0}, {1, 100}, {1, 400}, {3}}},  // 400: four swords
    {DamageType::TempestWrath, {{0}, {1, 100}, {3}, {4}, {5, 100}}},
    {DamageType::ExplosiveTouch, {{0}, {1, 100}, {3, 100}}},
    {DamageType::AncientCurses, {{0}, {1, 100}, {3}}},
    {DamageType::PlasmaFlare, {{0}, {1, 100}, {3, 100}, {4}, {5, 100}}},
};

// Adds the sign "%". Where the sign is part of the text, the tables below give a plain number.
constexpr auto Percent = DUtil::PercentText;
float At(const std::vector<float>& list, std::size_t index) { return index < list.size() ? list[index] : 0; }

struct DetailValue {
    DetailValue(std::string text) : text(std::move(text)) {}
    template <class Number>
    DetailValue(Number number) : text(DUtil::DecimalText(static_cast<float>(number))) {}
    std::string text;
};
using DetailValues = std::vector<DetailValue>;

// Puts the values into the placeholders {0} to {5} of the text. Placeholders without a value stay as they
// are, because each of them is replaced by itself.
std::string FillDetail(const std::string& format, DetailValues v) {
    for (std::size_t i = v.size(); i < 6; ++i) v.push_back("{" + std::to_string(i) + "}");
    return engine::Format(format, v[0].text, v[1].text, v[2].text, v[3].text, v[4].text, v[5].text);
}

// ---- Older skills. Their values are fields of SkinSkills, and the table of skins names each skill by a key.
// Some fields are in per cent, and others are shares, which are multiplied by 100. A larger factor shows the
// damage of a whole skill: 300 for three rains of arrows, 200 for two saw blades, and 700 for a heat wave
// that leaps on twice and doubles each time (1 + 2 + 4).

struct NamedSkillDetail {
    std::string_view key;
    DetailValues (*values)(const SkinSkills& s);
};
#define VALUES(...) [](const SkinSkills& s) { return DetailValues{__VA_ARGS__}; }
const NamedSkillDetail kNamedSkillDetails[] = {
    {"virusdamage",
     VALUES(s.virusDamageRate * 100, At(s.virusDamageRange, 0) * 100, At(s.virusDamageRange, 1) * 100)},
    {"pawdamage", VALUES(s.PAWRate * 100, s.PAWDmgRate * 100)},
    {"sunshine", VALUES(s.SunShineRate, s.SunShineDamageRate * 100, s.SunShineStuneTime)},
    {"naval", VALUES(s.NavalMineRate, s.NavalMineDamageRate * 100)},
    {"rose", VALUES(s.DeathRoseRate, s.DeathRoseDamageRate * 100, s.DeathRoseStunDuration)},
    {"beerdmg", VALUES(s.BeerRate, s.BeerDmgRate * 100)},
    {"deathtimer", VALUES(s.DeathTimerRate, s.DeathTimerDPS* s.DeathTimerLifttime * 100)},
    {"lightingdamage", VALUES(s.lightingDamageRate * 100, s.lightingDamageDamageRate)},
    {"chainlink", VALUES(s.ChainLinkRate, s.ChainLinkDamageRate * 100)},
    {"prism", VALUES(Percent(s.PrismXDamageRate * 100), s.PrismDelayAppear, s.PrismMaxTargetCount)},
    {"pumpkindmg", VALUES(s.PumpkinRate, s.PumpkinDamageRate * 100)},
    {"hadesdamage", VALUES(s.HadesRate * 100, s.HadesDmgRate * 0.5f)},  // no text shows the second value
    {"mortisdamage", VALUES(s.mortisRate * 100, s.mortisDamageRate * 100)},
    {"snowman", VALUES(Percent(s.SnowManRate), Percent(s.SnowManDamageRate * 100),
                       Percent(s.SnowManOtherZombieDamageRate * 100))},
    {"shadow", VALUES(s.SummonShadowRate, s.SummonShadowDamageRate * 100, s.SummonShadowDelayMin)},
    {"windWall", VALUES(Percent(s.WindWallRate), Percent(s.WindWallDamageRate * 100), s.WindWallBuffInterval,
                        s.WindWallBuffDuration, Percent(s.WindWallDamageBuff * 100),
                        Percent(s.WindWallFireRateBuff * 100))},
    {"trapper", VALUES(s.TrapperRate, s.TrapperDamageRate * 100)},
    {"fireworkdamage", VALUES(s.FireworkRate * 100, s.FireworkDmgRate * 100)},
    {"burningdamage", VALUES(s.burningDamageRate * 100)},
    {"boostdamageonzombiefreeze", VALUES(s.damageRateOnFreezedZombie * 100 - 100)},
    {"crystal", VALUES(At(s.CrystalTypeRatio, 0))},
    {"god", VALUES(s.GodRate)},
    {"lunisolar", VALUES(Percent(s.LuniSolarRate), Percent(s.LuniSolarDamageRate * 100),
                         Percent(s.LuniSolarBurnDamageRate * 100), s.LuniSolarBurnInterval,
                         Percent(s.LuniSolarOtherZombieDamageRate * 100))},
    {"survivaldamage", VALUES(s.survivalHPRate * 100, s.survivalRate * 100)},
    {"spartan", VALUES(s.SpartanRate, s.SpartanDamageRate * 100)},
    {"decimatordamage", VALUES(s.decimatorDamageRate * 100)},
    {"Exterminatus", VALUES(s.ExterminatusRate, s.ExterminatusDamageRate * 100)},
    {"ascended", VALUES(s.AscendedRate, s.AscendedDamageRate * 100)},
    {"heartdrop", VALUES(Percent(s.HeartDropRate), Percent(s.HeartDropDamageRate * 100))},
    {"tornado",
     VALUES(Percent(s.TornadoStrikeRate), Percent(s.TornadoStrikeDamageRate * 100),
            Percent(s.TornadoStrikeDamageOverTimeRate * 100), s.TornadoStrikeDamageOverTimeInterval)},
    {"phoenix", VALUES(s.PhoenixRate, s.PhoenixDamageRate * 100, s.PhoenixFireRateIncrease * 100,
                       s.PhoenixCriticalRateIncrease * 100)},
    {"boucingBubble", VALUES(Percent(s.BouncingBubbleRate), Percent(s.BouncingBubbleDamageRate * 100))},
    {"lava", VALUES(s.LavaRate, s.LavaDamageRate * 100)},
    {"flamedamage", VALUES(s.fireDamageRate * 100)},
    {"sndamage", VALUES(s.SNRate * 100)},
    {"arrow", VALUES(s.RainingArrowRate, s.RainingArrowDamageRate * 100, s.RainingArrowDamageRate * 300)},
    {"shuriken", VALUES(Percent(s.ShurikenRate), Percent(s.ShurikenDamageRate * 100))},
    {"royal",
     VALUES(Percent(s.RoyalFlushRate), Percent(s.RoyalFlushDamageRate * 100), s.RoyalFlushDamageInterval,
            Percent(s.RoyalFlushJQKDamageRate * 100), Percent(s.RoyalFlushACEDamageRate * 100))},
    {"whirlingsaw", VALUES(Percent(s.WhirlingSawRate), Percent(s.WhirlingSawDamageRate * 100),
                           Percent(s.WhirlingSawDamageRate * 200))},
    {"spear", VALUES(Percent(s.SpearRate), Percent(s.SpearDamageRate * 100))},
    {"ghostdmg", VALUES(s.GhostRate, s.GhostTime)},
    {"whirlpool", VALUES(s.WhirlPoolRate, s.WhirlPoolDamagePerSec * 100, s.WhirlPoolSpecialEffectRate)},
    {"holo", VALUES(s.HologramCooldown)},
    {"bloodseeker", VALUES(Percent(s.BloodSeekerRate), Percent(s.BloodSeekerDamageRate * 100),
                           s.BloodSeekerDuration, Percent(s.BloodSeekerZombieDieHealRate * 100))},
    {"heatwave", VALUES(s.HeatWaveRate, s.HeatWaveDamageRate * 100, s.HeatWaveDamageRate * 700)},
    {"ExterminatusPremium",
     VALUES(Percent(s.ExterminatusPremiumRate), Percent(s.ExterminatusPremiumDamageRate * 100),
            Percent(s.ExterminatusPremiumFireRate * 100))},
    {"uavfirescout", VALUES(Percent(s.UAVFireScoutRate), Percent(s.UAVFireScoutDamageRate * 100),
                            s.UAVFireScoutShootDuration)},
    {"boatdmg", VALUES(s.BoatRate, s.BoatDmgRate * 100, s.BoatStunDuration)},
    {"octopus", VALUES(s.OctopusRate, s.OctopusDamageRate * 100, s.OctopusStunDuration)},
    {"trick", VALUES(Percent(s.TrickTreatRate), Percent(s.TrickTreatMaxDamageRate * 100))},
    {"incendiary", VALUES(s.IncendiaryRate, s.IncendiaryFireDamageRate * 100, s.IncendiaryFireDuration,
                          s.IncendiaryDamageRate * 100)},
    {"bomb", VALUES(s.BombRate, s.BombDamageRate * 100)},
    {"wildlotusdamage",
     VALUES(s.wildLotusRate * 100, s.wildLotusExplodeDamageRate * 100, s.wildLotusExplodeDelay)},
    {"deerdamage", VALUES(s.DeerRate, s.DeerDamageRate * 100)},
    {"fruit", VALUES(Percent(s.FruitXDamageRate * 100))},
    {"voidcall", VALUES(Percent(s.VoidCallRate), Percent(s.VoidCallDamageRate * 100),
                        Percent(s.VoidCallBurnDamageRate * 100), s.VoidCallBurnDuration)},
    {"brutalbeast", VALUES(s.BrutalBeastXDamageRate * 100, s.BrutalBeastXDamageRate_Second * 100,
                           s.BrutalBeastStunDuration, s.BrutalBeastDelayMin)},
    {"zeusdamage", VALUES(s.ZeusRate * 100)},
    {"cybernetikdamage", VALUES(s.cyberNonCritHit, s.cyberActiveDuration)},
    {"excellentdamage", VALUES(s.excellentDamageRate * 100, s.excellentDamageCriticalDamageRate)},
    {"aristocratdamage", VALUES(s.aristocratDmgRate * 100, s.aristocratThresholdTime)},
    {"hellbeckons", VALUES(Percent(s.HellBeckonRate), Percent(s.HellBeckonDamageRate * 100))},
    {"commerationbuff", VALUES(s.commemorationRate * 100)},
    {"betty", VALUES(s.BouncingBettyRate, s.BouncingBettyDamageRate * 100)},
};
#undef VALUES

DetailValues ValuesOfSkill(const SkinSkills& s, const std::string& key, int detailIndex) {
    // This skill has two lines with different values: one bus falls with a chance of `BusRate` per cent, and
    // else two buses crash into each other. All other skills have the same values in each line.
    if (key == "Bus")
        return detailIndex == 0 ? DetailValues{s.BusDamageMainRate * 100, s.BusDelayMin}
                                : DetailValues{100 - s.BusRate, s.BusDamageSubRate * 100};
    DetailValues values;
    for (const auto& [skill, elements] : kNewSkillDetails)
        if (engine::ToLower(engine::ToText(skill)) == engine::ToLower(key))
            for (const auto& [element, factor] : elements)
                values.emplace_back(s.GetValue(skill, element) * factor);
    const auto* named = std::ranges::find(kNamedSkillDetails, key, &NamedSkillDetail::key);
    return named == std::end(kNamedSkillDetails) ? values : named->values(s);
}

}  // namespace

std::string GunSkinManager::GetDetailLines(std::string_view detailID) {
    std::vector<std::string> lines;
    for (const DetailLine& line : DetailLinesOf(detailID))
        lines.push_back(engine::Format("[{0}]{1}[-]", line.colour, DUtil::GetString(line.text)));
    return engine::Join(lines, "\n");
}

// In the older markup, and with placeholders instead of numbers. GetSkinDetailUGUI gives the finished text.
std::string GunSkinManager::GetSkinDetail(std::string_view picName, int skinIndex) {
    const WeaponSkinRecord* skin =
        ConfigManager::instance()->configItemSkin()->GetSkinRecord(picName, skinIndex);
    return skin ? GetDetailLines(skin->detailID) : "";
}

std::string GunSkinManager::GetSkinDetailUGUI(std::string_view picName, int skinIndex) {
    const WeaponSkinRecord* skin =
        ConfigManager::instance()->configItemSkin()->GetSkinRecord(picName, skinIndex);
    if (!skin) return {};
    std::vector<std::string> lines;
    for (const DetailLine& line : DetailLinesOf(skin->detailID)) {
        const std::string format = ResourceStringController::GetLocalizedString(line.text);
        const auto value = CommonDetailValue(*skin, line.text);
        const std::string text = value ? FillDetail(format, {*value})
                                       : GetSkinDetailContent(format, picName, skinIndex, line.index);
        lines.push_back(DUtil::GetColorText(text, line.colour));
    }
    return engine::Join(lines, "\n");
}

std::string GunSkinManager::GetSkinDetailContent(const std::string& format, std::string_view picName,
                                                 int skinIndex, int detailIndex) {
    ConfigManager& tables = *ConfigManager::instance();
    const WeaponSkinRecord* skin = tables.configItemSkin()->GetSkinRecord(picName, skinIndex);
    if (!skin) return format;
    // The only skill of this skin is to freeze enemies, and its value is not in the table of skills.
    const bool onlyFreezes = picName == "XM1014" && skinIndex == 10;
    if (onlyFreezes) return FillDetail(format, {skin->iceBulletRate * 100});

    const WeaponSkinExtendRecord* skills = tables.configItemSkinExtend()->GetSkinRecord(picName, skinIndex);
    if (!skills) return format;
    // `extend` has an element for each line, separated by "|". An element begins with the key of its skill.
    // For the skills "Bus" and "mortisdamage", the first element counts for all lines.
    const auto elements = engine::Split(skills->extend, "|");
    const bool hasOneForAll = skills->extend.starts_with("Bus") || skills->extend.starts_with("mortisdamage");
    const int element = hasOneForAll ? 0 : detailIndex;
    if (element < 0 || element >= std::ssize(elements)) return format;
    const std::string key = elements[element].substr(0, elements[element].find(':'));
    return FillDetail(format, ValuesOfSkill(*skills, key, detailIndex));
}

}  // namespace Orvale
