/*
 * Carries the object along a straight course in slow motion and then lingers on the hit. Init sets
 * the course and starts Fly, which moves the object each frame until it nears the goal, grows too
 * old or finds isTouchZombie set. Either Fly or OnTriggerEnter then starts OnTouchZombie, and that
 * flag keeps the other from starting it again. The stages are published to Gameplay through
 * SetStep.
 */
#include "unused/effects/sniper_bullet.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "engine/audio/sound_source.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"
#include "player/player_controller.h"
#include "unused/player/camera_move_last_shot.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SniperBullet, Bullet, goal, bulletRotateSpeed, bulletRotateAcc, speed, accelerate, lifeTime,
         backSpeed, timeDelayActionState2, Launch)

// The director waits for it.
void SniperBullet::SetStep(Step step) {
    if (Gameplay::IsInstanceValid()) Gameplay::instance()->playingLastShotSniperStep = step;
}

void SniperBullet::Launch() {
    // Must come before Init, which measures the course from the current position.
    Object().SetLocalPosition({});
    Init(goal->Position(), nullptr);
}

void SniperBullet::Init(Vec3 destination, const Ref<ZombieBase>& victim) {
    zombie = victim;
    toPoint = destination;
    // Not normalised: its length is the whole way, so the pace in Fly is a share of the way per
    // second. With the default 0.5 for speed and accelerate, a quarter of the way is done after 1
    // second, and the rest takes 1.5 more.
    direction = destination - Position();
    isTouchZombie = false;
    Bullet->SetActive(true);
    Object().LookAt(destination);
    const auto& game = DSystem::instance();
    if (game) game->sniperBullet = Object();
    if (!game || game->userData->isEnableSoundEffect()) Get<SoundSource>()->Play();
    SetStep(Flying);
    StartRoutine(Fly());
}

Routine<> SniperBullet::Fly() {
    constexpr float kSlowest = 0.02f, kSlow = 0.15f, kWakes = 3, kNear = 1;
    float pace = 0, spin = 0, scale = kSlowest;
    for (float age = 0; !isTouchZombie && age < lifeTime; age += Time::Delta()) {
        slowMotion.Set(scale = std::min(scale + kWakes * Time::Delta(), kSlow));
        const auto player = DSystem::instance() ? DSystem::instance()->player : nullptr;
        // The distance from the player also counts, so a long frame that steps over the goal still
        // ends the flight. With the goal 50 units from the player, the bullet stops beyond 49.
        if (Distance(Position(), toPoint) < kNear ||
            (player &&
             Distance(Position(), player->Position()) > Distance(toPoint, player->Position()) - kNear))
            break;
        spin = std::min(spin + bulletRotateAcc * Time::Delta(), bulletRotateSpeed);
        pace = std::min(pace + accelerate * Time::Delta(), speed);
        Bullet->SetLocalTurn(Bullet->LocalTurn() * Rotation::Euler(0, 0, spin * Time::Delta()));
        SetPosition(Position() + direction * (pace * Time::Delta()));
        co_await NextFrame();
    }
    if (!isTouchZombie) co_await OnTouchZombie();
}

void SniperBullet::OnTriggerEnter(Collider& other) {
    if (Bullet->IsActive() && !isTouchZombie && other.Object().Tag() == DDefine::ZombieTag)
        StartRoutine(OnTouchZombie());
}

Routine<> SniperBullet::OnTouchZombie() {
    constexpr float kStops = 0.1f, kSlow = 0.25f, kFalls = 1.5f;
    // Set before the first wait, so Fly's loop ends and further triggers are ignored.
    isTouchZombie = true;
    Bullet->SetActive(false);
    Get<SoundSource>()->Stop();
    if (const auto camera = Object().GetBelow<CameraMoveLastShot>()) camera->FollowZombie();
    SetStep(Touched);
    slowMotion.End();
    co_await Seconds(kStops);
    SetStep(Falling);
    if (Gameplay::IsInstanceValid()) Gameplay::instance()->ResumeAllZombie();
    slowMotion.Set(kSlow);
    for (float age = 0; age < kFalls; age += Time::Delta()) {
        if (age > timeDelayActionState2) DriftBack();
        co_await NextFrame();
    }
    slowMotion.End();
}

void SniperBullet::DriftBack() {
    // Launch passes no victim, so after it the object stays where it is.
    if (!zombie || zombie->isDespawned || !zombie->bodyPart) return;
    const Rotation toBody = Rotation::Look(zombie->bodyPart->Position() - Position());
    // Moves back along the world's forward axis, not the bullet's own.
    Object().SetPlace(Position() - Vec3::Forward() * (backSpeed * Time::Delta()),
                      Slerp(Turn(), toBody, 2.5f * Time::Delta()));
}

}  // namespace Orvale
