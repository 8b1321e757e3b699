// The bot plays every mission that ships, from an empty data folder and through the real screens.
// ORVALE_MISSIONS says how far; docs/bot.md tells the rest.
#include <cstdio>
#include <cstdlib>

#include "battle/gameplay.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "tests/support/battles.h"
#include "tests/support/spending.h"
#include "ui/host/older_gui_manager.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;

// Together these give a free box after missions 10, 15, 20 and so on; 5 comes too early.
constexpr int kMostAttempts = 3, kFirstBox = 6, kMissionsPerBox = 5;

int LastMission() {
    const char* asked = std::getenv("ORVALE_MISSIONS");
    // A sanitized build stops at 12 whatever the variable says. Text that isn't a number counts as
    // 0, and then no mission is played.
    return kIsSanitized ? 12 : asked ? std::atoi(asked) : 41;
}

class BotCampaign {
public:
    BotCampaign() {
        // Everything after this reads DSystem::instance(), so it must exist first.
        game.RunUntil([] { return bool(DSystem::instance()); }, "the first scene");
        engine::log::SetLeast(
            engine::log::Level::Error);  // or the missions' lines drown in those of the loads
    }

    // Plays until the next mission is won, and tells how it went.
    std::string WinNext() {
        // The mission is worked out once, before the attempts, and the check below makes sure that
        // the game has picked the same one.
        const int mission = Won() + 1;
        for (int attempt = 1; attempt <= kMostAttempts; ++attempt) {
            CheatManager::instance()->SetAuto(true);
            Await([](const DSystem& system) { return system.isGameStarted && !system.IsGameEnd(); },
                  "a battle");
            EXPECT_EQ(DSystem::instance()->curBattleIDSelect, mission);
            // Read before the battle, so the report names the level it was fought with and not the
            // one bought afterwards.
            const int level = DSystem::instance()->userData->GunLevel();
            const Outcome outcome = RunBattle(game, Watch);
            Await([](const DSystem& system) { return system.gameCurState == GameState::GAME_STATE_MAP; },
                  "the map");

            // Automatic play must be off before the shopping, or it could go on to the next
            // battle.
            CheatManager::instance()->SetAuto(false);
            game.GoToMap();
            if (!outcome.isWin)
                game.Play("wait for btnBack\ntap btnBack\nwait 1 seconds");  // the mission's card
            // Money is spent after a defeat as well, so the next attempt may start stronger. Only
            // a win returns; a defeat goes round again.
            SpendOnTheMap(game);
            if (outcome.isWin && mission > kFirstBox && mission % kMissionsPerBox == 0) OpenFreeBox();
            game.ForgetFlushes();
            if (outcome.isWin)
                return engine::Format(
                    "mission {0}: attempt {1}, {2} s, {3} % health, gun level {4}, {5} cash left", mission,
                    attempt, static_cast<int>(outcome.seconds), static_cast<int>(outcome.health * 100), level,
                    DSystem::instance()->gameMoney());
        }
        // The text spells out the number of attempts, so it has to change along with
        // kMostAttempts.
        throw engine::Error(
            engine::Format("mission {0} was lost three times; {1}", mission, RealGame::Whereabouts()));
    }

    // Takes the highest finished mission, so the next to play is always one more.
    static int Won() { return DSystem::instance()->userData->BattleCompletedVal().Max(); }

private:
    static void OpenFreeBox() {
        BoxGachaManager::OpenAtOnce(BoxGachaManager::NextBoxFromStock());
        auto& cards = *CardSystemController::Instance();
        // Going through the cards in a fixed order makes the upgrades the same in each run, which
        // matters when two cards need the same money. Each card is raised as far as it will go
        // before the next.
        for (const auto& [id, card] : engine::OrderedMap(cards.DicActiveCard()))
            while (cards.CanUpgrade(id)) cards.UpgradeCard(id);
    }

    // The bot would hide the box and go on.
    static void Watch() {
        if (GuiManager::instance()->IsMessageBoxShowing())
            throw engine::Error("a message box has opened; " + RealGame::Whereabouts());
    }

    // Watch comes first in each round, so an open box is noticed even when the goal is reached.
    // The condition is a plain function pointer and can't capture anything.
    void Await(bool (*isReached)(const DSystem&), std::string_view what) {
        game.RunUntil([&] { return Watch(), isReached(*DSystem::instance()); }, what);
    }

    RealGame game{"new",
                  R"({"skip_tutorial": 1, "skip_offers": 1, "Rating": 3})"};  // nothing greets him on the map
};

TEST(Campaign, TheBotWinsEveryMission) {
    BotCampaign campaign;
    std::vector<std::int64_t> bytes;
    // WinNext also uses checks that don't stop the test, so the loop has to look for failures
    // itself.
    while (campaign.Won() < LastMission() && !HasFailure()) {
        const std::string line = campaign.WinNext();
        // One figure per mission won. After more than 30 wins the last is compared with the one
        // ten missions earlier and may be at most a quarter larger; shorter runs skip this.
        bytes.push_back(BytesInUse());
        std::printf("%s, %d MB\n", line.c_str(), static_cast<int>(bytes.back() >> 20));
        // Shows each line at once, so it isn't lost if a later mission ends the program.
        std::fflush(stdout);
    }
    // Each new place and kind of enemy stays loaded; the battles themselves must not.
    if (bytes.size() > 30) EXPECT_LT(bytes.back(), bytes[bytes.size() - 11] * 1.25);
}

TEST(Campaign, OneSeedGivesOneCourse) {
    const auto play = [] {
        // Lives only inside the lambda, so the first game is gone before the second starts.
        BotCampaign campaign;
        std::string lines;
        while (campaign.Won() < (kIsSanitized ? 1 : 4)) lines += campaign.WinNext() + "\n";
        // The frame number is part of the text, so two runs that win alike but differ by one frame
        // are still told apart.
        return lines + std::to_string(engine::Time::Frame());
    };
    const std::string first = play();
    EXPECT_EQ(play(), first);
}

}  // namespace
