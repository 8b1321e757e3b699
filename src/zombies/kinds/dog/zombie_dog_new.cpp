#include "zombies/kinds/dog/zombie_dog_new.h"

#include "game/game_hub.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/his_view.h"

namespace Orvale {

// In many scenes the player can't turn to all sides. But he can always hit a dog that is right at his feet.
bool ZombieDogNew::CanBeShot() {
    constexpr float kAtHisFeet = 2;      // metres
    constexpr float kRoundingError = 1;  // degrees
    const Vec3 fromPlayer = (Position() - GameHub::instance()->player->Position()).Flat();
    if (fromPlayer.Length() < kAtHisFeet) return true;
    const float yaw = engine::Rotation::Look(fromPlayer).EulerAngles().y;
    const float closestAim = WithinHisTurn(yaw, /*spare=*/0);
    return std::abs(engine::DeltaAngle(yaw, closestAim)) < kRoundingError;
}

DESCRIBE(ZombieDogNew, hpRateLoseCancleSpecialAttack, hellhoundLetsGoAt, fury)

// The pounce. The dog crouches until `counterStep1`, leaps at the player, bites him at `counterStep2`, and
// drops back to the ground. If it is hurt badly while it crouches, it gives up: `InBlockStep` is then false,
// and it doesn't leap.
class OnDogSpecialAttack : public ZombieStateBehaviour<ZombieDogNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->CheckHPRateWhenStartSpecialAttack();
        zombie->SetBool(DAnimParam::IsInSpecialAttack, true);
        zombie->SetBool(DAnimParam::InBlockStep, true);
        zombie->SetBool(DAnimParam::HaveSpecialAttack, false);
        engine::Tween::CompleteAllOf(zombie->Object());
        zombie->Growl();
        step = Step::Crouch;
    }
    void Frame(float progress) override {
        zombie->ForedUpdateShadow(true);
        flight.Speed(animator->Speed());  // a skill that slows the clip also slows the leap
        if (step == Step::Crouch) {
            zombie->CheckCancleSpecialAttack();
            if (progress >= counterStep1 && zombie->InBlockStep()) Leap();
        } else if (step == Step::Leap && progress >= counterStep2) {
            Bite();
        }
    }
    void Exit() override {
        zombie->ClearBools({DAnimParam::IsInSpecialAttack, DAnimParam::InBlockStep});
        zombie->ForedUpdateShadow(false);
        zombie->additionalAttackRange = 0;
        zombie->SetFury(false);
        engine::Tween::CompleteAllOf(zombie->Object());
    }

    // It leaps to a place towards which the player can turn, so that he sees the bite.
    void Leap() {
        constexpr float kHeightOfEyes = 1.7f, kFarthestGround = 5;  // metres
        constexpr float kLeapTime = 0.48f;                          // seconds
        step = Step::Leap;
        const Vec3 feet = GameHub::instance()->player->Position() - Vec3::Up() * kHeightOfEyes;
        const float yaw = engine::Rotation::Look((zombie->Position() - feet).Flat()).EulerAngles().y;
        const Vec3 away = engine::Rotation::Euler(0, WithinHisTurn(yaw), 0).Forward();
        landingPos = feet + away * landsAt;
        landingPos = engine::Navigation::Nearest(landingPos, kFarthestGround).value_or(landingPos);
        MoveTo(feet + away * bitesAt, kLeapTime);
    }
    void Bite() {
        constexpr float kDropTime = 0.34f;  // seconds
        step = Step::Land;
        zombie->AttackFirstDone();
        // The player's view reels as after the blow of a boss.
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::BossCenter);
        MoveTo(landingPos, kDropTime);
        zombie->Sound(EffectID::DogAttackSpecial, /*addPitch=*/engine::Random::Range(-0.1f, 0.1f));
    }
    void MoveTo(Vec3 point, float seconds) {
        engine::Tween::CompleteAllOf(zombie->Object());
        flight = engine::Tween::Move(zombie->Object(), point, seconds).Ease(engine::Ease::OutCubic);
    }

    float counterStep1 = 0, counterStep2 = 0;  // the moments of leap and bite, as parts of the clip
    float bitesAt = 1.75f, landsAt = 2;        // metres from the player
    enum class Step { Crouch, Leap, Land } step = Step::Crouch;
    engine::Tween flight;
    Vec3 landingPos;
};
DESCRIBE(OnDogSpecialAttack, counterStep1, counterStep2, bitesAt, landsAt)

}  // namespace Orvale
