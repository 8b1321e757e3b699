#include "guns/hand_and_gun_anim_controller.h"

#include "config/tables/guns/config_gun_transform.h"
#include "core/is_one_of.h"
#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/render/camera.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"
#include "guns/gun_loader.h"
#include "player/camera_anim.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(HandAndGunAnimController, player, GunCamAnim)

namespace {

using Track = ClipPlayer::Track;

constexpr float kNoFade = 0, kShortFade = 0.1f, kLongFade = 0.2f;  // seconds
constexpr float kFadeFromComingUp = 0.03f;  // seconds, when the gun has just been taken out

// Puts a new clip player on the object. Clips get the name of their GunAnimIdx. The static bow has further
// clips for the same index, which have a number behind that name.
Ref<ClipPlayer> NewPlayer(SceneObject& object, const GunLoader::Table& table) {
    for (const auto& old : object.GetAll<ClipPlayer>()) old->DestroyNow();
    const auto clips = object.Add<ClipPlayer>();
    for (const auto& [animIdx, data] : table) {
        if (!data.clip) continue;
        clips->Add(data.clip, ToText(animIdx)).wrap = data.wrapMode;
        for (std::size_t i = 0; i < data.clips.size(); ++i)
            clips->Add(data.clips[i], ToText(animIdx) + std::to_string(i)).wrap = data.wrapMode;
    }
    return clips;
}

Track* TrackOf(const Ref<ClipPlayer>& clips, const std::string& name) {
    return clips ? clips->Find(name) : nullptr;
}

// Special guns can have names of their own for the gun's clips. `special` is null for all other guns.
std::string GunClipName(const GunBase* special, GunAnimIdx animIdx) {
    return special ? special->GetCustomAnimName(ToText(animIdx)) : ToText(animIdx);
}

bool IsShot(GunAnimIdx animIdx) {
    using enum GunAnimIdx;
    constexpr GunAnimIdx shots[] = {HandShootStart, HandShootIdle, HandShootLeft, HandShootRight,
                                    GunShootStart,  GunShootIdle,  GunShootLeft,  GunShootRight};
    return IsOneOf(animIdx, shots);
}

// The seconds in which the clip fades in; short clips fade faster.
float LoopFade(const Track& track) { return track.clip->Length() > kLongFade ? kLongFade : kShortFade; }

}  // namespace

void HandAndGunAnimController::LoadAnim(const GunLoader& gunLoader, const GunBase* CurrentGun,
                                        SceneObject& gunModelChild, SceneObject* gunModelChildL) {
    const bool hasRoot = CurrentGun && CurrentGun->RootGunModel;
    gunAnimation = NewPlayer(hasRoot ? *CurrentGun->RootGunModel : gunModelChild, gunLoader.gunAnim);
    gunAnimation->Play(ToText(GunAnimIdx::GunIdle));
    if (gunModelChildL) gunAnimationL = NewPlayer(*gunModelChildL, gunLoader.gunAnim);
    handAnimation = NewPlayer(*Find("Hand"), gunLoader.handAnim);
    handAnimation->Play(ToText(GunAnimIdx::HandIdle));
    for (const auto& [animIdx, data] : gunLoader.camAnim)
        if (data.clip && GunCamAnim) GunCamAnim->UpdateGunCamAnim(ToText(animIdx), data.clip, data.wrapMode);
}

void HandAndGunAnimController::UnloadAnim() {
    for (Ref<ClipPlayer>* clips : {&handAnimation, &gunAnimation, &gunAnimationL}) {
        if (!*clips) continue;
        (*clips)->Stop();
        (*clips)->Destroy();
        *clips = nullptr;
    }
}

void HandAndGunAnimController::Respawn() {
    for (const auto& clips : {handAnimation, gunAnimation, gunAnimationL})
        if (clips) clips->Stop();
    if (GunCamAnim) GunCamAnim->Stop(/*smooth=*/false);
}

// ---- Hands

void HandAndGunAnimController::PlayHandAnimation(GunAnimIdx animIdx) {
    using enum GunAnimIdx;
    const std::string name = ToText(animIdx);
    const GunAnimIdx before = std::exchange(lastHandAnim, animIdx);
    Track* const track = TrackOf(handAnimation, name);
    if (!track) {
        // Without a clip no event reports its end, so the gun is told here. The start of a shot in
        // three steps (start, loop and end) is left out, because the gun begins the loop without this event.
        if (animIdx != HandShootStart || !player->gun->isShoot3Steps)
            player->gun->OnEndHandAnimationEvt(animIdx);
        return;
    }

    // Long clips start at once, and short ones fade over from the clip before.
    // HandChangeGunDown always fades, because it may begin in the middle of a reload.
    constexpr float kLongClip = 0.21f;  // seconds
    float fade = track->clip->Length() > kLongClip ? kNoFade : kShortFade;
    // After both revolvers have fired at once (HandShootStart), the next single shot starts at once.
    if (animIdx == HandShootLeft || animIdx == HandShootRight)
        fade = before == HandShootStart ? kNoFade : kShortFade;
    if (animIdx == HandReload || animIdx == HandChangeGunDown) fade = kShortFade;
    if (animIdx == HandChangeGunUp) fade = kNoFade;
    if (animIdx == HandReload) GunAnimSpeed = player->gun->GetReloadSpeed();
    if (animIdx == HandReload || IsShot(animIdx)) track->speed = GunAnimSpeed;
    handAnimation->PlayAgain(name, fade);
    if (animIdx == HandChangeGunUp) handAnimation->PoseNow();  // else this frame would show the old pose
}

void HandAndGunAnimController::PlayHandAnimationLoop(GunAnimIdx animIdx) {
    Track* const track = TrackOf(handAnimation, ToText(animIdx));
    if (!track) return;
    if (IsShot(animIdx)) track->speed = GunAnimSpeed;
    const bool isComingUp = handAnimation->IsPlaying(ToText(GunAnimIdx::HandChangeGunUp));
    const float fade = isComingUp && !IsShot(animIdx) ? kFadeFromComingUp : LoopFade(*track);
    handAnimation->CrossFade(ToText(animIdx), fade);
}

void HandAndGunAnimController::PlayHandSetLastHit(GunAnimIdx animIdx) {
    if (const Track* track = TrackOf(handAnimation, ToText(animIdx)))
        handAnimation->PlayAfterwards(ToText(animIdx), LoopFade(*track));
}

float HandAndGunAnimController::GetTimeReload() const {
    const Track* track = TrackOf(handAnimation, ToText(GunAnimIdx::HandReload));
    return track ? track->clip->Length() : -1;
}

float HandAndGunAnimController::SpeedOfReload() const {
    const Track* track = TrackOf(handAnimation, ToText(GunAnimIdx::HandReload));
    return track ? track->speed : 1;
}

// ---- The gun's own moving parts

void HandAndGunAnimController::PlayGunAnimation(const GunBase* CurrentGun, GunAnimIdx animIdx) {
    const std::string name = GunClipName(CurrentGun, animIdx);
    for (const auto& clips : {gunAnimation, gunAnimationL}) {
        Track* const track = TrackOf(clips, name);
        if (!track) continue;
        const bool isComingUp = animIdx == GunAnimIdx::GunChangeGunUp;
        track->speed = isComingUp ? 1 : GunAnimSpeed;
        float fade = LoopFade(*track);
        if (animIdx == GunAnimIdx::GunReload) fade = kShortFade;
        if (isComingUp || IsShot(animIdx)) fade = kNoFade;
        clips->PlayAgain(name, fade);
    }
}

void HandAndGunAnimController::PlayGunAnimationLoop(GunBase* CurrentGun, GunAnimIdx animIdx) {
    const std::string name = GunClipName(CurrentGun, animIdx);
    for (const auto& clips : {gunAnimation, gunAnimationL}) {
        Track* const track = TrackOf(clips, name);
        if (!track) continue;
        if (IsShot(animIdx)) track->speed = GunAnimSpeed;
        const bool isComingUp = !IsShot(animIdx) && clips->IsPlaying(ToText(GunAnimIdx::GunChangeGunUp));
        const float length = track->clip->Length();
        const float usualFade = length > kLongFade ? kLongFade : length / 2;
        clips->CrossFade(name, isComingUp ? kFadeFromComingUp : usualFade);
    }
    if (CurrentGun) CurrentGun->DoPlayGunLoopAnim(ToText(animIdx));
}

// ---- The camera

void HandAndGunAnimController::PlayCamAnimation(const GunLoader& gunLoader, GunAnimIdx animIdx) {
    if (!gunLoader.camAnim.contains(animIdx)) return GunCamAnim->Stop(/*smooth=*/false);
    GunCamAnim->UpdateSpeed(animIdx == GunAnimIdx::AnimCamShotEnd ? 1 : GunAnimSpeed);
    // The second argument is the place in the clip: 0 is its beginning.
    GunCamAnim->PlayGunAnim(ToText(animIdx), kNoFade);
}

void HandAndGunAnimController::PlayOverridedCamFire(const GunReworkNewStatRecord& newGunStat, float time) {
    CameraShakeOverride(newGunStat, time);
    if (GunCamAnim) GunCamAnim->Stop(/*smooth=*/false);
}

void HandAndGunAnimController::CameraShakeOverride(const GunReworkNewStatRecord& newGunStat, float time) {
    CameraShakeOverride(newGunStat.isSmoothShootIdle, newGunStat.cameraShakeRate, time,
                        newGunStat.cameraShakeVibrato);
}

void HandAndGunAnimController::CameraShakeOverride(bool isSmoothShootIdle, float shake, float time,
                                                   int vibrato) {
    SceneObject& view = player->mainCamera->Object();
    cameraPunch.Kill();
    view.SetLocalTurn(player->gun->CameraController->DefaultCameraLocalRot());
    Vec3 degrees = Random::OnUnitSphere();
    degrees *= Random::Range(1.0f, 1.2f) * shake;
    const Vec3 mostlyRoll{0.1f, 0.1f, 1};  // keeps the aim of smooth guns steady
    if (isSmoothShootIdle) degrees = degrees * mostlyRoll;
    cameraPunch = Tween::Punch(view, Tween::Of::Angles, degrees, time, vibrato, /*elasticity=*/1);
}

}  // namespace Orvale
