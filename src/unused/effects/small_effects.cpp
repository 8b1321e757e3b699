/*
 * Small components that work independently of each other: some clone, replay, hide or destroy
 * things after a time, others feed changing values to materials, fade parts or play a clip. Delays
 * and repeats are set going in OnSceneStart through timers and routines, while countdowns and
 * material values are handled frame by frame.
 */
#include "unused/effects/small_effects.h"

#include <cmath>

#include "core/util/dates.h"
#include "core/util/easing.h"
#include "effects/dissolving.h"
#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"

namespace Orvale {

using namespace engine;

DESCRIBE(speedController, AnimSpeed, percentStart, timeDelay, ScaleX, ScaleY, ScaleZ, IsLoop, IsRandomStart,
         IsScale, isDelay, objReference)
DESCRIBE(sailorJumpPoint, SpawnPoint)
DESCRIBE(PlayEF, Effect, DelayPlay, RandomPlay, RandomFrom, RandlomTo)
DESCRIBE(PlayParticle, delayFrom, delayTo)
DESCRIBE(InactiveObjTimed, InactiveObjTime)
DESCRIBE(DestroyIgnoreTimeScale)
DESCRIBE(StandardShaderControl, meshGun)
DESCRIBE(PositionTextureUpdater, targets, mat)
DESCRIBE(PirateDissolve, parts)

void PlayEF::OnSceneStart() {
    if (RandomPlay) DelayPlay = Random::Range(RandomFrom, RandlomTo);
    // The place and turn are read when the timer ends, so the clone appears where the object is by
    // then.
    Timer::After(
        DelayPlay, [this] { Effect->Clone(Position(), Object().Turn())->SetParent(&Object()); }, this);
}

void PlayParticle::OnSceneStart() { StartRoutine(Repeat()); }

Routine<> PlayParticle::Repeat() {
    const Ref<ParticleSystem> particles = Get<ParticleSystem>();
    for (;;) {
        co_await Seconds(Random::Range(delayFrom, delayTo));
        // Stopped first, so that a play still under way gives way to a new one.
        particles->Stop();
        particles->Play();
    }
}

void InactiveObjTimed::OnFrame() {
    // A count of 0 or less means that no countdown runs. Once it has fallen below 0, the object
    // can be switched on again without being hidden at once.
    if (count > 0 && (count -= Time::Delta()) < 0) Object().SetActive(false);
}

void DestroyIgnoreTimeScale::SetupTime(float seconds) {
    // The end is kept in milliseconds on DUtil's clock, not in engine time: 2.5 seconds give the
    // present count plus 2500.
    curTime = DUtil::GetNumberOfMiliSecondsFromMilestone() + ToInt<std::int64_t>(seconds * 1000);
}

void DestroyIgnoreTimeScale::OnFrame() {
    if (curTime < DUtil::GetNumberOfMiliSecondsFromMilestone()) Object().Destroy();
}

void StandardShaderControl::OnFrame() {
    constexpr float kSeconds = 3;
    // The remainder repeats the cycle every 3 seconds. An eased value of 0 gives 0.5 and one of 1
    // gives 2.5, so the glow does not go out in between.
    const float light = 2 * DUtil::easeInOutQuadPingPong(std::fmod(Time::Now(), kSeconds) / kSeconds) + 0.5f;
    meshGun->Get<Solids>()->OwnMaterial().Set("_EmissionColor",
                                              Colour{light, 0.88f * light, 0.35f * light, light});
}

void PositionTextureUpdater::OnLateFrame() {
    const Vec3 eye = Camera::Main()->Position();
    mat->Set("_CamPosWS", Vec4{eye.x, eye.y, eye.z, 0});
    for (std::size_t i = 0; i < targets.size(); ++i) {
        // Positions are relative to the camera. The fourth number is 1 for a present target and 0
        // for a missing one, whose slot is still written so that no old position stays in it.
        const Vec3 at = targets[i] ? targets[i]->Position() - eye : Vec3{};
        mat->Set(Format("_pos{0}", i), Vec4{at.x, at.y, at.z, targets[i] ? 1.0f : 0.0f});
    }
}

void PirateDissolve::OnSceneStart() {
    constexpr float DURATION = 10, FADE_DURATIONN = 2;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Dissolve(*parts[i], 1, 0);
        // The delay grows by a second for each part: index 3 fades from second 3 to 5. The way
        // back starts at 11 for all parts, just as index 9 finishes.
        Dissolve(*parts[i], 0, FADE_DURATIONN, static_cast<float>(i));
        Dissolve(*parts[i], 1, FADE_DURATIONN, DURATION + 1);
    }
}

void speedController::OnSceneStart() {
    if (IsScale) Object().SetLocalScale({ScaleX, ScaleY, ScaleZ});
    // DelayPlay takes the first track without asking, so it must not start when there is none.
    if (const auto player = Get<ClipPlayer>(); player && !player->Tracks().empty()) StartRoutine(DelayPlay());
}

Routine<> speedController::DelayPlay() {
    ClipPlayer& player = *Get<ClipPlayer>();
    ClipPlayer::Track& track = *player.Tracks().front();
    track.speed = AnimSpeed;
    player.SetWrap(IsLoop ? WrapMode::Loop : WrapMode::Default);
    // A speed of 0 or less counts as 1 in the waits below, which keeps the division valid; a clip
    // of 2 seconds at speed 0.5 takes 4.
    const float length = track.clip->Length(), pace = AnimSpeed > 0 ? AnimSpeed : 1;
    const float fade = IsRandomStart ? percentStart * length : length;
    for (;;) {
        player.PlayAgain(track.name, IsRandomStart ? fade : 0);
        // Begins at a random point within the last second of the clip.
        if (IsRandomStart) track.time = length - Random::Value();
        if (!isDelay) co_return;
        // Hiding runs beside this loop. Without a random start, a clip of 2 seconds at pace 1 and
        // a timeDelay of 3 hide the object at 2 and show it again at 5, just before the next play.
        StartRoutine(HideObject(fade / pace));
        co_await Seconds(timeDelay + length / pace);
        if (objReference) objReference->SetActive(true);
    }
}

Routine<> speedController::HideObject(float after) const {
    co_await Seconds(after);
    if (objReference) objReference->SetActive(false);
}

}  // namespace Orvale
