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

// Real seconds that a battle's load may stand still while nothing downloads.
constexpr float kLongestStep = 30;
constexpr int kLoadFailedText = 27201;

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
    loadScene = DSystem::instance()->curSceneID = scene;
    FirebaseCrashlytics::SetCrashlyticCustomKey("curSceneId", std::string(engine::ToText(scene)));
    FirebaseCrashlytics::SetCrashlyticCustomKey("equippedGun", DSystem::instance()->EquippedGunsText());
    endLoading = false;
    if (const auto& transition = TransitionManager::instance()) {
        const Kind kind = scene != SceneID::Map        ? Kind::LoadIn
                          : DSystem::afterFirstLoading ? Kind::LoadOut
                                                       : Kind::First;
        if (scene == SceneID::Map) DSystem::afterFirstLoading = true;
        transition->SetupDefaultFadingTexture(kind == Kind::First    ? sprite
                                              : kind == Kind::LoadIn ? bgLoadingBattle
                                                                     : nullptr);
        Static_NewLoadingView::Show(ShowType::Push, {kind});
        Contain->SetActive(true);
        transition->DoAction(this, true);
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
        if (!engine::Contain(this, [this] { currentLoading = MakeLoading(); }))
            FailLoading("it could not begin");
    }
    DSystem::instance()->checkShowCutScene = false;
}

std::unique_ptr<Loading> LoadingManager::MakeLoading() {
    if (loadScene != SceneID::Map) {
        const auto* record = ConfigManager::instance()->ConfigLoadScene()->GetConfigBySceneID(loadScene);
        return std::make_unique<BattleLoading>(*this, record ? record->SceneName : "",
                                               std::string(engine::ToText(loadScene)),
                                               record ? record->BundleName : "");
    }
    if (Scenes::Active()->BuildIndex() == 0) return std::make_unique<FirstLoading>(*this);
    engine::Contain(this, [] { DSystem::instance()->SaveGame(); });
    return std::make_unique<MapLoading>(*this, !hasFailed);
}

void LoadingManager::End() {
    progressPanel->SetObject(nullptr);
    progressPanel->Object().SetActive(false);
    ResetPrompt();
    LoadingSceneEnd().Raise();
    if (Battle() && OnLoadedBattle().HasHandlers()) {
        DSystem::Events().HandleEvent(LoadingEvent{});
        std::exchange(OnLoadedBattle(), {}).Raise();
        DSystem::instance()->StartRecordFps();
    }
    currentLoading.reset();
    Static_NewLoadingView::Hide(ViewLayerType::Highest);
    Contain->SetActive(false);
    DSystem::instance()->StateTouched();
    SetEnvironmentLighting(true);
    TransitionManager::instance()->SetupDefaultFadingTexture(nullptr);
    if (std::exchange(hasFailed, false)) DMessageBox::Tell(kLoadFailedText);
}

// The map's load takes the place of the one that runs, behind the same cover.
void LoadingManager::FailLoading(const std::string& reason) {
    if (std::exchange(hasFailed, true)) return;
    engine::log::Error("--> loading: " + reason);
    if (BattleLoading* battle = Battle()) battle->Abandon();
    ResetLoading();
    StopAllRoutines();
    DSystem::instance()->LoadSceneCoroutine.Stop();
    OnLoadedBattle().Clear();
    DSystem::instance()->ResumeGame();
    DSystem::instance()->SwitchState(GameState::GAME_STATE_LOADING_MAP);
}

// ---- Steps

void LoadingManager::OnFrame() {
    if (!currentLoading || step < 0) return;
    if (currentLoading->currentStep < step) RunStep();
    if (step < 0) return;
    if (step >= Loading::numberLoadingSteps) {
        step = -1;
        endLoading = true;
        loadScene = SceneID::End;
        return;
    }
    if (step == Loading::kTouchStep && currentLoading->WaitsForTouch()) {
        WaitForTouch();
    } else {
        engine::Application::BusyFrame = engine::Time::Frame();
        if (currentLoading->isRunning) IncreaseStep();
    }
    if (step >= 0) progressPanel->UpdateProgress();
}

// A way to the map goes on whatever happens: there is nowhere else to go.
void LoadingManager::RunStep() {
    const int now = currentLoading->currentStep = step;
    stepBeganAt = engine::Time::UnscaledNow();
    if (!engine::Contain(this, [&] { currentLoading->Update(now); }) && Battle())
        FailLoading("step " + std::to_string(now) + " has failed");
}

void LoadingManager::IncreaseStep() {
    if (currentLoading->isWaiting) return;
    const int now = step;
    int next = now;
    const bool worked = engine::Contain(this, [&] { next = currentLoading->StepAfter(now); });
    if (step != now) return;  // it has failed, or was forced on
    step = next;
    if (DownloadManager::Instance()->ProcessingCount() > 0) stepBeganAt = engine::Time::UnscaledNow();
    if (Battle() && (!worked || engine::Time::UnscaledNow() - stepBeganAt > kLongestStep))
        FailLoading("step " + std::to_string(now) + " does not end");
}

float LoadingManager::GetProgress() const {
    return std::min(static_cast<float>(step + 1) / Loading::numberLoadingSteps, 1.0f);
}

ProgressableStatus LoadingManager::GetProgressStatus() const {
    if (step < 0) return ProgressableStatus::Pending;
    return step < Loading::numberLoadingSteps ? ProgressableStatus::Running : ProgressableStatus::Finished;
}

// ---- The touch

void LoadingManager::WaitForTouch() {
    if (ready && (ready2 || !Battle())) return ForceIncreaseStep();
    if (ready) return SetIsReady2(true);
    if (!Battle() && PlayerAutoPlay::IsInCharge()) return SetIsReady(true);
    if (touchToPlay->IsActiveSelf()) return;
    touchToPlay->SetActive(true);
    DSystem::instance()->StateTouched();
}

void LoadingManager::OnTouchToPlay() {
    SetIsReady(true);
    if (Battle() && DSystem::instance()->userData->highestMissionWonId < 1)
        CloudSave::AskSyncDataAtTutorial();
    if (DSystem::instance()->missiontype() == MissionType::FarmMode)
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

engine::Routine<> LoadingManager::LoadYourAsyncScene() {
    if (BattleLoading* battle = Battle()) {
        const DSystem& system = *DSystem::instance();
        const engine::Ref<engine::Scene> loaded = Scenes::Find(battle->scenename);
        const bool isEarly =
            system.curBattleIDSelect >= 2 && system.curBattleIDSelect <= MapLoading::kLastKeptBattle;
        const std::size_t director =
            std::ranges::find(MapLoading::kReusedScenes, battle->scenename) - MapLoading::kReusedScenes;
        if (loaded && isEarly && system.missiontype() == MissionType::Normal && director < gameplays.size()) {
            co_await engine::NextFrame();
            Scenes::SetActive(*loaded);
            MapLoading::PauseSoundsOf(*loaded, false);
            gameplays[director]->Clone();
            battle->reuseResources = true;
        } else {
            battle->asyncLoad = Scenes::LoadSoon(battle->scenename);
            while (!battle->asyncLoad->IsDone()) co_await engine::NextFrame();
        }
        WeatherManager::instance()->IsCrtFog = battle->reuseResources;
    }
    CacheEnvironmentLighting();
    SetEnvironmentLighting(false);
}

void LoadingManager::CacheEnvironmentLighting() {
    const auto environment = engine::FindFirst<engine::Environment>();
    if (!environment || environment == cachedEnvironment) return;
    cachedEnvironment = environment;
    cacheambientSkyColor = environment->air.above;
    cacheambientGroundColor = environment->air.below;
}

// Only the battle's scene is lit from all around: screens bring their own light.
void LoadingManager::SetEnvironmentLighting(bool isUseCache) {
    if (!cachedEnvironment) return;
    constexpr engine::Shine kDark{.strength = 0};
    cachedEnvironment->air.above = isUseCache ? cacheambientSkyColor : kDark;
    cachedEnvironment->air.below = isUseCache ? cacheambientGroundColor : kDark;
}

}  // namespace Orvale
