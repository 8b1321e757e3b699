#include "battle/cut_scenes/cut_scene_v1.h"

#include <algorithm>

#include "battle/cut_scenes/cut_scene_ui.h"
#include "core/paths/d_route.h"
#include "core/paths/moving_on_d_route.h"
#include "effects/sound_manager.h"
#include "engine/render/camera.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Routine, engine::SceneObject, engine::Seconds, engine::Tween, engine::Vec3;

DESCRIBE(CutSceneElemBase, UseBlackScene, EndSceneDelay)
DESCRIBE(CutSceneElemSimple, From, To, MoveSpeed, RotSpeed, MoveDelay, RotateDelay, ForceRotate)
DESCRIBE(CutSceneElemRoute, Route, Speed, DelayBlack, Rotate, AutoBrake)
DESCRIBE(CutSceneElemRouteAnim, Anim)
DESCRIBE(CutSceneItem, Elements)
DESCRIBE(CutSceneV1)

namespace {

constexpr float kSecondsToBlack = 1;

SceneObject& PlayerCamera() { return DSystem::instance()->player->mainCamera->Object(); }

void StopCamera() {
    Tween::KillAllOf(PlayerCamera());
    if (const auto mover = PlayerCamera().Get<MovingOnDRoute>()) mover->DestroyNow();
}

}  // namespace

// ---- Shots

CutSceneElemBase::Timing CutSceneElemSimple::Shoot(SceneObject& camera) {
    camera.SetPlace(From->Position(), From->Turn());
    float end = 0;
    if (const float way = Distance(From->Position(), To->Position()); way > 0.1f) {
        Tween::Move(camera, To->Position(), way / MoveSpeed).Delay(MoveDelay).Ease(engine::Ease::Linear);
        end = MoveDelay + way / MoveSpeed;
    }
    if (const float angle = Angle(From->Turn(), To->Turn()); angle > 0.5f) {
        Vec3 last = To->Angles();
        for (const auto axis : {&Vec3::x, &Vec3::y, &Vec3::z})
            if (ForceRotate.*axis != 0) last.*axis = ForceRotate.*axis;
        Tween::Turn(camera, engine::Rotation::Euler(last), angle / RotSpeed)
            .Delay(RotateDelay)
            .Ease(engine::Ease::Linear);
        end = std::max(end, RotateDelay + angle / RotSpeed);
    }
    return {end + EndSceneDelay, end + EndSceneDelay - kSecondsToBlack};
}

CutSceneElemBase::Timing CutSceneElemRoute::Shoot(SceneObject& camera) {
    Route->CalculateSegments();
    MovingOnDRoute& mover = *camera.Add<MovingOnDRoute>();
    mover.Route = Route;
    mover.Speed = Speed, mover.Accelerate = 2 * Speed, mover.MinSpeed = Speed / 5;
    mover.Rotate = Rotate, mover.AutoBrake = AutoBrake;
    return {0, Route->GetLength() / Speed + DelayBlack};
}

CutSceneElemBase::Timing CutSceneElemRouteAnim::Shoot(SceneObject&) {
    return {Anim->Length() + EndSceneDelay, Anim->Length() + EndSceneDelay - kSecondsToBlack};
}

// ---- The player

bool CutSceneV1::Init(CutSceneManager& owner) {
    manager = &owner;
    for (const auto& route : manager->Path) route->CalculateSegments();
    ZombieInCutscene = ZombieCutscene::Spawn(manager->ZombieActions);
    return true;
}

void CutSceneV1::StartCutScene() {
    if (manager->Scenarios.empty()) return;
    CutSceneManager::isPlayingCutScene() = true;
    camorgpos = PlayerCamera().LocalPosition();
    camorgrot = PlayerCamera().LocalTurn();
    DSystem::instance()->player->gun->Object().SetLocalScale({});  // its place is set anew in every frame

    for (const auto& actor : ZombieInCutscene) actor->Action();
    for (const auto& prop : manager->ObjectAction) prop->Action();
    for (const CutSceneSound& sound : manager->Sounds) StartRoutine(PlaySound(sound));
    StartRoutine(PlayScenario(
        manager->Scenarios[engine::Random::Range(0, static_cast<int>(manager->Scenarios.size()))]));
}

Routine<> CutSceneV1::PlayScenario(engine::Ref<CutSceneItem> scenario) {
    for (const auto& element : scenario->Elements) {
        if (!element) continue;
        StopCamera();
        const CutSceneElemBase::Timing timing = element->Shoot(PlayerCamera());
        if (element->UseBlackScene) StartRoutine(FadeAfter(timing.fadeCue));
        co_await Seconds(timing.length);
        for (const auto mover = PlayerCamera().Get<MovingOnDRoute>(); mover && mover->IsEnabled();)
            co_await engine::NextFrame();
    }
    co_await engine::NextFrame();  // an empty one ends only after it has begun
    manager->CutSceneDone();
}

Routine<> CutSceneV1::PlaySound(CutSceneSound sound) {
    co_await Seconds(sound.time);
    SoundManager::instance()->PlayAudio2D(sound.soundid);
}

Routine<> CutSceneV1::FadeAfter(float seconds) {
    co_await Seconds(seconds);
    if (manager->overlay) manager->overlay->StartTransparent();
}

void CutSceneV1::Done() {
    StopAllRoutines();
    StopCamera();
    PlayerCamera().SetLocalPosition(camorgpos);
    PlayerCamera().SetLocalTurn(camorgrot);
    DSystem::instance()->player->gun->Object().SetLocalScale(Vec3::One());
    for (const auto& prop : manager->ObjectAction) {
        prop->Done();
        prop->Object().SetActive(false);
    }
    for (const auto& actor : ZombieInCutscene) actor->Object().SetActive(false);
    StartRoutine(DestroyActors());
}

// Not all in the battle's first frame.
Routine<> CutSceneV1::DestroyActors() {
    const ZombieCutscene::Actors actors = std::exchange(ZombieInCutscene, {});
    for (const auto& actor : actors) {
        actor->Object().Destroy();
        co_await Seconds(0.5f);
    }
}

}  // namespace Orvale
