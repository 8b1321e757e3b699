// Random stories of a player with two machines: he wins and buys, is asked which save he wants, closes the
// game or sees it end, and the server and the clock fail him. Only his own choice takes anything from him,
// and nothing comes twice.
#include <gtest/gtest.h>

#include <cstdlib>
#include <map>

#include "engine/core/random.h"
#include "engine/data/wall_clock.h"
#include "engine/net/web_request.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "tests/support/game_server.h"
#include "tests/support/real_game.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::test {
namespace {

using engine::Value;

class TwoMachines {
public:
    explicit TwoMachines(int seed) : chance(seed) { server.Announce("Ann"); }

    void Tell() {
        for (int visit = 0; visit < 6; ++visit) Visit(chance.Range(0, 2), true);
        for (int machine : {0, 1, 0}) Visit(machine, false);
    }

private:
    enum class Answer { Take, Keep, No, None };

    // Each thing that he wins or buys is another power of two in gold, so his gold tells what he has.
    struct Machine {
        RealGame::Store store = Value::ParseJson(
            R"({"BattleCompleted": "1|3|", "skip_tutorial": 1, "skip_offers": 1, "skip_daily_gift": 1})");
        std::int64_t owned = 0;
        bool isInStep = false;  // with the copy of
        std::string copy = {};  // which he has taken or refused here, if it is the other machine's
    };
    struct Copy {
        std::string sender;
        std::int64_t owned = 0;
        bool operator==(const Copy&) const = default;
    };

    void Visit(int place, bool mayFail) {
        if (testing::Test::HasFailure()) return;
        Machine& here = machines[place];
        const auto happens = [&](int oneIn) { return mayFail && chance.Range(0, oneIn) == 0; };
        trail += engine::Format("\nmachine {0}: ", place);
        if (happens(4)) {
            const int days = chance.Range(-400, 400);
            trail += engine::Format("{0} days off, ", days);
            engine::WallClock::Advance(engine::TimeSpan::FromDays(days));
        }
        if (happens(4)) SetServer(false);
        Start(here);
        ExpectInStep(place);
        if (IsAsked(place) && !Choose(place, mayFail ? Answer{chance.Range(0, 4)} : Answer::Take, happens(4)))
            return End(here, happens(2));

        if (happens(5)) SetServer(false);
        if (happens(5)) {
            trail += "an answer is lost, ";
            server.Plan("BACKUP_DATA", {GameServer::Trouble::BreaksOff});
        }
        for (int more = chance.Range(0, 3); more > 0; --more) {
            Get(here);
            if (more == 1 && happens(3)) break;  // it ends before anything has been sent
            WaitForAnswers();
            ExpectInStep(place);
        }
        End(here, happens(2));
    }

    void Start(Machine& here) {
        game.RestartFrom(here.store);
        game.GoToMap();
        game.Run(2);  // he is signed in by himself
        WaitForAnswers();
        game.Run(2);
        EXPECT_EQ(DSystem::instance()->payMoney(), here.owned) << trail;
    }

    // He is asked exactly when the other machine has saved something that he has not decided on here.
    bool IsAsked(int place) {
        const Machine& here = machines[place];
        const bool isNews = isServerThere && !seen.sender.empty() && senders[seen.sender] != place &&
                            here.copy != seen.sender;
        EXPECT_EQ(bool(Popup_SyncDataView::Live()), isNews) << trail;
        return isNews;
    }

    // False when the game ends with it.
    bool Choose(int place, Answer answer, bool failsThen) {
        Machine& here = machines[place];
        const Copy there = seen;
        constexpr const char* kNames[] = {"takes the other save", "keeps this one", "says no", "doesn't say"};
        trail += engine::Format("{0}, ", kNames[static_cast<int>(answer)]);
        here.isInStep = false;
        if (answer == Answer::None) return false;
        if (answer == Answer::No) {
            game.Play("wait 1 seconds\ntap btnCancel\nwait 1 seconds");
            here.copy = there.sender;
            return true;
        }
        if (failsThen) SetServer(false);
        game.Play(engine::Format("wait 1 seconds\ntap {0}\nwait 1 seconds\ntap Yes",
                                 answer == Answer::Take ? "btnCloudAction" : "btnLocalAction"));
        game.Play("wait 1 seconds\ntap OKBackkey\nwait 0.6 seconds");
        if (failsThen) return false;
        here.isInStep = true;
        if (answer == Answer::Keep) {
            ExpectInStep(place);
            return true;
        }
        here.copy = there.sender;
        here.owned = there.owned;
        here.store = game.StoreIfClosed();
        Start(here);
        EXPECT_FALSE(Popup_SyncDataView::Live()) << trail;
        return true;
    }

    void Get(Machine& here) {
        DSystem& system = *DSystem::instance();
        const std::int64_t thing = std::int64_t{1} << things++;
        here.owned += thing;
        if (chance.Range(0, 2) == 0) {
            trail += "buys, ";
            Trade{}.Make([&] { system.AddPayMoney(thing, TradeFeature::ShopIAP); });
        } else {
            trail += "wins, ";
            system.AddPayMoneyInvi(thing, TradeFeature::EndBattle);
            system.SaveGameLocal();
        }
    }

    void End(Machine& here, bool isKilled) {
        trail += isKilled ? "is killed" : "closes";
        here.store = isKilled ? game.Flushes().back() : game.StoreIfClosed();
        SetServer(true);
    }

    // Nobody else's save is replaced, and his own is up to date.
    void ExpectInStep(int place) {
        if (!isServerThere) return;
        Machine& here = machines[place];
        const Copy now = OnServer();
        if (now != seen) {
            EXPECT_TRUE(seen.sender.empty() || here.isInStep) << trail;
            senders[now.sender] = place;
            here.isInStep = true;
            seen = now;
        }
        const bool isTheOthers = senders[seen.sender] != place && here.copy != seen.sender;
        if (isTheOthers) here.isInStep = false;
        if (here.isInStep) {
            EXPECT_EQ(seen.owned, here.owned) << trail;
        }
    }

    Copy OnServer() {
        const auto saves = server.Ask("select data from saves");
        if (saves.empty()) return {};
        const Value save = Value::ParseJson(saves[0][0]);
        return {save.Find("SentBy")->AsText(), std::stoll(save.Find("PayMoney")->AsText())};
    }

    // Away, it neither answers nor keeps anything.
    void SetServer(bool isThere) {
        if (std::exchange(isServerThere, isThere) == isThere) return;
        if (!isThere) trail += "no server, ";
        server.Ask(isThere ? "alter table away rename to saves" : "alter table saves rename to away");
    }

    void WaitForAnswers() {
        int quiet = 0;
        game.RunUntil([&] { return (quiet = engine::WebRequests::IsAnyOpen() ? 0 : quiet + 1) > 5; },
                      "the answers");
    }

    GameServer server;
    RealGame game{"mission3"};
    engine::RandomSource chance;
    Machine machines[2];
    Copy seen;  // the last copy on the server
    std::map<std::string, int> senders;
    bool isServerThere = true;
    int things = 0;
    std::string trail;
};

}  // namespace

class TwoMachinesTest : public testing::TestWithParam<int> {};

TEST_P(TwoMachinesTest, LoseNothingThatHeHasNotGivenUp) { TwoMachines(GetParam()).Tell(); }

// ORVALE_STORIES=300 tells more of them.
INSTANTIATE_TEST_SUITE_P(Story, TwoMachinesTest, testing::Range(1, [] {
                             const char* const wanted = std::getenv("ORVALE_STORIES");
                             return 1 + (wanted ? std::atoi(wanted) : 4);
                         }()));

}  // namespace Orvale::test
