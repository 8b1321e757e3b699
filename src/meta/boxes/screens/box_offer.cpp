#include "meta/boxes/screens/box_offer.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "engine/core/time.h"
#include "engine/ui/palette.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/server_config_manager.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "shop/bank/shop_bank_view.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ShopBankItemBox, txt_TotalCardValue, txt_CountDownFree, txt_CountDownAds, go_NoServerTime,
         img_IconItem_withEffect, RedNoti)
DESCRIBE(ShopBankBoxContent, boxes, levelBar, OnClickShowBoxLevelInfo)

namespace {

constexpr int kNextFreeBoxText = 101862;  // "Free in"

// Shows how long the player has to wait for the next box of this stock.
void ShowCountdown(Label& label, bool isShown, int text, const RefillingStock& stock) {
    const auto left = stock.UntilNext();
    label.SetActive(isShown);
    label.SetText("{0} <color=Text>{1}</color>", DUtil::GetString(text),
                  left ? DUtil::TimeToString(left->ticks) : "-- : -- : --");
}

}  // namespace

// The shop offers boxes for ads only when the free boxes are used up.
BoxOffer OfferOf(const BoxItemData& box) {
    if (!box.IsFromStock()) return BoxOffer::Gold;
    return BoxGachaManager::FreeBoxes.Left() > 0  ? BoxOffer::Free
           : BoxGachaManager::AdsBoxes.Left() > 0 ? BoxOffer::Ad
                                                  : BoxOffer::None;
}

// A box for an ad counts as free, too: its button says "Free 3/5" if 3 of them are left.
void ShowOffer(Button& button, const BoxItemData& box) {
    const BoxOffer offer = OfferOf(box);
    const RefillingStock& ads = BoxGachaManager::AdsBoxes;
    const std::string free = DUtil::GetString(SharedText::kFree);
    button.SetColour(offer == BoxOffer::None ? Palette::Plain
                     : offer == BoxOffer::Ad ? Palette::Gold
                                             : Palette::Mint);
    button.SetIcon(offer == BoxOffer::Free
                       ? nullptr
                       : Picture::Named(offer == BoxOffer::Gold ? "Icons/Loot/Gold" : "Icons/Play"));
    button.SetText(offer == BoxOffer::Gold   ? ToText(box.boxPrice)
                   : offer == BoxOffer::Free ? free
                                             : Format("{0} {1}/{2}", free, ads.Left(), ads.cap));
}

// After the last battle of the Outbreak event, its boxes are of no use any more.
bool FreeBoxNotifier::IsHaveNoti() {
    isGachaBoxUnlocked = *isGachaBoxUnlocked || ShopBankView::IsBundleAvailable(ShopBankCategoryType::BOX);
    return *isGachaBoxUnlocked && BoxGachaManager::FreeBoxes.Left() > 0 &&
           !EventShortTimeBattleController::IsAllWon();
}

// ---- A cell

void ShopBankItemBox::OnCreate() { RedNoti->SetNotiContext<FreeBoxNotifier>(); }

void ShopBankItemBox::OnFrame() {
    if (boxData.IsFromStock() && Time::UnscaledNow() >= nextCheck) CheckItemBox();
}

void ShopBankItemBox::CheckItemBox() {
    const ConfigShopBankItemRecord& record = *itemData.configShopBankItemRecord;
    constexpr float kSecondsBetweenChecks = 0.25f;
    nextCheck = Time::UnscaledNow() + kSecondsBetweenChecks;
    BoxGachaManager::CheckBoxFree();
    // For a box, `itemValue` is the box's id.
    boxData = BoxGachaManager::GenerateNewBoxData(record.itemValue, record.price, BoxEarnLocation::SHOP,
                                                  /*level=*/0);
    if (boxData.IsFromStock()) boxData = BoxGachaManager::NextBoxFromStock();

    TakeFormat();  // sets the size of the cell
    img_BackGround->SetPicture(CardSystemController::GetSpriteRGBA(boxData.backGroundImage));
    img_IconItem->SetPicture(CardSystemController::GetSpriteRGBA(boxData.boxImage));
    img_IconItem_withEffect->SetActive(boxData.boxType == BoxType::ULTRA);
    txt_Title->SetText(boxData.boxName);
    txt_TotalCardValue->SetText("x{0}", BoxGachaManager::CalculateTotalCard(boxData.boxId, /*level=*/0));
    ShowOffer(*btnBuy_Secondary, boxData);

    const BoxOffer offer = OfferOf(boxData);
    // The player has to wait for the next free box.
    const bool isFreeBoxAway = offer == BoxOffer::Ad || offer == BoxOffer::None;
    ShowCountdown(*txt_CountDownFree, isFreeBoxAway, kNextFreeBoxText, BoxGachaManager::FreeBoxes);
    ShowCountdown(*txt_CountDownAds, offer == BoxOffer::None, SharedText::kNextAdIn,
                  BoxGachaManager::AdsBoxes);
    go_NoServerTime->SetActive(isFreeBoxAway && !ServerConfigManager::instance()->HaveServerTime);
    RedNoti->Object().SetActive(boxData.IsFromStock());
}

// Buys nothing yet: the popup that opens has the button with the price.
void ShopBankItemBox::OnClickBuy() {
    if (!Popup_BoxGachaView::Live())
        BoxGachaManager::Instance()->OnShowBoxGachaPopUp(boxData, PopUpGachaBoxUIAction::ShowBoxInfo);
}

// ---- The section

void ShopBankBoxContent::Init() {
    boxes.Show(ConfigManager::instance()->configShopBankBoxItem()->records,
               [](ShopBankItemBox& cell, const ConfigShopBankItemRecord* record) {
                   cell.Init({record, ShopBankCategoryType::BOX, ShopBankItemStatus::NORMAL});
                   cell.CheckItemBox();
               });
    SetupInfo();
}

void ShopBankBoxContent::SetupInfo() {
    levelBar->Show(BoxGachaManager::PlayerGachaLevel.Get(), BoxGachaManager::PlayerGacha_CurrentEXP.Get());
}

void ShopBankBoxContent::OnClickShowBoxLevelInfo() {
    GUIManager::instance()->ShowView<Popup_BoxGacha_InfoNextLevelView>();
}

}  // namespace Orvale
