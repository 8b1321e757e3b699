#include <gmock/gmock.h>

#include <filesystem>

#include "debug/cheats/cheat_manager.h"
#include "debug/cheats/fast_play.h"
#include "debug/harness/firebase_test_lab_controller.h"
#include "debug/harness/test_level_design_ugui.h"
#include "engine/data/files.h"
#include "engine/host/launch_address.h"
#include "engine/test/local_server.h"
#include "game/d_system.h"
#include "tests/support/battles.h"
#include "unused/debug/dummy_target.h"
#include "unused/debug/translators.h"

namespace Orvale::test {
namespace {

using testing::HasSubstr, testing::StartsWith;

struct Harness : testing::Test {
    Harness() {
        game.RunUntil([] { return bool(DSystem::instance()); }, "the first scene");
        DSystem::instance()->SetUseCheat(true);
        game.GoToMap();
        Panel().exportFolder = exports.Path();
        game.Play("tap bntShow");
    }
    static TestLevelDesignUGUI& Panel() { return *TestLevelDesignUGUI::instance(); }
    void RunToItsEnd() {
        game.Play("tap StartAutoPlay");
        game.RunUntil([] { return !TestLevelDesignUGUI::IsRunning(); }, "the run's end", 1500);
        game.GoToMap();
        game.Play("tap bntShow");
    }
    std::string Exported(const std::string& button) {
        game.Play("tap " + button);
        return engine::ReadFile(Panel().lberror->Text()).value_or(Panel().lberror->Text());
    }

    const engine::TemporaryFolder exports;
    RealGame game{"mission11"};
};

TEST_F(Harness, PlaysARangeTwiceAtTheSuggestedPowerAndWritesBothFiles) {
    game.Play("tap FromMission+10\ntap ToMission+10\ntap Loop+1");
    game.Play(kIsSanitized ? "tap ToMission-1" : "tap ToMission+1");
    game.Play("tap popuplistAI/button\nwait 2 frames\ntap rows 6");
    RunToItsEnd();
    EXPECT_TRUE(Panel().matchedProfileByDiff);
    ASSERT_EQ(Panel().logdatas.size(), kIsSanitized ? 2u : 6u);
    for (const TestLevelDesignLogData& battle : Panel().logdatas) {
        EXPECT_TRUE(battle.IsWin()) << battle.Line();
        EXPECT_EQ(battle.killzombie, battle.totalzombie);
        EXPECT_GT(battle.cashearn, 0);
        EXPECT_GT(battle.logzombiebytime.size(), 5u);
    }
    EXPECT_THAT(Exported("ExportTableData"),
                HasSubstr("\n11\t2\tBlaster\t100\tNone\tNone\tNone\tMatch Difficulty\tTrue\t"));
    EXPECT_THAT(Panel().lberror->Text(), HasSubstr("/TestLevelDesign_March_5_2025_12_"));
    EXPECT_THAT(Exported("ExportRawData"), StartsWith("temp\ngun: Blaster  power ratio: 100\nprofile: Match "
                                                      "Difficulty\n\nresult:\nmission: 11 win: 2 lose: 0\n"));
    EXPECT_EQ(FastPlay::missionID(), 0);
}

TEST_F(Harness, LosesAtATenthOfIt) {
    Panel().GetCurrentPreset() = {.FromMission = 13, .ToMission = 13, .PowerRatio = 10};
    RunToItsEnd();
    ASSERT_EQ(Panel().logdatas.size(), 1u);
    EXPECT_EQ(Panel().logdatas[0].status, TestLevelDesignLogData::kLost);
    EXPECT_FALSE(Panel().logdatas[0].logzombiewhendead.empty());
}

TEST_F(Harness, AStoppedRunForcesNothingAndItsExportsSayWhatHappened) {
    Panel().GetCurrentPreset() = {.FromMission = 200, .ToMission = 200};
    Panel().StartAutoPlay();
    EXPECT_THAT(Panel().lberror->Text(), HasSubstr("unscaled"));
    Panel().Stop();
    EXPECT_EQ(FastPlay::missionID(), 0);
    EXPECT_FALSE(CheatManager::Instance()->UsePowerRatio());
    game.Play("tap bntShow");
    EXPECT_THAT(Exported("ExportRawData"), testing::EndsWith("result:\n\ndetail:\n"));
    Panel().exportFolder = Panel().lberror->Text();  // a file
    Panel().lberror->SetText("");
    game.Play("tap ExportTableData");
    EXPECT_THAT(Panel().lberror->Text(),
                testing::AllOf(testing::Not(testing::IsEmpty()),
                               testing::Not(StartsWith(Panel().exportFolder + "/TestLevelDesign_"))));

    const auto older = game.Spawn<TestLevelDesign>("Prefab/UI/Harness/TestLevelDesign");
    older->Show();
    EXPECT_EQ(older->GetCurrentPreset().FromMission, 200);
}

TEST(HarnessWithoutCheats, IsNotThere) {
    RealGame game("mission11");
    game.GoToMap();
    EXPECT_FALSE(TestLevelDesignUGUI::instance());
}

TEST(TestLoop, IsKnownByItsAddress) {
    const std::pair<std::string_view, std::optional<int>> cases[] = {
        {"FIREBASE-GAME-LOOP://x?Scenario=7", 7},
        {"firebase-game-loop://?scenario=1&&scenario=%32#3", 2},
        {"firebase-game-loop://?scenario=one", {}},
        {"firebase-game-loop://?scenario", {}},
        {"https://x?scenario=1", {}},
        {"", {}}};
    for (const auto& [address, scenario] : cases)
        EXPECT_EQ(FirebaseTestLabController::ScenarioOf(address), scenario) << address;
}

TEST(TestLoop, PressesPlayAndLetsTheBotGo) {
    RealGame game("mission11");
    *engine::LaunchAddress::atStart = "firebase-game-loop://?scenario=1";
    game.Add<FirebaseTestLabController>()->Object().Persist();
    game.RunUntil([] { return DSystem::instance() && DSystem::instance()->isGameStarted; }, "a battle");
}

// tests/live.txt makes the same call in a player's build, where it must do nothing.
TEST(TestLoop, CanBeStartedByAScript) {
    RealGame game("mission11");
    game.Play("call CheatManager.StartTestLoop\nwait until CheatManager.IsTestLoop true");
}

TEST(DummyTargets, AreHandedOutPathAfterPath) {
    engine::test::Game game;
    const auto at = [&](float z) {
        const auto point = game.Add<DummyTarget>();
        point->SetPosition({0, 0, z});
        return point;
    };
    DummyTargetManager& paths = *DummyTargetManager::instance();
    paths.listDummyPath2 = {at(9), at(5), at(2)};
    const auto from = at(5), player = at(0);
    EXPECT_EQ(paths.getListTarget(from->Object(), player->Object()), std::vector{paths.listDummyPath2[2]});
    EXPECT_TRUE(paths.getListTarget(from->Object(), player->Object()).empty());
}

TEST(Translators, JoinTheirAnswersInOrderOrFailOnce) {
    engine::test::Game game;
    const engine::test::LocalServer server([](const engine::test::LocalServer::Call& call) {
        const auto has = [&](std::string_view text) { return call.text.find(text) != std::string::npos; };
        if (has("q=a%20%26%20b"))
            return call.Answer("200 OK", has("tl=de") ? R"([[["eins"], ["mehr"]]])" : R"([[["un"]]])");
        call.Answer("200 OK", has("Bearer key") ? R"({"choices": [{"message": {"content": " ja\n"}}]})"
                                                : R"({"choices": []})");
    });
    const auto ask = [&](ITranslator& translator) {
        translator.host = server.url;
        ITranslator::Texts heard;
        translator.LocalizeTextWithParallel(
            "a & b", {"de", "fr"}, {"German", "French"}, [&](const auto& texts) { heard = texts; },
            [&](const std::string& error) { heard.push_back(error); });
        while (engine::WebRequests::IsAnyOpen()) engine::WebRequests::Update(0.05f);
        return heard;
    };
    EXPECT_THAT(ask(GoogleTranslator::Instance()), testing::ElementsAre("eins", "un"));
    ChatGPTTranslator::Instance().apiKey = "";
    EXPECT_THAT(ask(ChatGPTTranslator::Instance()), testing::ElementsAre(R"(Parse error: {"choices": []})"));
    ChatGPTTranslator::Instance().apiKey = "key";
    EXPECT_THAT(ask(ChatGPTTranslator::Instance()), testing::ElementsAre("ja", "ja"));
}

}  // namespace
}  // namespace Orvale::test
