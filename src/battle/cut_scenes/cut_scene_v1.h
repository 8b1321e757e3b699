#pragma once

#include <vector>

#include "battle/cut_scene_manager.h"
#include "battle/cut_scenes/cut_scene_cast.h"

namespace Orvale {

// An opening scene made of shots, which the player's own camera takes one after the other.

class CutSceneElemBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Timing {
        float length, fadeCue;  // seconds from its beginning
    };

    // Sets the camera going, by tweens of its object or a mover on it.
    virtual Timing Shoot(engine::SceneObject& camera) = 0;

    bool UseBlackScene = true;  // it fades to the next through black

protected:
    float EndSceneDelay = 0;
};

// Moves and turns from one place to another.
class CutSceneElemSimple : public CutSceneElemBase {
    DESCRIBED(CutSceneElemBase)
public:
    Timing Shoot(engine::SceneObject& camera) override;

private:
    engine::Ref<engine::SceneObject> From, To;
    float MoveSpeed = 1, RotSpeed = 30, MoveDelay = 0, RotateDelay = 0;
    engine::Vec3 ForceRotate;  // angles that are not 0 take the place of those at the end
};

// Travels along a route, and is over at its end.
class CutSceneElemRoute : public CutSceneElemBase {
    DESCRIBED(CutSceneElemBase)
public:
    Timing Shoot(engine::SceneObject& camera) override;

private:
    engine::Ref<DRoute> Route;
    float Speed = 1, DelayBlack = 0;
    bool Rotate = true, AutoBrake = false;
};

// Leaves the camera alone for as long as a clip lasts.
class CutSceneElemRouteAnim : public CutSceneElemBase {
    DESCRIBED(CutSceneElemBase)
public:
    Timing Shoot(engine::SceneObject& camera) override;

private:
    engine::Ref<engine::Clip> Anim;
};

// A scenario.
class CutSceneItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<CutSceneElemBase>> Elements;
};

// Plays one of the manager's scenarios.
class CutSceneV1 : public ICutScene {
    DESCRIBED(ICutScene)
public:
    bool Init(CutSceneManager& owner) override;
    void StartCutScene() override;
    void Done() override;

private:
    engine::Routine<> PlayScenario(engine::Ref<CutSceneItem> scenario);
    engine::Routine<> PlaySound(CutSceneSound sound);
    engine::Routine<> FadeAfter(float seconds);
    engine::Routine<> DestroyActors();

    engine::Ref<CutSceneManager> manager;
    ZombieCutscene::Actors ZombieInCutscene;
    engine::Vec3 camorgpos;
    engine::Rotation camorgrot;
};

}  // namespace Orvale
