/*
 * Shows a slot's gun and leads from it to the weapon shop or a skin. Setup keeps the record that
 * both clicks read. A skin click does all that a shop click does and then asks the director for
 * the skin view.
 */
#include "unused/ui/screens/mission/loadout/battle_prepare_weapon_ctrl.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "ui/host/older_gui_manager.h"
#include "unused/ui/screens/mission/battle_preparation_view.h"

namespace Orvale {

DESCRIBE(BattlePrepareWeaponCtrl, weaponInfoCtrl, challengeLockObj, view, OnShopClick, OnSkinClick)

void BattlePrepareWeaponCtrl::Setup(const UpgradeWeaponRecord* gun) {
    // A null gun changes nothing, so a record once set is never null again. Only the pointer is
    // kept, so the record must outlive its use here.
    if (!gun) return;
    record = gun;
    weaponInfoCtrl->SetWeapon(gun->idItem, GameHub::instance()->userData->GunLevel(),
                              GunSkinManager::GetCurSkinIndex(gun->idItem));
}

void BattlePrepareWeaponCtrl::OnShopClick() {
    GameDirector::PlayBtnSound();
    if (!record) return;
    view->goForward = true;
    GuiManager::instance()->ShowWeaponShop(record->idItem, false);
}

void BattlePrepareWeaponCtrl::OnSkinClick() {
    OnShopClick();
    if (!record) return;
    const std::string gun = ConfigManager::instance()->configItem()->GetPicNameFromID(record->idItem);
    // The first available skin wins, since the return ends the loop. Index 2 sends "skinid=2";
    // with none available the skin view is not asked for.
    for (SkinForSaleRecord* sale : ConfigManager::instance()->configSkinForSale()->GetRecordsByPicName(gun))
        if (sale->SellStatus() == GunSkinSaleStatus::Available)
            return GameDirector::Events().HandleEvent(
                GUIActionEvent(UIAction::OpenWeaponSkinView,
                               {"picname=" + gun, engine::Format("skinid={0}", sale->skinIndex)}));
}

}  // namespace Orvale
