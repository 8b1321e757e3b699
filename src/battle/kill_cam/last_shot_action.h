#pragma once

#include <functional>
#include <vector>

#include "battle/kill_cam/last_shot_data.h"
#include "core/manual_singleton_mono.h"
#include "engine/render/camera.h"

namespace Orvale {

class GunController;
class LastShotUI;
class PlayerController;

// The kill-cam's film: a camera rides with the bullet, swings round the target, and glides back into the
// player's eye. It runs by real time and leaves the time scale to CameraSlowMotion, which starts and ends it.
class LastShotAction : public ManualSingletonMono<LastShotAction> {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;
    using Place = engine::Ref<engine::SceneObject>;
    using Callback = std::function<void(float seconds)>;
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Move = 3, EndPhase = 4, SmoothCameraOut = 5, Complete = 6)
    struct BulletByGunID {
        DESCRIBED_RECORD()
        int GunID = 0;
        bool JumpToEnd = false;  // there is no flight
        Place Bullet;            // may be missing
    };

    static bool CanTriggerLastShot(const PlayerController& player,
                                   Vec3 pointHit);                  // not for a shotgun from afar
    const BulletByGunID* BulletOf(const GunController& gun) const;  // without one there is no film

    // `prepareComplete` hears when the end phase begins how long the bullet still flies; `complete` hears at
    // its arrival how long it is until the camera is back.
    void Init(engine::Camera& camera, GunController& gun, Vec3 pointHit, Vec3 pointPartHit,
              Callback prepareComplete, Callback complete);
    void HideUI();
    void Disable();

    Orvale::LastShotType LastShotType = Orvale::LastShotType::Normal;
    MyState MyStateVal = MyState::None;
    // From the hit on, the time scale falls within so many seconds.
    float TimeScaleAfterHitFrom = 0.2f, TimeScaleAfterHitTo = 0.02f, DurationToUpdateTimeScale = 0.05f;
    float TimeScaleForExplode = 0.2f;  // of real time, for bones and blood
    float TimeAnim = 0.25f;            // of the bars

private:
    struct CameraData {
        Vec3 position;
        engine::Rotation rotation;
        float fov = 60;
    };

    void OnSceneStart() override;
    void OnLateFrame() override;
    void ChooseType(const GunController& gun);
    void SetUpRig();
    void PlayGunShootSFX(const GunController& gun) const;
    void Fly();
    void GoRoundTarget();
    void Arrive();
    void GlideBack();
    float Progress() const;
    void UpdateMoveObject(float progress);
    CameraData UpdateCameraMove(float progress) const;
    CameraData UpdateCameraEndPhase(float normalizedEndPhase) const;
    void Show(const CameraData& pose);

    Place Contain, MoveObject, EndPhase, MuzzleEffect;
    engine::Ref<engine::Camera> Camera;
    std::vector<BulletByGunID> ListBulletByGunID;
    engine::Ref<LastShotUI> lastShotUI;
    engine::Ref<LastShotDataConfigs> catalogue;
    float TimeSmoothCamera = 0.5f;

    engine::Ref<LastShotData> record;
    engine::Ref<engine::Camera> PlayerCamera;
    Vec3 Begin, TargetPosition;
    CameraData cameraData;
    Callback _prepareComplete, _complete;
    float countMove = 0, countEndPhase = 0;
};

}  // namespace Orvale
