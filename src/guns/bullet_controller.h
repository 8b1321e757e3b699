#pragma once

#include <map>

#include "engine/scene/component.h"
#include "guns/special_bullet.h"

namespace Orvale {

class GunController;
class PlayerController;
struct UpgradeWeaponRecord;

// The bullets in the clips of the player's guns. A double gun has a second clip, the left one.
class BulletController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(UpgradeWeaponRecord& record, int skinIndex, bool first);

    int gunID() const;
    int curBullet() const;
    int curBulletLeft() const;
    void SetCurBullet(int count);
    void SetCurBulletLeft(int count);
    void SetBullets(int amount);
    void ResetBullets() { SetBullets(clipSize); }
    bool IsEmptyBullets() const { return curBullet() < 1 && curBulletLeft() < 1; }
    bool IsFullBullets() const;
    bool HasNoBulletLeft() const;  // never with a gun that needs none

    void DescreaseBullet();
    void ReAddBullet();  // gives what is left in the clips back to the reserve
    void ReCalculateClipSize(UpgradeWeaponRecord& record, int skinIndex);

    void AddSpecialBullet();
    void RemoveSpecialBullet();
    void UpdateSpecialBulletTime();

    int clipSize = 0;
    bool isChangeBulletNum = false;  // the HUD clears it when it has drawn the count
    SpecialBullet specialBullet;
    int curSpecialBullet = 0;

private:
    double HealthForShot() const;

    engine::Ref<PlayerController> player;
    engine::Ref<GunController> gun;
    float specialBulletTime = 0, specialBulletMaxTime = 0;
    double decreaseHPByBullet = 0;                                    // under the cursed bond, at most
    std::map<int, int> dicCurBullet, dicCurBulletLeftGun, dicFilled;  // by gun; as its clip was filled last
};

}  // namespace Orvale
