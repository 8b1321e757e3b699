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

std::string GunClipName(const GunBase* special, GunAnimIdx animIdx) {
    return special ? special->GetCustomAnimName(ToText(animIdx)) : ToText(animIdx);
}

bool IsShot(GunAnimIdx animIdx) {
    using enum GunAnimIdx;
    constexpr GunAnimIdx shots[] = {HandShootStart, HandShootIdle, HandShootLeft, HandShootRight,
                                    GunShootStart,  GunShootIdle,  GunShootLeft,  GunShootRight};
    return IsOneOf(animIdx, shots);
}

float LoopFade(const Track& track) { return track.clip->Length() > 0.2f ? 0.2f : 0.1f; }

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
        std::exchange(*clips, nullptr)->Destroy();
    }
}

void HandAndGunAnimController::Respawn() {
    for (const auto& clips : {handAnimation, gunAnimation, gunAnimationL})
        if (clips) clips->Stop();
    if (GunCamAnim) GunCamAnim->Stop(false);
}

// ---- Hands

void HandAndGunAnimController::PlayHandAnimation(GunAnimIdx animIdx) {
    using enum GunAnimIdx;
    const std::string name = ToText(animIdx);
    const GunAnimIdx before = std::exchange(lastHandAnim, animIdx);
    Track* const track = TrackOf(handAnimation, name);
    if (!track) {
        if (animIdx != HandShootStart || !player->gun->isShoot3Steps)
            player->gun->OnEndHandAnimationEvt(animIdx);
        return;
    }

    // Shots are sharp. The way down fades, since it may begin in the middle of a reload.
    float fade = track->clip->Length() > 0.21f ? 0 : 0.1f;
    if (animIdx == HandShootLeft || animIdx == HandShootRight) fade = before == HandShootStart ? 0 : 0.1f;
    if (animIdx == HandReload || animIdx == HandChangeGunDown) fade = 0.1f;
    if (animIdx == HandChangeGunUp) fade = 0;
    if (animIdx == HandReload) GunAnimSpeed = player->gun->GetReloadSpeed();
    if (animIdx == HandReload || IsShot(animIdx)) track->speed = GunAnimSpeed;
    handAnimation->PlayAgain(name, fade);
    if (animIdx == HandChangeGunUp) handAnimation->PoseNow();
}

void HandAndGunAnimController::PlayHandAnimationLoop(GunAnimIdx animIdx) {
    Track* const track = TrackOf(handAnimation, ToText(animIdx));
    if (!track) return;
    if (IsShot(animIdx)) track->speed = GunAnimSpeed;
    const bool isComingUp = handAnimation->IsPlaying(ToText(GunAnimIdx::HandChangeGunUp));
    handAnimation->CrossFade(ToText(animIdx), isComingUp && !IsShot(animIdx) ? 0.03f : LoopFade(*track));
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
        const bool isSharp = IsShot(animIdx) || animIdx == GunAnimIdx::GunChangeGunUp;
        track->speed = animIdx == GunAnimIdx::GunChangeGunUp ? 1 : GunAnimSpeed;
        clips->PlayAgain(name, isSharp ? 0 : animIdx == GunAnimIdx::GunReload ? 0.1f : LoopFade(*track));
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
        clips->CrossFade(name, isComingUp ? 0.03f : length > 0.2f ? 0.2f : length / 2);
    }
    if (CurrentGun) CurrentGun->DoPlayGunLoopAnim(ToText(animIdx));
}

// ---- The camera

void HandAndGunAnimController::PlayCamAnimation(const GunLoader& gunLoader, GunAnimIdx animIdx) {
    if (!gunLoader.camAnim.contains(animIdx)) return GunCamAnim->Stop(false);
    GunCamAnim->UpdateSpeed(animIdx == GunAnimIdx::AnimCamShotEnd ? 1 : GunAnimSpeed);
    GunCamAnim->PlayGunAnim(ToText(animIdx), 0);
}

void HandAndGunAnimController::PlayOverridedCamFire(const GunReworkNewStatRecord& newGunStat, float time) {
    CameraShakeOverride(newGunStat, time);
    if (GunCamAnim) GunCamAnim->Stop(false);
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
    if (isSmoothShootIdle) degrees = degrees * Vec3{0.1f, 0.1f, 1};
    cameraPunch = Tween::Punch(view, Tween::Of::Angles, degrees, time, vibrato, 1);
}

}  // namespace Orvale
