#pragma once

#include <functional>
#include <vector>

#include "battle/cut_scenes/cut_scene_action.h"
#include "engine/animation/clip.h"

namespace Orvale {

// One actor of an opening scene (not a scene, in spite of the name). He looks like an enemy, but can't fight
// and can't be hit.
class ZombieCutscene : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Actors = std::vector<engine::Ref<ZombieCutscene>>;

    // Makes an actor for each action. The actors wait out of sight until their StartTime.
    static Actors Spawn(const std::vector<engine::Ref<CutSceneAction>>& actions);
    void Init(const engine::Ref<CutSceneAction>& action) { _action = action; }
    void Action();  // called when the scene starts; sets the times at which the actor appears, acts and so on

private:
    void At(float seconds, std::function<void()> step);  // `step` is not called if the actor has vanished
    void Appear();
    void Act();  // begins the one thing that the actor does in the scene
    void Play(const engine::Ref<engine::Clip>& clip, bool loops);

    engine::Ref<CutSceneAction> _action;
};

}  // namespace Orvale
