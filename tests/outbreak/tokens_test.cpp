// Tokens of the event's battles, and the machine that they improve.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "config/config_manager.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/liveops/config_est_tokens.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/render/solids.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_hidden_object.h"
#include "liveops/short_time/slot_machine/spin_machine.h"
#include "liveops/short_time/slot_machine/spin_machine_column.h"
#include "liveops/short_time/slot_machine/spin_machine_reward.h"
#include "liveops/short_time/slot_machine/spin_machine_reward_panel.h"
#include "meta/boxes/owed_prizes.h"
#include "shop/promotions/promotion_system.h"
#include "tests/support/battles.h"
#include "tests/support/outbreak.h"

namespace Orvale::test {
namespace {

using Type = SpinMachine::Type;

// A game of the third form, the one with tokens, that is already inside the event when a test
// begins. The helpers ask for the live objects at each call, so they stay right from one battle to
// the next.
struct TokenGame : OutbreakGame {
    TokenGame() : OutbreakGame(3) { Enter(); }

    static DataNetworkTransfer::UserData& Mine() { return *DSystem::instance()->userData; }
    static EventShortTimeBattleController& Battle() { return *EventShortTimeBattleController::instance(); }
    // Empty while there is no such object in the scene, so check it before use.
    static engine::Ref<EventShortTimeHiddenObject> Hidden() {
        return engine::FindFirst<EventShortTimeHiddenObject>();
    }
    static bool IsCarried() {
        // The object can be there and yet unseen: it counts as carried only once its colour is no
        // longer fully transparent.
        return Hidden() &&
               Hidden()->Object().GetBelow<engine::Solids>()->OwnMaterial().Colour("_Color").a > 0;
    }
};

}  // namespace

TEST(OutbreakTokens, AreMoreByAShareOfThePlainDrop) {
    TokenGame game;
    const auto& boosters = *ConfigManager::instance()->ConfigESTTokenBooster();
    // Sets both shares by hand, so the sums below do not change with the tables.
    boosters.GetHiddenObjectBoosterConfig()->BoostValue = 25;
    boosters.GetTokenBoostConfig()->BoostValue = 50;
    // Each share is taken of the plain 10 and they add up: a quarter brings 2, a half brings 5,
    // both bring 17. Multiplied one after the other they would give 18.
    for (const auto& [isDestroyed, isBoosted, tokens] :
         {std::tuple(false, false, 10), {true, false, 12}, {false, true, 15}, {true, true, 17}}) {
        game.Battle().TotalTokenDropInBattle = 10;
        game.Battle().isHiddenObjectDestroyed = isDestroyed;
        game.Mine().EST_activeTokenBoost = isBoosted;
        const int before = game.Mine().EST_totalToken;
        game.Battle().CreditTokens();
        EXPECT_EQ(game.Mine().EST_totalToken - before, tokens);
    }
}

TEST(OutbreakTokens, OfAllBattlesReachTheLastReward) {
    TokenGame game;
    ConfigManager& tables = *ConfigManager::instance();
    // Counts the enemies of all waves, that is, of the whole event won once.
    float enemies = 0;
    for (const auto* wave : *tables.EST_configMissionV2.Get()) enemies += static_cast<float>(wave->Number);
    const TokenDropRecord& drop = *tables.ConfigESTTokenDrop()->GetDefaultConfig();
    // Expected tokens without any boost. 1000 enemies with a rate of 10 and 1 to 3 tokens each
    // would give 200.
    const float plain = enemies * drop.Rate / 100 * static_cast<float>(drop.Min + drop.Max) / 2,
                lanterns = tables.ConfigESTTokenBooster()->GetHiddenObjectBoosterConfig()->BoostValue / 100;
    EXPECT_GE(
        plain * (1 + lanterns / 4),  // every second battle has one, and he misses half of them
        static_cast<float>(tables.ConfigEventShortTimeMilestone.Get()->records.back()->MissionFinished));
}

TEST(OutbreakTokens, MoreOfThemAreSoldUntilTheLastReward) {
    TokenGame game;
    const auto isSold = [] {
        return std::ranges::any_of(PromotionSystem::instance()->GetLivePromos(),
                                   [](const auto* pack) { return pack->sku.ends_with("est.token.booster"); });
    };
    // A reference into the record, so the step from one token short to just enough changes what
    // the shop sees.
    int& tokens = game.Mine().EST_totalToken;
    tokens =
        ConfigManager::instance()->ConfigEventShortTimeMilestone()->GetLastConfig(0)->MissionFinished - 1;
    EXPECT_TRUE(isSold());
    ++tokens;
    EXPECT_FALSE(isSold());
}

TEST(OutbreakTokens, DropInBattleAndTheHiddenObjectAddsToThem) {
    TokenGame game;
    // A rate of 100 makes every drop certain, so the check for more than zero does not hang on
    // luck.
    ConfigManager::instance()->ConfigESTTokenDrop()->GetDefaultConfig()->Rate = 100;
    game.StartNextBattle();
    // He has to live until the carrier comes, which may take up to a minute.
    CheatManager::instance()->SetIsImmortal(true);
    EXPECT_FALSE(game.IsCarried()) << "not at once";
    game.RunUntil(game.IsCarried, "an enemy who carries the object", 60);
    game.Win();
    const int dropped = game.Battle().TotalTokenDropInBattle;
    EXPECT_GT(dropped, 0);
    EXPECT_TRUE(game.Battle().isHiddenObjectDestroyed);
    // The object adds half of the drop, and halves go to the even number: 5 dropped give 5 + 2 =
    // 7, and 7 give 7 + 4 = 11.
    EXPECT_EQ(game.Mine().EST_currentToken, dropped + engine::RoundToEven(dropped / 2.0));
    EXPECT_FALSE(game.Hidden());
}

TEST(OutbreakTokens, TheObjectHidesInEverySecondBattleUntilItIsDestroyed) {
    TokenGame game;
    // Starts the next battle and says whether the object is in it. Each battle has to be won or
    // given up before the next call.
    const auto begin = [&] {
        game.StartNextBattle();
        return static_cast<bool>(game.Hidden());
    };
    EXPECT_TRUE(begin());
    GiveUp(game);
    EXPECT_TRUE(begin()) << "the same battle again";
    // Destroyed, but then he gives up: he gets no tokens, and the object is back when the same
    // battle starts again. Only a win leads on to the second battle, which has none.
    game.Battle().DestroyHiddenObject();
    GiveUp(game);
    EXPECT_EQ(game.Mine().EST_totalToken, 0) << "who leaves gets nothing";
    EXPECT_TRUE(begin());
    game.Win();
    EXPECT_FALSE(begin()) << "the second battle";
    game.Win();
    EXPECT_TRUE(begin()) << "the third";
}

// ---- The machine

TEST(OutbreakMachine, PaysAsOftenAsItsTableSays) {
    constexpr int kDraws = 40'000;
    TokenGame game;
    // The level is the one in the record, so counting it up raises the machine itself, and draws
    // and patterns follow.
    for (int& level = game.Mine().EST_spinMachineLevel; level <= SpinMachine::MaxLevel(); ++level) {
        std::map<const SpinMachine::Pattern*, int> drawn;
        // Counts by address, so Draw() has to return the very patterns that Patterns() lists. One
        // never drawn reads as 0 below.
        for (int draw = 0; draw < kDraws; ++draw) ++drawn[&SpinMachine::Draw()];
        float all = 0;
        for (const SpinMachine::Pattern* pattern : SpinMachine::Patterns()) {
            // With 40,000 draws the spread of a share is at most 0.25 points, so a tolerance of 1
            // leaves wide room for chance.
            EXPECT_NEAR(100.0 * drawn[pattern] / kDraws, pattern->Rate, 1) << pattern->ID;
            all += pattern->Rate;
        }
        EXPECT_NEAR(all, 100, 0.01) << "level " << level;
    }
}

TEST(OutbreakMachine, ShowsOnlyTheRewardMoreThanOnce) {
    TokenGame game;
    for (int& level = game.Mine().EST_spinMachineLevel; level <= SpinMachine::MaxLevel(); ++level)
        for (const SpinMachine::Pattern* pattern : SpinMachine::Patterns()) {
            const std::vector<Type> stops = SpinMachine::Stops(*pattern);
            ASSERT_EQ(std::ssize(stops), SpinMachine::Level().Slot);
            EXPECT_EQ(std::ranges::count(stops, pattern->RewardType), std::ssize(pattern->RewardPattern));
            const std::set<Type> kinds(stops.begin(), stops.end());
            // All other symbols differ from each other. Five stops with three of the reward must
            // show 5 - 3 + 1 = 3 kinds, so no second symbol can look like a win.
            EXPECT_EQ(kinds.size(), stops.size() - pattern->RewardPattern.size() + 1) << pattern->ID;
            EXPECT_GT(SpinMachine::PrizeOf(*pattern).amount, 0) << pattern->ID;
        }
}

TEST(OutbreakMachine, EachReelStopsWithItsSymbolInTheWindow) {
    TokenGame game;
    game.Mine().EST_coin = 100;
    game.Play("tap TimingGiftIcon\nwait 1 seconds");
    const auto reel = engine::FindFirst<SpinMachineColumn>();
    // The middle of the reel's own box is where the symbol has to come to rest.
    const auto window = reel->Get<engine::Box>()->AreaOnScreen().Centre();
    for (int type = 0; type < static_cast<int>(Type::Count); ++type) {
        reel->Roll(1, Type{type}, 9000);
        game.RunUntil([&] { return !reel->IsRolling(); }, "the reel's stop", 10);
        // The right symbol near the middle adds 1 and a wrong one 100. Only a sum of 1 passes: 0
        // means an empty window, 2 the symbol twice, 101 a wrong one beside it.
        int shown = 0;
        for (const auto& symbol : reel->Object().GetAllBelow<SpinMachineReward>())
            if (Distance(symbol->Get<engine::Box>()->AreaOnScreen().Centre(), window) < 5)
                shown += symbol->shown == Type{type} ? 1 : 100;
        EXPECT_EQ(shown, 1) << type;
    }
}

}  // namespace Orvale::test
