#include "meta/equipment/gear_info.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_hand_skin.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/ui/palette.h"
#include "game/d_system.h"
#include "guns/gun_skin_manager.h"
#include "loading/bundle_util.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(GearIcon, icon, waitingObj, errorObj)
DESCRIBE(DroneInfoCtrl)
DESCRIBE(GloveInfoCtrl)
DESCRIBE(StarRow, stars, number)
DESCRIBE(WeaponInfoCtrl, wpNameTxt, starRow)
DESCRIBE(GunInfoCtrl, _cubes)

void GearIcon::HideError() {
    waitingObj->SetActive(false);
    errorObj->SetActive(false);
}

void GearIcon::ShowError() {
    waitingObj->SetActive(false);
    errorObj->SetActive(true);
}

bool GearIcon::ShowIfAtHand() {
    const auto* picture = BundleUtil::allSpriteFromCDN().Find(spriteName);
    icon->SetEnabled(picture != nullptr);
    if (!picture) return false;
    icon->SetPicture(*picture);
    HideError();
    return true;
}

void GearIcon::ShowBuiltIn(const std::string& sprite) {
    spriteName = sprite;
    icon->SetEnabled(true);
    icon->SetPicture(GUIManager::instance()->GetSpriteBase(sprite));
    HideError();
}

void GearIcon::Load(const std::string& sprite, const std::function<void()>& onShown) {
    spriteName = sprite;
    // Runs when the download has ended, with or without success.
    const auto finish = [self = engine::Ref(this), sprite, onShown] {
        if (!self || self->spriteName != sprite) return;
        if (!self->ShowIfAtHand()) return self->ShowError();
        if (onShown) onShown();
    };
    if (ShowIfAtHand()) return finish();
    errorObj->SetActive(false);
    waitingObj->SetActive(true);
    // This reason means that the download has not failed: it already runs for another caller. When it ends,
    // `finish` is called, too.
    constexpr int kOnItsWay = 0;
    DSystem::instance()->RequestDownloadSkinFromCDN(
        sprite, [finish](const std::string&) { finish(); },
        [finish](int reason) {
            if (reason != kOnItsWay) finish();
        });
}

void DroneInfoCtrl::Show(int droneId, const std::function<void()>& onSuccess) {
    constexpr int kCurrentSkin = -1;
    if (droneId < 1) return;
    const std::string sprite = DroneSkinManager::GetSpriteName(droneId, kCurrentSkin);
    if (!sprite.empty()) Load(sprite, onSuccess);
}

void GloveInfoCtrl::Show(int handSkinId) {
    const HandSkinRecord* gloves = ConfigManager::instance()->configHandSkin()->GetConfigById(handSkinId);
    if (!gloves) return;
    // No gloves have a skill, so this downloads nothing.
    DSystem::instance()->CheckDownloadSkillBundle(gloves->picName);
    Load(gloves->picName);
}

void StarRow::Show(int level, std::string_view numberPattern) {
    constexpr int kMostStars = 3;
    const bool isNumber = level < 0 || level > kMostStars;
    const int shownStars = isNumber ? 1 : kMostStars;
    for (int i = 0; i < std::ssize(stars); ++i) {
        stars[i]->SetActive(i < shownStars);
        stars[i]->SetColour(isNumber || i < level ? engine::Palette::Gold : engine::Palette::Plain);
    }
    number->SetActive(isNumber);
    number->SetText(numberPattern, level);
}

void WeaponInfoCtrl::SetWeapon(int gunid, int level, int skinindex) {
    ShowGun(gunid, level, skinindex, /*nameSkin=*/GunSkinManager::kWornSkin, "x{0}");
}

void WeaponInfoCtrl::ShowGun(int gunid, int level, int skinindex, int nameSkin,
                             std::string_view numberPattern) {
    starRow->Show(level, numberPattern);
    const std::string gun = ConfigManager::instance()->configItem()->GetPicNameFromID(gunid);
    if (gun.empty()) return wpNameTxt->SetText("");
    wpNameTxt->SetTextId(GunSkinManager::GetNameID(gun, nameSkin));
    // A negative index shows the gun without a skin.
    const std::string sprite = GunSkinManager::GetSpriteName(gun, std::max(skinindex, 0));
    DSystem::instance()->CheckDownloadSkillBundle(sprite);  // the bundle of the skin's skill, if it has one
    Load(sprite);
}

void GunInfoCtrl::ShowInfo() {
    using engine::Tween;
    if (!tween.IsRunning()) {
        engine::CanvasGroup& group = *Object().GetOrAdd<engine::CanvasGroup>();
        group.SetAlpha(0.5f);
        tween =
            group.FadeTo(1, 1).Ease(engine::Ease::Linear).Loops(Tween::kEndless, Tween::Loop::BackAndForth);
    }
    // The cubes shrink to their normal size, one after the other.
    constexpr float kSecondsBetweenCubes = 0.05f;
    float delay = 0;
    for (const auto& cube : _cubes) {
        delay += kSecondsBetweenCubes;
        Tween::KillAllOf(*cube);
        cube->SetLocalScale({4, 4, 4});
        Tween::Scale(*cube, {1, 1, 1}, 0.8f).Ease(engine::Ease::OutBack).Delay(delay);
    }
}

}  // namespace Orvale
