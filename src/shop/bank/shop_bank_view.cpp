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
constexpr StoredJson<std::vector<std::string>> kHiddenCategories{
    {{"shop_bank_hide_categories", Space::Normal}}};

engine::Ref<engine::SceneObject> MakePiece(const std::string& name, engine::SceneObject& parent) {
    return engine::Template::Named("UI/Screen_ShopBank/" + name)->Clone(&parent);
}

// What fills a block in place of cells; made when it is first needed.
template <class Panel>
Panel& PanelIn(ShopBankRow& row, const char* name) {
    const auto known = row.Object().GetBelow<Panel>(true);
    return known ? *known : *MakePiece(name, row.Object())->template GetBelow<Panel>(true);
}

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
    const auto all = remoteCf.empty() ? std::vector<std::string>() : engine::Split(remoteCf, "|");
    const std::set<std::string> each(all.begin(), all.end());
    kHiddenCategories.Set({each.begin(), each.end()});
}

std::optional<std::set<std::string>> ShopBankView::HideCategory() {
    if (kHiddenCategories.text.Get().empty()) return std::nullopt;
    const auto all = kHiddenCategories.Get();
    return std::set<std::string>(all.begin(), all.end());
}

// ---- Its life

void ShopBankView::OnCreate() {
    View::OnCreate();
    Instance = this;
    GameDirector::Events().AddEventHandler<&ShopBankView::Dispatch>(this);
    rect_ScrollView->moved.Add(this, &ShopBankView::OnScrollValueCheck);
}

void ShopBankView::OnDestroy() { GameDirector::Events().RemoveEventHandler<&ShopBankView::Dispatch>(this); }

void ShopBankView::Show() {
    BoxGachaManager::CheckUpgradeLevelOldUser();
    View::Show();
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_BANK_QZ2);
    if (!std::exchange(isShowing, true) && game.select_ShopBankType == Category::NONE && lst_Row.Count() > 0)
        JumpToCategory(lst_ShopBankButtonCategory[0].buttonCategoryType(), 0);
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
        row.endsHere->SetActive(EventShortTimeController::IsInSpecialSpace() &&
                                button.buttonCategoryType() != Category::GOLD);
        button.Object().SetActive(hasGoods && !button.IsHiddenByServer());
    }
}

// False when the block has nothing for this player.
bool ShopBankView::ShowBlock(ShopBankRow& row, Category category) {
    ConfigManager& tables = *ConfigManager::instance();
    const bool isInEvent = EventShortTimeController::IsInSpecialSpace();
    if (!IsBundleAvailable(category) ||
        (category != Category::GOLD && EventShortTimeBattleController::IsAllWon()))
        return false;
    switch (category) {
        case Category::OFFER:
            return PanelIn<ShopBankOffers>(row, "Offers").Show();
        case Category::BOX:
            PanelIn<ShopBankBoxContent>(row, "Boxes").Init();
            return tables.configShopBankBoxItem()->count() > 0;
        case Category::CASH:  // for real money, it would end with the event
            return !isInEvent && ShowCells(row, category, *tables.configShopBankCashItem());
        case Category::GOLD:
            return ShowCells(row, category, *tables.configShopBankGoldItem());
        case Category::EXCHANGE:
            return ShowCells(row, category, *tables.configShopBankExchangeItem());
        case Category::GROWTH:
            if (isInEvent || tables.configGrowthFundPackItem()->count() == 0 ||
                !(GrowthFundSystem::instance()->UnlockedGrowthFund() ||
                  GrowthFundSystem::purchased_growthfund.Get()))
                return false;
            PanelIn<ShopBankItemFund>(row, "Fund")
                .Init({tables.configGrowthFundPackItem()->GetConfigByIndex(0), category,
                       ShopBankItemStatus::NONE});
            return true;
        case Category::VIP:
            if (isInEvent || !VIPSubscriptionController::IsUnlock()) return false;
            PanelIn<VipSubscriptionPanel>(row, "Vip");
            return true;
        default:
            return false;
    }
}

// The k-th cell shows the k-th row of its table.
bool ShopBankView::ShowCells(ShopBankRow& row, Category category, const ConfigShopBankItem& goods) {
    auto cells = row.Object().GetAllBelow<ShopBankItemCashGold>(true);
    if (cells.empty())
        cells = MakeCells(row, ConfigManager::instance()->configShopBankView()->GetRecordByType(category),
                          goods.count());
    for (int i = 0; i < std::ssize(cells); ++i)
        cells[i]->Init({goods.GetConfigByIndex(i), category, ShopBankItemStatus::NORMAL});
    return !cells.empty();
}

// ---- The way to a block

engine::Ref<ShopBankRow> ShopBankView::RowOf(Category category) const {
    for (int i = 0; i < lst_Row.Count(); ++i)
        if (lst_ShopBankButtonCategory[i].buttonCategoryType() == category &&
            lst_Row[i].Object().IsActiveSelf())
            return lst_Row[i];
    return nullptr;
}

// While it grows out of its icon on the map, nothing has its place yet.
void ShopBankView::OnFrame() {
    if (IsShowAnimPlaying || lst_Row.Count() == 0) return;
    const Category wanted = std::exchange(DSystem::instance()->select_ShopBankType, Category::NONE);
    if (wanted != Category::NONE) JumpToCategory(wanted, kJumpSeconds);
}

void ShopBankView::JumpToCategory(Category category, float timeScroll) {
    if (category == Category::CASH && !RowOf(category)) category = Category::EXCHANGE;
    const auto row = RowOf(category);
    const engine::Vec2 end = category == Category::VIP ? engine::Vec2{0, 0}
                             : category == Category::OFFER || !row
                                 ? engine::Vec2{0, 1}
                                 : rect_ScrollView->ScrollFor(*row->Get<engine::Box>());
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

void ShopBankView::OnCompleteScroller(Category category) {
    checkScrollValue = true;
    const std::string pack = std::exchange(DSystem::shopbank_ItemSKU(), "");
    if (const auto row = RowOf(category); row && category == Category::OFFER && !pack.empty())
        PanelIn<ShopBankOffers>(*row, "Offers").BringIntoView(pack);
}

// The block whose middle is nearest to that of the window.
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
    if (std::exchange(selectedCategory, category) == category) return;
    for (int i = 0; i < lst_ShopBankButtonCategory.Count(); ++i)
        lst_ShopBankButtonCategory[i].SetSelectedColor(lst_ShopBankButtonCategory[i].buttonCategoryType() ==
                                                       category);
}

}  // namespace Orvale
