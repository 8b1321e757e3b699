/*
 * Checks how cards compute their values, when they open, how they describe themselves, and how the
 * awakening and box tables choose a row by level. Tests of single formulas build records on the
 * stack; the others load small tables into the shared ConfigManager or into a table of their own.
 * The fixture sets up the player's progress first, since unlocking and random draws read it from
 * the DSystem. Card records also reach into other tables, rarity for power and resource strings
 * for text, so those must be filled before a card is asked.
 */
#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_awaken.h"
#include "config/tables/cards/config_card_by_progression_gacha_box.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/cards/card_system_controller.h"
#include "table_rows.h"

namespace {

using namespace Orvale;
using test::Fill, test::TableText;
using testing::ElementsAre;

// The player has won missions 1 to 5 and 8, and owns gun 10.
class Cards : public testing::Test {
protected:
    // The body runs after all the members below are made, in the order of their declaration: the
    // game first, then the system and controller added to it, then the reference to the tables.
    Cards() {
        // The list holds pairs of first and last mission: 1 to 5, then 8 to 8. Missions 6 and 7
        // are therefore not won, although highestMissionWonId is 8.
        system->userData->battleCompleted.ListVal = {1, 5, 8, 8};
        system->userData->highestMissionWonId = 8;
        system->userData->inventory[10] = 1;
        // Text 7 is a pattern with three places for numbers, which DescribeWhatTheyDo fills. Text
        // 101720 is the answer of IsUnlocked for a gun the player lacks.
        tables.ConfigResourceString.NewTable().LoadFromString(
            "id\tVal\n7\t+{0}% for {1} s, {2} times\n101720\tGet the gun\n");
        // "rare" is written in small letters on purpose of the lookup: enum names in cells match
        // whatever their case, so this row serves CardRarity::Rare.
        Fill<ConfigCardRarityRecord>(tables.ConfigCardRarity,
                                     "strCardRarity calculationPower paramPower1 paramPower2 MaxLevelPower",
                                     {"Common Linear 2 0.5 -", "rare Linear 5 1 10"});
    }

    // The cards' ids, in order.
    template <class Rows>
    static std::vector<int> Ids(const Rows& cards) {
        std::vector<int> ids;
        for (const auto* card : cards) ids.push_back(card->ID);
        return ids;
    }

    // Must stay the first member, because the initializers of system and controller call Add on
    // it.
    engine::test::Game game;
    engine::Ref<DSystem> system = game.Add<DSystem>();
    engine::Ref<CardSystemController> controller = game.Add<CardSystemController>();
    ConfigManager& tables = *ConfigManager::instance();
};

// One set of parameters goes through three methods that treat it differently. GetValueY rounds to
// RoundY digits, GetPowerIncrease to two digits and GetCardUpgrade to a whole number. Halves go to
// the even digit: 0.125 becomes 0.12, but 0.375 becomes 0.38, and 2.5 becomes 2.
TEST_F(Cards, GrowByTheirFormulas) {
    const struct {
        const char* formula;
        // The cap limits the level, not the result. Linear gives p1 + p2 * (level - 1), so level
        // 99 counts as 50 and yields 10 + 2 * 49 = 108. Levels below 0 count as 0: level -3 yields
        // 10 - 2 = 8, except for power, which is 0 there.
        float p1, p2, p3, p4, cap;
        int round, level;
        float value, power;  // of a card, and of a rarity that has the same formula
        int copies;
    } cases[] = {
        {"Linear", 10, 2, 0, 0, 50, 2, 1, 10, 10, 10},
        {"Linear", 10, 2, 0, 0, 50, 2, 99, 108, 108, 108},
        {"Linear", 10, 2, 0, 0, 50, 2, -3, 8, 0, 8},
        {"Linear", 0.125f, 0.25f, 0, 0, 50, 2, 1, 0.12f, 0.12f, 0},
        {"Linear", 0.125f, 0.25f, 0, 0, 50, 2, 2, 0.38f, 0.38f, 0},
        {"Linear", 2.5f, 1, 0, 0, 50, 0, 1, 2, 2.5f, 2},
        {"Progression", 5, 4, 0, 0, 50, 1, 3, 17, 17, 17},
        {"CeilingPower", 1, 1, 10, 80, 50, 2, 10, 80, 80, 80},
        {"CeilingPower", 2, 0, 40, 80, 50, 2, 10, 40, 40, 40},
        {"SigmoidLogistic", 100, 0.5f, 20, 0, 50, 2, 20, 0, 50, 50},
        {"SigmoidLogistic", 100, 0.5f, 20, 0, 50, 2, 24, 0, 88.08f, 88},
        {"linear", 10, 2, 0, 0, 50, 2, 1, 0, 0, 0},
    };
    // The names are bound by position, so they must follow the order of the struct's members.
    // SigmoidLogistic is p1 / (1 + e^(-p2 * (level - p3))): level 20 gives 100 / 2 = 50, level 24
    // gives 88.08. GetValueY yields 0 for it, as it does for a name it doesn't know; "linear" is
    // such a name, since formula names are matched by case.
    for (const auto& [formula, p1, p2, p3, p4, cap, round, level, value, power, copies] : cases) {
        const ConfigCardRecord card{.calculationY = formula,
                                    .paramY1 = p1,
                                    .paramY2 = p2,
                                    .paramY3 = p3,
                                    .paramY4 = p4,
                                    .RoundY = round,
                                    .MaxValueY = cap};
        // Power and card upgrade get the same numbers, so that differences between the two results
        // come from the methods alone.
        const ConfigCardRarityRecord rarity{.calculationPower = formula,
                                            .paramPower1 = p1,
                                            .paramPower2 = p2,
                                            .paramPower3 = p3,
                                            .paramPower4 = p4,
                                            .MaxLevelPower = cap,
                                            .calculationCardUpgrade = formula,
                                            .paramCardUpgrade1 = p1,
                                            .paramCardUpgrade2 = p2,
                                            .paramCardUpgrade3 = p3,
                                            .paramCardUpgrade4 = p4,
                                            .MaxLevelCardUpgrade = cap};
        EXPECT_EQ(card.GetValueY(level), value) << formula << " " << level;
        EXPECT_EQ(rarity.GetPowerIncrease(level), power) << formula << " " << level;
        EXPECT_EQ(rarity.GetCardUpgrade(level), copies) << formula << " " << level;
    }
}

// Being unlocked and being drawn follow different rules: the first looks at the missions actually
// won, the second at the highest one.
TEST_F(Cards, KnowTheirRarityAndWhatOpensThem) {
    Fill<ConfigCardRecord>(
        tables.Base_ConfigCard,
        "ID strCardType strCardRarity strCardActiveTime strCardStat MissionUnlock MaxValueX",
        {"1 Buff Common Always FireRate 0 -", "2 Buff Rare Always Power 8 -",
         "3 Power Rare Always IceBullet 7 -", "4 Mastery Common Always IncreaseDamageGun1 0 -",
         "5 Mastery Common 7 IncreaseDamageGun2 0 -"});
    const ConfigCard& cards = *tables.ConfigCard();
    // A "-" in this column leaves the limit at 1e9, far above the levels used here.
    EXPECT_EQ(cards.GetConfigById(1)->MaxValueX, 1e9f);
    // The cell holds the number 7; enum columns accept numbers as well as names.
    EXPECT_EQ(cards.GetConfigById(5)->CardActiveTime, CardActiveTime::ActiveAfterShootZombie);
    EXPECT_EQ(cards.GetConfigById(2)->GetPowerIncrease(0), 0);
    // GetPowerIncreaseBy is the step from the level before. Rare has 5 at level 1 and 6 at level
    // 2, so the steps are 5 and 1. Past MaxLevelPower 10 the level stands still, and the step to
    // 11 is 0.
    EXPECT_EQ(cards.GetConfigById(2)->GetPowerIncreaseBy(1), 5);
    EXPECT_EQ(cards.GetConfigById(2)->GetPowerIncreaseBy(2), 1);
    EXPECT_EQ(cards.GetConfigById(2)->GetPowerIncreaseBy(11), 0);
    EXPECT_THROW(ConfigCardRecord{}.GetCardUpgrade(1), engine::Error);
    EXPECT_THROW(cards.GetDesc(99, 1), engine::Error);

    // Card 2 needs mission 8, which is won. Card 3 needs 7, which is not, in spite of the higher
    // win. Cards 4 and 5 both name mission 0, so for Mastery the owned gun makes the difference.
    EXPECT_THAT(Ids(cards.GetAllUnlockedCard()), ElementsAre(1, 2, 4));
    // An empty text would mean nothing stands in the way; here the reason comes back, in capitals.
    EXPECT_EQ(controller->IsUnlocked(*cards.GetConfigById(5)), "GET THE GUN");
    EXPECT_THAT(Ids(cards.GetCardsUnlockAtMission(7)), ElementsAre(3));
    EXPECT_EQ(cards.GetCardByStat(CardStat::IceBullet)->ID, 3);
    EXPECT_EQ(cards.GetCardByStat(CardStat::Revival), nullptr);

    // Now card 2 (mission 8) is above the highest win and card 3 (mission 7) just within it, so 3
    // is the only Rare card left to draw. The draw is random, hence the repetition: a single try
    // could pick 3 by luck.
    system->userData->highestMissionWonId = 7;
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(cards.GetRandomCardRecordByRarity(CardRarity::Rare, cards.records)->ID, 3);
    // No card here is Legendary, and the draw then settles for a card of another rarity. Only an
    // empty list gives null.
    EXPECT_NE(cards.GetRandomCardRecordByRarity(CardRarity::Legendary, cards.records), nullptr);
    EXPECT_EQ(cards.GetRandomCardRecordByRarity(CardRarity::Common, {}), nullptr);
}

// The values of X, Y and Z go into the places {0}, {1} and {2}. Filling ends at the first one
// without a formula: card 3 has none for Y, so {2} stays too, although Z has one.
TEST_F(Cards, DescribeWhatTheyDo) {
    const std::string head =
        "ID strCardType strCardRarity strCardActiveTime strCardStat DescriptionID "
        "calculationX paramX1 RoundX calculationY paramY1 calculationZ paramZ1";
    Fill<ConfigCardRecord>(
        tables.Base_ConfigCard, head,
        {"1 0 0 0 0 7 Linear 2.5 1 Linear 3 Linear 4", "2 0 0 0 0 7 Linear 2.5 1 Linear 3 - 4",
         "3 0 0 0 0 7 Linear 2.5 1 - 3 Linear 4", "4 0 0 0 0 7 - 2 1 Linear 3 Linear 4"});
    const char* texts[] = {"+2.5% for 3 s, 4 times", "+2.5% for 3 s, {2} times", "+2.5% for {1} s, {2} times",
                           "+{0}% for {1} s, {2} times"};
    // The ConfigCard made here has had nothing loaded into it; GetDesc finds the cards filled into
    // Base_ConfigCard through the manager.
    for (int id = 1; id <= 4; ++id) EXPECT_EQ(ConfigCard().GetDesc(id, 1), texts[id - 1]);

    // The same rule holds for awakenings: Value2 is not set, so Value3 is not shown either. The
    // extra parentheses keep the commas between the braces from splitting the macro's arguments.
    EXPECT_EQ((ConfigCardAwakenRecord{.DescriptionID = 7, .Value1 = 0.5f, .Value3 = 2}.Description()),
              "+0.5% for {1} s, {2} times");
    EXPECT_EQ((ConfigCardAwakenRecord{.DescriptionID = 0, .Value1 = 1}.Description()), "");
}

// The awakened count is the number of a card's rows whose LvRequire is reached, with equality
// enough: card 1 at level 10 has reached 5 and 10, so 2. A card without rows gives -1, which
// differs from 0, a card that has not awakened yet.
TEST(CardTables, CardsAwakenAtSomeLevels) {
    ConfigCardAwaken table;
    table.LoadFromString(
        TableText<ConfigCardAwakenRecord>("IdCard LvRequire StrCardStat Desc1",
                                          {"1 5 Power -", "2 1 Power -", "1 10 Power -", "1 15 Power -"}));
    const struct {
        int card, level, awakened;
        int current, next;  // by their levels; 0: none
    } cases[] = {{1, 4, 0, 0, 5}, {1, 5, 1, 5, 10}, {1, 10, 2, 10, 15}, {1, 20, 3, 15, 0}, {3, 20, -1, 0, 0}};
    for (const auto& [card, level, awakened, current, next] : cases) {
        const auto* now = table.GetCurrentConfigByCardIDAndLevel(card, level);
        const auto* later = table.GetNextConfigByCardIDAndLevel(card, level);
        EXPECT_EQ(table.GetLevelAwakenByCardIDAndLevel(card, level), awakened) << card << " " << level;
        EXPECT_EQ(now ? now->LvRequire : 0, current) << card << " " << level;
        EXPECT_EQ(later ? later->LvRequire : 0, next) << card << " " << level;
    }
    EXPECT_EQ(table.GetFirstConfigByCardID(1)->LvRequire, 5);
    EXPECT_EQ(table.GetFirstConfigByCardID(3), nullptr);
}

TEST(CardTables, BoxesHoldMoreCardsAtHigherLevels) {
    engine::test::Game game;
    ConfigCardByProgressionGachaBox table;
    // Cells are matched to fields by position, and the header's text is not compared with their
    // names; one word will do.
    table.LoadFromString("header\n1\t1\t1\n2\t5\t1.5\n3\t9\t2\n");
    const std::pair<int, int> rows[] = {{1, 1}, {4, 1}, {5, 2}, {8, 2}, {9, 3}, {100, 3}};
    // The row with the highest starting level not above the box level wins: 8 still belongs to the
    // row that starts at 5, and 100 to the last.
    for (const auto& [level, id] : rows) EXPECT_EQ(table.GetConfigByBoxLevel(level)->id, id) << level;
    // Levels below 1 log this error and fall back to the first row. The error has to be announced
    // before the call that causes it.
    game.ExpectError("Get config box level < 1");
    EXPECT_EQ(table.GetConfigByBoxLevel(0)->id, 1);
}

}  // namespace
