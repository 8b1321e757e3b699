#include "meta/skins/gun_skin_tool_tip.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "guns/gun_skin_manager.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(GunSkinToolTip, _txtName, txtGun, _imgSkin, _skinBonusLbl, _txtDmgBonus, _skinBonusStatLbl,
         _skinBonusStatVal, _txtDescription, ListWeaponSkinStat, OnBtnEquipEffectQuestionClick,
         OnBtnOwnEffectQuestionClick)

void GunSkinToolTip::Refresh(int gunId, int skinId) {
    constexpr int kCashBonusText = 102108;
    constexpr int kOwnLook = 0;  // the name of a gun's own look is that of the gun
    ConfigManager& tables = *ConfigManager::instance();
    const std::string gun = tables.configItem()->GetPicNameFromID(gunId);
    const WeaponSkinRecord* skin = tables.configItemSkin()->GetSkinRecord(gun, skinId);
    if (!skin) return;
    _txtName->SetTextId(skin->nameID);
    const bool isOwned = DSystem::instance()->isOwnedGunSkin(gun, skinId);
    txtGun->SetText(isOwned ? "{0}  <color=Mint>{1}</color>" : "{0}",
                    DUtil::GetString(GunSkinManager::GetNameID(gun, kOwnLook)),
                    DUtil::GetString(SharedText::kYouOwnIt));
    GUIManager::instance()->LoadSpriteGunOrSkin(*_imgSkin, GunSkinManager::LookName(gun, skinId));
    _skinBonusLbl->SetTextId(SharedText::kPowerOfAllGuns);
    _txtDmgBonus->SetText(WeaponSkinStat::OwnedDamageText(gunId, skinId));
    _txtDmgBonus->Object().Parent()->SetActive(!_txtDmgBonus->Text().empty());
    _skinBonusStatLbl->SetTextId(kCashBonusText);
    _skinBonusStatVal->SetText("+{0:N1}%", skin->cashBonus * 100);
    _skinBonusStatLbl->Object().Parent()->SetActive(skin->cashBonus > 0);
    _txtDescription->SetText(GunSkinManager::GetSkinDetailUGUI(gun, skinId));
    WeaponSkinStat::Stack(ListWeaponSkinStat, skin);
}

}  // namespace Orvale
