#pragma once

#include "engine/ui/canvas.h"
#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"

namespace Orvale {

// The older gear shop and its cells. Nothing opens it.

struct ConfigWeaponUpgradeEffectRecord;

class ControlBaseShop : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ComputeIphoneX();  // for a screen with a notch
    void ComputeUI34();     // for one of 4:3

private:
    engine::Ref<engine::SceneObject> bs_Left, bs_Left_Control_StarLevel, bs_Left_Control_Name, bs_LeftControl,
        bs_Right, bs_RightControl, bs_RightControl_ButtonAmmo, bs_RightControl_ButtonCoolDown,
        bs_RightControl_BulletInfo, bs_RightControl_ButtonSkin, bs_RightControl_Sale_BackSale,
        bs_RightControl_Sale_SaleText1, bs_RightControl_Sale_SaleText2, bs_RightControl_Sale_Price,
        bs_Info_1InfoTop, bs_UpgradeEffect, bs_Skin_Skin, bs_Skin_Name, bs_Skin_Hint, bs_Skin_Detail,
        bs_Skin_Arrow_Left, bs_Skin_Arrow_Right, bs_Skin_Button_Use, bs_Skin_Button_Get, bs_Skin_Button_Buy,
        bs_Skin_Button_Unlock, bs_Skin_Button_NextEvent, bs_Skin_Button_ComingSoon;
};

class ControlShop : public ControlBaseShop {
    DESCRIBED(ControlBaseShop)
};
class ControlDroneShop : public ControlBaseShop {
    DESCRIBED(ControlBaseShop)
};
class ControlItemShop : public engine::Component {
    DESCRIBED(engine::Component)
};
class ControlDroneItemShop : public engine::Component {
    DESCRIBED(engine::Component)
};
class ControlInfoItemShop : public engine::Component {
    DESCRIBED(engine::Component)
};

// One of a pair of slots. A tap takes the waiting gun, and the one that was there waits in its turn.
class ControlItemEquiped : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Refresh();
    void OnClick();
    void OnOkEquip();
    void ResetEquip() { SetPic(curItemID); }
    void SetPic(int gun);

    engine::Ref<ControlItemEquiped> controlItemEquiped;
    int indexEquip = 0, curItemID = 0, curIDNeedEquip = 0;

private:
    engine::Ref<GearIcon> pic;
    engine::Ref<engine::Label> name;
    bool havechanged = false;
};

class IControlInfoItemShop {
public:
    virtual void UpgradeThisItemOK() = 0;

protected:
    ~IControlInfoItemShop() = default;
};

// Sparks run along the gun, a star flies in, and then the upgrade is made.
class ControlItemShopUpgradeEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class StepGunUpgradeEffect { None, PreProcessing, Processing, StarEffect, PreFinish, Finish };

    void StartEffectUpgradeGun(const ConfigWeaponUpgradeEffectRecord* record);
    void StartEffectUpgradeGun(int gun);

    IControlInfoItemShop* controlInfoItemShop = nullptr;
    StepGunUpgradeEffect upgradeEffectStep = StepGunUpgradeEffect::None;
    engine::Ref<engine::SceneObject> Splines;  // by the gun's name: two paths, each of its children

private:
    void OnFrame() override;
    void MoveSparks();
    void FlyStar();
    void Finish();

    engine::Ref<engine::CanvasParticles> Smoke, UpgradeFinish, UpgradeProcess1, UpgradeProcess2;
    engine::Ref<engine::SceneObject> Black, Star, AnchorLeft, SoundUpgrade, spline1, spline2;
    engine::Ref<engine::Canvas> PicGunPanel;
    float TimeProcessUpgrade = 2, StarEffectTime = 0.175f, t = 0;
    int TargetX = 28, TargetY = 102;
};

// Another player's gun. Its name is that of the gun, whatever skin it wears.
class ControlWeaponStarLevel : public WeaponInfoCtrl {
    DESCRIBED(WeaponInfoCtrl)
public:
    void SetWeapon(int gun, int level, int skin) { ShowGun(gun, level, skin, 0, "X{0}"); }
};

class GunStarItem : public ControlWeaponStarLevel {
    DESCRIBED(ControlWeaponStarLevel)
public:
    void SetWeapon(int gun, int level, int skin, float failedScale);
    bool IsIconAvailable() const { return IsGunIconAvailable(); }
    bool HasDoneDownload() const { return !SpriteName().empty() && !waitingObj->IsActiveSelf(); }

private:
    float gunscale = 0.35f;
};

// A bar whose parts grow to what a gun has and to what an upgrade adds.
class CtrProgressItemShop : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetValue(int base, int added, int added2, int levelOutConfig, float width, float widthAdd);

    engine::Ref<engine::Image> backAll, backLine, backBase, backAdd1, backAdd2, backAdd;
    engine::Ref<engine::Label> numAdd;
};

// Makes the description as wide as the two panels beside it allow.
class WeaponViewGunDesScaling : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;

    engine::Ref<engine::Box> _overallStat, _gunStat, _topParent;
    float _additional = 0;
};

}  // namespace Orvale
