// A player who presses whatever he can reach outside of the fights, the less known first, with more fingers
// and less patience than anybody has thought of, for days and through restarts.
#include <gtest/gtest.h>

#include <iostream>
#include <map>

#include "debug/cheats/cheat_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/data/wall_clock.h"
#include "engine/input/input.h"
#include "engine/input/screen.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text_field.h"
#include "engine/ui/toggle.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "game/save/data_pack.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/real_time_controller.h"
#include "player/player_controller.h"
#include "terms/zombie_model.h"
#include "tests/support/guide.h"
#include "tests/support/ledger.h"
#include "tests/support/outbreak.h"
#include "tests/trouble/minutes.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/host/older_gui_manager.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale::test {
namespace {

using engine::Input, engine::Ref, engine::Vec2, engine::Widget;

// Those that end the game or are the developers'.
bool IsOutOfBounds(const std::string& path) {
    // The whole path is searched, in lower case, so whatever lies within such an object is out of
    // bounds too: "Menu/CheatPanel/Icon" is found by "cheat".
    const std::string name = engine::ToLower(path);
    return std::ranges::any_of(std::array{"quit", "groupexitgame/exit", "deleteaccount", "cheat", "console"},
                               [&](const char* word) { return name.find(word) != std::string::npos; });
}

struct Beginning {
    const char *profile, *entries;
    int outbreak = 0;            // the form of the event in which he begins
    const char* save = nullptr;  // from the cloud, in place of the profile's
};
// The seed modulo the number of entries picks one: of these ten, seed 100005 gets the sixth, with
// the save. A new entry therefore changes where known seeds begin.
constexpr std::array kBeginnings{
    Beginning{"modes", R"({"skip_daily_gift": 0, "skip_tutorial": 0, "payMoney": "900"})"},
    Beginning{"modes", R"({"skip_daily_gift": 0, "payMoney": "90000", "gameMoney": "9000000"})"},
    Beginning{"passes", R"({"skip_daily_gift": 0, "skip_offers": 0})"},
    Beginning{"weeks", R"({"skip_offers": 0, "payMoney": "20000"})"},
    Beginning{"weeks", R"({"BattleCompleted": "1|80|", "highestMissionWonId": 80, "payMoney": "300"})"},
    Beginning{"mission3", "{}", 0, "tests/support/far_save.json"},
    Beginning{"events", R"({"payMoney": "20000"})"},
    Beginning{"outbreak", R"({"payMoney": "9000"})", 1},
    Beginning{"outbreak", R"({"payMoney": "9000"})", 2},
    Beginning{"outbreak", R"({"payMoney": "9000"})", 3},
};

class Presser {
public:
    explicit Presser(std::uint64_t seed)
        : start(kBeginnings[seed % kBeginnings.size()]),
          game(start.profile, OutbreakForm(start.outbreak, start.entries), seed),
          chance(seed) {
        Note(engine::Format("begins with {0} {1}", start.save ? start.save : start.profile, start.entries));
        game.GoToMap();
        // The save is unpacked into the running game, which is then started again from its newest
        // flush, so that he begins as after a download.
        if (start.save) {
            DataPack::Parse(engine::ReadFile(start.save).value()).value().UnPack();
            game.RestartFrom(game.Flushes().back());
            game.GoToMap();
        }
        // Compared as a string_view, since == on two char pointers would compare addresses.
        if (start.profile == std::string_view("events")) {
            // A reference to the static itself, so the wait below also sees an instance that is
            // made only later.
            const auto& events = EventLiveOpsController::Instance;
            game.RunUntil([&] { return events && events->IsActivated(); }, "the events");
            for (const char* event : {"LuckyWheel", "StepUpPurchase", "WheelOfFortune", "ExchangeSpin"})
                events->BeginLocalEvent(engine::Format("Default_{0}_New_User_1", event));
        }
        if (start.outbreak) {
            auto& user = *DSystem::instance()->userData;
            EnterOutbreak(game);
            user.EST_gameMoney = 90'000;
            user.EST_coin = user.EST_currentToken = 300;
        }
        // Last of all, so that what he was given above belongs to his start and is not taken for a
        // gain.
        ledger.Begin();
    }

    // One step: a whim, perhaps the end of a fight, some time, and a look at the books. Everything
    // random comes from chance, so a seed repeats its steps.
    void Act() {
        struct Whim {
            int share;
            void (Presser::*act)();
        };
        // The shares add up to 100, the range of the draw. With a smaller sum some steps would do
        // nothing; with a larger one the last whims would come too seldom or not at all.
        static constexpr std::array kWhims{
            Whim{42, &Presser::TapAControl},     Whim{4, &Presser::TapWhereHeIsTold},
            Whim{12, &Presser::TapTwice},        Whim{12, &Presser::TapWithTwoFingers},
            Whim{6, &Presser::TapAndGoBack},     Whim{4, &Presser::Drag},
            Whim{5, &Presser::GoBack},           Whim{3, &Presser::Write},
            Whim{4, &Presser::ChangeTheOutside}, Whim{1, &Presser::StayAway},
            Whim{1, &Presser::SeeMidnight},      Whim{1, &Presser::StartAgain},
            Whim{1, &Presser::BeKilled},         Whim{2, &Presser::ResizeWindow},
            Whim{2, &Presser::GoOnByKey},
        };
        const bool wasAway = EventShortTimeController::IsInSpecialSpace();
        int whim = chance.Range(0, 100);
        // Takes off share after share until the number falls below zero. A draw of 50 leaves 8,
        // then 4, then -8, which is TapTwice.
        for (const auto& [share, act] : kWhims)
            if ((whim -= share) < 0) {
                (this->*act)();
                break;
            }
        // A running fight is ended in one step of five, two times out of three by a win, so that
        // fights do not take up all the presses.
        if (IsFighting() && chance.Range(0, 5) == 0) EndFight(chance.Range(0, 3) > 0);
        CheatManager::instance()->SetBotFights(DSystem::instance()->isGameStarted);
        // In one step of three hardly a frame passes, and the next whim meets screens that are
        // still opening or closing.
        game.Run(chance.Range(0, 3) == 0 ? 0.02f : 0.6f);
        // Asked after the time has run, because the way in or out can finish later than the press.
        // A usual press may bring him something, while the way itself has to leave the books as
        // they were.
        if (wasAway == EventShortTimeController::IsInSpecialSpace())
            ledger.ExpectNoLoss("the last press");
        else
            ledger.ExpectSame("the way into the Outbreak or back");
    }

    // Time passes there, and the map can be pressed.
    static bool IsHome() {
        // Controls() lists only what lies in front, so a window that covers the whole map means
        // that he is not home yet.
        const auto isOnMap = [](const Place& control) {
            return control.name.find("Screen_WorldMap") != std::string::npos;
        };
        return GuiManager::instance()->CheckOnWorldMap() && engine::Time::Scale() == 1 &&
               std::ranges::any_of(Controls(), isOnMap);
    }

    // By the back key, and by whatever there is where that is refused. What he fights ends soon.
    bool FindsHome() {
        Note("goes home");
        // Drawn once, so that all fights on this way home end alike.
        const bool wins = chance.Range(0, 3) > 0;
        constexpr int kMost = 1000;  // he may have to open forty boxes
        for (int step = 0; step < kMost && !IsHome(); ++step) {
            if (IsFighting()) {
                EndFight(wins);
            } else if (TapWherePointed(game).empty()) {
                // Two steps back, then a press on some control, for screens that refuse the back
                // key.
                if (step % 3 != 2)
                    GoBack();
                else
                    TapAControl();
            }
            game.Run(0.6f);
        }
        // Asked again, since the last step allowed may have been the one that brought him home.
        return IsHome();
    }

    static std::string Whereabouts() {
        std::string text = RealGame::Whereabouts();
        if (QuickTutorial::IsPlaying()) text += "\nthe guide is at " + *QuickTutorial::Log;
        for (const auto& button : DSystem::instance()->listBtnBack)
            text += "\nback goes to " + button->Path();
        return text;
    }

private:
    // EndFight is called only where this holds, as it needs the player and the enemies of a battle
    // under way.
    static bool IsFighting() {
        const DSystem& me = *DSystem::instance();
        return me.isGameStarted && !me.isGamePaused && !me.IsGameEnd() && me.curSceneID != SceneID::Map;
    }
    static void EndFight(bool wins) {
        const DSystem& me = *DSystem::instance();
        // More enemies can come after these, so one call need not end the fight; FindsHome calls
        // it at each step while the fight lasts.
        if (wins)
            me.zombilePool->KillAllActiveZombies(me.player.Get());
        else
            me.player->BeHit(1e9, ZombieModel::None);
    }

    struct Place {
        Vec2 at;
        std::string name = "nothing";
    };

    // Told at once, as a crash leaves no other trail.
    static void Note(const std::string& text) { std::cout << text << std::endl; }
    // What is printed is the very text that the game plays, so the trail can be played again.
    void Do(const std::string& command) {
        Note(command);
        game.Play(command);
    }
    static std::string Point(const Place& place) {
        // Places are told as shares of the window: 640, 360 in one of 1280 by 720 is "0.5000
        // 0.5000". The text after # is there for the reader.
        const Vec2 screen = engine::Screen::Size();
        return engine::Format("{0:F4} {1:F4}", place.at.x / screen.x, place.at.y / screen.y);
    }
    static std::string Tell(const Place& place) { return Point(place) + "  # " + place.name; }

    template <class List>
    auto OneOf(const List& all) {
        // The upper end of Range is not drawn, so the index stays within the list, which must not
        // be empty.
        return all[static_cast<std::size_t>(chance.Range(0, static_cast<int>(std::size(all))))];
    }

    // ---- Places
    Place Anywhere() {
        const float x = chance.Range(0.0f, engine::Screen::Size().x);
        const Vec2 at{x, chance.Range(0.0f, engine::Screen::Size().y)};
        const Ref<Widget> front = engine::Canvas::WidgetAt(at);
        // Draws again for as long as the place belongs to something out of bounds. Where no widget
        // lies, the place is good.
        return front && IsOutOfBounds(front->Object().Path()) ? Anywhere() : Place{at};
    }
    static std::vector<Place> Controls() {  // that a finger can reach now
        std::vector<Place> found;
        for (const Ref<Widget>& control : engine::FindAll<Widget>()) {
            if (!(control.As<engine::Button>() || control.As<engine::Toggle>() ||
                  control.As<engine::TextField>()) ||
                !control->IsInteractable())
                continue;
            // A control counts by its centre: one that has its centre off the screen is left out,
            // even if an edge shows.
            const Vec2 at = control->Box().AreaOnScreen().Centre(), screen = engine::Screen::Size();
            if (!engine::Rect::Between({}, screen).Contains(at)) continue;
            const Ref<Widget> front = engine::Canvas::WidgetAt(at);
            const std::string path = control->Object().Path();
            // What is in front has to be the control or something within it. A button at
            // "Shop/Buy" may be covered by its own "Shop/Buy/Icon", but not by a window above it.
            if (front && front->Object().Path().starts_with(path) && !IsOutOfBounds(path))
                found.push_back({at, path});
        }
        return found;
    }
    Place AControl() {
        // Stands if no control can be reached, so there is always something to press.
        Place best = Anywhere();
        float leastKnown = engine::kInfinity;
        for (const Place& control : Controls()) {
            // A control never pressed scores 0.1 to 1, one pressed nine times 1 to 10, and the
            // lowest wins. New ones thus come first, without a fixed order.
            const float known = static_cast<float>(pressed[control.name] + 1) * chance.Range(0.1f, 1.0f);
            if (known < leastKnown) leastKnown = known, best = control;
        }
        ++pressed[best.name];
        return best;
    }

    // ---- With a patient finger
    void TapAControl() { Do("tap " + Tell(AControl())); }
    void TapWhereHeIsTold() {
        // TapWherePointed taps by itself and returns what it has tapped, so here it is only told.
        // An empty text means that nothing was pointed at.
        if (const std::string told = TapWherePointed(game); !told.empty())
            Note("taps where he is told: " + told);
        else
            Do("tap " + Tell(Anywhere()));
    }
    void GoBack() { Do("back"); }
    void GoOnByKey() {  // which spends nothing
        const auto& user = *DSystem::instance()->userData;
        // The tuple holds copies, so what was read before the key stays as it was.
        const auto purse = [&] { return std::tuple(user.gameMoney, user.payMoney, user.EST_gameMoney); };
        const auto before = purse();
        Do(chance.Range(0, 2) ? "key Return" : "key Space");
        const auto [cash, gold, eventCash] = purse();
        // More than before is allowed, as something may be paid out meanwhile. A failure here does
        // not throw; the loop in PressOn sees it and stops.
        EXPECT_TRUE(cash >= std::get<0>(before) && gold >= std::get<1>(before) &&
                    eventCash >= std::get<2>(before));
    }
    void Drag() {
        const Place from = chance.Range(0, 2) ? AControl() : Anywhere();
        const std::string way = Point(from) + " " + Point(Anywhere());
        Do(engine::Format("drag {0} {1:F2}  # {2}", way, chance.Range(0.05f, 0.5f), from.name));
    }
    void Write() {
        // A number too large for 64 bits, a minus, a tag, a letter beyond ASCII, and signs that
        // separate values, such as the | in "1|80|" above.
        static constexpr std::array kTexts{"HELLO", "0", "-1", "Zoë <b>", "99999999999999999999", "a|b;c:d"};
        if (engine::TextField::IsTyping())
            Do(std::string("type ") + OneOf(kTexts));
        else
            TapAControl();
    }

    // ---- With hasty ones, which wait for nothing
    void Frames(int most) {
        for (int frames = chance.Range(1, most + 1); frames > 0; --frames) game.Frame();
    }
    // The finger stays down until the caller releases it. Unlike Do, this goes straight to Input,
    // and the caller alone decides how many frames pass.
    void Press(int finger, const Place& place) {
        Note(engine::Format("finger {0} down at ", finger) + Tell(place));
        Input::Press(finger, place.at);
    }
    void TapTwice() {
        // Chosen once for both taps: the second hits whatever has come to lie there after the
        // first.
        const Place place = AControl();
        for (int tap = 0; tap < 2; ++tap) {
            Press(0, place);
            Frames(4);
            Input::Release(0);
            Frames(12);
        }
    }
    void TapWithTwoFingers() {
        // Both are chosen before a finger is down, so the second press lands even if the first has
        // changed the screen. They can be the same control.
        const Place first = AControl(), second = AControl();
        Press(0, first);
        if (chance.Range(0, 2)) Frames(6);
        Press(1, second);
        Frames(6);
        // Either finger may go first; 1 - sooner is the other one, so none stays down.
        const int sooner = chance.Range(0, 2);
        Input::Release(sooner);
        if (chance.Range(0, 2)) Frames(6);
        Input::Release(1 - sooner);
        Frames(2);
    }
    void TapAndGoBack() {
        Press(0, AControl());
        Frames(3);
        Input::Release(0);
        // Otherwise the back key comes with no frame after the release, while the tap may not have
        // been dealt with.
        if (chance.Range(0, 2)) Frames(10);
        Note("back");
        Input::PressKey("Escape");
        Input::ReleaseKey("Escape");
        Frames(2);
    }

    // ---- The world around him
    // Ads and purchases end otherwise, and later: he may be elsewhere by then.
    void ChangeTheOutside() {
        // The answer can take up to three seconds and a step of Act runs at most 0.6, so several
        // whims may come before it.
        Do(engine::Format("set Ads.outcome {0}\nset Ads.seconds {1:F1}", chance.Range(0, 4),
                          chance.Range(0.0f, 3.0f)));
        Do(engine::Format("set Store.outcome {0}\nset Store.delay {1:F1}", chance.Range(0, 7),
                          chance.Range(0.0f, 3.0f)));
    }
    void StayAway() {
        static constexpr std::array kDays{"0.01", "0.3", "1", "2", "7"};
        Do(std::string("call TimeService.PassDays ") + OneOf(kDays));
    }
    void SeeMidnight() {
        Note("midnight comes");
        const engine::DateTime now = engine::WallClock::Now();
        // Stops two seconds short of midnight: at 18:00 it skips 5 h 59 min 58 s. The three
        // seconds below then carry the running game over it.
        const engine::TimeSpan left =
            now.Date() + engine::TimeSpan::FromDays(1) - now - engine::TimeSpan::FromSeconds(2);
        engine::WallClock::Advance(left);
        // This clock is kept apart from the wall clock, so it is moved by the same ticks. It may
        // not exist yet.
        if (auto& clock = RealTimeController::Instance)
            clock->SetRealTimeTicks(clock->RealTimeTicks() + left.ticks);
        game.Run(3);
    }
    void ResizeWindow() {
        // From 4:3 up to 64:27. Places are worked out from the size at the moment of each press,
        // so later ones fit the new window.
        static constexpr std::array<Vec2, 5> kSizes{
            {{1280, 720}, {1600, 720}, {1024, 768}, {640, 360}, {2560, 1080}}};
        const Vec2 size = OneOf(kSizes);
        Note(engine::Format("the window becomes {0} by {1}", size.x, size.y));
        engine::Screen::SetSize(size);
    }
    void StartAgain() {
        Note("closes the game, and starts it again");
        // Taken before the restart, which begins from exactly this. A proper end loses nothing,
        // unlike BeKilled.
        const auto left = game.StoreIfClosed();
        ledger.ExpectNoLoss("the end of the game");  // which books what he has fought
        game.RestartFrom(left);
        game.GoToMap();
        ledger.ExpectSame("a restart");
    }
    void BeKilled() {
        const auto stores = game.Flushes();
        // At most four flushes back, and never beyond the oldest: with three of them, 2 is the
        // most, which is index 0. There has to be at least one.
        const int back = std::min<int>(chance.Range(0, 5), static_cast<int>(stores.size()) - 1);
        Note(engine::Format("the game is killed, {0} flushes ago, and starts again", back));
        game.RestartFrom(stores[stores.size() - 1 - static_cast<std::size_t>(back)]);
        game.RunUntil([] { return bool(DSystem::instance()); }, "his save");
        // What came after that flush is rightly lost, so the books start afresh from the save as
        // loaded. From there to the map nothing may change.
        ledger.Begin();
        game.GoToMap();
        ledger.ExpectSame("a kill");
    }

    // Declared before game, whose arguments are read from it.
    const Beginning start;
    RealGame game;
    Ledger ledger;
    engine::RandomSource chance;
    // By path, and outside of the game, so that a restart does not make known controls new again.
    std::map<std::string, int> pressed;
};

// A function of its own that returns nothing, as the ASSERT macros need: they leave it by a plain
// return.
void PressOn(std::uint64_t seed) {
    constexpr int kActions = 300;
    Presser player(seed);
    for (int action = 0; action < kActions && !testing::Test::HasFailure(); ++action) {
        player.Act();
        const auto& user = *DSystem::instance()->userData;
        ASSERT_GE(std::min({user.gameMoney, user.EST_gameMoney, user.payMoney}), 0);
        // Only after each 25th action, 12 times in 300, is he sent home; the check before || keeps
        // FindsHome from being called at the others.
        ASSERT_TRUE(action % 25 != 24 || player.FindsHome())
            << "there is no way on: " << player.Whereabouts();
    }
}

}  // namespace

class Presses : public testing::TestWithParam<int> {};

TEST_P(Presses, MeetNoErrorNoDebtAndNoDeadEnd) {
    TroubleSeeds seeds("Presses", GetParam(), 1);
    while (const auto seed = seeds.Next()) {
        try {
            PressOn(*seed);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
        }
        // HasFailure stays true for the rest of this test, so PressOn would stop before its first
        // action with any further seed.
        if (HasFailure()) break;
    }
}
INSTANTIATE_TEST_SUITE_P(All, Presses, testing::Range(0, TroubleSeeds::kLanes));

}  // namespace Orvale::test
