/*
 * Plays scripted taps, keys and typed commands against a running game to test the cheat console,
 * the cheat buttons and the overlays around them. Tests that want cheats on the world map start
 * from ConsoleGame. Those that need cheats off at first, or a lesson running, start from a plain
 * RealGame and change the state themselves. Results are read back through singletons, the settings
 * store and the text of widgets, so a step must have run in the game before it is checked.
 */
#include <cstdlib>
#include <limits>

#include "core/stuck_report.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/panel_cheat_buttons.h"
#include "debug/overlays/box_logs.h"
#include "debug/overlays/hud_fps.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/scene/scene.h"
#include "engine/services/device_services.h"
#include "game/time_scale_manager.h"
#include "meta/boxes/box_gacha_manager.h"
#include "tests/console/console_game.h"
#include "tutorial/tutorial_mission1.h"

namespace Orvale {
namespace {

using engine::SettingsStore, test::ConsoleGame;

TEST(Console, IsOnlyThereWithCheats) {
    test::RealGame game("cheater");
    game.GoToMap();
    game.Play("key F1");
    game.Play("wait until CheatsOnly.PanelsMade 0");
    EXPECT_FALSE(FastPlay::instance());
    EXPECT_FALSE(CheatManager::Instance()->IsImmortal());

    setenv("ORVALE_CHEATS", "1", 1);
    game.Restart();
    game.GoToMap();
    // Unset once the restarted game has reached the map, so that later tests in the same process
    // don't inherit the cheats.
    unsetenv("ORVALE_CHEATS");
    game.Play("wait until CheatsOnly.PanelsMade > 0");
    EXPECT_TRUE(FastPlay::instance());
    EXPECT_TRUE(CheatManager::Instance()->IsImmortal());
}

TEST(Console, KeepsTheLineOfACommandThatFailed) {
    ConsoleGame game;
    game.ExpectError("argument 1 is missing");
    game.Play("key F1\ntype -addgold\nkey Return");
    EXPECT_TRUE(FastPlay::instance()->IsShown());
    // The 5 lands behind the kept line and Backspace removes it again, so the field equals
    // "-addgold" only if the failed command was still there to edit. By then the answer has been
    // emptied too.
    game.Play("type 5\nkey Backspace");
    EXPECT_EQ(engine::FindFirst<engine::TextField>()->Text(), "-addgold");
    EXPECT_EQ(FastPlay::instance()->commandRespStatus->Text(), "");
}

TEST(Console, ShowsAndSavesTheLogWhenTheBotMeetsAnError) {
    ConsoleGame game;
    game.Play("tap OnClickAuto");
    engine::log::SetFilter(nullptr);  // what the fixture expects, it keeps from all listeners
    engine::log::Error("a broken thing");
    game.Run(0.1f);
    EXPECT_TRUE(FastPlay::instance()->logWindow->isShowLogBoard());
    EXPECT_NE(engine::UserFiles::Read(BoxLogs::kFile).value().find("--> a broken thing"), std::string::npos);
}

TEST(Console, ExportsTheStuckReport) {
    ConsoleGame game;
    // The report is planted as JSON before the console is told to look for it. Mission 7 with
    // zombies 3 and 5 becomes one line, each index in brackets before its name.
    SettingsStore::SetText(
        StuckReport::KEY,
        R"({"Battles":[{"MissionID":7,"Zombies":[{"Index":3,"Name":"A"},{"Index":5,"Name":"B"}]}]})");
    FastPlay::instance()->CheckStuckReportCommand();
    game.Play("key F1\ntap ExportReportStuck");
    EXPECT_EQ(engine::FindObject("StuckReportTxt")->Get<engine::Label>()->Text(), "7:  (3) A,  (5) B\n");
    EXPECT_NE(engine::Sharing::Current().mailed.body.find("Stuck Report 2025-03-05"), std::string::npos);
    game.Play("tap CloseStuckReport\ntap ClearStuckReport");
    EXPECT_FALSE(engine::FindObject("StuckReportContainerGO"));
}

TEST(Console, OpensSeveralBoxesOneAfterTheOther) {
    ConsoleGame game;
    game.Enter("-resetboxopencount");
    game.Enter("-getbox 5 2");
    game.Run(3);
    EXPECT_EQ(BoxGachaManager::GetBoxOpenCount(BoxGachaManager::Instance()->openedBox.value().boxType), 1);
}

TEST(Console, CompletesTheTutorialFromItsFirstLesson) {
    // ConsoleGame would go to the map, but the lesson runs in a battle, so cheats are switched on
    // only once it has begun.
    test::RealGame game("new");
    game.WaitForBattle();
    game.RunUntil(TutorialMission1::IsRunning, "the lesson");
    DSystem::instance()->SetUseCheat(true);
    game.Run(0.1f);
    // With time stopped, the command has to set the clock going again as well as win.
    TimeScaleManager::SetTimeScale(0);
    game.Play("key F1\ntype -complete_tutorial\nkey Return");
    EXPECT_GT(engine::Time::Scale(), 0);
    EXPECT_FALSE(TutorialMission1::IsRunning());
    EXPECT_TRUE(DSystem::instance()->IsWin());
    game.Run(5);
}

TEST(CheatButtons, SwitchAndEndTheBattleOnce) {
    ConsoleGame game;
    game.StartBattle(11);
    game.Run(1);
    // Each tap moves on to the next value, so the order of this list matters.
    for (const int damage : {std::numeric_limits<int>::max(), 0, 1}) {
        game.Play("tap txtDamage");
        EXPECT_EQ(FastPlay::CheatDamage(), damage);
    }
    game.Play(
        "tap txtCheatSkill\ntap OnButtonCheatSelectGun\ntap BtnMinusOnClick\ntap DownBtnOnClick\ntap "
        "LeftBtnOnClick");
    EXPECT_TRUE(FastPlay::IsCheatSkill());
    // The default of 1 keeps a missing entry from passing as the stored 0.
    EXPECT_EQ(SettingsStore::GetInt(CheatManager::GUN_HUD, 1), 0);

    PanelCheatButtons& buttons = *engine::FindFirst<PanelCheatButtons>();
    DSystem::instance()->SetUseCheat(false);
    // Called directly, so that the handlers themselves must refuse while cheats are off: no
    // outcome is decided and the GUN_HUD entry stays.
    buttons.BtnCheatWinOnClick();
    buttons.UpBtnOnClick();
    EXPECT_FALSE(DSystem::instance()->IsOutcomeDecided());
    EXPECT_TRUE(SettingsStore::Has(CheatManager::GUN_HUD));

    DSystem::instance()->SetUseCheat(true);
    game.Play("tap BtnCheatLoseOnClick");
    // The loss is already decided, so this later win must not replace it.
    buttons.BtnCheatWinOnClick();
    game.RunUntil([] { return DSystem::instance()->IsGameEnd(); }, "the end");
    game.Run(5);
    EXPECT_FALSE(DSystem::instance()->IsWin());
}

TEST(FrameRate, IsEstimatedByTheSlowerOfTheKnownTimes) {
    using Frames = std::vector<engine::FrameTime>;
    // The first times average 5 ms and the second 20 ms; the slower gives 1000 / 20 = 50. With
    // only the 4 ms known it is 1000 / 4 = 250, and without frames there is no estimate.
    EXPECT_EQ(HUDFPS::EstimateFPS(Frames{{4, 10}, {6, 30}}), 50);
    EXPECT_EQ(HUDFPS::EstimateFPS(Frames{{4, {}}}), 250);
    EXPECT_EQ(HUDFPS::EstimateFPS(Frames{}), std::nullopt);
}

}  // namespace
}  // namespace Orvale
