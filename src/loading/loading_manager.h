#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/data/date_time.h"
#include "engine/render/environment.h"
#include "engine/render/picture.h"
#include "engine/scene/template.h"
#include "loading/loading.h"
#include "loading/progressable.h"
#include "loading/transition_action_delegate.h"
#include "terms/scene_id.h"

namespace Orvale {

class BattleLoading;
class UILoadingController;

// Every change of scene goes through here: the screen fades, a kind of load runs its steps behind the loading
// screen, and the screen fades back. docs/loading.md tells the order of things.
class LoadingManager : public engine::Component, public TransitionActionDelegate, public IProgressable {
    DESCRIBED(engine::Component)
public:
    ~LoadingManager() override;
    static const engine::Ref<LoadingManager>& instance();  // absent without the boot scene

    static engine::Event<>& LoadingSceneStart();  // at the request, before the fade
    static engine::Event<>& LoadingSceneEnd();
    static engine::Event<>& OnLoadedBattle();  // after that, for a battle; emptied each time

    void LoadToScene(SceneID scene);
    SceneID GetLoadingScene() const { return loadScene; }  // End while nothing loads
    Loading* CurrentLoading() const { return currentLoading.get(); }

    // The load cannot go on: logs why, tells the player and takes him back to the map.
    void FailLoading(const std::string& reason);

    // ---- Steps
    int step = -1;
    void IncreaseStep();
    void ForceIncreaseStep() { ++step; }  // ends the wait for the enemies' templates
    void ResetLoading() { step = -1; }
    float GetProgress() const override;
    ProgressableStatus GetProgressStatus() const override;
    engine::DateTime startedAt;
    engine::TimeSpan ts_EndLoading;  // from the first step to the touch

    // ---- The player's touch at the end
    void OnTouchToPlay();
    void IsReadyPlay2() { SetIsReady2(true); }
    bool IsNeedTouchToPlay() const;
    bool IsWaitingForTouch() const { return step == Loading::kTouchStep && !ready; }  // in any kind of load
    bool IsCountDown() const { return false; }
    bool isReady() const { return ready; }
    bool isReady2() const { return ready2; }
    void SetIsReady(bool value);
    void SetIsReady2(bool value);

    // ---- The battle's scene
    engine::Routine<> LoadYourAsyncScene();
    void LoadSceneAsyns() { StartRoutine(LoadYourAsyncScene()); }
    void SetEnvironmentLighting(bool isUseCache);  // false: no light from all around
    void CacheEnvironmentLighting();

    // ---- For the transition
    void Begin() override;
    bool IsFinished() const override { return loadScene == SceneID::End || endLoading; }
    void End() override;

    engine::Ref<engine::Picture> sprite, bgLoadingBattle;  // behind the first load, and behind a battle's

private:
    void OnCreate() override;
    void OnFrame() override;
    void RunStep();
    void WaitForTouch();
    void ResetPrompt();
    BattleLoading* Battle() const;
    std::unique_ptr<Loading> MakeLoading();

    engine::Ref<UILoadingController> progressPanel;
    engine::Ref<engine::SceneObject> touchToPlay, Contain;
    std::vector<engine::TemplateRef> gameplays;  // directors for scenes that are used again

    SceneID loadScene = SceneID::End;
    std::unique_ptr<Loading> currentLoading;
    bool endLoading = false, hasFailed = false;
    bool ready = false, ready2 = false;
    float stepBeganAt = 0;

    engine::Ref<engine::Environment> cachedEnvironment;
    engine::Shine cacheambientSkyColor, cacheambientGroundColor;
};

}  // namespace Orvale
