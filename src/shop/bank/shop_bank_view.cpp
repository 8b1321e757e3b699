#include "shop/bank/shop_bank_view.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "config/config_manager.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "engine/scene/template.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/download_manager.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/boxes/screens/box_offer.h"
#include "meta/cards/card_system_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/bank/shop_bank_item_cash_gold.h"
#include "shop/bank/shop_bank_item_fund.h"
#include "shop/bank/shop_bank_layout.h"
#include "shop/bank/shop_bank_offers.h"
#include "shop/growth_fund_system.h"
#include "shop/vip_subscription_controller.h"
#include "shop/vip_subscription_panel.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using Category = ShopBankCategoryType;

DESCRIBE(ShopBankView, lst_ShopBankButtonCategory, lst_Row, rect_ScrollView, allWon)

namespace {

constexpr float kJumpSeconds = 0.25f;
// See SetHideCategories.
constexpr StoredJson<std::vector<std::string>> kHiddenCategories{
    {{"shop_bank_hide_categories", Space::Normal}}};

// Makes a part of the shop from its template.
engine::Ref<engine::SceneObject> MakePiece(const std::string& name, engine::SceneObject& parent) {
    return engine::Template::Named("UI/Screen_ShopBank/" + name)->Clone(&parent);
}

// Some blocks have one large panel and no cells. The panel is made when it is first needed.
template <class Panel>
Panel& PanelIn(ShopBankRow& row, const char* name) {
    const auto existing = row.Object().GetBelow<Panel>(/*withInactive=*/true);
    if (existing) return *existing;
    return *MakePiece(name, row.Object())->template GetBelow<Panel>(/*withInactive=*/true);
}

// Fills the block's columns with empty cells, but makes no more than `most`. The layout has the number of
// cells in each column, such as "1;1;1".
std::vector<engine::Ref<ShopBankItemCashGold>> MakeCells(ShopBankRow& row,
                                                         const ConfigShopBankViewRecord& layout, int most) {
    std::vector<engine::Ref<ShopBankItemCashGold>> cells;
    const auto counts = engine::Split(layout.itemPerColumn, ";");
    for (int column = 0; column < std::ssize(counts); ++column)
        for (int i = engine::ParseInt(counts[column]).value(); i > 0 && std::ssize(cells) < most; --i) {
            cells.push_back(MakePiece("Goods", row.Column(column))->Get<ShopBankItemCashGold>());
            cells.back()->Object().SetName(
                engine::Format("Item_{0}_{1}", layout.Category(), cells.size() - 1));
        }
    return cells;
}

}  // namespace

void ShopBankView::Open(Category category) {
    GUIManager::instance()->ShowView<Screen_ShopBankView>();
    DSystem::instance()->select_ShopBankType = category;
}

// Only the block with boxes needs a download: the bundle of the cards, which the boxes contain. This block
// also waits until the player has unlocked cards.
bool ShopBankView::IsBundleAvailable(Category category) {
    const auto bundles = ConfigManager::instance()->configShopBankView()->GetRequiredBundleNames(category);
    return bundles.empty() ||
           (CardSystemController::IsOpen() && std::ranges::all_of(bundles, [](const std::string& bundle) {
                return DownloadManager::Instance()->IsBundleCachedShort(bundle);
            }));
}

void ShopBankView::TrackSubAction(std::string_view subAction) {
    AppsflyerEventTracking::TrackEventLobbyInteract("Payment", AppsflyerEventTracking::LobbyMission(),
                                                    subAction);
}

void ShopBankView::SetHideCategories(const std::string& remoteCf) {
    const auto names = remoteCf.empty() ? std::vector<std::string>() : engine::Split(remoteCf, "|");
    const std::set<std::string> uniqueNames(names.begin(), names.end());
    kHiddenCategories.Set({uniqueNames.begin(), uniqueNames.end()});
}

std::optional<std::set<std::string>> ShopBankView::HideCategory() {
    if (kHiddenCategories.text.Get().empty()) return std::nullopt;
    const auto names = kHiddenCategories.Get();
    return std::set<std::string>(names.begin(), names.end());
}

// ---- Opening and closing

void ShopBankView::OnCreate() {
    View::OnCreate();
    Instance = this;
    GameDirector::Events().AddEventHandler<&ShopBankView::Dispatch>(this);
    rect_ScrollView->moved.Add(this, &ShopBankView::OnScrollValueCheck);
}

void ShopBankView::OnDestroy() { GameDirector::Events().RemoveEventHandler<&ShopBankView::Dispatch>(this); }

void ShopBankView::Show() {
    // The shop shows the level of the player's boxes. This call raises it for players of very old versions.
    BoxGachaManager::CheckUpgradeLevelOldUser();
    View::Show();
    DSystem& game = *DSystem::instance();
    // The map opens no popups by itself unless its state is MAP_STATE_NONE.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_BANK_QZ2);
    const bool isOpening = !std::exchange(isShowing, true);
    // If the shop was opened at a certain block, OnFrame scrolls there. Otherwise the shop begins at the top.
    const bool isForBlock = game.select_ShopBankType != Category::NONE;
    if (isOpening && !isForBlock && lst_Row.Count() > 0)
        JumpToCategory(lst_ShopBankButtonCategory[0].buttonCategoryType(), /*timeScroll=*/0);
}

void ShopBankView::Hide() {
    View::Hide();
    isShowing = false;
    DSystem& game = *DSystem::instance();
    game.select_ShopBankType = Category::NONE;
    if (game.subMapState() == SubMapState::MAP_STATE_BANK_QZ2)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

void ShopBankView::Dispatch(const ShopBankActionUIEvent& event) {
    if (event.ActionType == ShopBankUIAction::RefreshView && IsActive()) Render(GetState());
}

// ---- The page

void ShopBankView::Init() {
    const auto& layouts = ConfigManager::instance()->configShopBankView()->list_ConfigShopbankViewRecord;
    lst_Row.Show(layouts, [](ShopBankRow& row, const auto* layout) { row.Init(*layout); });
    lst_ShopBankButtonCategory.Show(layouts, [](auto& button, const auto* layout) { button.Init(*layout); });
}

void ShopBankView::Render(UIState*) {
    if (lst_Row.Count() == 0) Init();
    allWon->SetActive(EventShortTimeBattleController::IsAllWon());
    for (int i = 0; i < lst_Row.Count(); ++i) {
        ShopBankRow& row = lst_Row[i];
        ShopBankButtonCategory& button = lst_ShopBankButtonCategory[i];
        const bool hasGoods = ShowBlock(row, button.buttonCategoryType());
        row.Object().SetActive(hasGoods && !row.IsHiddenByServer());
        // All goods but gold are lost when the Outbreak ends.
        row.endsHere->SetActive(EventShortTimeController::IsInSpecialSpace() &&
                                button.buttonCategoryType() != Category::GOLD);
        button.Object().SetActive(hasGoods && !button.IsHiddenByServer());
    }
}

// Fills a block with its goods. Returns false if the block has nothing for this player.
//
// The Outbreak is a second game with money and goods of its own, which are lost when it ends. Only gold is
// the same in both games. So after the Outbreak's last battle, the shop there sells nothing but gold.
bool ShopBankView::ShowBlock(ShopBankRow& row, Category category) {
    ConfigManager& tables = *ConfigManager::instance();
    const bool isInOutbreak = EventShortTimeController::IsInSpecialSpace();
    const bool wouldBeUseless = category != Category::GOLD && EventShortTimeBattleController::IsAllWon();
    if (!IsBundleAvailable(category) || wouldBeUseless) return false;
    switch (category) {
        case Category::OFFER:
            return PanelIn<ShopBankOffers>(row, "Offers").Show();
        case Category::BOX:
            PanelIn<ShopBankBoxContent>(row, "Boxes").Init();
            return tables.configShopBankBoxItem()->count() > 0;
        case Category::CASH:  // cash that would soon be lost is not sold for real money
            return !isInOutbreak && ShowCells(row, category, *tables.configShopBankCashItem());
        case Category::GOLD:
            return ShowCells(row, category, *tables.configShopBankGoldItem());
        case Category::EXCHANGE:
            return ShowCells(row, category, *tables.configShopBankExchangeItem());
        case Category::GROWTH:
            if (isInOutbreak || tables.configGrowthFundPackItem()->count() == 0 ||
                !(GrowthFundSystem::instance()->UnlockedGrowthFund() ||
                  GrowthFundSystem::purchased_growthfund.Get()))
                return false;
            PanelIn<ShopBankItemFund>(row, "Fund")
                .Init({tables.configGrowthFundPackItem()->GetConfigByIndex(0), category,
                       ShopBankItemStatus::NONE});
            return true;
        case Category::VIP:
            if (isInOutbreak || !VIPSubscriptionController::IsUnlock()) return false;
            PanelIn<VipSubscriptionPanel>(row, "Vip");  // the panel fills itself
            return true;
        default:
            return false;
    }
}

// Shows each row of the table in a cell. The cells are made when the block is first shown.
bool ShopBankView::ShowCells(ShopBankRow& row, Category category, const ConfigShopBankItem& goods) {
    auto cells = row.Object().GetAllBelow<ShopBankItemCashGold>(/*withInactive=*/true);
    if (cells.empty())
        cells = MakeCells(row, ConfigManager::instance()->configShopBankView()->GetRecordByType(category),
                          goods.count());
    for (int i = 0; i < std::ssize(cells); ++i)
        cells[i]->Init({goods.GetConfigByIndex(i), category, ShopBankItemStatus::NORMAL});
    return !cells.empty();
}

// ---- Scrolling to a block

engine::Ref<ShopBankRow> ShopBankView::RowOf(Category category) const {
    for (int i = 0; i < lst_Row.Count(); ++i)
        if (lst_ShopBankButtonCategory[i].buttonCategoryType() == category &&
            lst_Row[i].Object().IsActiveSelf())
            return lst_Row[i];
    return nullptr;
}

// Scrolls to the block at which the shop was opened. This has to wait until the shop has grown out of its
// icon on the map, because the blocks have no fixed places before that.
void ShopBankView::OnFrame() {
    if (IsShowAnimPlaying || lst_Row.Count() == 0) return;
    const Category wanted = std::exchange(DSystem::instance()->select_ShopBankType, Category::NONE);
    if (wanted != Category::NONE) JumpToCategory(wanted, kJumpSeconds);
}

void ShopBankView::JumpToCategory(Category category, float timeScroll) {
    // In the Outbreak, cash is sold only for gold.
    if (category == Category::CASH && !RowOf(category)) category = Category::EXCHANGE;
    const auto row = RowOf(category);
    constexpr engine::Vec2 kTop{0, 1}, kBottom{0, 0};
    engine::Vec2 end = kTop;  // the packs (OFFER) are at the top, and the subscription (VIP) at the bottom
    if (category == Category::VIP)
        end = kBottom;
    else if (category != Category::OFFER && row)
        end = rect_ScrollView->ScrollFor(*row->Get<engine::Box>());
    SetSelectedCategory(category);
    checkScrollValue = false;
    jump.Kill();
    if (timeScroll > 0) {
        jump = rect_ScrollView->ScrollTo(end, timeScroll).Unscaled().OnEnd([this, category] {
            OnCompleteScroller(category);
        });
        return;
    }
    rect_ScrollView->SetScroll(end);
    OnCompleteScroller(category);
}

// Runs when JumpToCategory has reached the block. If the shop was opened for a certain pack, this pack then
// comes into view.
void ShopBankView::OnCompleteScroller(Category category) {
    checkScrollValue = true;
    const std::string pack = std::exchange(DSystem::shopbank_ItemSKU(), "");
    if (const auto row = RowOf(category); row && category == Category::OFFER && !pack.empty())
        PanelIn<ShopBankOffers>(*row, "Offers").BringIntoView(pack);
}

// Highlights the button of the block that is nearest to the middle of the page.
void ShopBankView::OnScrollValueCheck(engine::Vec2) {
    if (!checkScrollValue) return;
    const float middle = rect_ScrollView->Box().AreaOnScreen().Centre().y;
    float nearest = std::numeric_limits<float>::max();
    Category found = Category::OFFER;
    for (int i = 0; i < lst_Row.Count(); ++i) {
        const float distance = std::abs(lst_Row[i].Get<engine::Box>()->AreaOnScreen().Centre().y - middle);
        if (!lst_Row[i].Object().IsActiveSelf() || distance >= nearest) continue;
        nearest = distance;
        found = lst_ShopBankButtonCategory[i].buttonCategoryType();
    }
    SetSelectedCategory(found);
}

void ShopBankView::SetSelectedCategory(Category category) {
    if (selectedCategory == category) return;
    selectedCategory = category;
    for (int i = 0; i < lst_ShopBankButtonCategory.Count(); ++i)
        lst_ShopBankButtonCategory[i].SetSelectedColor(lst_ShopBankButtonCategory[i].buttonCategoryType() ==
                                                       category);
}

}  // namespace Orvale
