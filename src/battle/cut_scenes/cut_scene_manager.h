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
    float time = 0;  // seconds from the scene's start
};

// Plays the opening scene of a place. There are two kinds: `CutSceneV1` and `CutSceneV2`.
class ICutScene : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual bool Init(CutSceneManager& manager) = 0;  // called before StartCutScene; nothing uses the result
    virtual void StartCutScene() = 0;                 // sets isPlayingCutScene if there is a scene to play
    virtual void Done() = 0;         // restores what the scene has changed, and starts the fight
    virtual void SkipForTutorial();  // starts the fight, and not only in tutorials
};

// Starts the battle when its load has finished. From mission 11 of the campaign on, the opening scene of each
// place plays once before the fight, until the program is started again. In all other cases the fight begins
// at once.
class CutSceneManager : public SingletonMono<CutSceneManager> {
    DESCRIBED(SingletonMono)
public:
    static bool& isPlayingCutScene();
    static bool& demo();  // for tests: if true, neither an opening scene nor the fight begins

    void StartCutScene();            // plays the opening scene if it is due, or else starts the fight
    void ForcePlayCutScene();        // plays the opening scene even if it is not due
    void CutSceneDone();             // ends the opening scene and starts the fight
    void SkipCutSceneForTutorial();  // starts the fight without an opening scene, and not only in tutorials
    void SkipForTutorial();  // starts the waves and shows the HUD, after an opening scene or without one
    void AllDone();          // called last, with and without a scene: starts the idle sound of a blaster

    // The content of the scene for CutSceneV1. CutSceneV2 has lists of its own.
    std::vector<engine::Ref<CutSceneItem>> Scenarios;  // the scenes, one of which is played
    std::vector<engine::Ref<CutSceneAction>> ZombieActions;
    std::vector<engine::Ref<CutSceneObjAction>> ObjectAction;
    std::vector<CutSceneSound> Sounds;
    std::vector<engine::Ref<DRoute>> Path;  // the routes of the actors
    engine::Ref<CutSceneUIEvent> overlay;   // lies over the opening scene; set when a scene starts
    bool canPlayCutScene = false;           // whether this battle has tried to play an opening scene

private:
    void OnDestroy() override { isPlayingCutScene() = false; }
    bool IsCutSceneDue() const;

    engine::Ref<ICutScene> cutScene;
    int description = 0;  // the number of the text that is typed below the scene; 0 for no text
};

}  // namespace Orvale
