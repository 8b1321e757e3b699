#include "shop/bank/shop_bank_view.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/screens/box_offer.h"
#include "meta/cards/card_system_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(ShopBankView, shopBankItemContent, txtNothingYet)

namespace {

constexpr int kBoxesComeLaterText = 24404;
constexpr StoredJson<std::vector<std::string>> kHiddenCategories{
    {{"shop_bank_hide_categories", Space::Normal}}};

}  // namespace

void ShopBankView::Open(ShopBankCategoryType category) {
    GUIManager::instance()->ShowView<Screen_ShopBankView>();
    DSystem::instance()->select_ShopBankType = category;
}

bool ShopBankView::IsBundleAvailable(ShopBankCategoryType category) {
    return category == ShopBankCategoryType::BOX && CardSystemController::IsOpen();
}

void ShopBankView::TrackSubAction(std::string_view subAction) {
    AppsflyerEventTracking::TrackEventLobbyInteract("Payment", -1, subAction);
}

void ShopBankView::SetHideCategories(const std::string& remoteCf) {
    const auto all = remoteCf.empty() ? std::vector<std::string>() : engine::Split(remoteCf, "|");
    const std::set<std::string> each(all.begin(), all.end());
    kHiddenCategories.Set({each.begin(), each.end()});
}

std::optional<std::set<std::string>> ShopBankView::HideCategory() {
    if (kHiddenCategories.text.Get().empty()) return std::nullopt;
    const auto all = kHiddenCategories.Get();
    return std::set<std::string>(all.begin(), all.end());
}

void ShopBankView::Show() {
    BoxGachaManager::CheckUpgradeLevelOldUser();
    View::Show();
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_BANK_QZ2);
}

void ShopBankView::Hide() {
    View::Hide();
    DSystem& game = *DSystem::instance();
    game.select_ShopBankType = ShopBankCategoryType::NONE;
    if (game.subMapState() == SubMapState::MAP_STATE_BANK_QZ2)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void ShopBankView::Render(UIState*) {
    const bool hasBoxes = IsBundleAvailable(ShopBankCategoryType::BOX);
    shopBankItemContent->Object().SetActive(hasBoxes);
    txtNothingYet->SetActive(!hasBoxes);
    txtNothingYet->SetTextId(
        kBoxesComeLaterText,
        ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName("CardSystem"));
    if (hasBoxes) shopBankItemContent->Init();
}

}  // namespace Orvale
