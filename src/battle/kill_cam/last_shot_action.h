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

// Plays the film of a kill-cam: a camera rides with the bullet, swings round the target, and glides back into
// the player's eye. The film runs in real time. CameraSlowMotion starts and ends it, and sets the time scale.
class LastShotAction : public ManualSingletonMono<LastShotAction> {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;
    using Place = engine::Ref<engine::SceneObject>;  // an object of the film
    using Callback = std::function<void(float seconds)>;
    // Play prepares the film, Move is the bullet's flight, EndPhase the swing round the target, and
    // SmoothCameraOut the way back to the player's eye. SmoothCameraIn is not used.
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Play = 1, SmoothCameraIn = 2, Move = 3, EndPhase = 4,
                          SmoothCameraOut = 5, Complete = 6)
    struct BulletByGunID {
        DESCRIBED_RECORD()
        BulletByGunID() = default;
        explicit BulletByGunID(const ItemConfig& gun);

        int GunID = 0;
        std::string PicName;     // the gun's name, only for people who read the template
        bool JumpToEnd = false;  // the film begins with the end phase, without a flight
        Place Bullet;            // the model that flies; empty for guns such as the laser
    };

    // A shotgun's kill is only filmed from up to LastShotDataConfigs::ShortRange metres.
    static bool CanTriggerLastShot(const PlayerController& player, Vec3 pointHit);

    // Calls `prepareComplete` when the end phase begins, with the seconds that the bullet still flies, and
    // `complete` when the bullet arrives, with the seconds until the camera is back at the player's eye.
    // Without an entry for the gun in ListBulletByGunID, or with a film that is not playable, Init returns
    // false and shows nothing. `inActiveMuzzle` leaves out the muzzle flash. The bullet flies to `pointHit`.
    // A film that begins with the end phase shows `pointPartHit` instead, which can be the middle of the body
    // part.
    bool Init(engine::Camera& camera, GunController& gun, ZombieBase& zombie, bool inActiveMuzzle,
              const engine::SceneObject& begin, Vec3 pointHit, Vec3 pointPartHit, Callback prepareComplete,
              Callback complete);
    void HideUI();                              // takes the black bars away; the HUD stays hidden
    void Stop() { SetMyState(MyState::None); }  // for scripts: stops the film, but its picture stays
    void Disable();                             // ends the film at once, and shows the HUD again
    void Reset();  // switches the objects of `ListGODisableWhenReview` on, and changes nothing in the film

    Orvale::LastShotType LastShotType = Orvale::LastShotType::Normal;
    MyState MyStateVal = MyState::None;
    std::vector<BulletByGunID> ListBulletByGunID;
    std::vector<Place> ListGODisableWhenReview;  // see Reset; the game lists no objects here
    // At the hit the time scale is `…From`. It falls to `…To` within `DurationToUpdateTimeScale` seconds.
    float TimeScaleAfterHitFrom = 0.2f, TimeScaleAfterHitTo = 0.02f, DurationToUpdateTimeScale = 0.05f;
    float TimeScaleForExplode = 0.2f;  // the time scale of bones and blood, which doesn't fall
    float TimeAnim = 0.25f;            // seconds in which the black bars come or go
    float TimeSmoothCamera = 0.5f;     // seconds in which the camera glides back to the player's eye

private:
    static constexpr float kNear = 0.01f;  // metres; the cameras draw nothing that is nearer to them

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
    float Progress() const;  // how far the bullet has flown, from 0 to 1

    // last_shot_action_camera.cpp
    void UpdateMoveObject(float progress);
    CameraData UpdateCameraMove(float progress);
    CameraData UpdateCameraEndPhase(float normalizedEndPhase);
    void CutAway(Vec3 camera);  // leaves out what hides the victim from a camera at this place
    static CameraData Between(const CameraData& from, const CameraData& to, float share);
    CameraData Show(const CameraData& pose);  // moves the cameras there, and gives `pose` back
    void PutVeilAroundVictim();
    void Darken(float share);  // how dark everything around the victim is, from 0 to 1

    Place Contain;     // holds the objects of the film, and is only switched on during a film
    Place Begin;       // the muzzle
    Place MoveObject;  // flies from the muzzle to the target, and carries the bullet
    Place EndPhase;    // the target
    Place MuzzleEffect;
    engine::Ref<engine::Camera> Camera;
    engine::Ref<engine::Camera> BulletCamera;  // draws the bullet over everything that it flies through
    engine::Ref<LastShotUI> lastShotUI;
    engine::Ref<Orvale::LastShotDataConfigs> LastShotDataConfigs;

    engine::TemplateRef film;                        // a random one of the films for LastShotType
    engine::Ref<Orvale::LastShotData> LastShotData;  // the copy of `film` that is played
    const BulletByGunID* bulletByGunID = nullptr;
    engine::Ref<GunController> gunController;
    engine::Ref<ZombieBase> zombieBase;
    engine::Ref<engine::Camera> PlayerCamera;
    Vec3 TargetPosition;
    CameraData cameraData;  // the camera at the end of the end phase, from where it glides back
    engine::Veil veil;
    Callback _prepareComplete, _complete;
    float countMove = 0;      // seconds since the flight began, or since the glide back began
    float countEndPhase = 0;  // seconds since the end phase began
};

}  // namespace Orvale
