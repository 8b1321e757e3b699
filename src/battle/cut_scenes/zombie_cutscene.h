#pragma once

#include <functional>
#include <vector>

#include "battle/cut_scenes/cut_scene_action.h"
#include "engine/animation/clip.h"

namespace Orvale {

// An actor: a figure that is no enemy.
class ZombieCutscene : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Actors = std::vector<engine::Ref<ZombieCutscene>>;

    static Actors Spawn(const std::vector<engine::Ref<CutSceneAction>>& actions);  // out of sight
    void Init(const engine::Ref<CutSceneAction>& action) { _action = action; }
    void Action();

private:
    void At(float seconds, std::function<void()> step);
    void Appear();
    void Act();
    void Play(const engine::Ref<engine::Clip>& clip, bool loops);

    engine::Ref<CutSceneAction> _action;
};

}  // namespace Orvale
