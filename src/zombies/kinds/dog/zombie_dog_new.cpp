#include "zombies/kinds/dog/zombie_dog_new.h"

#include "game/game_hub.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/kinds/his_view.h"

namespace Orvale {

bool ZombieDogNew::CanBeShot() {
    constexpr float kAtHisFeet = 2;  // metres
    const Vec3 way = (Position() - GameHub::instance()->player->Position()).Flat();
    if (way.Length() < kAtHisFeet) return true;
    const float yaw = engine::Rotation::Look(way).EulerAngles().y;
    return std::abs(engine::DeltaAngle(yaw, WithinHisTurn(yaw, 0))) < 1;
}

DESCRIBE(ZombieDogNew, hpRateLoseCancleSpecialAttack, hellhoundLetsGoAt, fury)

// It crouches until `counterStep1`, flies at the player, bites at `counterStep2` and drops back.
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
        flight.Speed(animator->Speed());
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

    void Leap() {
        step = Step::Leap;
        const Vec3 feet = GameHub::instance()->player->Position() - Vec3::Up() * 1.7f;
        const float yaw = engine::Rotation::Look((zombie->Position() - feet).Flat()).EulerAngles().y;
        const Vec3 away = engine::Rotation::Euler(0, WithinHisTurn(yaw), 0).Forward();
        landingPos = feet + away * landsAt;
        landingPos = engine::Navigation::Nearest(landingPos, 5).value_or(landingPos);
        MoveTo(feet + away * bitesAt, 0.48f);
    }
    void Bite() {
        step = Step::Land;
        zombie->AttackFirstDone();
        GameHub::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::BossCenter);
        MoveTo(landingPos, 0.34f);
        zombie->Sound(EffectID::DogAttackSpecial, engine::Random::Range(-0.1f, 0.1f));
    }
    void MoveTo(Vec3 point, float seconds) {
        engine::Tween::CompleteAllOf(zombie->Object());
        flight = engine::Tween::Move(zombie->Object(), point, seconds).Ease(engine::Ease::OutCubic);
    }

    float counterStep1 = 0, counterStep2 = 0;
    float bitesAt = 1.75f, landsAt = 2;  // metres from the player
    enum class Step { Crouch, Leap, Land } step = Step::Crouch;
    engine::Tween flight;
    Vec3 landingPos;
};
DESCRIBE(OnDogSpecialAttack, counterStep1, counterStep2, bitesAt, landsAt)

}  // namespace Orvale
