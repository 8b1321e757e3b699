#pragma once

#include <vector>

#include "engine/animation/clip.h"
#include "engine/scene/component.h"
#include "engine/scene/template.h"

namespace Orvale {

class DRoute;
enum class EffectID : int;

// Where an actor stands, and what he does.
class CutSceneAction : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(eMoveType, int, None = 0, MoveOnPath = 1)
    DESCRIBED_NESTED_ENUM(eActionType, int, None = 0, Poison = 1, Attack = 2, AttackWindow = 3)

    std::vector<engine::TemplateRef> ZombieCutscene;  // one of them plays him
    eMoveType MoveType = eMoveType::None;
    engine::Ref<DRoute> Route;
    float Speed = 1;
    eActionType ActionType = eActionType::None;
    float StartTime = 0, StartActionTime = 0, EndTime = 0;    // he comes, acts, and goes; 0 for staying
    engine::Ref<engine::SceneObject> ActionObject, ForceDir;  // he faces the one, or as the other does
    engine::Ref<engine::Clip> Idle, Anim;                     // before and of the action
    bool isLoopAnim = false;
    std::vector<EffectID> Sounds;
    std::vector<float> SoundTiming;
};

}  // namespace Orvale
