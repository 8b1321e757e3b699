#include "player/camera_anim.h"

#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/controller.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/helpers/effect_paths.h"
#include "player/camera_walk_motion.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CameraAnim, _anim, _camWalkMotion, minspeed, maxspeed, stride)

// The animator's clips for shots are empty. In the copy that this function makes, UpdateGunCamAnim replaces
// them by the clips of the gun.
void CameraAnim::OnCreate() {
    _animatorOverrideController = Controller::OverrideOf(_anim->GetController());
    _anim->SetController(_animatorOverrideController);
}

// ---- States

void CameraAnim::PlayCamAnim(const std::string& state, bool smooth, bool toCompletion) {
    // A new state with `toCompletion` replaces any other at once. If the same state is already playing, it
    // goes on and does not start anew.
    if (toCompletion) _playCompleteAnim = state;
    if (!_playCompleteAnim.empty() && IsPlayingAnim(_playCompleteAnim)) {
        constexpr float kEndOfClip = 0.99f;
        if (_anim->State().progress < kEndOfClip) return;
        _playCompleteAnim.clear();
    }
    _anim->SetEnabled(true);
    _anim->SetBool("Loop", std::ranges::find(_listLoopAnim, state) != _listLoopAnim.end());
    _lastPlayState = state;
    if (!_anim->HasState(state)) return;  // some enemies that no mission uses yet ask for missing states
    constexpr float kFadeSeconds = 0.2f;
    if (smooth)
        _anim->CrossFade(state, kFadeSeconds);
    else
        _anim->Play(state);
}

void CameraAnim::PlayCamAnim(const std::string& state, float normalizedTime) {
    if (!DSystem::instance()->cameraAnim) return;  // a developer has switched these movements off
    _lastPlayState = state;
    _anim->SetBool("Loop", std::ranges::find(_listLoopAnim, state) != _listLoopAnim.end());
    _anim->Play(state, normalizedTime);
}

// A new shot replaces the clip of the last shot at once. Any other clip, such as the reeling after a hit,
// must be nearly over first.
void CameraAnim::PlayGunAnim(const std::string& state, float normalizedTime) {
    constexpr float kNearlyOver = 0.8f;
    const bool isShowingShot = _lastPlayState.starts_with("AnimCamShot");
    if (isShowingShot || _anim->State().progress > kNearlyOver) PlayCamAnim(state, normalizedTime);
}

void CameraAnim::UpdateSpeed(float speed) {
    if (DSystem::instance()->cameraAnim) _anim->SetSpeed(speed);
}

bool CameraAnim::IsPlayingAnim(const std::string& state) const {
    return _anim->State().name == NameHash(state);
}

void CameraAnim::UpdateGunCamAnim(const std::string& name, const Ref<Clip>& clip, WrapMode wrapMode) {
    clip->SetLoops(wrapMode == WrapMode::Loop);
    if (clip->Loops() && std::ranges::find(_listLoopAnim, name) == _listLoopAnim.end())
        _listLoopAnim.push_back(name);
    _animatorOverrideController->ReplaceClip(name + "Clip", clip);
}

void CameraAnim::UpdateGunCamAnim(const std::vector<std::pair<std::string, Ref<Clip>>>& clips) {
    for (const auto& [name, clip] : clips)
        UpdateGunCamAnim(name, clip, clip->Loops() ? WrapMode::Loop : WrapMode::Once);
}

// ---- Walking

void CameraAnim::PlayCamPlayerMove(float speed) {
    isMoving = true;
    movingSpd = speed;
    PlayCamAnim("PlayerWalk", /*smooth=*/true, /*toCompletion=*/false);
    _anim->SetFloat("WalkParam", InverseLerp(minspeed, maxspeed, speed));
    _camWalkMotion->Play(speed);
}

void CameraAnim::StopCamPlayerMove() {
    isMoving = false;
    _camWalkMotion->Stop();
    Stop(/*smooth=*/true);
}

void CameraAnim::OnFrame() {
    if (!isMoving || movingSpd == 0) return;
    counter += Time::Delta();
    if (counter < stride / movingSpd) return;  // the time from one footstep to the next
    counter = 0;
    // From a twentieth lower to a fifth higher, so that no two steps sound alike.
    const float addedPitch = Random::Range(-0.5f, 2.0f) / 10;
    SoundManager::instance()->PlayAudio2D(DUtil::GetPathEffByID(EffectID::FootStep), /*delay=*/0,
                                          /*volume=*/1, addedPitch);
}

}  // namespace Orvale
