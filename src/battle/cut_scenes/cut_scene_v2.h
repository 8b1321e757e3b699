#pragma once

#include <vector>

#include "battle/cut_scenes/cut_scene_action.h"
#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/cut_scenes/zombie_cutscene.h"

namespace Orvale {

class TimelineInfo;

// An opening scene that is a timeline with a camera of its own. Its object is inactive until the scene plays.
class CutSceneItemV2 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();            // starts the timeline and its actors
    void DestroyZombies();  // only hides the actors, in spite of its name

private:
    void OnFrame() override;  // ends the scene at the end of the timeline

    engine::Ref<TimelineInfo> player;  // plays the timeline; not the player of the game
    std::vector<engine::Ref<CutSceneAction>> ZombieActions;
    std::vector<engine::Ref<DRoute>> Path;
    ZombieCutscene::Actors ZombieInCutscene;
};

// Plays a CutSceneItemV2.
class CutSceneV2 : public ICutScene {
    DESCRIBED(ICutScene)
public:
    bool Init(CutSceneManager&) override { return false; }  // StartCutScene does everything
    void StartCutScene() override;
    void Done() override;

private:
    engine::Ref<CutSceneItemV2> cutsceneitemv2;
};

}  // namespace Orvale
