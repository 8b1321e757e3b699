#include "guns/saw/saw_bullet_animation.h"

#include "engine/audio/sound_source.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SawBulletAnimation, blade, spinning)

namespace {

constexpr Vec3 kBladeBelow{0, -0.05f, 0};  // metres: where the blade hides in the gun
constexpr float kBladeSeconds = 0.1f;  // seconds that the blade takes to rise, and waits until it disappears

}  // namespace

void SawBulletAnimation::Appear() {
    blade->SetActive(true);
    rising.Kill();
    rising = Tween::MoveLocal(*blade, {}, kBladeSeconds).OnEnd([this] {
        if (spinning) spinning->Play();
    });
}

void SawBulletAnimation::Disappear() {
    rising.Kill();
    blade->SetActive(false);
    blade->SetLocalPosition(kBladeBelow);
    if (spinning) spinning->Stop();
}

// Nothing is reloaded here: the blade disappears after a moment. When the gun can fire again, it calls
// Appear.
void SawBulletAnimation::Reload() {
    rising.Kill();
    rising = Tween::Wait(*blade, kBladeSeconds).OnEnd([this] { Disappear(); });
}

void SawBulletAnimation::HoldSound(bool isHeld) {
    if (!spinning) return;
    if (isHeld)
        spinning->Pause();
    else
        spinning->Resume();
}

}  // namespace Orvale
