/*
 * Checks the developer aids: frame rate recordings kept per mission in the settings and exported
 * to a file, and log calls that stay silent until cheats are on. Frames are stepped by hand with
 * fixed lengths, so the recorded numbers are repeatable.
 */
#include "core/build_info.h"
#include "core/fps_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "unused/core/logging.h"

using engine::FrameLoop, engine::SettingsStore, engine::test::Game;
using Orvale::CDebug, Orvale::FPSManager, Orvale::Logging;

namespace {

// Collects log lines from construction to destruction. The text is declared before the token, so
// it already exists when the listener that appends to it is registered.
class LogLines {
public:
    ~LogLines() { engine::log::RemoveListener(token); }
    std::string text;

private:
    const int token = engine::log::AddListener(
        [this](engine::log::Level, std::string_view line) { text += std::string(line) + "\n"; });
};

std::string RecordBattle(int mission, std::initializer_list<float> frames) {
    FPSManager* recorder = FPSManager::Instance();
    // Recording starts only after a delay, so frames are stepped until the recorder reports it.
    // Frames stepped before that would not count towards the mission.
    recorder->StartCalculateFPS(1);
    while (!recorder->IsRecordFPS()) FrameLoop::Step(0.25f);
    for (const float seconds : frames) FrameLoop::Step(seconds);
    recorder->SaveFPS(mission);
    return SettingsStore::GetText(FPSManager::KEY);
}

}  // namespace

TEST(FPSManager, KeepsTheLastBattleOfEachMission) {
    Game game;
    FPSManager* recorder = FPSManager::Instance();
    recorder->SaveFPS(1);
    EXPECT_FALSE(SettingsStore::Has(FPSManager::KEY));  // not active

    // Unreadable text left in the settings must not stop a new recording from being saved.
    SettingsStore::SetText(FPSManager::KEY, "{ torn");
    recorder->SetActive(true);
    RecordBattle(1, {0.25f, 0.25f});
    RecordBattle(2, {0.25f});
    // The second recording of mission 1 replaces its first one. Its four short frames yield two
    // entries, while mission 2's single frame yields one. The comparison stops before the memory
    // values, which are not fixed.
    const std::string report = RecordBattle(1, {0.1f, 0.11f, 0.1f, 0.1f});
    EXPECT_NE(report.find(R"({"Mission":1,"Result":"10,2;10,2;","ResultMem":)"), std::string::npos) << report;
    EXPECT_NE(report.find(R"({"Mission":2,"Result":"5,1;","ResultMem":)"), std::string::npos) << report;

    recorder->StartCalculateFPS(1);
    // Saving during the delay adds nothing, so the exported file still equals the earlier report.
    recorder->SaveFPS(3);  // before the recording began
    recorder->ExportFPSLog();
    EXPECT_EQ(engine::UserFiles::Read("FPS Report_1.47.1.txt"), report);
}

TEST(DeveloperLogs, AreSilentUntilSwitchedOn) {
    Game game;
    LogLines lines;
    const auto system = game.Add<Orvale::DSystem>();
    CDebug::Warning("unheard");
    CDebug::LogR("unheard");
    Logging::Log("unheard");
    EXPECT_EQ(lines.text, "");

    // The DSystem existed before too, so it is this flag and not the object that opens the logs.
    system->isUseCheat = true;
    CDebug::Warning("a warning");
    Logging::LoadLoggers(Logging::BossLogger);
    Logging::Log("current Idle");
    EXPECT_EQ(lines.text, "a warning\nBossLogger:current Idle\n");
}

TEST(BuildInfo, KnowsItsFlavour) { EXPECT_EQ(Orvale::BuildInfo::BuildFlavor, "dev"); }
