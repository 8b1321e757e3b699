#pragma once

#include <vector>

#include "core/singleton_mono.h"
#include "terms/effect_id.h"

namespace Orvale {

class CutSceneAction;
class CutSceneItem;
class CutSceneManager;
class CutSceneObjAction;
class CutSceneUIEvent;
class DRoute;

struct CutSceneSound {
    DESCRIBED_RECORD()
    EffectID soundid = EffectID::None;
    float time = 0;
};

// What plays a place's opening scene.
class ICutScene : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool Init(CutSceneManager& manager) = 0;
    virtual void StartCutScene() = 0;  // sets isPlayingCutScene, if there is something to play
    virtual void Done() = 0;           // puts back what it has changed, and lets the fight begin
    virtual void SkipForTutorial();    // lets the fight begin
};

// Leads from the load into the battle. A place's opening scene plays once in a run, in the main missions
// after the tenth; else the fight begins at once.
class CutSceneManager : public SingletonMono<CutSceneManager> {
    DESCRIBED(SingletonMono)
public:
    static bool& isPlayingCutScene();
    static bool& demo();  // the battle does not begin

    void StartCutScene();
    void ForcePlayCutScene();
    void CutSceneDone();  // ends one that plays
    void SkipCutSceneForTutorial();
    void SkipForTutorial();
    void AllDone();

    std::vector<engine::Ref<CutSceneItem>> Scenarios;
    std::vector<engine::Ref<CutSceneAction>> ZombieActions;
    std::vector<engine::Ref<CutSceneObjAction>> ObjectAction;
    std::vector<CutSceneSound> Sounds;
    std::vector<engine::Ref<DRoute>> Path;
    engine::Ref<CutSceneUIEvent> overlay;  // while it plays
    bool canPlayCutScene = false;          // this battle has tried to play one

private:
    void OnDestroy() override { isPlayingCutScene() = false; }
    bool IsCutSceneDue() const;

    engine::Ref<ICutScene> cutScene;
    int description = 0;  // the text that is typed below it
};

}  // namespace Orvale
