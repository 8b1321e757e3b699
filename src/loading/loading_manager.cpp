#include "loading/loading_manager.h"

#include "battle/weather/weather_manager.h"
#include "config/config_manager.h"
#include "config/tables/loading/config_load_scene.h"
#include "core/event_manager.h"
#include "debug/bot/player_auto_play.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/host/application.h"
#include "engine/scene/scene.h"
#include "engine/text/text.h"
#include "game/cloud_save.h"
#include "game/d_system.h"
#include "game/events/state_events.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "loading/download_manager.h"
#include "loading/kinds/battle_loading.h"
#include "loading/kinds/first_loading.h"
#include "loading/kinds/map_loading.h"
#include "loading/transition_manager.h"
#include "loading/ui_loading_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "services/analytics/firebase_crashlytics.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/screens/loading/static_new_loading_view.h"

namespace Orvale {

DESCRIBE(LoadingManager, progressPanel, touchToPlay, Contain, sprite, bgLoadingBattle, gameplays, step,
         OnTouchToPlay)

namespace {

using engine::Scenes;

// If a battle's load waits so many real seconds at one step, and nothing is being downloaded, the load fails.
constexpr float kLongestStep = 30;
constexpr int kLoadFailedText = 27201;  // the notice for the player

struct LoadingEvents {
    engine::Event<> start, end, loadedBattle;
};
engine::PerRun<LoadingEvents> loadingEvents;
engine::Ref<LoadingManager> loadingManager;

}  // namespace

LoadingManager::~LoadingManager() = default;
const engine::Ref<LoadingManager>& LoadingManager::instance() { return loadingManager; }
engine::Event<>& LoadingManager::LoadingSceneStart() { return loadingEvents->start; }
engine::Event<>& LoadingManager::LoadingSceneEnd() { return loadingEvents->end; }
engine::Event<>& LoadingManager::OnLoadedBattle() { return loadingEvents->loadedBattle; }

void LoadingManager::OnCreate() {
    loadingManager = this;
    Object().Root().Persist();
}

BattleLoading* LoadingManager::Battle() const { return dynamic_cast<BattleLoading*>(currentLoading.get()); }

// ---- Beginning and end

void LoadingManager::LoadToScene(SceneID scene) {
    using Kind = Static_NewLoadingView::LoadingType;
    DSystem::instance()->curSceneID = scene;
    loadScene = scene;
    FirebaseCrashlytics::SetCrashlyticCustomKey("curSceneId", std::string(engine::ToText(scene)));
    FirebaseCrashlytics::SetCrashlyticCustomKey("equippedGun", DSystem::instance()->EquippedGunsText());
    endLoading = false;
    if (const auto& transition = TransitionManager::instance()) {
        // LoadIn shows the loading screen before a battle, and LoadOut the one after it.
        const Kind kind = scene != SceneID::Map        ? Kind::LoadIn
                          : DSystem::afterFirstLoading ? Kind::LoadOut
                                                       : Kind::First;
        if (scene == SceneID::Map) DSystem::afterFirstLoading = true;
        transition->SetupDefaultFadingTexture(kind == Kind::First    ? sprite
                                              : kind == Kind::LoadIn ? bgLoadingBattle
                                                                     : nullptr);
        Static_NewLoadingView::Show(ShowType::Push, {kind});
        Contain->SetActive(true);
        transition->DoAction(this, /*fadeOutFirst=*/true);
    }
    LoadingSceneStart().Raise();
}

void LoadingManager::Begin() {
    engine::log::Info("Load Scene " + std::string(engine::ToText(loadScene)));
    if (loadScene != SceneID::End) {
        GameDirector::SetState(CoreGameState::Loading);
        progressPanel->Object().SetActive(true);
        progressPanel->SetObject(this);
        ResetPrompt();
        currentLoading.reset();
        step = 1;
        // engine::Contain writes an error of the function into the log, and then returns false. The member
        // `Contain` is something else: an object on the screen.
        const bool hasBegun = engine::Contain(this, [this] { currentLoading = MakeLoading(); });
        if (!hasBegun) FailLoading("it could not begin");
    }
    DSystem::instance()->checkShowCutScene = false;  // the flag says whether a battle has been loaded
}

std::unique_ptr<Loading> LoadingManager::MakeLoading() {
    if (loadScene != SceneID::Map) {
        const auto* record = ConfigManager::instance()->ConfigLoadScene()->GetConfigBySceneID(loadScene);
        // Without a record the load fails at the step that needs the scene's name.
        return std::make_unique<BattleLoading>(*this, record ? record->SceneName : "",
                                               std::string(engine::ToText(loadScene)),
                                               record ? record->BundleName : "");
    }
    const bool isInTitleScene = Scenes::Active()->BuildIndex() == 0;
    if (isInTitleScene) return std::make_unique<FirstLoading>(*this);
    engine::Contain(this, [] { DSystem::instance()->SaveGame(); });  // the load goes on even if this fails
    return std::make_unique<MapLoading>(*this, /*mayKeepBattleScene=*/!hasFailed);
}

void LoadingManager::End() {
    progressPanel->SetObject(nullptr);
    progressPanel->Object().SetActive(false);
    ResetPrompt();
    LoadingSceneEnd().Raise();
    if (Battle() && OnLoadedBattle().HasHandlers()) {
        DSystem::Events().HandleEvent(LoadingEvent{});  // the battle is loaded
        std::exchange(OnLoadedBattle(), {}).Raise();
        DSystem::instance()->StartRecordFps();
    }
    currentLoading.reset();
    Static_NewLoadingView::Hide(ViewLayerType::Highest);
    Contain->SetActive(false);
    DSystem::instance()->StateTouched();  // the bot of the developers then looks what it can do next
    SetEnvironmentLighting(/*isUseCache=*/true);
    TransitionManager::instance()->SetupDefaultFadingTexture(nullptr);
    if (std::exchange(hasFailed, false)) DMessageBox::Tell(kLoadFailedText);
}

// The load of the map replaces the running load. The screen stays covered until the map is there.
void LoadingManager::FailLoading(const std::string& reason) {
    if (std::exchange(hasFailed, true)) return;
    engine::log::Error("--> loading: " + reason);
    if (BattleLoading* battle = Battle()) battle->Abandon();
    ResetLoading();
    StopAllRoutines();
    DSystem::instance()->LoadSceneCoroutine.Stop();
    OnLoadedBattle().Clear();
    DSystem::instance()->ResumeGame();
    DSystem::instance()->SwitchState(GameState::GAME_STATE_LOADING_MAP);  // starts the load of the map
}

// ---- Steps

void LoadingManager::OnFrame() {
    if (!currentLoading || step < 0) return;
    const bool isNewStep = currentLoading->currentStep < step;
    if (isNewStep) RunStep();
    if (step < 0) return;  // the step has failed, and the load with it
    if (step >= Loading::numberLoadingSteps) {
        step = -1;
        endLoading = true;
        loadScene = SceneID::End;
        return;
    }
    if (step == Loading::kTouchStep && currentLoading->WaitsForTouch()) {
        WaitForTouch();
    } else {
        engine::Application::BusyFrame = engine::Time::Frame();  // the next frame then follows without a rest
        if (currentLoading->isRunning) IncreaseStep();
    }
    if (step >= 0) progressPanel->UpdateProgress();
}

// If a step raises an error, the load of a battle fails, and the player returns to the map. The loads of the
// map go on after an error, because the player can't go anywhere else.
void LoadingManager::RunStep() {
    const int thisStep = step;
    currentLoading->currentStep = thisStep;
    stepBeganAt = engine::Time::UnscaledNow();
    const bool hasWorked = engine::Contain(this, [&] { currentLoading->Update(thisStep); });
    if (!hasWorked && Battle()) FailLoading("step " + std::to_string(thisStep) + " has failed");
}

void LoadingManager::IncreaseStep() {
    if (currentLoading->isWaiting) return;
    const int thisStep = step;
    int nextStep = thisStep;
    const bool hasWorked = engine::Contain(this, [&] { nextStep = currentLoading->StepAfter(thisStep); });
    const bool wasChangedMeanwhile = step != thisStep;  // by FailLoading or ForceIncreaseStep
    if (wasChangedMeanwhile) return;
    step = nextStep;
    const bool isDownloading = DownloadManager::Instance()->ProcessingCount() > 0;
    if (isDownloading) stepBeganAt = engine::Time::UnscaledNow();
    if (Battle() && (!hasWorked || engine::Time::UnscaledNow() - stepBeganAt > kLongestStep))
        FailLoading("step " + std::to_string(thisStep) + " does not end");
}

float LoadingManager::GetProgress() const {
    return std::min(static_cast<float>(step + 1) / Loading::numberLoadingSteps, 1.0f);
}

ProgressableStatus LoadingManager::GetProgressStatus() const {
    if (step < 0) return ProgressableStatus::Pending;
    return step < Loading::numberLoadingSteps ? ProgressableStatus::Running : ProgressableStatus::Finished;
}

// ---- The touch

// Runs in each frame until the player has touched the screen. A battle then waits one more frame, until
// `ready2` is set, too.
void LoadingManager::WaitForTouch() {
    if (ready && (ready2 || !Battle())) return ForceIncreaseStep();
    if (ready) return SetIsReady2(true);
    if (!Battle() && PlayerAutoPlay::IsInCharge()) return SetIsReady(true);  // the bot needs no prompt here
    if (touchToPlay->IsActiveSelf()) return;
    touchToPlay->SetActive(true);
    DSystem::instance()->StateTouched();  // before a battle, the bot now answers the prompt
}

void LoadingManager::OnTouchToPlay() {
    SetIsReady(true);
    // Before his first mission, a player who has a save in the cloud may want to load it.
    if (Battle() && DSystem::instance()->userData->highestMissionWonId < 1)
        CloudSave::AskSyncDataAtTutorial();
    if (DSystem::instance()->missiontype() == MissionType::FarmMode)  // the hijack, which has a time limit
        FarmModeManager::Instance()->startCountDown = true;
}

bool LoadingManager::IsNeedTouchToPlay() const { return !ready && Battle(); }

void LoadingManager::SetIsReady(bool value) {
    ready = value;
    engine::log::Info(value ? "isReady:True" : "isReady:False");
}
void LoadingManager::SetIsReady2(bool value) {
    ready2 = value;
    engine::log::Info(value ? "isReady2:True" : "isReady2:False");
}

void LoadingManager::ResetPrompt() {
    touchToPlay->SetActive(false);
    SetIsReady(false);
    SetIsReady2(false);
}

// ---- The battle's scene

// After early battles MapLoading keeps some scenes in memory. If the next battle needs such a scene, the
// scene is used again, and only gets a new director. All other scenes are loaded.
engine::Routine<> LoadingManager::LoadYourAsyncScene() {
    if (BattleLoading* battle = Battle()) {
        const DSystem& system = *DSystem::instance();
        const engine::Ref<engine::Scene> loaded = Scenes::Find(battle->scenename);
        // Before battle 1 there was no other battle whose scene could still be in memory.
        const bool isEarly =
            system.curBattleIDSelect >= 2 && system.curBattleIDSelect <= MapLoading::kLastKeptBattle;
        // A scene that is never kept in memory has no director here. Its index is behind the last director.
        const std::size_t directorIndex =
            std::ranges::find(MapLoading::kReusedScenes, battle->scenename) - MapLoading::kReusedScenes;
        const bool canReuse = loaded && isEarly && system.missiontype() == MissionType::Normal &&
                              directorIndex < gameplays.size();
        if (canReuse) {
            co_await engine::NextFrame();
            Scenes::SetActive(*loaded);
            MapLoading::SetSoundsPaused(*loaded, /*paused=*/false);
            gameplays[directorIndex]->Clone();
            battle->reuseResources = true;
        } else {
            battle->asyncLoad = Scenes::LoadSoon(battle->scenename);
            while (!battle->asyncLoad->IsDone()) co_await engine::NextFrame();
        }
        // A scene that is used again still has the fog of the last battle.
        WeatherManager::instance()->IsCrtFog = battle->reuseResources;
    }
    CacheEnvironmentLighting();
    SetEnvironmentLighting(/*isUseCache=*/false);  // until the end of the load
}

void LoadingManager::CacheEnvironmentLighting() {
    const auto environment = engine::FindFirst<engine::Environment>();
    if (!environment || environment == cachedEnvironment) return;
    cachedEnvironment = environment;
    cacheambientSkyColor = environment->air.above;
    cacheambientGroundColor = environment->air.below;
}

// Ambient light is only for the battle itself. It would also fall on the models that loading screens and
// menus show, which have lights of their own.
void LoadingManager::SetEnvironmentLighting(bool isUseCache) {
    if (!cachedEnvironment) return;
    constexpr engine::Shine kDark{.strength = 0};
    cachedEnvironment->air.above = isUseCache ? cacheambientSkyColor : kDark;
    cachedEnvironment->air.below = isUseCache ? cacheambientGroundColor : kDark;
}

}  // namespace Orvale
