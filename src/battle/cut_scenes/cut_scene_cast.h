#pragma once

#include <vector>

#include "engine/animation/clip.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "engine/scene/template.h"
#include "terms/effect_id.h"

namespace Orvale {

// Who and what acts in an opening scene.

class DRoute;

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

// What happens to a prop, at its time.
class CutSceneObjAction : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Action();
    void Done();

protected:
    virtual void Begin() {}
    virtual void End() {}  // only if it has begun

    engine::Ref<engine::SceneObject> Obj;
    bool isStoreOriginal = true;  // the prop is put back at the end

private:
    engine::Routine<> BeginInTime();

    float StartTime = 0;
    bool hasBegun = false;
};

class CutSceneObjActionRotate : public CutSceneObjAction {
    DESCRIBED(CutSceneObjAction)
public:
    DESCRIBED_NESTED_ENUM(Style, int, Once = 0, Loop = 1, PingPong = 2)

private:
    void Begin() override;
    void End() override;

    engine::Vec3 from, to, OriginalRotation;
    float duration = 1;
    Style style = Style::Once;
    engine::Tween rotate;
};

class CutSceneWindowBreak : public CutSceneObjAction {
    DESCRIBED(CutSceneObjAction)
private:
    void Begin() override;
    void End() override;

    engine::Ref<engine::SceneObject> BrokenEffect, EffectDir;
};

// The top of a timeline's scene. What sounds below it follows the player's switch for music.
class ZUR_CutSceneCreator : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
};

}  // namespace Orvale
