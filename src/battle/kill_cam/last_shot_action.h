#pragma once

#include <functional>
#include <string>
#include <vector>

#include "battle/kill_cam/last_shot_data_configs.h"
#include "core/manual_singleton_mono.h"
#include "engine/render/camera.h"

namespace Orvale {

class GunController;
class LastShotData;
class LastShotUI;
class PlayerController;
class ZombieBase;
struct ItemConfig;

// The kill-cam's film: a camera rides with the bullet, swings round the target, and glides back into the
// player's eye. It runs by real time and leaves the time scale to CameraSlowMotion, which starts and ends it.
class LastShotAction : public ManualSingletonMono<LastShotAction> {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;
    using Place = engine::Ref<engine::SceneObject>;
    using Callback = std::function<void(float seconds)>;
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Play = 1, SmoothCameraIn = 2, Move = 3, EndPhase = 4,
                          SmoothCameraOut = 5, Complete = 6)
    struct BulletByGunID {
        DESCRIBED_RECORD()
        BulletByGunID() = default;
        explicit BulletByGunID(const ItemConfig& gun);

        int GunID = 0;
        std::string PicName;     // for who reads the list
        bool JumpToEnd = false;  // there is no flight
        Place Bullet;            // may be missing
    };

    // Not for a shotgun from afar.
    static bool CanTriggerLastShot(const PlayerController& player, Vec3 pointHit);

    // `prepareComplete` hears when the end phase begins how long the bullet still flies; `complete` hears at
    // its arrival how long it is until the camera is back. False, and nothing has begun, when the gun has no
    // entry or the film cannot be played to its end.
    bool Init(engine::Camera& camera, GunController& gun, ZombieBase& zombie, bool inActiveMuzzle,
              const engine::SceneObject& begin, Vec3 pointHit, Vec3 pointPartHit, Callback prepareComplete,
              Callback complete);
    void HideUI();
    void Stop() { SetMyState(MyState::None); }  // the picture stands
    void Disable();
    void Reset();

    Orvale::LastShotType LastShotType = Orvale::LastShotType::Normal;
    MyState MyStateVal = MyState::None;
    std::vector<BulletByGunID> ListBulletByGunID;
    std::vector<Place> ListGODisableWhenReview;  // Reset switches them on
    // From the hit on, the time scale falls within so many seconds.
    float TimeScaleAfterHitFrom = 0.2f, TimeScaleAfterHitTo = 0.02f, DurationToUpdateTimeScale = 0.05f;
    float TimeScaleForExplode = 0.2f;  // of real time, for bones and blood
    float TimeAnim = 0.25f;            // in which the black bars come and go
    float TimeSmoothCamera = 0.5f;     // of the glide back

private:
    static constexpr float kNear = 0.01f;  // metres, of the cameras

    struct CameraData {
        Vec3 position;
        engine::Rotation rotation;
        float fov = 60;
    };

    // last_shot_action.cpp
    void OnCreate() override;
    void OnLateFrame() override;
    void SetMyState(MyState next);
    void ChooseType();
    void SetUpShot();
    void FlashMuzzle();
    void PlayGunShootSFX() const;
    void Fly();
    void GoRoundTarget();
    void GlideBack();
    float Progress() const;

    // last_shot_action_camera.cpp
    void UpdateMoveObject(float progress);
    CameraData UpdateCameraMove(float progress);
    CameraData UpdateCameraEndPhase(float normalizedEndPhase);
    void CutAway(Vec3 camera);
    static CameraData Between(const CameraData& from, const CameraData& to, float share);
    CameraData Show(const CameraData& pose);
    void PutVeilAroundVictim();
    void Darken(float share);

    Place Contain, Begin, MoveObject, EndPhase, MuzzleEffect;
    engine::Ref<engine::Camera> Camera;
    engine::Ref<engine::Camera> BulletCamera;  // below it: draws the bullet over whatever it flies through
    engine::Ref<LastShotUI> lastShotUI;
    engine::Ref<Orvale::LastShotDataConfigs> LastShotDataConfigs;

    engine::TemplateRef film;
    engine::Ref<Orvale::LastShotData> LastShotData;  // its copy
    const BulletByGunID* bulletByGunID = nullptr;
    engine::Ref<GunController> gunController;
    engine::Ref<ZombieBase> zombieBase;
    engine::Ref<engine::Camera> PlayerCamera;
    Vec3 TargetPosition;
    CameraData cameraData;
    engine::Veil veil;
    Callback _prepareComplete, _complete;
    float countMove = 0, countEndPhase = 0;
};

}  // namespace Orvale
