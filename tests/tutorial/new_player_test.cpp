// The way of a new player, from an empty data folder into the third battle.
#include <numeric>

#include "battle/gameplay.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/input/mouse_aim.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/services/analytics.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/loading_manager.h"
#include "player/player_controller.h"
#include "tests/support/battles.h"
#include "tutorial/cheat_tutorial.h"
#include "tutorial/tutorial_mission1.h"
#include "tutorial/tutorial_mission2.h"
#include "ui/guide/qz2_tutorial_view_new.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/result/control_result.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::Input, engine::Vec2;
using Tutorial = QZ2TutorialController;

DSystem& Me() { return *DSystem::instance(); }
// The highest number among the battles won, and 0 for a new player.
int Won() { return Me().userData->BattleCompletedVal().Max(); }
// Choosing a mission is not enough: the battle must have started and not yet ended, so neither the
// load before it nor the result after it counts.
bool IsInBattle(int mission) {
    return Me().curBattleIDSelect == mission && Me().isGameStarted && !Me().isGameEnded;
}
// The controller's current node is read only while a spotlight is showing, as the left side is
// tested first.
bool IsPointedAt(TutorialNodeType type) {
    return *QZ2TutorialViewNew::nodeShowing && Tutorial::instance()->currentNode->nodeType == type;
}

// Keeps the steps of the main tutorial, which the latest events alone would not hold.
struct StepsHeard : engine::Analytics {
    // Keeps a reference, so the vector has to outlive the analytics object that writes to it.
    explicit StepsHeard(std::vector<int>& steps) : steps(steps) {}
    void Log(engine::AnalyticsEvent event) override {
        // Other events are dropped. The step comes as text, and stoi throws if it is missing or
        // not a number, which shows up as a failed test.
        if (event.name == "af_finish_main_tutorial")
            steps.push_back(std::stoi(event.parameters["af_main_tutorial_step"]));
    }
    std::vector<int>& steps;
};

// Taps where the game points, and lets the bot fight.
class Newcomer {
public:
    explicit Newcomer(const std::string& profile = "new", std::string_view entries = "{}")
        : game(profile, entries) {
        // The way through the first battles is long, so lesser messages are kept out of the log.
        engine::log::SetLeast(engine::log::Level::Warning);
    }

    // Plays on until the condition holds, acting for the player on the way. inBetween runs at each
    // check, before anything else, which is where the clumsy player fumbles. If the goal is not
    // reached within the limit of 600, RunUntil fails.
    void GoOnUntil(const std::function<bool()>& isReached, const std::function<void()>& inBetween = {}) {
        const auto act = [&] {
            if (inBetween) inBetween();
            // The goal is asked about before acting, so that no tap falls after it is reached, and
            // again afterwards, since the action itself may reach it. Acting every tenth frame
            // gives the game time to answer a tap.
            if (!isReached() && engine::Time::Frame() % 10 == 0) DoWhatIsAsked();
            return isReached();
        };
        game.RunUntil(act, "the way on", 600);
        // From here on the test decides what happens in the battle, so the bot must not go on
        // shooting.
        CheatManager::instance()->SetBotFights(false);
    }

    // Press, move and release each get a frame of their own, so the game sees three events and not
    // one. With equal points it is a tap.
    void Drag(Vec2 from, Vec2 to) {
        Input::Press(0, from);
        game.Frame();
        Input::Move(0, to);
        game.Frame();
        Input::Release(0);
        game.Frame();
    }

    // Call it in a battle that is not paused. It checks that a lesson has given back all that it
    // holds: time, turning, camera, spotlight and the fire button. The last one is tried by
    // holding it, and is released again.
    void ExpectFreeBattle() {
        game.Run(1);
        EXPECT_EQ(engine::Time::Scale(), 1);
        EXPECT_FALSE(Me().player->LockRotation || Me().player->LockMoveCam);
        EXPECT_FALSE(*QZ2TutorialViewNew::nodeShowing);
        game.Play("hold BtnFire\nwait 5 frames");
        EXPECT_TRUE(MainUIEvent::Current()->IsButtonFirePress);
        game.Play("release");
    }

    RealGame game;

private:
    void Tap(const engine::Box& box) { Drag(box.AreaOnScreen().Centre(), box.AreaOnScreen().Centre()); }

    // Does one thing per call, in this order: touch the loading screen, tap the spotlight, close
    // the result. A spotlight goes before the result, because while one shows the game asks for
    // that tap.
    void DoWhatIsAsked() {
        // In the first lesson the player has to do the steps himself, so the bot stays off until
        // the total step is 6. Outside that lesson it fights.
        CheatManager::instance()->SetBotFights(!TutorialMission1::IsRunning() ||
                                               *Tutorial::TutorialTotalStep >= 6);
        if (LoadingManager::instance()->IsWaitingForTouch()) return game.Play("tap 0.5 0.3");
        // The return inside the loop means that the first spotlight found is tapped and the rest
        // are left for a later call.
        for (const auto& spotlight : engine::FindAll<QZ2TutorialNodeOB>()) return Tap(*spotlight->Colliders);
        // The exit must be visible as well, since the result screen is active before it can be
        // left.
        if (const auto& result = ControlResult::Instance;
            result && result->IsActive() && result->groupExit->IsActive())
            result->OnCloseClick();
    }
};

TEST(NewPlayer, IsLedToTheMapAfterTheThirdMission) {
    const std::pair<Vec2, const char*> devices[] = {
        {{1280, 720}, "{}"}, {{2340, 1080}, "{}"}, {{1024, 768}, R"({"langUse2": 2})"}};
    for (const auto& [size, entries] : devices) {
        // The vector of steps is declared before the game, so it is destroyed after it and the
        // analytics object can write to it until the end.
        std::vector<int> steps, all(19);
        RealGame game("new", entries);
        engine::Screen::SetSize(size);
        // Put in place before the tour starts, so that no step goes unheard.
        engine::Analytics::Replace(std::make_unique<StepsHeard>(steps));
        game.PlayTour("tutorial");

        std::iota(all.begin(), all.end(), 1);
        // All of the steps 1 to 19 have to come, in order and without repeats. A missing step and
        // a doubled one both fail here.
        EXPECT_EQ(steps, all);
        EXPECT_EQ(Me().userData->GunLevel(), 10);
        EXPECT_TRUE(Me().HaveEquipGun(25) && Me().HaveEquipGun(10));
    }
}

TEST(NewPlayer, AfterAKillIsNewOrThroughAndNothingInBetween) {
    Newcomer player;
    player.GoOnUntil([] { return IsInBattle(3); });
    // A copy, taken before the loop, so that what the restarts below write does not join the
    // stores being checked.
    const auto stores = player.game.Flushes();
    int through = 0;
    for (const auto& store : stores) {
        player.game.RestartFrom(store);
        // A store knows either no victory or both. One that held just the first battle would fail
        // at Won() being 2, and it is what a player killed in the middle of a write must not be
        // left with.
        if (Won() == 0) {
            player.game.WaitForBattle();
            EXPECT_TRUE(IsInBattle(1));
            EXPECT_EQ(Me().gameMoney(), 45000);
        } else {
            player.game.GoToMap();
            EXPECT_EQ(Won(), 2);
            ++through;
        }
        // Gun level and second gun have to go with the victories, level 10 with the gun or level 1
        // without it, and no mixture.
        EXPECT_EQ(Me().userData->GunLevel(), Won() ? 10 : 1);
        EXPECT_EQ(Me().CheckHaveGun(10), Won() > 0);
    }
    // Without this the test would pass even if every store were that of a new player.
    EXPECT_GT(through, 0);
}

TEST(NewPlayer, WhoClosesTheWindowOnTheWayBeginsAgain) {
    // The stages stand in the order in which the game reaches them, since one player walks through
    // them all.
    const std::function<bool()> stages[] = {[] { return TutorialMission1::IsRunning(); },
                                            [] { return Tutorial::IsRunning(); },
                                            [] { return IsPointedAt(TutorialNodeType::TabGun2); },
                                            [] { return IsPointedAt(TutorialNodeType::EquipGun); },
                                            [] { return TutorialMission2::IsRunning(); },
                                            [] { return Won() == 2; }};
    Newcomer player;
    std::vector<RealGame::Store> left;
    for (const auto& isReached : stages) {
        player.GoOnUntil(isReached);
        // Takes what would be saved if the window were closed now, while the game itself goes on
        // to the next stage.
        left.push_back(player.game.StoreIfClosed());
    }
    // Each of them has to begin at the first battle with the first cash, gun level 1 and no second
    // gun. This holds even for the last one, taken when both battles were already won.
    for (const auto& store : left) {
        player.game.RestartFrom(store);
        player.game.WaitForBattle();
        ASSERT_TRUE(IsInBattle(1));
        EXPECT_EQ(Me().gameMoney(), 45000);
        EXPECT_EQ(Me().userData->GunLevel(), 1);
        EXPECT_FALSE(Me().CheckHaveGun(10));
    }
    // After the last restart the whole way is walked again, which shows that beginning anew does
    // not lead to a dead end.
    player.GoOnUntil([] { return IsInBattle(3); });
    EXPECT_EQ(Me().userData->GunLevel(), 10);
}

TEST(NewPlayer, WhoLosesTheSecondBattleGoesOnFromTheMap) {
    Newcomer player;
    // Step 2 lies inside the second lesson, so the battle is lost while the lesson still runs.
    player.GoOnUntil([] { return TutorialMission2::CurStep() == 2; });
    Gameplay::instance()->Lose();
    player.GoOnUntil([] { return Me().gameCurState == GameState::GAME_STATE_MAP; });
    player.game.Run(2);
    // He starts the battle again from the map himself, and the lesson must let him through to the
    // third battle this time.
    player.game.StartBattle(2);
    player.GoOnUntil([] { return IsInBattle(3); });
    player.ExpectFreeBattle();
}

class ClumsyPlayer : public testing::TestWithParam<int> {};

TEST_P(ClumsyPlayer, ReachesTheThirdBattle) {
    Newcomer player;
    // Switched off, so that a random touch cannot hit it and cut the tutorial short.
    engine::FindFirst<CheatTutorial>()->Object().SetActive(false);
    // The parameter is the seed, so a failing run can be repeated with the same fumbles.
    engine::RandomSource chance(GetParam());
    const auto anywhere = [&] {
        const float x = chance.Range(0.0f, engine::Screen::Size().x);
        return Vec2{x, chance.Range(0.0f, engine::Screen::Size().y)};
    };
    const auto fumble = [&] {
        // Between the first lesson and the win the pause screen would let him leave, which has a test of its
        // own.
        const bool mayLeave = IsInBattle(1) && !TutorialMission1::IsRunning();
        // Kind 0 presses back, 1 taps somewhere, 2 drags between two points. Higher numbers do
        // nothing, so that most checks leave the player in peace.
        const int kind = chance.Range(0, 12);
        const Vec2 at = anywhere();
        // A pause opened by an earlier fumble would hold the battle up, as he no longer fumbles in
        // this stretch and so would not close it by chance.
        if (mayLeave && engine::FindObject("Resume")) player.game.Play("tap Resume");
        if (mayLeave || kind > 2) return;
        kind == 0 ? player.game.Play("back") : player.Drag(at, kind == 1 ? at : anywhere());
    };
    player.GoOnUntil([] { return IsInBattle(3); }, fumble);
    player.game.Run(1);
    // The last fumble may have paused the third battle, and ExpectFreeBattle needs the time
    // running.
    if (Me().isGamePaused) player.game.Play("tap Resume");
    player.ExpectFreeBattle();
    EXPECT_EQ(Me().userData->GunLevel(), 10);
    EXPECT_TRUE(Me().CheckHaveGun(10));
}
// The end of Range is exclusive, so the seeds are 1 to 20, or 1 and 2 in a build with sanitizers.
INSTANTIATE_TEST_SUITE_P(Seeds, ClumsyPlayer, testing::Range(1, kIsSanitized ? 3 : 21));

TEST(NewPlayer, WhoLeavesTheFirstBattleAndSpendsHisCashIsSavedAllTheSame) {
    Newcomer player;
    player.GoOnUntil([] { return *Tutorial::TutorialTotalStep == 7 && !TutorialMission1::IsRunning(); });
    GiveUp(player.game);
    player.game.Play("tap ShopIcon\nwait for Upgrade");
    // Nine taps take the gun from level 1 to level 10, the level that the tutorial would bring it
    // to.
    for (int level = 2; level <= 10; ++level) player.game.Play("tap Upgrade\nwait 0.3 seconds");
    player.game.Play("back\nwait 1 seconds");
    // Neither cash nor an upgrade is left for the tutorial, which must get to its end all the
    // same.
    Me().SetGameMoney(0);
    player.game.StartBattle(1);
    // Two waits, because the tutorial is not yet running when the battle starts, and a single wait
    // for its end would be over at once.
    player.GoOnUntil([] { return Tutorial::IsRunning(); });
    player.GoOnUntil([] { return !Tutorial::IsRunning(); });
    EXPECT_FALSE(*QZ2TutorialViewNew::nodeShowing);

    player.game.Play("wait 1 seconds\nback");
    player.game.StartBattle(2);
    player.ExpectFreeBattle();
    player.GoOnUntil([] { return Me().gameCurState == GameState::GAME_STATE_MAP; });
    // Starts from the last store written, so the two victories must have reached the store and not
    // just the memory.
    player.game.RestartFrom(player.game.Flushes().back());
    EXPECT_EQ(Won(), 2);
}

TEST(NewPlayer, TheMainTutorialEndsWhenItsControlGoesAway) {
    Newcomer player;
    player.GoOnUntil([] { return IsPointedAt(TutorialNodeType::Upgrade); });
    // The control that the spotlight points at can no longer be tapped, so a tutorial that kept
    // waiting for it would lock the screen.
    Tutorial::instance()->currentNode->Object().SetActive(false);
    player.game.Run(0.1f);
    EXPECT_FALSE(Tutorial::IsRunning() || *QZ2TutorialViewNew::nodeShowing);
}

TEST(NewPlayer, ASkipDuringAHintGivesTheBattleBack) {
    Newcomer player;
    player.GoOnUntil([] { return TutorialMission2::IsRunning(); });
    // The hint has stopped the time, which is what the skip has to undo.
    EXPECT_EQ(engine::Time::Scale(), 0);
    player.game.Play("tap SkipTutorial");
    EXPECT_FALSE(Tutorial::IsRunning() || TutorialMission2::IsRunning());
    player.ExpectFreeBattle();
}

TEST(FirstLesson, WaitsForTheLowerLeftQuarterAndTakesTheFireKey) {
    RealGame game("new");
    game.WaitForBattle();
    // Both taps miss the lower left quarter, the first by lying too far right and the second by
    // lying too high, since y grows upwards. The time must still stand after them.
    game.Play("wait 6 seconds\ntap 0.7 0.2\ntap 0.2 0.7\nwait 1 seconds");
    EXPECT_EQ(engine::Time::Scale(), 0);
    game.Play("tap 0.2 0.3\nwait for tutorFire\nwait 1 seconds");
    EXPECT_EQ(engine::Time::Scale(), 0);
    // The key stands in for the fire button and ends the lesson, which starts the time again.
    game.Play("key N\nwait 1 seconds");
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_FALSE(TutorialMission1::IsRunning());
}

TEST(FirstLesson, WaitsUntilTheMouseMoves) {
    RealGame game("new");
    game.WaitForBattle();
    game.Play("tap 0.2 0.3");  // as the load's click may lie
    // Switched on after the tap, so the lesson has an earlier touch behind it that must not pass
    // for a move of the mouse.
    engine::MouseAim::SetOn(true);
    game.Play("wait 6 seconds");
    EXPECT_EQ(engine::Time::Scale(), 0);
    engine::MouseAim::Move({5, 0});
    game.Play("wait for tutorFire");
}

TEST(FirstLesson, LightsTheCrosshairAndTheFirstEnemyForAMouse) {
    // Wide and narrow screens, because the lit region and the tip are laid out anew for each
    // shape.
    for (const Vec2 size : {Vec2{1280, 720}, {1280, 800}, {1680, 720}, {1024, 768}}) {
        RealGame game("new");
        engine::Screen::SetSize(size);
        game.WaitForBattle();
        engine::MouseAim::SetOn(true);
        game.RunUntil([] { return TutorialMission1::IsRunning(); }, "the lesson");
        for (int frame = 0; frame < 30; ++frame) {  // he looks around before it tells him to
            // Thirty moves of 8 add up to 240 sideways, so the enemy is no longer where the lesson
            // would find him if the player had kept still.
            engine::MouseAim::Move({8, 1});
            game.Frame();
        }
        game.Play("wait for tutorAim\nwait 1 seconds");
        const auto areaOf = [](const char* name) {
            return engine::FindObject(name)->Get<engine::Box>()->AreaOnScreen();
        };
        const engine::Rect lit = areaOf("aimRegion");
        const auto& enemy = Me().zombilePool->ZombiesActive().front();
        // The middle of the screen is where the crosshair lies, and the region has to reach from
        // there to the enemy's head.
        EXPECT_TRUE(lit.Contains(size / 2)) << size.x;
        EXPECT_TRUE(lit.Contains(Me().player->mainCamera->ToScreen(enemy->HeadPosition()).XY())) << size.x;
        // A region that lit the whole screen would pass the two checks above, so its width is
        // bounded.
        EXPECT_LT(lit.width, size.x / 2);
        EXPECT_FALSE(engine::FindObject("swipe"));
        EXPECT_TRUE(areaOf("BGTip").Common(areaOf("missionProgress")).IsEmpty()) << size.x;
    }
}

TEST(FirstLesson, SaysWhatItWaitsForWhenHeLooksAway) {
    RealGame game("new");
    game.WaitForBattle();
    // The two drags turn him away from the enemy. The message is still missing 3 seconds later and
    // there after 2 more, so it does not come up at once for a short look aside.
    game.Play("wait 4 seconds\ndrag 0.1 0.3 0.4 0.3 0.3\ndrag 0.1 0.3 0.4 0.3 0.3\nwait 3 seconds");
    const auto findZombie = [] { return engine::FindObject("findZombie"); };
    EXPECT_FALSE(findZombie());
    game.Play("wait 2 seconds");
    EXPECT_TRUE(findZombie());
    const auto& enemy = Me().zombilePool->ZombiesActive().front();
    // Turns him straight to the head of the first enemy, which is what the lesson was waiting for.
    Me().player->SetPlayerRotation(engine::Rotation::Look(enemy->HeadPosition() - Me().player->Position()));
    game.Play("wait for tutorFire");
    EXPECT_FALSE(findZombie());
}

TEST(SecondLesson, HoldsTheFireUntilTheGunIsChangedByItsKey) {
    // The profile is further on, so its victories are cut back to the first battle. That makes the
    // second one, with its lesson, the next.
    RealGame game("mission3", R"({"BattleCompleted": "1|1|", "highestMissionWonId": 1})");
    game.StartBattle(2);
    game.Play("wait 1 seconds\nhold BtnFire\nwait 5 frames");
    EXPECT_FALSE(MainUIEvent::Current()->IsButtonFirePress);
    // The button is released first, so that the second hold is a new press after the gun has been
    // changed.
    game.Play("release\nwait for tutorChangeGun\nkey M\nwait 1 seconds\nhold BtnFire\nwait 5 frames");
    EXPECT_TRUE(MainUIEvent::Current()->IsButtonFirePress);
}

TEST(SecondLesson, ShowsTheSightsWhenNobodyIsAtArmsLength) {
    RealGame game("mission3", R"({"BattleCompleted": "1|1|", "highestMissionWonId": 1})");
    game.StartBattle(2);
    game.Play("wait for tutorChangeGun\nkey M\nwait 16 seconds");
    const auto isNear = [] { return Me().zombilePool->IsZombieNearThisPos(Me().player->Position(), 8); };
    // If nobody were near, the missing hint would prove nothing, so the test stops here in that
    // case.
    ASSERT_TRUE(isNear());
    EXPECT_FALSE(engine::FindObject("tutorAimDownSights"));
    // Moves all of them far beyond the distance of 8. The hint follows within a second, so it was
    // the enemies nearby that had held it back.
    for (const auto& enemy : Me().zombilePool->ZombiesActive()) enemy->SetPosition({0, 0, 60});
    game.Play("wait 1 seconds");
    EXPECT_TRUE(engine::FindObject("tutorAimDownSights"));
}

TEST(OlderPlayer, WithTheFirstStepStaysOnTheMapAndIsSaved) {
    // A tutorial step of 1 looks like that of a new player, but the profile has victories, and
    // those must decide.
    RealGame game("mission11", R"({"_tutorialStep": 1})");
    game.GoToMap();
    game.Run(2);
    EXPECT_EQ(Me().gameCurState, GameState::GAME_STATE_MAP);
    // The progress of a new player is held back until he is through. An older player must not be
    // taken for one, so his cash has to survive the restart.
    Me().SetGameMoney(77);
    game.Restart();
    EXPECT_EQ(Me().gameMoney(), 77);
}

}  // namespace
