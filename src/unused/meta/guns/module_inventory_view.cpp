/*
 * Runs the cells and popups for pieces of guns, called modules or fragments here. A cell gets its
 * price record in Init, and its button later hands the record's item id to the UI state. The popup
 * for too few pieces copies its gun and shortfall from that state in PreRender, and its buttons
 * close it before they lead elsewhere.
 */
#include "unused/meta/guns/module_inventory_view.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/core/random.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/trade.h"
#include "ui/gui_manager.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/ui_state.h"
#include "unused/config/tables/gear/config_tech.h"

namespace Orvale {

DESCRIBE(ModuleBoxItem, BuyOne, Buy10, InfoClick, Free)
DESCRIBE(ModuleBoxCtrl, boxs)
DESCRIBE(ModuleInventoryItem, _picWeapon, _lbAmount, _lbConvertToken, Convert)
DESCRIBE(ModuleInventoryView)
DESCRIBE(ModuleShopItem, _picWeapon, _lbPrice, Buy)
DESCRIBE(ModuleShopCtrl)
DESCRIBE(PopupExchangeModule, _picGun, Exchange)
DESCRIBE(PopupConvertModule, _lbAmountConvert, Convert)
DESCRIBE(PopupNotEnoughModule, _btnEndless, _lbMessage, GoToMission, GoToEndless, GoToModuleBoxs,
         GoToModuleShop, OnCloseClick)
DESCRIBE(PopupGachInfo)
DESCRIBE(GachaItemDisplay)
DESCRIBE(GachaDisplayItemModule)
DESCRIBE(GachaDisplayItemTech)
DESCRIBE(ModuleItemDisplayNGUI, _iconGun, _amount)
DESCRIBE(ModuleItemDisplayUGUI, ShowInfo)
DESCRIBE(RandomRotation)
DESCRIBE(MatchParticleEmitterShapeToRectTransform, p, r)

// ---- Cells

void ModuleBoxItem::Buy(int count) {
    // The count is widened to 64 bits before it multiplies the price, so ten boxes cannot overflow
    // an int. OpenBox runs only if the trade goes through; a cell without a record does nothing.
    if (_record &&
        Trade{.price = Price::Gold(std::int64_t{count} * _record->price), .reason = TradeFeature::ModuleChest}
            .Make([] {}))
        OpenBox(count);
}

void ModuleInventoryItem::Init(const ModuleConvertPriceRecord& record) {
    _record = &record;
    _picWeapon->Load(record.picname);
    _lbConvertToken->SetText("GET " + DUtil::GetStringFormatNum(record.convert));
}

void ModuleInventoryItem::SetAmount(int amount) {
    Object().SetActive(amount >= 1);
    // Returns before the labels, so a hidden cell needs no record; for an amount of 1 or more,
    // Init must have run.
    if (amount < 1) return;
    _lbAmount->SetText(DUtil::GetStringFormatNum(amount));
    // 3 pieces with a convert of 50 come to 150, again multiplied in 64 bits.
    _lbConvertToken->SetText("GET " + DUtil::GetStringFormatNum(std::int64_t{amount} * _record->convert));
}

void ModuleInventoryItem::Convert() { GUIManager::UIState()->UpdatePopupConvertModuleData(_record->itemid); }

void ModuleInventoryView::PreRender() {
    InitItems();
    Refresh();
}

void ModuleInventoryView::Refresh() {
    for (const auto& [gun, cell] : items) cell->SetAmount(DSystem::GetFragments(gun));
}

void ModuleShopItem::Init(const ModuleConvertPriceRecord& record) {
    _record = &record;
    _picWeapon->Load(record.picname);
    _lbPrice->SetText(DUtil::GetStringFormatNum(record.price));
}

void ModuleShopItem::Buy() { GUIManager::UIState()->UpdatePopupExchangeModuleData(_record->itemid, 1); }

void ModuleItemDisplayNGUI::SetItem(const std::string& picName, int amount) {
    _iconGun->Load(picName);
    _amount->SetText(amount);
}

// ---- Popups

void PopupExchangeModule::UpdateIcon() {
    _picGun->Load(ConfigManager::instance()->configItem()->GetPicNameFromID(itemId));
}

void PopupConvertModule::UpdateAmount() {
    // The base goes first, because its label's text becomes the left half here, as in 3/12.
    AmountPopup::UpdateAmount();
    _lbAmountConvert->SetText("{0}/{1}", _lbAmount->Text(), DUtil::GetStringFormatNum(_max));
}

void PopupNotEnoughModule::PreRender() {
    itemId = GetState()->popupNotEnoughModuleData.itemId;
    needMoreFragment = GetState()->popupNotEnoughModuleData.needMoreFragment;
    _lbMessage->SetText(DUtil::GetString(10445) + "\n" + DUtil::GetString(10446));
    _btnEndless->SetActive(ControlMapHelper::IsEndlessUnlock());
}

void PopupNotEnoughModule::OnCloseClick() { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); }

void PopupNotEnoughModule::GoToEndless() {
    OnCloseClick();
    DSystem& game = *DSystem::instance();
    // This trade names no price; its condition is that he owns the gun, and its action lets the
    // game equip it if needed.
    Trade{.allowed = [&] { return game.CheckHaveGun(itemId); }}.Make([&] { game.CheckEquipIfNeed(itemId); });
}

void PopupNotEnoughModule::GoToMission() {
    // Run first so that the gun is dealt with before play starts; QuickPlay follows even if he
    // does not own it.
    GoToEndless();
    ControlMapHelper::QuickPlay();
}

void PopupNotEnoughModule::GoToModuleBoxs() {
    OnCloseClick();
    GetState()->UpdatePromoteSystemShopData(static_cast<int>(PromoteSystemShopEnum::MODULE_BOX));
}

void PopupNotEnoughModule::GoToModuleShop() {
    // Closing acts on the topmost layer, so it comes before anything new is opened. The exchange
    // popup is asked for last, with the shortfall as its number.
    OnCloseClick();
    GetState()->UpdatePromoteSystemShopData(static_cast<int>(PromoteSystemShopEnum::MODULE_SHOP));
    GetState()->UpdatePopupExchangeModuleData(itemId, needMoreFragment);
}

// ---- Effects

void RandomRotation::OnCreate() {
    // Seeded by the object's id, so the same id turns by the same step.
    step = static_cast<float>(engine::RandomSource(Object().Id()).Range(0, 360));
}
// The step is not scaled by time, so the speed follows the frame rate.
void RandomRotation::OnFrame() { Object().SetLocalAngles(Object().LocalAngles() + engine::Vec3{0, 0, step}); }

}  // namespace Orvale
