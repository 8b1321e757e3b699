#include "ui/screens/mission/unused/battle_preparation_widgets.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/screens/config_tutorial.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "core/util/markup.h"
#include "engine/data/settings_store.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "ui/host/gui_manager.h"
#include "ui/screens/mission/unused/battle_preparation_view.h"

namespace Orvale {

DESCRIBE(BattlePrepareWeaponCtrl, weaponInfoCtrl, challengeLockObj, view, OnShopClick, OnSkinClick)
DESCRIBE(BattlePrepareChallangeCtrl, toggle)
DESCRIBE(ChallengeModeCashChangeCtrl, lbCaption, Hide)
DESCRIBE(EnterBattleWarningCtrl, lbTitle, lbCaption, lbYes, lbNo, OnBtnYes, OnBtnNo)
DESCRIBE(PlayerNameUICtrl, input, playerNameHint, minLength, maxLength, FocusInput)

void BattlePrepareWeaponCtrl::Setup(const UpgradeWeaponRecord* gun) {
    if (!gun) return;
    record = gun;
    weaponInfoCtrl->SetWeapon(gun->idItem, DSystem::instance()->userData->GunLevel(), GunSkinManager::GetCurSkinIndex(gun->idItem));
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
    for (SkinForSaleRecord* sale : ConfigManager::instance()->configSkinForSale()->GetRecordsByPicName(gun))
        if (sale->SellStatus() == GunSkinSaleStatus::Available)
            return GameDirector::Events().HandleEvent(
                GUIActionEvent(UIAction::OpenWeaponSkinView, {"picname=" + gun, engine::Format("skinid={0}", sale->skinIndex)}));
}

void ChallengeModeCashChangeCtrl::Show(int oldCash, int newCash) {
    lbCaption->SetTextId(8343, DUtil::GetColorText(DUtil::GetString(5730), "dcb43a"), DUtil::GetStringFormatNum(oldCash),
                         DUtil::GetStringFormatNum(newCash));
    Object().SetActive(true);
}

void EnterBattleWarningCtrl::ShowWarningDownload() {
    lbTitle->SetTextId(5262);
    lbCaption->SetTextId(5580);
    lbNo->SetText("YES");
    lbYes->SetText("NO");
    Object().SetActive(true);
}

void EnterBattleWarningCtrl::OnBtnNo() {
    Hide();
    GuiManager::instance()->BattleEquipmentEnterBattle();
}

// ---- The player's name

void PlayerNameUICtrl::Init() {
    if (std::exchange(isInit, true)) return;
    auto& user = *DSystem::instance()->userData;
    if (user.playerName.empty()) user.playerName = user.isLoginGoogle ? user.ggid : "Player";
    input->SetText(user.playerName);
}

void PlayerNameUICtrl::Show() {
    Init();
    Object().SetActive(true);
}

bool PlayerNameUICtrl::CheckName() {
    Init();
    const auto length = std::ssize(engine::ToCodePoints(input->Text()));
    if (length < std::max(minLength, 1) || length > maxLength) return false;
    DSystem::instance()->userData->playerName = input->Text();
    return true;
}

void PlayerNameUICtrl::OnDisable() {
    if (isInit && input && DSystem::instance()) CheckName();
}

void PlayerNameUICtrl::ShowPlayerNameHint() {
    playerNameHint->SetActive(DSystem::instance()->userData->tutorialStep >= ConfigManager::instance()->configTutorial()->GetEndTuto() &&
                              engine::SettingsStore::GetInt(DDefine::SHOW_HINT_PLAYER_NAME, -1) < 1);
}

void PlayerNameUICtrl::ClosePlayerNameHint() {
    playerNameHint->SetActive(false);
    engine::SettingsStore::SetInt(DDefine::SHOW_HINT_PLAYER_NAME, 1);
}

}  // namespace Orvale
