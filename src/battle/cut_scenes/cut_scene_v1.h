#pragma once

#include <functional>

#include "battle/cut_scenes/cut_scene_item.h"
#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/cut_scenes/zombie_cutscene.h"
#include "engine/core/tween.h"

namespace Orvale {

class MovingOnDRoute;

// Plays an opening scene that consists of shots. It chooses one of the manager's scenarios at random, and
// films with the player's own camera.
class CutSceneV1 : public ICutScene {
    DESCRIBED(ICutScene)
public:
    bool Init(CutSceneManager& owner) override;
    void StartCutScene() override;
    void Done() override;
    void SkipForTutorial() override;

    int CurrentScenario = 0;  // in the manager's list
    int CurrentElemt = 0;     // the current shot of the scenario, counted from 0

private:
    void PlayElement();
    void Play(const CutSceneElemSimple& shot);
    void Play(const CutSceneElemRoute& shot);
    void Play(const CutSceneElemRouteAnim& shot);
    // If the shot ends with a fade to black, the fade will begin after so many seconds.
    void CueFade(const CutSceneElemBase& shot, float seconds);

    void FinishedMove();
    void FinishedRot();
    void MovingOnDRouteFinished() { NextElement(); }
    void EndShotIfAtRest();  // plans the next shot if the camera neither moves nor turns any more
    void NextElement();

    const std::vector<engine::Ref<CutSceneElemBase>>& Elements() const;
    void After(float seconds, std::function<void()> step);  // `step` is not called if the scene ends before
    void StopCamera();
    void GiveBackTheView();  // puts the player's camera and gun back to where they were before the scene
    engine::Routine<> RemoveActors();

    engine::Ref<CutSceneManager> manager;
    ZombieCutscene::Actors ZombieInCutscene;
    // Where the player's camera and hands were before the scene.
    engine::Vec3 camorgpos;
    engine::Rotation camorgrot, handorgrot;
    // What moves the camera: the tweens in a CutSceneElemSimple, `moveonroute` in a CutSceneElemRoute.
    engine::Tween tweenpos, tweenrot;
    engine::Ref<MovingOnDRoute> moveonroute;
    std::vector<engine::Tween> waits;  // the calls that After has planned
    bool isInMoving = false, isInRotate = false;
};

}  // namespace Orvale
