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

// Loads the map and the battles. TransitionManager covers the screen and calls Begin. Behind the loading
// screen the steps of the load then run, one in each frame. After the last step TransitionManager calls End,
// and uncovers the screen. docs/loading.md has more about loads.
class LoadingManager : public engine::Component, public TransitionActionDelegate, public IProgressable {
    DESCRIBED(engine::Component)
public:
    ~LoadingManager() override;
    static const engine::Ref<LoadingManager>& instance();  // null in tests that don't load the scene Boot

    static engine::Event<>& LoadingSceneStart();  // raised by LoadToScene, when the screen is not covered yet
    static engine::Event<>& LoadingSceneEnd();    // raised at the end of each load
    // Raised after LoadingSceneEnd if a battle was loaded. The handlers are then removed, so they have to be
    // added for each battle.
    static engine::Event<>& OnLoadedBattle();

    void LoadToScene(SceneID scene);  // begins to load the map (SceneID::Map) or a battle
    SceneID GetLoadingScene() const { return loadScene; }             // SceneID::End while nothing loads
    Loading* CurrentLoading() const { return currentLoading.get(); }  // null while nothing loads

    // Ends a load that cannot go on: logs the reason, returns to the map and tells the player.
    void FailLoading(const std::string& reason);

    // ---- Steps
    int step = -1;        // the step that runs, or that the load waits for; -1 while no load runs
    void IncreaseStep();  // goes to the step that StepAfter gives
    // Goes to the next step without asking StepAfter. ZombiePoolManager calls this when it has loaded the
    // templates of all enemies.
    void ForceIncreaseStep() { ++step; }
    void ResetLoading() { step = -1; }  // stops the steps
    float GetProgress() const override;
    ProgressableStatus GetProgressStatus() const override;
    engine::DateTime startedAt;      // when the last load began
    engine::TimeSpan ts_EndLoading;  // how long the last load has taken, without the wait for the player

    // ---- The player's touch at the end. It sets `ready`. A battle begins a frame later, when `ready2` is
    // set.
    void OnTouchToPlay();
    void IsReadyPlay2() { SetIsReady2(true); }  // in spite of its name, sets `ready2`
    // Whether a battle is being loaded and the player has not touched the screen yet. This is true during the
    // whole load, IsWaitingForTouch only when everything is loaded.
    bool IsNeedTouchToPlay() const;
    bool IsWaitingForTouch() const { return step == Loading::kTouchStep && !ready; }
    bool IsCountDown() const { return false; }  // battles begin without a countdown
    bool isReady() const { return ready; }
    bool isReady2() const { return ready2; }
    void SetIsReady(bool value);
    void SetIsReady2(bool value);

    // ---- The battle's scene and its ambient light
    // Loads the scene, or uses it again if it is still in memory.
    engine::Routine<> LoadYourAsyncScene();
    void LoadSceneAsyns() { StartRoutine(LoadYourAsyncScene()); }  // starts LoadYourAsyncScene, doesn't wait
    // `isUseCache` gives the battle's scene its own light back. Otherwise the light is switched off.
    void SetEnvironmentLighting(bool isUseCache);
    void CacheEnvironmentLighting();  // notes the light of a newly loaded scene

    // ---- Called by TransitionManager
    void Begin() override;
    bool IsFinished() const override { return loadScene == SceneID::End || endLoading; }
    void End() override;

    engine::Ref<engine::Picture> sprite;           // covers the screen during the first load
    engine::Ref<engine::Picture> bgLoadingBattle;  // covers the screen while a battle is loaded

private:
    void OnCreate() override;
    void OnFrame() override;
    void RunStep();                          // does the work of `step`
    void WaitForTouch();                     // what OnFrame does at Loading::kTouchStep
    void ResetPrompt();                      // hides the prompt, and clears `ready` and `ready2`
    BattleLoading* Battle() const;           // null unless a battle is being loaded
    std::unique_ptr<Loading> MakeLoading();  // the load that leads to `loadScene`

    engine::Ref<UILoadingController> progressPanel;
    // The prompt to touch the screen, and the parent of what all loading screens share.
    engine::Ref<engine::SceneObject> touchToPlay, Contain;
    // Battle directors (Gameplay) for the scenes that stay in memory, in the order of
    // MapLoading::kReusedScenes.
    std::vector<engine::TemplateRef> gameplays;

    SceneID loadScene = SceneID::End;
    std::unique_ptr<Loading> currentLoading;
    bool endLoading = false;  // the last step is done
    bool hasFailed = false;   // the last load has failed, and the player has not been told yet
    bool ready = false, ready2 = false;
    // The real time at which the present step began. While something is downloaded, this is set to the
    // present time again and again, so that a slow download is no error.
    float stepBeganAt = 0;

    // The object with the scene's ambient light, and the two colours that it had before the load changed
    // them.
    engine::Ref<engine::Environment> cachedEnvironment;
    engine::Shine cacheambientSkyColor, cacheambientGroundColor;
};

}  // namespace Orvale
