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

// Plays a gun's clips on the hands (the child "Hand"), on the gun itself and on the camera. The gun never
// waits for a hand clip that is missing: that ends at once.
class HandAndGunAnimController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void LoadAnim(const GunLoader& gunLoader, const GunBase* CurrentGun, engine::SceneObject& gunModelChild,
                  engine::SceneObject* gunModelChildL);
    void UnloadAnim();
    void Respawn();

    void PlayHandAnimation(GunAnimIdx animIdx);
    void PlayHandAnimationLoop(GunAnimIdx animIdx);
    void PlayHandSetLastHit(GunAnimIdx animIdx);  // when what plays has ended
    void PlayGunAnimation(const GunBase* CurrentGun, GunAnimIdx animIdx);
    void PlayGunAnimationLoop(GunBase* CurrentGun, GunAnimIdx animIdx);
    float GetTimeReload() const;  // -1 without its clip
    float SpeedOfReload() const;  // of the latest one

    void PlayCamAnimation(const GunLoader& gunLoader, GunAnimIdx animIdx);
    void PlayOverridedCamFire(const GunReworkNewStatRecord& newGunStat, float time);
    void CameraShakeOverride(const GunReworkNewStatRecord& newGunStat, float time);
    void CameraShakeOverride(bool isSmoothShootIdle, float shake, float time, int vibrato);

    float GunAnimSpeed = 1;  // of shots and reloads

private:
    engine::Ref<PlayerController> player;
    engine::Ref<CameraAnim> GunCamAnim;

    engine::Ref<engine::ClipPlayer> handAnimation, gunAnimation, gunAnimationL;
    GunAnimIdx lastHandAnim = GunAnimIdx::HandIdle;
    engine::Tween cameraPunch;
};

}  // namespace Orvale
