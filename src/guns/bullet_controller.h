#pragma once

#include <map>

#include "engine/scene/component.h"
#include "guns/special_bullet.h"

namespace Orvale {

class GunController;
class PlayerController;
struct UpgradeWeaponRecord;

// Counts the bullets in the clips of the player's guns. The functions speak of the gun in his hands, unless
// they say otherwise. Two revolvers have a clip each; a single gun uses only the right one, `curBullet`.
class BulletController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Call this when the player takes a gun up. If it is empty and `first` is true, its clips are filled.
    void Init(UpgradeWeaponRecord& record, int skinIndex, bool first);

    int gunID() const;
    int curBullet() const;
    int curBulletLeft() const;
    void SetCurBullet(int count);
    void SetCurBulletLeft(int count);
    void SetBullets(int amount);  // puts `amount` bullets into each clip of the gun
    void ResetBullets() { SetBullets(clipSize); }
    bool IsEmptyBullets() const { return curBullet() < 1 && curBulletLeft() < 1; }
    bool IsFullBullets() const;
    bool HasNoBulletLeft() const;  // always false for the lightning gun, which needs no bullets

    void DescreaseBullet();  // takes the bullets of one shot out of the clips
    void ReAddBullet();      // puts the bullets in the clips of all guns back into the reserve
    // After a reload: adds the bullets of an awakened card. `clipSize` stays as it is.
    void ReCalculateClipSize(UpgradeWeaponRecord& record, int skinIndex);

    // Special bullets, such as ice or fire. At present no gun has any, so these functions do nothing.
    void AddSpecialBullet();
    void RemoveSpecialBullet();
    void UpdateSpecialBulletTime();

    int clipSize = 0;
    bool isChangeBulletNum = false;  // tells the HUD to draw the count anew; the HUD resets the flag
    SpecialBullet specialBullet;     // what the gun's bullets do to enemies beside their damage
    int curSpecialBullet = 0;        // special bullets that are left; only a template could set them

private:
    double HealthForShot() const;

    engine::Ref<PlayerController> player;
    engine::Ref<GunController> gun;
    // Seconds for which `specialBullet` still works. Nothing reads the second field.
    float specialBulletTime = 0, specialBulletMaxTime = 0;
    // In the special mission THE_CURSED_BOND: the most health that one shot costs the player.
    double decreaseHPByBullet = 0;
    // By gun id: the bullets in the right clip, in the left clip, and in the right clip when it was last
    // filled.
    std::map<int, int> dicCurBullet, dicCurBulletLeftGun, dicFilled;
};

}  // namespace Orvale
