#include "effects/scenery/scene_motions.h"

#include <cmath>

#include "engine/animation/clip_player.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/render/light.h"
#include "engine/ui/image.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(YAnimator, yOffset, speed, passedTime)
DESCRIBE(CameraShake, frequency, amplitudePosition, amplitudeRotation)
DESCRIBE(RandomizeColor)
DESCRIBE(SC_EF_LightAnim_01, LightAnimCurve, DelayLight)
DESCRIBE(SC_EF_LoadEF_01, batAanim, DoiTuongPlayAnimation, TenAnimation, DelayAnimation, Effect1, PosEffect1,
         RandomPosEf, DelayEffect1, DoiTuongDeactive, DelayDeactive, Effect2, PosEffect2, DelayEffect2,
         shrinks)
DESCRIBE(ThuCaiviTri, cucBox, isOneTime)
DESCRIBE(RemapExplosionPosition, animObjs, heightOffset, time, anim, Reset)
DESCRIBE(Log)

void YAnimator::OnFrame() {
    passedTime += Time::Delta() * speed;
    SetPosition(normalPosition + Vec3::Up() * (yOffset * std::sin(passedTime)));
}

void CameraShake::OnFrame() {
    const auto noise = [this](float row) {
        return 2 * engine::PerlinNoise(row, Time::Now() * frequency) - 1;
    };
    const Vec3 sway{noise(0), noise(1), noise(2)};
    Object().SetPlace(
        cameraPosition + sway * amplitudePosition,
        cameraRotation * engine::Rotation::Euler(sway * (amplitudeRotation * engine::kDegrees)));
}

void RandomizeColor::OnFrame() {
    if ((count += Time::Delta()) <= 0.1f) return;
    count = 0;
    Get<engine::Image>()->SetColour(
        {chance.Range(0.1f, 0.9f), chance.Range(0.1f, 0.9f), chance.Range(0.1f, 0.9f), 1});
}

void SC_EF_LightAnim_01::OnFrame() {
    constexpr float kStep = 0.05f;
    if ((currTime += Time::Delta()) < DelayLight + demAnim + kStep) return;
    demAnim += kStep;
    Get<engine::Light>()->SetStrength(LightAnimCurve.At(currTime));
}

void SC_EF_LoadEF_01::OnFrame() {
    if (!std::exchange(batAanim, false)) return;
    const auto after = [this](float seconds, engine::Timer::Action step) {
        engine::Timer::After(seconds, std::move(step), this);
    };
    if (TenAnimation.size() > 1)
        after(DelayAnimation,
              [this] { DoiTuongPlayAnimation->Get<engine::ClipPlayer>()->Play(TenAnimation); });
    if (Effect1)
        after(DelayEffect1, [this] {
            if (shrinks) Object().SetLocalScale(Vec3::One() * 0.0001f);
            const auto any = [] { return engine::Random::Range(-1.0f, 1.0f); };
            Effect1->Clone(PosEffect1.Get())->SetLocalPosition(Vec3{any(), any(), any()} * RandomPosEf);
        });
    if (DoiTuongDeactive) after(DelayDeactive, [this] { DoiTuongDeactive->SetActive(false); });
    if (Effect2) after(DelayEffect2, [this] { Effect2->Clone(PosEffect2.Get())->SetLocalPosition({}); });
}

void ThuCaiviTri::OnFrame() {
    if ((limitTime += Time::Delta()) > 0.1f) {
        cucBox->SetPosition(cucBox->Position().Flat() + Vec3::Up() * 0.1f);
        limitTime = 0;
    }
    if (isOneTime) SetEnabled(false);
}

void RemapExplosionPosition::OnLateFrame() {
    for (const auto& piece : animObjs)
        piece->SetPosition(piece->Position() + Vec3::Up() * (heightOffset * time));
}

void Log::OnEnable() { CDebug::LogR(" ENABLE - Game object " + Name()); }
void Log::OnDisable() { CDebug::LogR(" DISABLE - Game object " + Name()); }

}  // namespace Orvale
