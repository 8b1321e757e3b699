#pragma once

#include <memory>
#include <vector>

#include "engine/math/colour.h"
#include "engine/math/vector.h"
#include "guns/broken_thor/broken_thor_ray_main.h"
#include "guns/broken_thor/broken_thor_sound.h"

namespace engine {
class Solids;
}

namespace Orvale {

class GunController;
class PlayerController;
struct UpgradeWeaponRecord;

// The lightning gun (GunType::BrokenThor). It has several rays and needs no ammunition.
// - While the player does not fire, the rays wander over the things nearby and strike enemies there.
// - While he fires, all rays go to the point at which he aims. This state is called focus.
// - In focus he can bend the beam by dragging a finger. A wall throws the beam back.
// - Focus heats the gun. At full heat the gun can't fire until it is cold again.
//
// The rays strike one after the other. In each interval of the gun (FireRate) every ray strikes once.
class BrokenThorController {
public:
    using Vec3 = engine::Vec3;
    static constexpr float NormalRange = 5;      // metres
    static constexpr std::size_t MaxZombie = 4;  // the most enemies whom the rays can strike at a time

    // `model` is the gun's model, which stays the same for the whole battle.
    BrokenThorController(GunController& gun, engine::SceneObject& model);
    ~BrokenThorController();

    void Show();
    void Hide();
    bool IsActive() const { return isActive; }
    // Called in each frame, after the player and the enemies have moved. `firePoint` is the muzzle.
    void Update(Vec3 firePoint);

    // ---- Firing. `isPowerBullet` says whether a card makes the shot stronger.
    bool IsFocus() const { return isFocus; }
    void SetFocus(bool focus);
    bool IsOverHeat() const { return isOverHeat; }
    float Heat() const { return heat; }                    // from 0 to 1
    void FireDone(bool freezeBySkin, bool isPowerBullet);  // called at each shot: begins the focus
    // One of the next two functions is called in each frame of focus. With FocusShotStraight the beam ends at
    // an enemy's part, or in the air if `hitPart` is null. With FocusShotReflect a wall throws the beam back.
    void FocusShotStraight(Vec3 origin, Vec3 destination, ZombiePartDetectOnHit* hitPart, bool isPowerBullet);
    void FocusShotReflect(Vec3 origin, Vec3 destination, Vec3 normal);
    // The points of the bent beam, which are also kept in `slidePath`.
    std::vector<Vec3>& CalculateSlidePath();
    void CountStrike() const;  // for the statistics and the cards, which count a strike as a shot
    // True once in each interval of the gun. `next` is the time of the next strike, and is moved on.
    bool TakeStrike(float& next) const;
    // As TakeStrike, for things that are no enemies. All rays strike these together.
    bool TakeStrikeOnThings();

    int NumOfRay() const { return static_cast<int>(lighttings.size()); }
    float FireRate() const;  // seconds between two strikes of the same ray

    engine::Ref<GunController> gun;
    engine::Ref<PlayerController> player;
    engine::Ref<engine::SceneObject> rays;  // the parent of all rays
    BrokenThorSound Sound;
    bool IsStraight = true;       // false while the player bends the beam
    std::vector<Vec3> slidePath;  // the points of the bent beam
    // Update sets these in each frame.
    Vec3 PlayerForward, PlayerPos;
    float DistanceToNearObject = 7.5f;  // metres from the muzzle to the next wall ahead, or 7.5

private:
    void UpdateFocused(Vec3 firePoint);
    void UpdateIdle(Vec3 firePoint);
    void Shot(Vec3 origin, Vec3 destination, ZombiePartDetectOnHit* hitPart, bool isPowerBullet);
    // Ends the rays that a wall throws back, at once or with a transition.
    void RemoveReflectRay(bool immediately);
    void SetupDmgTime();  // spreads the rays' strikes evenly over the gun's interval
    // Chooses the enemies around `centre` whom the rays strike. `forSubRays`: for the rays that a wall throws
    // back.
    void FindTargets(Vec3 forward, Vec3 centre, bool forSubRays);
    void GiveTargets(const std::vector<ZombieHandle>& zombies, bool forSubRays);

    void UpdateHeat();
    void Overheat();
    void Recover();
    void ShowHeat(const engine::Colour& colour);

    void UpdateInput();
    void Drag(engine::Vec2 finger);
    void Release();

    void FlashNow(float pause);  // lights the muzzle for a moment, at most once in `pause` seconds
    void UpdateFovShift();       // narrows the view in focus
    void KeepGunsSize() const;   // else the gun would look larger in the narrow view
    void CreateBodyEffect(engine::SceneObject& effect) const;

    std::vector<std::unique_ptr<BrokenThorRayMain>> lighttings;
    engine::Ref<engine::Solids> barRenderer;         // the bar on the gun that shows the heat
    engine::Ref<engine::SceneObject> focusParticle;  // shown at the gun in focus

    bool isActive = false, isFocus = false, isOverHeat = false;
    bool shotFreeze = false, powerFirstBullet = false;  // of the latest shot
    bool isRefect = false;                              // whether a wall throws the beam back
    Vec3 reflectPoint, reflectVector;  // where the beam meets this wall, and the wall's normal
    float heat = 0, heatRate = 1;      // the heat from 0 to 1, and how much of it a second of focus adds
    // Seconds in which a new focus can still begin with a transition of the rays.
    float transitionCheckTime = 0;
    float focusLoopSoundTimer = 0;  // seconds until the sound of the focus becomes a loop
    float fovShiftValue = 0;        // from 0 for the usual view to 1 for the view in focus
    float lastTimeLightFX = 0, nextStrikeOnThings = 0;  // times of the game's clock
    bool isFlashing = false;

    // ---- The drag that bends the beam
    bool isHold = false;      // whether a finger is down
    bool isModified = false;  // whether this finger has moved
    int dragIdx = 0;          // the finger
    engine::Vec2 firstTouchPos;
    engine::Vec2 dragAmount;  // how far the beam is bent, from -1 to 1; above 0 is left and down
};

}  // namespace Orvale
