#pragma once

#include <vector>

#include "engine/animation/clip.h"
#include "engine/scene/component.h"
#include "engine/scene/template.h"

namespace Orvale {

class DRoute;
enum class EffectID : int;

// The part of one actor in an opening scene: where he stands, and what he does.
class CutSceneAction : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(eMoveType, int, None = 0, MoveOnPath = 1)
    // None is an actor without an action. The other values all do the same: the actor stops and plays `Anim`.
    DESCRIBED_NESTED_ENUM(eActionType, int, None = 0, Poison = 1, Attack = 2, AttackWindow = 3)

    std::vector<engine::TemplateRef> ZombieCutscene;  // the actor is a random one of these figures
    eMoveType MoveType = eMoveType::None;
    engine::Ref<DRoute> Route;  // with MoveOnPath, the actor walks along this route until his action
    float Speed = 1;            // metres a second
    eActionType ActionType = eActionType::None;
    // All times are seconds from the start of the scene.
    float StartTime = 0, StartActionTime = 0;       // when the actor appears, and when his action begins
    float EndTime = 0;                              // when the actor vanishes; with 0 he stays
    engine::Ref<engine::SceneObject> ActionObject;  // during the action, the actor faces this object
    engine::Ref<engine::SceneObject> ForceDir;  // if set, the actor faces in this object's direction instead
    engine::Ref<engine::Clip> Idle, Anim;       // the clips before the action and during it
    bool isLoopAnim = false;                    // whether `Anim` repeats
    std::vector<EffectID> Sounds;
    std::vector<float> SoundTiming;  // when each sound plays
};

}  // namespace Orvale
