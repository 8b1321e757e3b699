#include "unused/meta/guns/control_base_shop.h"

#include <cmath>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_upgrade_effect.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "meta/equipment/popup_equipped.h"
#include "terms/effect_id.h"

namespace Orvale {

DESCRIBE(ControlBaseShop, bs_Left, bs_Left_Control_StarLevel, bs_Left_Control_Name, bs_LeftControl, bs_Right,
         bs_RightControl, bs_RightControl_ButtonAmmo, bs_RightControl_ButtonCoolDown,
         bs_RightControl_BulletInfo, bs_RightControl_ButtonSkin, bs_RightControl_Sale_BackSale,
         bs_RightControl_Sale_SaleText1, bs_RightControl_Sale_SaleText2, bs_RightControl_Sale_Price,
         bs_Info_1InfoTop, bs_UpgradeEffect, bs_Skin_Skin, bs_Skin_Name, bs_Skin_Hint, bs_Skin_Detail,
         bs_Skin_Arrow_Left, bs_Skin_Arrow_Right, bs_Skin_Button_Use, bs_Skin_Button_Get, bs_Skin_Button_Buy,
         bs_Skin_Button_Unlock, bs_Skin_Button_NextEvent, bs_Skin_Button_ComingSoon, ComputeIphoneX,
         ComputeUI34)
DESCRIBE(ControlShop)
DESCRIBE(ControlDroneShop)
DESCRIBE(ControlItemShop)
DESCRIBE(ControlDroneItemShop)
DESCRIBE(ControlInfoItemShop)
DESCRIBE(ControlItemEquiped, pic, name, indexEquip, controlItemEquiped, Refresh, OnClick, OnOkEquip,
         ResetEquip)
DESCRIBE(ControlItemShopUpgradeEffect, Smoke, UpgradeFinish, UpgradeProcess1, UpgradeProcess2, Splines, Black,
         Star, PicGunPanel, AnchorLeft, SoundUpgrade, TimeProcessUpgrade, StarEffectTime, TargetX, TargetY)
DESCRIBE(ControlWeaponStarLevel)
DESCRIBE(GunStarItem, gunscale)
DESCRIBE(CtrProgressItemShop, backAll, backLine, backBase, backAdd1, backAdd2, backAdd, numAdd)
DESCRIBE(WeaponViewGunDesScaling, _overallStat, _gunStat, _topParent, _additional)

namespace {

constexpr int kGunAtRest = 1, kGunAboveTheDark = 7;

bool AreEffectSoundsOn() { return DSystem::instance()->userData->isEnableSoundEffect(); }

engine::Vec3 PointAlongChildren(const engine::SceneObject& path, float t) {
    const int legs = path.ChildCount() - 1;
    if (legs < 1) return path.Position();
    const float place = engine::Clamp01(t) * static_cast<float>(legs);
    const int leg = std::min(static_cast<int>(place), legs - 1);
    return Lerp(path.Child(leg).Position(), path.Child(leg + 1).Position(), place - static_cast<float>(leg));
}

engine::Vec3 WholeVector(int x, int y, int z) {
    return {static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)};
}

}  // namespace

void ControlBaseShop::ComputeIphoneX() {
    bs_LeftControl->SetLocalPosition(bs_LeftControl->LocalPosition() + engine::Vec3{60, 0, 0});
    bs_Left_Control_Name->SetLocalPosition(bs_Left_Control_Name->LocalPosition() - engine::Vec3{60, 0, 0});
}

void ControlBaseShop::ComputeUI34() {
    struct Change {
        engine::Ref<engine::SceneObject> object;
        std::optional<float> x = {}, y = {}, scale = {};
    };
    const Change changes[] = {{bs_Left, {}, {}, 0.8f},
                              {bs_Left_Control_StarLevel, {}, 372},
                              {bs_Left_Control_Name, -31, 438},
                              {bs_LeftControl, 40, -122},
                              {bs_Right, {}, {}, 0.85f},
                              {bs_RightControl, {}, -165},
                              {bs_RightControl_ButtonAmmo, {}, 370},
                              {bs_RightControl_ButtonCoolDown, {}, 320},
                              {bs_RightControl_BulletInfo, {}, 330},
                              {bs_RightControl_ButtonSkin, {}, -172},
                              {bs_RightControl_Sale_BackSale, {}, 341},
                              {bs_RightControl_Sale_SaleText1, {}, 250},
                              {bs_RightControl_Sale_SaleText2, {}, 250},
                              {bs_RightControl_Sale_Price, {}, -73},
                              {bs_Info_1InfoTop, {}, {}, 0.8f},
                              {bs_UpgradeEffect, 0, 7, 0.8f},
                              {bs_Skin_Skin, {}, 6, 0.8f},
                              {bs_Skin_Name, -390},
                              {bs_Skin_Detail, -390},
                              {bs_Skin_Hint, 390},
                              {bs_Skin_Arrow_Left, -330},
                              {bs_Skin_Arrow_Right, 330},
                              {bs_Skin_Button_Use, 305},
                              {bs_Skin_Button_Get, 305},
                              {bs_Skin_Button_Buy, 305},
                              {bs_Skin_Button_Unlock, 305},
                              {bs_Skin_Button_NextEvent, 305},
                              {bs_Skin_Button_ComingSoon, 305}};
    for (const auto& [object, x, y, scale] : changes) {
        const engine::Vec3 now = object->LocalPosition();
        object->SetLocalPosition({x.value_or(now.x), y.value_or(now.y), now.z});
        if (scale) object->SetLocalScale({*scale, *scale, 1});
    }
}

// ---- The slots

void ControlItemEquiped::Refresh() {
    havechanged = false;
    if (const int* gun = DSystem::instance()->userData->EquipedItems().Find(indexEquip))
        SetPic(curItemID = *gun);
}

void ControlItemEquiped::OnClick() {
    if (curIDNeedEquip == 0) return;
    std::swap(curItemID, curIDNeedEquip);
    controlItemEquiped->curIDNeedEquip = curIDNeedEquip;
    havechanged = true;
    EquippedItem::KeepTokenRestore(indexEquip, curItemID);
    ResetEquip();
    controlItemEquiped->ResetEquip();
}

void ControlItemEquiped::OnOkEquip() {
    if (std::exchange(havechanged, false))
        Trade{}.Make([&] { DSystem::instance()->EquipedItems(indexEquip, curItemID); });
    curIDNeedEquip = 0;
}

void ControlItemEquiped::SetPic(int gun) {
    const std::string sprite = GunSkinManager::GetSpriteName(gun, -1);
    name->SetText(sprite.empty() ? ""
                                 : engine::ToUpper(DUtil::GetString(GunSkinManager::GetNameID(gun, -1))));
    if (!sprite.empty()) pic->Load(sprite);
}

// ---- The upgrade's effect

void ControlItemShopUpgradeEffect::StartEffectUpgradeGun(int gun) {
    StartEffectUpgradeGun(ConfigManager::instance()->configItemUpgradeEffect()->FindFirst(
        [&](const auto& row) { return row.idItem == gun; }));
}

void ControlItemShopUpgradeEffect::StartEffectUpgradeGun(const ConfigWeaponUpgradeEffectRecord* record) {
    if (!record) return;
    for (engine::SceneObject* paths : Splines->Children())
        if (paths->Name() == record->picName) spline1 = &paths->Child(0), spline2 = &paths->Child(1);
    if (!spline1 || !spline2) return;
    t = 0;
    TimeProcessUpgrade = record->timeprocess;
    UpgradeFinish->Object().SetLocalPosition(WholeVector(record->finaleffectx, record->finaleffecty, 0));
    UpgradeFinish->Object().SetLocalScale(
        WholeVector(record->finaleffectscalex, record->finaleffectscaley, record->finaleffectscalez));
    Smoke->Object().SetLocalPosition(WholeVector(record->smokeeffectx, record->smokeeffecty, 0));
    Smoke->Object().SetLocalScale(
        WholeVector(record->smokeeffectscalex, record->smokeeffectscaley, record->smokeeffectscalez));
    upgradeEffectStep = StepGunUpgradeEffect::PreProcessing;
    Smoke->Play();
    MoveSparks();
    PicGunPanel->SetOrder(kGunAboveTheDark);
    Black->SetActive(true);
    SoundUpgrade->SetActive(AreEffectSoundsOn());
    if (AreEffectSoundsOn()) SoundManager::instance()->SetBackSoundVolume(0);
}

void ControlItemShopUpgradeEffect::MoveSparks() {
    UpgradeProcess1->SetPosition(PointAlongChildren(*spline1, t));
    UpgradeProcess2->SetPosition(PointAlongChildren(*spline2, t));
}

void ControlItemShopUpgradeEffect::OnFrame() {
    using Step = StepGunUpgradeEffect;
    if (upgradeEffectStep == Step::PreProcessing) {
        UpgradeProcess1->Play();
        UpgradeProcess2->Play();
        upgradeEffectStep = Step::Processing;
    } else if (upgradeEffectStep == Step::Processing) {
        t += TimeProcessUpgrade > 0 ? engine::Time::Delta() / TimeProcessUpgrade : 1;
        MoveSparks();
        if (t < 1) return;
        SoundUpgrade->SetActive(false);
        for (const auto& particles : {Smoke, UpgradeProcess1, UpgradeProcess2}) particles->Stop();
        upgradeEffectStep = Step::StarEffect;
    } else if (upgradeEffectStep == Step::StarEffect) {
        FlyStar();
    } else if (upgradeEffectStep == Step::Finish) {
        Finish();
    }
}

void ControlItemShopUpgradeEffect::FlyStar() {
    upgradeEffectStep = StepGunUpgradeEffect::PreFinish;
    Star->SetActive(true);
    Star->SetLocalPosition({350, -50, 0});
    Star->SetLocalScale({25, 25, 25});
    engine::Tween::Scale(*Star, {1, 1, 1}, StarEffectTime);
    engine::Tween::MoveLocal(
        *Star, WholeVector(TargetX, TargetY, 0) + engine::Vec3{AnchorLeft->LocalPosition().x, 0, 0},
        StarEffectTime)
        .OnEnd([this] { upgradeEffectStep = StepGunUpgradeEffect::Finish; });
}

void ControlItemShopUpgradeEffect::Finish() {
    upgradeEffectStep = StepGunUpgradeEffect::None;
    PicGunPanel->SetOrder(kGunAtRest);
    Black->SetActive(false);
    Star->SetActive(false);
    UpgradeFinish->Play();
    if (controlInfoItemShop) controlInfoItemShop->UpgradeThisItemOK();
    if (AreEffectSoundsOn()) SoundManager::instance()->SetBackSoundVolume(1, 0.75f);
    SoundManager::instance()->PlayAudio2D(EffectID::UpgradeSuccess);
}

// ---- Cells

void GunStarItem::SetWeapon(int gun, int level, int skin, float failedScale) {
    constexpr float kWideScreen = 20 / 9.0f;
    const engine::Vec2 screen = engine::Screen::Size();
    const float scale = gunscale * std::min(std::pow(screen.x / screen.y / kWideScreen, 0.8f), 1.0f);
    icon->Object().SetLocalScale({scale, scale, 1});
    errorObj->SetLocalScale({failedScale, failedScale, 1});
    ControlWeaponStarLevel::SetWeapon(gun, level, skin);
}

// The two growing parts are 2 wide, and scaled.
void CtrProgressItemShop::SetValue(int base, int added, int added2, int levelOutConfig, float width,
                                   float widthAdd) {
    const int beyond = std::max(levelOutConfig, 0);
    const auto length = [&](int units) { return static_cast<float>(units) * width; };
    const auto grow = [&](engine::Image& part, int units) {
        part.Box().SetWidth(2);
        engine::Tween::KillAllOf(part.Object());
        engine::Tween::Scale(part.Object(), {length(units) / 2, 1, 1}, 0.3f);
    };
    const float total = length(base + added + added2);
    backAll->Box().SetWidth(std::trunc(total + widthAdd));
    backLine->Box().SetWidth(std::trunc(total));
    backAdd2->Box().SetWidth(std::trunc(total));
    grow(*backBase, base);
    grow(*backAdd1, base + added + std::min(added2, beyond));

    const int plus = added + beyond;
    numAdd->SetText(plus ? "+" + std::to_string(plus) : " ");
    backAdd->SetActive(plus != 0);
    backAdd->Box().SetWidth(numAdd->ContentSize(engine::kInfinity).x + 7);
}

void WeaponViewGunDesScaling::OnSceneStart() {
    engine::Canvas::LayoutNow();
    Object().GetOrAdd<engine::Box>()->SetWidth(_topParent->Width() - _overallStat->Width() -
                                               _gunStat->Width() - _additional);
}

}  // namespace Orvale
