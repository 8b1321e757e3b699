// A player who taps whatever he can reach, the less known first, for a long time and over several days.
#include <gtest/gtest.h>

#include <cstdlib>

#include <map>

#include "debug/cheats/cheat_manager.h"
#include "engine/core/random.h"
#include "engine/input/screen.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/toggle.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/support/battles.h"
#include "tests/support/guide.h"
#include "tests/support/outbreak.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale::test {
namespace {

using engine::Ref, engine::Vec2, engine::Widget;

// Those that end the game or are the developers'.
bool IsOutOfBounds(const std::string& path) {
    const std::string name = engine::ToLower(path);
    return std::ranges::any_of(std::array{"quit", "groupexitgame/exit", "deleteaccount", "cheat", "console"},
                               [&](const char* word) { return name.find(word) != std::string::npos; });
}

// Chooses its actions from the same seed that the game gets, so a failing run can be repeated by
// its number.
class Explorer {
public:
    Explorer(int seed, const std::string& profile, std::string_view entries)
        : game(profile, entries, seed), chance(seed) {
        game.GoToMap();
    }

    void Act() {
        // Values under 6 press back, and 6 lets a day pass. From 7 to 11 it goes straight to the
        // place the game points at; above that it first looks for a control. A tap anywhere is the
        // last resort.
        const int whim = chance.Range(0, 100);
        if (whim < 6)
            Do("back");
        else if (whim < 7)
            Do("call TimeService.PassDays 1");
        else if (whim < 12 || !TapAControl())
            if (TapWherePointed(game).empty()) Tap(Anywhere(), "nothing");
        CheatManager::instance()->SetBotFights(DSystem::instance()->isGameStarted);
        // Every third value leaves only 0.02 seconds, so the next action can fall into the middle
        // of a change of screens.
        game.Run(whim % 3 == 0 ? 0.02f : 0.6f);
    }

    // By the back key, and by whatever there is where that is refused. A battle is fought to its end.
    bool FindsHome() {
        const DSystem& me = *DSystem::instance();
        // Gives up after 300 steps, so a dead end makes the test fail instead of hanging.
        for (int step = 0; step < 300 && !GuiManager::instance()->CheckOnWorldMap(); ++step) {
            const bool fights =
                me.isGameStarted && !me.isGamePaused && !me.IsGameEnd() && me.curSceneID != SceneID::Map;
            CheatManager::instance()->SetBotFights(fights);
            if (fights) RunBattle(game);
            if (TapWherePointed(game).empty()) {
                // Two steps out of three press back. The third tries a control, or any place, for
                // screens where back does nothing.
                if (step % 3 != 2)
                    Do("back");
                else if (!TapAControl())
                    Tap(Anywhere(), "nothing");
            }
            game.Run(0.6f);
        }
        // Asked again, because the map may have come up in the very last step.
        return GuiManager::instance()->CheckOnWorldMap();
    }

    std::string Trail() const {
        std::string text = RealGame::Whereabouts();
        // The log is read only while the guide is playing.
        if (QuickTutorial::IsPlaying()) text += "\nthe guide is at " + *QuickTutorial::Log;
        for (const auto& button : DSystem::instance()->listBtnBack)
            text += "\nback goes to " + button->Path();
        return text + "\nafter\n" + engine::Join(trail, "\n");
    }

    RealGame game;

private:
    Vec2 Anywhere() {
        const float x = chance.Range(0.0f, engine::Screen::Size().x);
        return {x, chance.Range(0.0f, engine::Screen::Size().y)};
    }
    void Do(const std::string& command) {
        // Noted before it is played, so a command that throws is still on the trail. Only the last
        // 12 are kept.
        trail.push_back(command);
        if (trail.size() > 12) trail.erase(trail.begin());
        game.Play(command);
    }
    void Tap(Vec2 at, const std::string& what) {
        const Vec2 screen = engine::Screen::Size();
        // Gives the place as a share of the screen, so 500 on a width of 1000 becomes 0.5000. The
        // name after the # tells the reader of the trail what was meant.
        Do(engine::Format("tap {0:F4} {1:F4}  # {2}", at.x / screen.x, at.y / screen.y, what));
    }
    bool TapAControl() {
        std::string best;
        Vec2 place;
        float leastKnown = engine::kInfinity;
        for (const Ref<Widget>& control : engine::FindAll<Widget>()) {
            if (!(control.As<engine::Button>() || control.As<engine::Toggle>()) || !control->IsInteractable())
                continue;
            const Vec2 at = control->Box().AreaOnScreen().Centre(), screen = engine::Screen::Size();
            // A control counts only if its centre is on the screen and the front widget there is
            // the control itself or something below it. Covered ones are passed over.
            if (!engine::Rect::Between({}, screen).Contains(at)) continue;
            const Ref<Widget> front = engine::Canvas::WidgetAt(at);
            const std::string path = control->Object().Path();
            if (!front || !front->Object().Path().starts_with(path) || IsOutOfBounds(path)) continue;
            // The fewer the taps, the lower the score, with some luck in it. An untouched control
            // gets 0.1 to 1 and one tapped nine times 1 to 10, so new ones nearly always come
            // first.
            const float known = static_cast<float>(tapped[path] + 1) * chance.Range(0.1f, 1.0f);
            if (known < leastKnown) leastKnown = known, best = path, place = at;
        }
        if (best.empty()) return false;
        ++tapped[best];
        Tap(place, best);
        return true;
    }

    engine::RandomSource chance;
    std::map<std::string, int> tapped;
    std::vector<std::string> trail;
};

// ORVALE_EXPLORERS=200 sends out more of them.
int Explorers() {
    const char* wanted = std::getenv("ORVALE_EXPLORERS");
    // Unlike the number of missions, the variable counts here even in a sanitized build.
    return wanted ? std::atoi(wanted) : kIsSanitized ? 1 : 2;
}

void Explore(Explorer& player) {
    constexpr int kActions = kIsSanitized ? 100 : 400;
    for (int action = 0; action < kActions; ++action) {
        player.Act();
        const DSystem& me = *DSystem::instance();
        ASSERT_FALSE(testing::Test::HasFailure()) << player.Trail();
        // Looks at the smaller of the two purses, so neither may fall below zero.
        ASSERT_GE(std::min(me.gameMoney(), me.payMoney()), 0) << player.Trail();
        // After every 25th action he must find his way back to the map. FindsHome runs only then,
        // 16 times in 400 actions, the last of them included.
        ASSERT_TRUE(action % 25 != 24 || player.FindsHome()) << player.Trail();
    }
}

}  // namespace

class CuriousPlayer : public testing::TestWithParam<int> {};

TEST_P(CuriousPlayer, MeetsNoErrorNoUnfinishedScreenAndNoDeadEnd) {
    const int seed = GetParam();
    // Odd seeds start with little money and the tutorial entry at 0, even ones rich in both
    // currencies.
    Explorer player(seed, "modes",
                    seed % 2 ? R"({"skip_daily_gift": 0, "skip_tutorial": 0, "payMoney": "900"})"
                             : R"({"skip_daily_gift": 0, "payMoney": "90000", "gameMoney": "9000000"})");
    Explore(player);
}
// The end of the range isn't included, so two explorers get the seeds 1 and 2, one of each kind.
INSTANTIATE_TEST_SUITE_P(Seeds, CuriousPlayer, testing::Range(1, 1 + Explorers()));

// Days pass on the way, so he also comes through its end.
class CuriousPlayerInTheOutbreak : public testing::TestWithParam<int> {};

TEST_P(CuriousPlayerInTheOutbreak, FindsHisWay) {
    Explorer player(GetParam(), "outbreak", OutbreakForm(GetParam(), R"({"payMoney": "9000"})"));
    // Taken before he enters and used after it, so the user data must remain the same object.
    auto& user = *DSystem::instance()->userData;
    EnterOutbreak(player.game);
    // Set once he is inside, so that he has something to spend there.
    user.EST_gameMoney = 90'000;
    user.EST_coin = user.EST_currentToken = 300;
    Explore(player);
}
// Runs forms 1 to 3, or only the first in a sanitized build.
INSTANTIATE_TEST_SUITE_P(Forms, CuriousPlayerInTheOutbreak, testing::Range(1, kIsSanitized ? 2 : 4));

}  // namespace Orvale::test
