#include "shop/packs/popup_promotion_packs.h"

#include <algorithm>
#include <cmath>

#include "config/config_manager.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "engine/data/wall_clock.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "shop/map_offers/offer_icon_group.h"
#include "shop/offer_popups.h"
#include "shop/promotions/promotion_system.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/loss_question.h"
#include "ui/reward_received_manager.h"
#include "ui/top_persistent_hud.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupPromotionPacks, overlay, mainUI, scrollSnap, lstPromotionContentItems, toggleTemplate, sides,
         iconLeft, iconRight, OnClickLeftIcon, OnClickRightIcon, OnCloseClick)

namespace {

constexpr int kLeaveGoldTitle = 102006, kLeaveGoldText = 102007;
// A page is invisible when its middle is this far from the middle of the popup. The unit is that of the
// canvas.
constexpr float kFadesWithin = 600;
constexpr float kSidesAlpha = 0.6f, kSidesFadeSeconds = 0.15f;  // for the icons of the neighbouring pages

// The pack for which the popup was opened. Null if the player has entered or left the Outbreak (an event)
// since then, because the packs there are different.
const ConfigPromotionPacksRecord* WantedPack() {
    return ConfigManager::instance()->configPromotionPacks()->GetConfigBySku(
        GUIManager::UIState()->popupPromotionPacksData.sku);
}

// The product ids of the wanted pack and then of the other packs, sorted by their priority.
std::vector<std::string> PacksToShow() {
    PromotionSystem& promotions = *PromotionSystem::instance();
    const auto* first = WantedPack();
    if (!first) return {};
    auto others = promotions.GetLivePromos();
    std::erase_if(others, [&](const auto* pack) {
        return pack == first || pack->layer != first->layer ||
               (pack->packType == PromotionPackType::REMOVE_ADS && promotions.IsSubscriptionAdsForever());
    });
    std::ranges::stable_sort(others, {}, &ConfigPromotionPacksRecord::priorityPopUp);
    std::vector<std::string> skus{first->sku};
    for (const auto* pack : others) skus.push_back(pack->sku);
    return skus;
}

// Shows the goods of the last purchase. They appear at the top bar itself, because the page with the pack is
// gone.
void ShowGoodsFromTopBar() { MoneyButton::ShowGoodsFrom(&TopPersistentHUD::Instance()->Object()); }

}  // namespace

void PopupPromotionPacks::OnCreate() {
    View::OnCreate();
    Instance = this;
}

void PopupPromotionPacks::PreRender() {
    lstPromotionContentItems.Show(PacksToShow(), [](auto& page, const std::string& sku) {
        page.Init(sku, TradeFeature::PopupPromotionPacks);
    });
    scrollSnap->ShowPage(0);
    shownPlace = {};  // so that OnFrame shows the dots and the icons anew
}

auto PopupPromotionPacks::Pages() const -> std::vector<Page> {
    std::vector<Page> pages;
    for (int i = 0; i < lstPromotionContentItems.Count(); ++i)
        if (lstPromotionContentItems[i].Object().IsActiveSelf())
            pages.emplace_back(&lstPromotionContentItems[i]);
    return pages;
}

void PopupPromotionPacks::OnFrame() {
    if (isLeaving || !IsActive()) return;
    // A gun that was just bought is presented on a screen behind this popup, so the popup hides for that
    // time.
    const bool isCovered = RewardReceivedManager::instance()->IsShowing;
    overlay->SetActive(!isCovered);
    mainUI->SetActive(!isCovered);
    const int count = static_cast<int>(Pages().size());
    // The popup also closes when a tutorial tells the player what to do.
    if (count == 0 || !WantedPack() || QuickTutorial::IsLeading()) return CloseAtOnce();
    if (scrollSnap->Page() >= count) scrollSnap->ShowPage(count - 1);
    const std::pair<int, int> place{scrollSnap->Page(), count};
    if (place != shownPlace) {
        shownPlace = place;
        SetSideIcon();
    }
    ScalePages();
}

// ---- Turning pages

// Shows a dot for each page, and the icons of the neighbouring pages.
void PopupPromotionPacks::SetSideIcon() {
    const std::vector<Page> pages = Pages();
    const auto [page, count] = shownPlace;
    scrollSnap->SetInteractable(count > 1);
    // Only the length of this list matters: it is the number of dots. A single page has none.
    toggleTemplate.Show(
        std::vector<int>(count > 1 ? count : 0), [page = page](engine::Image& dot, int, int number) {
            dot.SetColour(number == page ? engine::Palette::Gold : engine::Palette::QuietText);
        });
    iconLeft->SetIcon(page > 0 ? pages[page - 1] : nullptr);
    iconRight->SetIcon(page + 1 < count ? pages[page + 1] : nullptr);
    sides->SetAlpha(0);
    sides->FadeTo(kSidesAlpha, kSidesFadeSeconds).Unscaled();
}

// A page is largest in the middle. Towards both sides it gets smaller and fades out.
void PopupPromotionPacks::ScalePages() {
    constexpr float kSmallest = 0.01f;  // the scale of a page that is far away
    const float middle = scrollSnap->Box().AreaOnScreen().Centre().x;
    for (const Page& page : Pages()) {
        // Divided by the scale, the pixels become units of the canvas, like kFadesWithin.
        const float distance = std::abs(page->Get<engine::Box>()->AreaOnScreen().Centre().x - middle) /
                               scrollSnap->Object().Scale().x;
        const float nearness = engine::Clamp01(1 - distance / kFadesWithin);
        page->Get<engine::CanvasGroup>()->SetAlpha(nearness);
        page->Object().SetLocalScale(engine::Vec3::One() * std::max(nearness, kSmallest));
    }
}

// ---- Closing

// The page that the player sees tells analytics that its pack was refused, and then closes the popup.
void PopupPromotionPacks::OnCloseClick() {
    // A pack may have ended since the last frame. Its page is then no longer in this list.
    const std::vector<Page> pages = Pages();
    if (!isLeaving && !pages.empty())
        pages[std::min<std::size_t>(scrollSnap->Page(), pages.size() - 1)]->Format()->CloseButtonClick();
}

void PopupPromotionPacks::CloseAtOnce() {
    isLeaving = true;
    OfferPopups::Close();
}

// The piggy bank is a pack whose gold grows with the missions that the player fights. A full piggy bank is on
// offer for some time. After that, its gold is lost as soon as this popup closes.
bool PopupPromotionPacks::WouldLosePiggyBank() const {
    const DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    return user.piggyBank_ExpirationTime <= engine::WallClock::Now().Ticks() &&
           user.piggyBank_CurGoldAmount() >=
               ConfigManager::instance()->configPiggyBankInfo()->OfPlayer().GoldMax &&
           std::ranges::any_of(Pages(), [](const Page& page) {
               return page->Pack()->packType == PromotionPackType::PIGGYBANK;
           });
}

void PopupPromotionPacks::Leave(const std::function<void()>& onNext) {
    if (!Instance || Instance->isLeaving) return;
    if (!Instance->WouldLosePiggyBank()) return Instance->LeaveNow(onNext);
    const auto leave = [onNext] {
        PromotionSystem::instance()->ResetPiggyBank_Progress();
        if (Instance) Instance->LeaveNow(onNext);
    };
    AskAboutLoss(engine::ToUpper(DUtil::GetString(kLeaveGoldTitle)), DUtil::GetString(kLeaveGoldText), leave);
}

void PopupPromotionPacks::LeaveNow(const std::function<void()>& onNext) {
    isLeaving = true;
    // The icons on the map may have to show other packs now. Before the first visit to the map has begun, the
    // packs are not known yet.
    if (OfferIconGroup::Instance && !DSystem::instance()->isFirstTimeWorldMap)
        OfferIconGroup::Instance->Init();
    OfferPopups::CloseIntoStore(*mainUI, onNext);
}

void PopupPromotionPacks::GoOnAfterPurchase(const engine::Ref<engine::SceneObject>& boughtPage) {
    if (!Instance) return ShowGoodsFromTopBar();  // the popup has gone since the player pressed the button
    std::vector<Page> others = Instance->Pages();
    std::erase_if(others, [&](const Page& page) { return &page->Object() == boughtPage.Get(); });
    if (others.empty()) return Leave(ShowGoodsFromTopBar);
    boughtPage->SetActive(false);
    for (const Page& page : others) page->CheckOwnedItem();  // hides a page if its pack is bought
    // The popup closes as soon as WantedPack finds nothing, so the wanted pack has to be one that is still
    // here.
    GUIManager::UIState()->popupPromotionPacksData.sku = others.front()->Current_SKU();
    ShowGoodsFromTopBar();
}

}  // namespace Orvale
