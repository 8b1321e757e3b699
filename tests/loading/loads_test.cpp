#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/loading/config_load_scene.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/core/frame_loop.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/kinds/map_loading.h"
#include "loading/loading_manager.h"
#include "tests/support/battles.h"
#include "tests/support/real_game.h"
#include "ui/d_message_box.h"
#include "unused/loading/fast_login_loading.h"

using namespace Orvale;
using test::RealGame;

namespace {

void AskForBattle(MisssionInfo mission) {
    DSystem& system = *DSystem::instance();
    system.userData->DicMission()[0] = mission;
    system.curBattleIDSelect = mission.battleInfoID;
    system.SwitchState(GameState::GAME_STATE_LOADING_SENCE);
}

void ExpectMapWithANotice(RealGame& game) {
    game.GoToMap();
    EXPECT_TRUE(DMessageBox::instance()->IsMessageBoxShowing());
    EXPECT_EQ(engine::Time::Scale(), 1);
    DMessageBox::instance()->Hide();
}

}  // namespace

TEST(Loads, ABattleAndTheMapAfterItWaitForATouch) {
    RealGame game;
    game.GoToMap();
    const auto expectWait = [&] {
        game.RunUntil([] { return LoadingManager::instance()->IsWaitingForTouch(); }, "the prompt");
        game.Run(40);
        EXPECT_EQ(LoadingManager::instance()->step, Loading::kTouchStep);
        game.Play("tap touchToPlay\nwait 10 frames");
    };
    AskForBattle(MisssionInfo(3));
    expectWait();
    EXPECT_TRUE(DSystem::instance()->isGameStarted);
    DSystem::instance()->SwitchState(GameState::GAME_STATE_LOADING_MAP);
    expectWait();
    EXPECT_EQ(DSystem::instance()->gameCurState, GameState::GAME_STATE_MAP);
}

TEST(Loads, OnlyEarlyBattlesKeepTheirSceneAndItIsSilentOnTheMap) {
    RealGame game("mission11", R"({"GunLevel": 20})");
    engine::Ref<engine::Scene> last;
    for (const int mission : {2, 4, 3, 5, 10, 11}) {
        const std::string before = last ? last->Name() : "";
        game.StartBattle(mission);
        const std::string name = engine::Scenes::Active()->Name();
        const bool isKept = mission <= 10 && IsOneOf(name, MapLoading::kReusedScenes);
        EXPECT_EQ(engine::Scenes::Active() == last, isKept && name == before) << mission;
        last = engine::Scenes::Active();
        EXPECT_TRUE(test::FightWithBot(game).isWin) << mission;
        test::LeaveResult(game);
        EXPECT_EQ(bool(last), isKept) << mission;
        if (!last) continue;
        for (engine::SceneObject* root : last->Roots())
            for (const auto& sound : root->GetAllBelow<engine::SoundSource>())
                EXPECT_FALSE(sound->IsPlaying() && sound->IsLooping()) << sound->Object().Path();
    }
}

TEST(Loads, LeavingAPausedBattleMutesTheGameButNotTheSave) {
    RealGame game;
    game.StartBattle(3);
    engine::FrameLoop::TellPause(true);
    engine::FrameLoop::TellPause(false);
    DSystem& system = *DSystem::instance();
    ASSERT_EQ(system.gameCurState, GameState::GAME_STATE_IGM);
    EXPECT_EQ(engine::Time::Scale(), 0);

    system.isGameResourceChanged = true;
    system.SwitchState(GameState::GAME_STATE_LOADING_MAP);
    EXPECT_FALSE(system.userData->isEnableSoundBG());
    const auto stores = game.FlushesDuring([&] { game.GoToMap(); });
    EXPECT_GT(stores.size(), 1u);
    for (const auto& store : stores)
        for (const char* key : {"isEnableSoundBG", "isEnableSoundEffect"}) EXPECT_EQ(*store.Find(key), 1);
    EXPECT_TRUE(system.userData->isEnableSoundBG() && system.userData->isEnableSoundEffect());
}

TEST(Loads, AMissionWithoutAPlaceLeadsBackToTheMap) {
    RealGame game;
    game.GoToMap();
    game.ExpectError("has no place");
    AskForBattle({3, 0, 250});
    ExpectMapWithANotice(game);
    game.StartBattle(3);
}

TEST(Loads, ASceneThatDoesNotComeLeadsBackToTheMap) {
    RealGame game;
    game.GoToMap();
    for (auto* scene : *ConfigManager::instance()->ConfigLoadScene()) scene->BundleName = "Nowhere";
    game.ExpectError("Nowhere has not been loaded");
    AskForBattle(MisssionInfo(3));
    ExpectMapWithANotice(game);
    for (auto* scene : *ConfigManager::instance()->ConfigLoadScene()) scene->BundleName = "";
    game.StartBattle(3);
}

TEST(Loads, AnEnemysBundleThatDoesNotComeLeadsBackToTheMap) {
    RealGame game;
    game.GoToMap();
    const auto& enemies = *ConfigManager::instance()->configZombie();
    for (auto* enemy : enemies) enemy->bundleName = "Nowhere";
    game.ExpectError("Cannot download bundle [Nowhere]");
    game.ExpectError("Cannot find zombie");
    AskForBattle(MisssionInfo(3));
    ExpectMapWithANotice(game);
    for (auto* enemy : enemies) enemy->bundleName = "";
    game.StartBattle(3);
    EXPECT_TRUE(test::FightWithBot(game).isWin);
}

TEST(Loads, AnErrorInAStepLeadsBackToTheMap) {
    RealGame game;
    game.GoToMap();
    AskForBattle(MisssionInfo(3));
    game.RunUntil([] { return LoadingManager::instance()->step == 61; }, "the enemies' step");
    game.ExpectError("there is no battle");
    game.ExpectError("step 61 has failed");
    DSystem::instance()->curBattleIDSelect = -5;
    game.Frame();
    DSystem::instance()->curBattleIDSelect = 3;
    ExpectMapWithANotice(game);
    game.StartBattle(3);
}

TEST(Loads, AStepThatNeverEndsLeadsBackToTheMap) {
    RealGame game;
    game.GoToMap();
    AskForBattle(MisssionInfo(3));
    game.RunUntil([] { return LoadingManager::instance()->step == 2; }, "the load");
    const auto never = []() -> engine::Routine<> {
        while (true) co_await engine::NextFrame();
    };
    DSystem::instance()->LoadSceneCoroutine = DSystem::instance()->StartRoutine(never());
    game.ExpectError("step 4 does not end");
    ExpectMapWithANotice(game);
    game.StartBattle(3);
}

TEST(Loads, ShortOfMemoryTheMapsLoadKeepsOnlyTheEffectsThatEveryBattleNeeds) {
    RealGame game("mission11", R"({"GunLevel": 20})");
    game.StartBattle(11);
    EffectPoolManager& effects = *EffectPoolManager::instance();
    const auto needed = effects.SpawnEff("Prefab/UI/HPBarZBBehit");
    const auto other = effects.SpawnEff("Prefab/UI/HintArrow");
    EXPECT_TRUE(test::FightWithBot(game).isWin);
    DSystem::instance()->TriggerLowMemory = true;
    test::LeaveResult(game);
    EXPECT_TRUE(needed);
    EXPECT_FALSE(other);
    EXPECT_FALSE(DSystem::instance()->TriggerLowMemory);
    game.StartBattle(11);
    EXPECT_TRUE(test::FightWithBot(game).isWin);
}

TEST(Loads, TheBackKeyAndAnAbsenceAtAnyStepLeaveTheBattleToStart) {
    RealGame game;
    game.GoToMap();
    AskForBattle(MisssionInfo(3));
    for (const int step : {2, 55, Loading::kTouchStep}) {
        game.RunUntil([=] { return LoadingManager::instance()->step >= step; }, "the step");
        engine::FrameLoop::TellPause(true);
        game.Frame();
        engine::FrameLoop::TellPause(false);
        game.Play("back\nwait 2 frames");
    }
    game.WaitForBattle();
    game.Run(1);
    EXPECT_EQ(DSystem::instance()->gameCurState, GameState::GAME_STATE_ACTION_PHRASE);
    EXPECT_EQ(engine::Time::Scale(), 1);
    EXPECT_FALSE(DMessageBox::instance()->IsMessageBoxShowing());
}

TEST(Loads, TheFastLoginsStepsSetUpABattleThatIsThere) {
    RealGame game;
    game.StartBattle(3);
    FastLoginLoading load(*LoadingManager::instance());
    for (int step = 1; step < Loading::kTouchStep; step = load.StepAfter(step))
        if (step != 90) load.Update(step);  // that one would begin the game anew
    game.Run(1);
    EXPECT_EQ(load.currentStep, 98);
}
