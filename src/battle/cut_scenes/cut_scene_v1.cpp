#include "battle/cut_scenes/cut_scene_v1.h"

#include <algorithm>
#include <utility>

#include "battle/cut_scenes/cut_scene_obj_action.h"
#include "battle/cut_scenes/cut_scene_ui_event.h"
#include "core/paths/d_route.h"
#include "core/paths/moving_on_d_route.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Rotation, engine::Routine, engine::SceneObject, engine::Tween, engine::Vec3;

DESCRIBE(CutSceneV1, CurrentScenario, CurrentElemt)

namespace {

constexpr float kSecondsToBlack = 1;

PlayerController& Viewer() { return *GameHub::instance()->player; }
SceneObject& ViewersCamera() { return Viewer().mainCamera->Object(); }

// The angles at the end of a shot that begins with `first`. About each axis the camera turns the short way
// round, unless the shot's ForceRotate names an angle, which can lead the long way round.
Vec3 EndAnglesOf(const CutSceneElemSimple& shot, Vec3 first) {
    Vec3 last = shot.To->Angles();
    for (const auto axis : {&Vec3::x, &Vec3::y, &Vec3::z}) {
        const float forced = shot.ForceRotate.*axis;
        const float shortWay = first.*axis + engine::DeltaAngle(first.*axis, last.*axis);
        last.*axis = forced != 0 ? forced : shortWay;
    }
    return last;
}

}  // namespace

// ---- Beginning and end

bool CutSceneV1::Init(CutSceneManager& owner) {
    manager = &owner;
    for (const auto& shot : Object().GetAllBelow<CutSceneElemRoute>()) shot->Route->CalculateSegments();
    for (const auto& route : manager->Path) route->CalculateSegments();
    if (!manager->Scenarios.empty()) ZombieInCutscene = ZombieCutscene::Spawn(manager->ZombieActions);
    return true;
}

void CutSceneV1::StartCutScene() {
    if (manager->Scenarios.empty()) return;
    CutSceneManager::isPlayingCutScene() = true;
    // The player gets this fixed direction for the scene. SkipForTutorial turns him back at the end.
    Viewer().Object().SetAngles({0, -180, 0});
    camorgpos = ViewersCamera().LocalPosition();
    camorgrot = ViewersCamera().LocalTurn();
    handorgrot = Viewer().gun->Object().Parent()->LocalTurn();
    CurrentScenario = engine::Random::Range(0, static_cast<int>(manager->Scenarios.size()));
    CurrentElemt = 0;

    for (const auto& actor : ZombieInCutscene) actor->Action();
    for (const auto& prop : manager->ObjectAction) prop->Action();
    for (const auto [id, time] : manager->Sounds)
        if (id != EffectID::None) After(time, [id = id] { SoundManager::instance()->PlayAudio2D(id); });
    PlayElement();
    // The gun is hidden by its size. Its position is set anew in every frame, so it could not be moved away.
    Viewer().gun->Object().SetLocalScale({});
}

void CutSceneV1::Done() {
    for (Tween& wait : std::exchange(waits, {})) wait.Kill();
    StopCamera();
    StartRoutine(RemoveActors());
    for (const auto& prop : manager->ObjectAction) {
        prop->Done();
        prop->Object().SetActive(false);  // the object of the CutSceneObjAction, not the prop that it changes
    }
    GiveBackTheView();
    SkipForTutorial();
}

// Starts the fight, after a scene or without one.
void CutSceneV1::SkipForTutorial() {
    Viewer().Object().SetAngles({0, Viewer().PlayerRotationDefaltY, 0});
    CutSceneManager::instance()->SkipForTutorial();
}

void CutSceneV1::GiveBackTheView() {
    SceneObject& rig = Viewer().cameraAnim->Object();
    rig.SetLocalPosition({});
    rig.SetLocalTurn({});
    ViewersCamera().SetLocalPosition(camorgpos);
    ViewersCamera().SetLocalTurn(camorgrot);
    Viewer().gun->Object().Parent()->SetLocalTurn(handorgrot);
    Viewer().gun->Object().SetLocalScale(Vec3::One());
}

// All actors vanish at once, but they are destroyed one by one, so that the first frame of the battle is not
// slow.
Routine<> CutSceneV1::RemoveActors() {
    const ZombieCutscene::Actors actors = std::exchange(ZombieInCutscene, {});
    for (const auto& actor : actors) actor->Object().SetActive(false);
    constexpr float kPause = 0.5f;  // seconds
    for (const auto& actor : actors) {
        actor->Object().Destroy();
        co_await engine::Seconds(kPause);
    }
}

// ---- Shots

const std::vector<engine::Ref<CutSceneElemBase>>& CutSceneV1::Elements() const {
    static const std::vector<engine::Ref<CutSceneElemBase>> kNone;
    const auto& scenario = manager->Scenarios[CurrentScenario];
    return scenario ? scenario->Elements : kNone;
}

void CutSceneV1::PlayElement() {
    StopCamera();
    const auto element = CurrentElemt < std::ssize(Elements()) ? Elements()[CurrentElemt] : nullptr;
    if (const auto shot = element.As<CutSceneElemSimple>()) return Play(*shot);
    if (const auto shot = element.As<CutSceneElemRoute>()) return Play(*shot);
    if (const auto shot = element.As<CutSceneElemRouteAnim>()) return Play(*shot);
    After(0, [this] { NextElement(); });  // the scenario is empty, or lacks this shot
}

void CutSceneV1::Play(const CutSceneElemSimple& shot) {
    SceneObject& camera = ViewersCamera();
    camera.SetPlace(shot.From->Position(), shot.From->Turn());
    constexpr float kShortestMove = 0.1f, kLeastTurn = 0.5f;  // metres; degrees
    const float distance = Distance(shot.From->Position(), shot.To->Position());
    const float angle = Angle(shot.From->Turn(), shot.To->Turn());
    isInMoving = distance > kShortestMove;
    isInRotate = angle > kLeastTurn;

    float end = 0;  // seconds until the camera rests
    if (isInMoving) {
        end = shot.MoveDelay + distance / shot.MoveSpeed;
        tweenpos = Tween::Move(camera, shot.To->Position(), distance / shot.MoveSpeed);
        tweenpos.Delay(shot.MoveDelay).Ease(engine::Ease::Linear).OnEnd([this] { FinishedMove(); });
    }
    if (isInRotate) {
        end = std::max(end, shot.RotateDelay + angle / shot.RotSpeed);
        const Vec3 first = shot.From->Angles(), last = EndAnglesOf(shot, first);
        tweenrot = Tween::Run(camera, angle / shot.RotSpeed,
                              [=](float t) { ViewersCamera().SetAngles(Lerp(first, last, t)); });
        tweenrot.Delay(shot.RotateDelay).Ease(engine::Ease::Linear).OnEnd([this] { FinishedRot(); });
    }
    CueFade(shot, end + shot.EndSceneDelay - kSecondsToBlack);
    EndShotIfAtRest();
}

void CutSceneV1::Play(const CutSceneElemRoute& shot) {
    moveonroute = ViewersCamera().Add<MovingOnDRoute>();
    moveonroute->Route = shot.Route;
    moveonroute->Speed = shot.Speed;
    // With AutoBrake the camera reaches its full speed in half a second, and slows down to a fifth of it.
    moveonroute->Accelerate = 2 * shot.Speed;
    moveonroute->MinSpeed = shot.Speed / 5;
    moveonroute->Rotate = shot.Rotate;
    moveonroute->AutoBrake = shot.AutoBrake;
    moveonroute->OnFinishedDRoute = [this] { MovingOnDRouteFinished(); };
    CueFade(shot, shot.Route->GetLength() / shot.Speed + shot.DelayBlack);
}

void CutSceneV1::Play(const CutSceneElemRouteAnim& shot) {
    const float length = shot.Anim->Length() + shot.EndSceneDelay;
    CueFade(shot, length - kSecondsToBlack);
    After(length, [this] { NextElement(); });
}

void CutSceneV1::CueFade(const CutSceneElemBase& shot, float seconds) {
    if (shot.UseBlackScene) After(seconds, [this] { manager->overlay->StartTransparent(); });
}

void CutSceneV1::FinishedMove() {
    isInMoving = false;
    EndShotIfAtRest();
}

void CutSceneV1::FinishedRot() {
    isInRotate = false;
    EndShotIfAtRest();
}

void CutSceneV1::EndShotIfAtRest() {
    if (!isInMoving && !isInRotate) After(Elements()[CurrentElemt]->EndSceneDelay, [this] { NextElement(); });
}

void CutSceneV1::NextElement() {
    if (!CutSceneManager::isPlayingCutScene()) return;
    if (CurrentElemt + 1 >= std::ssize(Elements())) return manager->CutSceneDone();
    ++CurrentElemt;
    PlayElement();
}

// Even with 0 seconds, `step` is called later and not by this function. Otherwise an empty scenario would end
// while StartCutScene still runs.
void CutSceneV1::After(float seconds, std::function<void()> step) {
    waits.push_back(Tween::Wait(*this, std::max(seconds, 0.0f)).OnEnd(std::move(step)));
}

void CutSceneV1::StopCamera() {
    tweenpos.Kill();
    tweenrot.Kill();
    if (const auto mover = std::exchange(moveonroute, nullptr)) {
        mover->SetEnabled(false);
        mover->Destroy();
    }
}

}  // namespace Orvale
