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
    DESCRIBED_NESTED_ENUM(eActionType, int, None = 0, Poison = 1, Attack = 2, AttackWindow = 3)

    std::vector<engine::TemplateRef> ZombieCutscene;  // the actor is a random one of these figures
    eMoveType MoveType = eMoveType::None;
    engine::Ref<DRoute> Route;
    float Speed = 1;
    eActionType ActionType = eActionType::None;
    float StartTime = 0, StartActionTime = 0;       // seconds until the actor appears, and until his action
    float EndTime = 0;                              // seconds until he vanishes; with 0 he stays
    engine::Ref<engine::SceneObject> ActionObject;  // during the action, the actor faces this object
    engine::Ref<engine::SceneObject> ForceDir;      // or, if this is set, he faces as this object does
    engine::Ref<engine::Clip> Idle, Anim;           // the clips before the action and during it
    bool isLoopAnim = false;
    std::vector<EffectID> Sounds;
    std::vector<float> SoundTiming;  // for each sound, the seconds until it plays
};

}  // namespace Orvale
