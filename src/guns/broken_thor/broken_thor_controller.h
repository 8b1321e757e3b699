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

// The lightning gun. Its rays play over what is near and lash enemies there. While the player fires, they all
// go where he aims, and a drag bends them; a wall throws them back. That heats the gun, and at full heat it
// rests until it is cold. It needs no ammunition.
//
// Its rays strike in turn, so that each interval of the gun holds as many strikes as there are rays.
class BrokenThorController {
public:
    using Vec3 = engine::Vec3;
    static constexpr float NormalRange = 5;  // metres
    static constexpr std::size_t MaxZombie = 4;

    // The gun's model stays the same for the whole battle.
    BrokenThorController(GunController& gun, engine::SceneObject& model);
    ~BrokenThorController();

    void Show();
    void Hide();
    bool IsActive() const { return isActive; }
    void Update(Vec3 firePoint);  // in each frame, once all have moved

    // ---- Firing
    bool IsFocus() const { return isFocus; }
    void SetFocus(bool focus);
    bool IsOverHeat() const { return isOverHeat; }
    float Heat() const { return heat; }
    void FireDone(bool freezeBySkin, bool isPowerBullet);
    // The beam's end of this frame: on a part or in the air, or thrown back.
    void FocusShotStraight(Vec3 origin, Vec3 destination, ZombiePartDetectOnHit* hitPart, bool isPowerBullet);
    void FocusShotReflect(Vec3 origin, Vec3 destination, Vec3 normal);
    std::vector<Vec3>& CalculateSlidePath();  // of the bent beam
    void CountStrike() const;
    bool TakeStrike(float& next) const;  // true once in each interval of the gun
    bool StrikesThings();                // true once in each interval: then all rays strike a thing together

    int NumOfRay() const { return static_cast<int>(lighttings.size()); }
    float FireRate() const;  // seconds

    engine::Ref<GunController> gun;
    engine::Ref<PlayerController> player;
    engine::Ref<engine::SceneObject> rays;  // they all lie below it
    BrokenThorSound Sound;
    bool IsStraight = true;
    std::vector<Vec3> slidePath;
    // Of this frame
    Vec3 PlayerForward, PlayerPos;
    float DistanceToNearObject = 7.5f;  // metres ahead of the muzzle

private:
    void UpdateFocused(Vec3 firePoint);
    void UpdateIdle(Vec3 firePoint);
    void Shot(Vec3 origin, Vec3 destination, ZombiePartDetectOnHit* hitPart, bool isPowerBullet);
    void RemoveReflectRay(bool immediately);
    void SetupDmgTime();
    void FindTargets(Vec3 forward, Vec3 centre, bool forSubRays);
    void GiveTargets(const std::vector<ZombieHandle>& zombies, bool forSubRays);

    void UpdateHeat();
    void Overheat();
    void Recover();
    void ShowHeat(const engine::Colour& colour);

    void UpdateInput();
    void Drag(engine::Vec2 finger);
    void Release();

    void FlashNow(float pause);
    void UpdateFovShift();
    void KeepGunsSize() const;
    void CreateBodyEffect(engine::SceneObject& effect) const;

    std::vector<std::unique_ptr<BrokenThorRayMain>> lighttings;
    engine::Ref<engine::Solids> barRenderer;
    engine::Ref<engine::SceneObject> focusParticle;

    bool isActive = false, isFocus = false, isOverHeat = false;
    bool shotFreeze = false, powerFirstBullet = false;
    bool isRefect = false;
    Vec3 reflectPoint, reflectVector;
    float heat = 0, heatRate = 1;
    float transitionCheckTime = 0, focusLoopSoundTimer = 0, fovShiftValue = 0;
    float lastTimeLightFX = 0, nextStrikeOnThings = 0;
    bool isFlashing = false;

    bool isHold = false, isModified = false;
    int dragIdx = 0;
    engine::Vec2 firstTouchPos, dragAmount;
};

}  // namespace Orvale
