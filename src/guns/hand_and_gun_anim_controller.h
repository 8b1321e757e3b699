#pragma once

#include "engine/core/tween.h"
#include "engine/scene/component.h"
#include "guns/gun_anim_idx.h"

namespace engine {
class ClipPlayer;
}

namespace Orvale {

class CameraAnim;
class GunBase;
class GunLoader;
class PlayerController;
struct GunReworkNewStatRecord;

// Plays a gun's clips on the hands (the child "Hand"), on the gun itself and on the camera. GunController
// waits for the end of most hand clips. If a gun lacks a clip, this class reports its end at once.
class HandAndGunAnimController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `CurrentGun` is the component of a special gun, and null for all other guns. `gunModelChildL` is the
    // model in the left hand, or null.
    void LoadAnim(const GunLoader& gunLoader, const GunBase* CurrentGun, engine::SceneObject& gunModelChild,
                  engine::SceneObject* gunModelChildL);
    void UnloadAnim();
    void Respawn();  // stops all clips

    // If the clip is playing already, the two `Loop` functions let the clip go on. PlayHandAnimation and
    // PlayGunAnimation start the clip again.
    void PlayHandAnimation(GunAnimIdx animIdx);
    void PlayHandAnimationLoop(GunAnimIdx animIdx);
    // Queues a clip of the hands: it starts when the clips that play now end. Nothing calls this.
    void PlayHandSetLastHit(GunAnimIdx animIdx);
    void PlayGunAnimation(const GunBase* CurrentGun, GunAnimIdx animIdx);
    void PlayGunAnimationLoop(GunBase* CurrentGun, GunAnimIdx animIdx);
    float GetTimeReload() const;  // seconds of the reload's clip at normal speed, or -1 without such a clip
    float SpeedOfReload() const;  // the speed at which the clip of the latest reload played; 1 is normal

    void PlayCamAnimation(const GunLoader& gunLoader, GunAnimIdx animIdx);
    // Shakes the camera by code for `time` seconds, by `shake` degrees and with `vibrato` swings a second.
    // PlayOverridedCamFire also stops the camera's clip. With `isSmoothShootIdle` the view mostly rolls, so
    // that the aim stays steady.
    void PlayOverridedCamFire(const GunReworkNewStatRecord& newGunStat, float time);
    void CameraShakeOverride(const GunReworkNewStatRecord& newGunStat, float time);
    void CameraShakeOverride(bool isSmoothShootIdle, float shake, float time, int vibrato);

    float GunAnimSpeed = 1;  // the speed of the clips for shots and reloads

private:
    engine::Ref<PlayerController> player;
    engine::Ref<CameraAnim> GunCamAnim;

    engine::Ref<engine::ClipPlayer> handAnimation, gunAnimation, gunAnimationL;
    GunAnimIdx lastHandAnim = GunAnimIdx::HandIdle;  // of the latest PlayHandAnimation
    engine::Tween cameraPunch;                       // the shake that runs now
};

}  // namespace Orvale
