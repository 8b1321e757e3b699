#include "guns/double_magnum.h"

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "guns/bullet_controller.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"

namespace Orvale {

using namespace engine;

namespace {

Routine<> FireDelay(GunController* gun, bool isRight, float delay) {
    co_await Seconds(delay);
    gun->FireOneSide(isRight);
}

}  // namespace

void DoubleMagnum::HandleShotting() {
    constexpr float kPause = 1;  // seconds
    const int right = gunController.bulletController->curBullet();
    const int left = gunController.bulletController->curBulletLeft();
    const bool hasPaused = Time::Now() > lasttimeshot + kPause;
    lasttimeshot = Time::Now();
    // "Ultimate" is the volley of the last two bullets, and "tween" a shot with both revolvers at once.
    gunController.isUltimateShooting = right == 1 && left == 1;
    gunController.isTweenShooting = hasPaused && right > 1 && left > 1;
    if (gunController.isUltimateShooting) return;
    if (!gunController.isTweenShooting) DoubleGunBase::HandleShotting();
    // A double shot takes the time of two. Between single shots the time varies by up to a tenth.
    const double interval = gunController.isTweenShooting ? 2 : 1 + Random::Range(-0.1f, 0.1f);
    GunBuffs::SetInterval(gunController, "Revolvers", interval);
}

void DoubleMagnum::UltimateShooting() {
    for (const float delay : rightgunultimatetrigger)
        gunController.StartRoutine(FireDelay(&gunController, /*isRight=*/true, delay));
    for (const float delay : leftgunultimatetrigger)
        gunController.StartRoutine(FireDelay(&gunController, /*isRight=*/false, delay));
}

}  // namespace Orvale
