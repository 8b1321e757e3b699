#include "guns/static_bow/static_bow_chaining_effect.h"

#include "engine/core/time.h"
#include "engine/math/numbers.h"
#include "engine/render/camera.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(StaticBowArrowChainingEffect, _zapEffect)

void StaticBowArrowChainingEffect::Init(GunController& source, SceneObject& arrowTip, const Goal& to,
                                        float seconds) {
    constexpr float kFadeTime = 0.5f;  // seconds
    gun = source;
    tip = arrowTip;
    goal = to;
    timer = seconds;
    untilNewShape = 0;
    despawnDelay = kFadeTime;
    randomTime = Random::Range(0.0f, 2.0f);
    Follow();
}

void StaticBowArrowChainingEffect::Unlink() { timer = 0; }

bool StaticBowArrowChainingEffect::IsGoalDead() const {
    return goal.thrown ? goal.thrown->isDead : !goal.zombie.IsAlive();
}

void StaticBowArrowChainingEffect::OnFrame() {
    JaggedLine::OnFrame();
    if (!gun || GameHub::instance()->IsGameEnd()) despawnDelay = 0;  // no fading after the battle
    if (IsLinked()) timer -= Time::Delta();
    if (IsLinked()) {  // unless the time has just run out
        if (!IsGoalDead()) return Follow();
        Zap();
        Unlink();
    }
    despawnDelay -= Time::Delta();  // the lightning fades
    if (despawnDelay <= 0) GunController::spawnPool().GiveBack(Object());
}

void StaticBowArrowChainingEffect::Follow() {
    constexpr float FREQUENCY = 2;       // how fast the lightning's end wanders over the target
    constexpr float kShapeTime = 0.05f;  // seconds that the lightning keeps a shape
    if (!tip || !goal.low || !goal.high) return Unlink();
    point = Lerp(goal.low->Position(), goal.high->Position(),
                 PerlinNoise(0, (randomTime + Time::Now()) * FREQUENCY));
    SetPosition(tip->Position());
    untilNewShape -= Time::Delta();
    if (untilNewShape > 0) return;
    untilNewShape = kShapeTime;
    StartAction({}, Object().ToLocal(point));
}

// The flash and the sound when the target dies.
void StaticBowArrowChainingEffect::Zap() {
    gun->Playsound("Staticbow - 08. Dead Zap", point, /*pitch=*/1, /*loop=*/false, /*fadeDuration=*/0,
                   /*volume=*/0.5f);
    _zapEffect->SetPosition(point);
    if (const auto& camera = gun->playerController->mainCamera)
        _zapEffect->Object().LookAt(camera->Position());
    _zapEffect->Play();
}

}  // namespace Orvale
