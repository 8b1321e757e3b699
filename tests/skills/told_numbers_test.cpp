// The numbers that players read of skins and cards are the ones that act in a battle.
#include <gmock/gmock.h>

#include <map>
#include <regex>
#include <set>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_awaken.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "debug/look/screen_samples.h"
#include "engine/text/text.h"
#include "game/helpers/decimals.h"
#include "game/helpers/game_text.h"
#include "game/records/user_daily_pass_data.h"
#include "guns/gun_skills.h"
#include "guns/gun_skin_manager.h"
#include "guns/pinwheel/pinwheel.h"
#include "liveops/event_prize.h"
#include "meta/afk/afk_rewards.h"
#include "meta/cards/battle/card_activity.h"
#include "meta/cards/card_system_controller.h"
#include "meta/quests/daily_quest_panel.h"
#include "tests/support/skill_battle.h"

namespace {

using namespace Orvale;
using Numbers = std::set<std::string>;

// Tags go first, so that digits inside them, as in a colour code, are not taken for numbers. A
// number has to begin and end with a digit: "12.5%." gives "12.5", without the full stop of the
// sentence. The result is a set of texts, so a number told twice counts once, and a sign before it
// is lost.
Numbers NumbersIn(const std::string& line) {
    static const std::regex markup("<[^>]*>"), number("\\d[\\d,.]*\\d|\\d");
    const std::string text = std::regex_replace(line, markup, "");
    return {std::sregex_token_iterator(text.begin(), text.end(), number), {}};
}

// Numbers are compared as text, so both sides must be written alike. DecimalText decides here how
// many digits of a value are left.
Numbers AsShown(const std::vector<double>& values) {
    Numbers shown;
    for (const double value : values) shown.insert(DUtil::DecimalText(value));
    return shown;
}

// ---- Skins

struct Gun {
    // A reference into the table, so the table has to outlive this struct.
    const UpgradeWeaponRecord& row;
    int skin;
    GunSkills has = {};  // as the gun in the player's hands keeps them
};
using Values = std::vector<double>;
// The casts let whole numbers and floats stand in one list; braces alone would refuse an int that
// is not a constant.
Values Listed(auto... values) { return {static_cast<double>(values)...}; }

// For skills whose values stand in the row under the name of their damage type. The name comes
// from the kind itself, so the template argument alone decides what is read.
template <DamageType kind>
Values Newer(const Gun& gun) {
    const std::string name = engine::ToText(kind);
    Values values{gun.row.GetRate(kind, gun.skin, name), gun.row.GetDmgRate(kind, gun.skin, name) * 100,
                  gun.row.GetDelayMin(kind, gun.skin, name)};
    // It can't be told from the value whether a line shows it plain or as a percentage, so both go
    // in: 0.3 is listed as 0.3 and as 30.
    for (const double other : gun.row.GetOtherValue(kind, 3, gun.skin, name))
        values.insert(values.end(), {other, other * 100});  // some are shares
    return values;
}

// What the code of each skill goes by, as a player would say it. A line may leave some of it out.
#define ACTS(...)                                      \
    [](const Gun& gun) {                               \
        [[maybe_unused]] const GunSkills& g = gun.has; \
        return Listed(__VA_ARGS__);                    \
    }
// Keyed by the skill's name as it stands in the skin table. Shares are multiplied by 100 to read
// as percentages, a boost loses its base (1.25 * 100 - 100 = 25), and the death timer's damage is
// summed over its life (0.5 a second for 4 s reads as 200). The lambdas capture nothing, which
// lets them be plain function pointers. Values listed here that no text mentions do no harm, but a
// number in a text that is missing here fails the test.
const std::map<std::string, Values (*)(const Gun&)> kActs = {
    {"burningdamage", ACTS(g.burningDamageRate * 100)},
    {"sunshine",
     ACTS(g.ActiveSunShineRate, g.SunShineDamageRate * 100, g.SunShineStuneTime, g.SunShineCountDown)},
    {"phoenix", ACTS(g.PhoenixRate, g.PhoenixDamage * 100, g.PhoenixFireRateIncrease * 100, g.PhoenixDelay)},
    {"cybernetikdamage", ACTS(g.cyberNonCritHit, g.cyberActiveDur)},
    {"trapper", ACTS(g.trapperRate, g.trapperDmgRate * 100, g.trapperDelayMin)},
    {"boostdamageonzombiefreeze", ACTS(g.boostDamageOnFreezedZombie * 100 - 100)},
    {"survivaldamage", ACTS(g.survivalHPRate * 100, g.survivalRate)},
    {"excellentdamage", ACTS(g.excellentDamageRate * 100, g.excellentDamageCriticalDamageRate)},
    {"pawdamage", ACTS(g.PAWRate, g.PAWDmgRate * 100)},
    {"boatdmg", ACTS(g.boatRate, g.boatDmgRate * 100, g.boatStunDuration, g.boatDelayMin)},
    {"wildlotusdamage", ACTS(g.wildLotusRate, g.wildLotusExplodeDamageRate * 100, g.wildLotusExlodeDelay)},
    {"aristocratdamage", ACTS(g.AristocratIncreaseRate * 100, g.AristocratThresholdTime)},
    {"uavfirescout", ACTS(g.uavFireScoutRate, g.uavFireScoutDmgRate * 100, g.uavFireScoutShootDuration,
                          g.uavFireScoutDelayMin)},
    {"flamedamage", ACTS(g.flameFireDamageRate * 100)},
    {"mortisdamage", ACTS(g.mortisRate, g.mortisDamageRate * 100)},
    {"virusdamage", ACTS(g.virusRate, g.virusMinDmg * 100, g.virusMaxDmg * 100)},
    {"fireworkdamage", ACTS(g.FireworkRate, g.FireworkDmgRate * 100)},
    {"decimatordamage", ACTS(g.decimatorRate * 100, g.decimatorDamageRate * 100)},
    {"lightingdamage", ACTS(g.lightingDamageRate * 100, g.lightingDamageDamageRate)},
    {"sndamage", ACTS(g.SNSkillRate)},
    {"deathtimer", ACTS(g.DeathTimerRate, g.DeathTimerDPS* g.DeathTimerLifetime * 100)},
    {"zeusdamage", ACTS(g.ZeusRate)},
    {"hadesdamage", ACTS(g.HadesRate)},
    {"ghostdmg", ACTS(g.ActiveGhostRate, g.GhostTime)},
    {"whirlpool",
     ACTS(g.WhirlPoolRate, g.WhirlPoolDamagePerSec * 100, g.WhirlPoolDelay, g.WhirlPoolSpecialEffectRate)},
    {"bomb", ACTS(g.bombRate, g.bombDmgRate * 100, g.bombDelayMin)},
    {"lava", ACTS(g.lavaRate, g.lavaDmgRate * 100, g.lavaDelayMin)},
    {"Bus", ACTS(g.busDelayMin, g.busDmgMainRate * 100)},
    {"spartan", ACTS(g.spartanRate, g.spartanDmgRate * 100, g.spartanDelayMin)},
    {"ascended", ACTS(g.ascendedRate, g.ascendedDmgRate * 100, g.ascendedDelayMin)},
    {"pumpkindmg", ACTS(g.ActiveBabyPumpkinRate, g.BabyPumpkinDamageRate * 100)},
    {"deerdamage", ACTS(g.ActiveDeerRate, g.DeerDamageRate * 100, g.DeerCountDown)},
    {"arrow", ACTS(g.rainingArrowRate, g.rainingArrowDmgRate * 100, g.rainingArrowDelayMin)},
    {"fruit", ACTS(gun.row.FruitXDamageRate(gun.skin) * 100)},
    {"prism", ACTS(gun.row.PrismXDamageRate(gun.skin) * 100, gun.row.PrismMaxTargetCount(gun.skin))},
    {"brutalbeast", ACTS(gun.row.BrutalBeastXDamageRate(gun.skin) * 100,
                         gun.row.BrutalBeastStunDuration(gun.skin), gun.row.BrutalBeastDelayMin(gun.skin))},
    {"ExplosiveTouch", Newer<DamageType::ExplosiveTouch>},
    {"MeteorRain", Newer<DamageType::MeteorRain>},
    {"RockStar", Newer<DamageType::RockStar>},
    {"SwordMaster", Newer<DamageType::SwordMaster>},
    {"TempestWrath", Newer<DamageType::TempestWrath>},
    {"Cupid", ACTS(300)},  // of a shot and of a bite, as the next test measures
    {"Megalodon", ACTS(1500)}};
#undef ACTS

// Reads the numbers out of each skin's English description and looks for them among the values
// that the gun is set up with for that skin.
TEST(ToldNumbers, OfASkinAreThoseOfItsGun) {
    engine::test::Game game;
    game.Add<DSystem>();
    // Has to come before the descriptions are read, as the numbers are taken out of their words.
    Look::LoadTextsOf("EN");
    ConfigManager& tables = *ConfigManager::instance();
    int told = 0;
    for (const WeaponSkinExtendRecord* skin : *tables.configItemSkinExtend()) {
        SCOPED_TRACE(skin->picName + "_" + std::to_string(skin->index));
        const Numbers numbers = NumbersIn(GunSkinManager::GetSkinDetailUGUI(skin->picName, skin->index));
        // A description without numbers promises nothing to compare. Such a skin is passed over
        // before the lookup, so it needs no row in kActs.
        if (numbers.empty()) continue;
        ++told;
        const int id = tables.configItem()->GetConfigByName(skin->picName)->idItem;
        // The values are those of the gun's first level, so the descriptions are held against that
        // level.
        Gun gun{*tables.configUpgradeItem()->GetConfigByIdLevel(id, 1), skin->index};
        // Fills the skill values from the row. It must run before the entry of kActs is called,
        // which would otherwise read the defaults.
        gun.has.InitSkillParams(gun.row, gun.skin);
        // Keeps what stands before the colon, so "bomb:5" looks up "bomb". Without a colon find
        // returns npos and the whole text is the key.
        const auto acts = kActs.find(skin->extend.substr(0, skin->extend.find(':')));
        // ASSERT leaves the test here, so the skins after one with an unknown skill are not
        // checked in that run.
        ASSERT_NE(acts, kActs.end()) << "the skill needs a row that says what acts";
        Values values = acts->second(gun);
        // Added whatever the skill is, as a description may tell of ice bullets beside it.
        values.push_back(gun.row.GetIceBulletRate(gun.skin) * 100);
        EXPECT_THAT(AsShown(values), testing::IsSupersetOf(numbers));
    }
    // Keeps the test from passing idly: if the texts did not load or held no numbers, each skin
    // would be skipped without a failure.
    EXPECT_GT(told, 30);
}

// Their damage is in their bundles.
TEST(ToldNumbers, OfASharkAndAWingedGunAreTheDamageThatTheyDo) {
    // The factors are the percentages of kActs divided by 100: 15 for the 1500 of Megalodon and 3
    // for the 300 of Cupid. If one of the damages changes, both places have to follow.
    for (const auto& [gun, skin, kind, factor] :
         {std::tuple("AC12", 40, DamageType::Megalodon, 15), {"MP5", 60, DamageType::Cupid, 3}}) {
        test::SkillBattle game(gun, skin, kind);
        const auto enemy = game.Stand(9);
        game.AimAt(enemy->bodyPart->Position());
        game.SetOff(*enemy);
        // Stops at the first sign of damage. The exact comparison after it therefore asks for the
        // whole damage in a single blow, not in parts.
        game.RunUntil([&] { return game.Taken(*enemy) > 0; }, "its damage", 15);
        EXPECT_DOUBLE_EQ(game.Taken(*enemy), factor) << gun;
    }
}

// ---- Other texts, some of which write them as words

bool Tells(int text, int number) {
    // Only these numbers are also looked for as words; others count only when written in digits.
    static const std::map<int, std::string> words{{2, "two"},    {3, "three"},    {5, "five"},
                                                  {6, "six"},    {8, "eight"},    {10, "ten"},
                                                  {50, "fifty"}, {100, "hundred"}};
    // In lower case, so that a word at the start of a sentence is found too.
    const std::string line = engine::ToLower(DUtil::GetString(text));
    const auto word = words.find(number);
    // Digits are tried first. The word boundaries keep "ten" from being found in "often". The
    // digits are matched as to_string writes them, so a number with a thousands separator in the
    // text would not be recognised.
    return NumbersIn(line).contains(std::to_string(number)) ||
           (word != words.end() && std::regex_search(line, std::regex("\\b" + word->second + "\\b")));
}

TEST(ToldNumbers, OfOtherTextsAreThoseOfTheirTablesAndRules) {
    engine::test::Game game;
    game.Add<DSystem>();
    Look::LoadTextsOf("EN");
    ConfigManager& tables = *ConfigManager::instance();
    // Gives the first level of a gun by its name. The lookups are dereferenced unchecked, so a
    // name has to be in the item table.
    const auto gun = [&](const char* name) -> const UpgradeWeaponRecord& {
        return *tables.configUpgradeItem()->GetConfigByIdLevel(
            tables.configItem()->GetConfigByName(name)->idItem, 1);
    };
    // Pairs a text with one number it must tell; a text with several numbers has a row for each.
    // Some are worked out from the rules. The time to empty a clip is its size times the
    // milliseconds between shots, divided by 1000 in whole numbers, so 50 shots at 100 ms would be
    // 5. The Laser's text counts one less than its bullets, and the longest AFK reward is turned
    // from seconds into hours.
    const struct {
        int text, number;
    } told[] = {{27009, gun("M249").maxClip},
                {21111, gun("M249").maxClip},
                {21111, gun("M249").penetrateLimit},
                {21102, gun("M1911").maxClip},
                {21104, gun("P90").maxClip},
                {21104, gun("P90").maxClip * gun("P90").fireRate / 1000},  // seconds
                {21104, gun("P90").penetrateLimit},
                {21109, gun("M3S90").maxClip},
                {21112, gun("AC12").bulletCount},
                {21113, gun("MGL").maxClip},
                {21114, gun("Laser").bulletCount - 1},
                {21128, Pinwheel::NUMER_SMALL_BULLET},
                {28841, UserDailyPassData::SEASON_DURATION_TIME_DAY},
                {28903, AFKRewards::MAX_SECONDS_REWARD / 3600},
                {102383, DailyQuestPanel::MIN_TIME_RESET_SHORT_TIME_QUEST},
                {102394, EventPrize::kGoldForOwnedSkin},
                {102439, EventPrize::kGoldForOwnedSkin},
                {102484, EventPrize::kGoldForOwnedSkin}};
    // EXPECT goes on after a failure, so one run lists each text that is out of step.
    for (const auto& [text, number] : told)
        EXPECT_TRUE(Tells(text, number)) << DUtil::GetString(text) << ": it is " << number;
}

// ---- Cards

// Its outputs, some of which are shares, and its chance.
TEST(ToldNumbers, OfACardAreWhatItBringsIntoABattle) {
    using Cards = CardSystemController;
    // The plain effect of a card is read at level 4 and the awakened one at level 30.
    constexpr int kBeforeItAwakens = 4, kLastAwakening = 30;
    test::Arena game;
    ConfigManager& tables = *ConfigManager::instance();
    const auto enemy = game.Stand(10);
    Cards& cards = *Cards::Instance();
    // Takes the roll out of the hands of chance, so that the test can decide whether a card
    // starts.
    cards.IsCheat = true;
    // Holds one description against one effect. The way to start it is handed in, so plain and
    // awakened cards share the check. The ASSERT inside leaves only this lambda, and the loop goes
    // on to the next card.
    const auto expect = [&](CardStat stat, const std::string& text, float chance, const auto& start) {
        const auto rolled = [&](float percent) {
            cards.CheatPercent = percent;
            // A start may leave the card locked. Without clearing both locks, the second roll
            // could fail for that reason and not for its chance.
            cards.plain.lockTime = cards.awakened.lockTime = {};
            return start();
        };
        const auto effect = rolled(100);
        ASSERT_TRUE(effect) << text;
        // Must be built before the second roll, which clears the lock time listed here. The first
        // output is put in plain and times 100, as it may be a share.
        Values acts =
            Listed(effect->Output0, effect->Output0 * 100, effect->Output1, cards.awakened.lockTime[stat]);
        // At -1 a card that depends on chance can't start, and then its chance is among the
        // numbers it may tell. If it starts even so, a chance in its text is not accepted.
        if (!rolled(-1)) acts.push_back(chance);
        EXPECT_THAT(AsShown(acts), testing::IsSupersetOf(NumbersIn(text))) << text;
    };
    for (const ConfigCardRecord* card : *tables.ConfigCard()) {
        const CardStat stat = card->CardStat;
        // Replaces the whole set of active cards with this one, so that no other card can start in
        // its place.
        cards.SetDicActiveCard({{card->ID, {.Level = kBeforeItAwakens}}});
        expect(stat, tables.ConfigCard()->GetDesc(card->ID, kBeforeItAwakens),
               card->GetValueX(kBeforeItAwakens),
               [&] { return Cards::ActiveCard(stat, &game.Player(), enemy.Get()); });
        const auto* awakening =
            tables.ConfigCardAwaken()->GetCurrentConfigByCardIDAndLevel(card->ID, kLastAwakening);
        // A card without an awakening at that level is done after its plain text.
        if (!awakening) continue;
        cards.SetDicActiveCard({{card->ID, {.Level = kLastAwakening}}});
        expect(stat, awakening->Description(), awakening->Value1,
               [&] { return Cards::ActiveCardAwaken(stat, &game.Player(), enemy.Get()); });
    }
}

}  // namespace
