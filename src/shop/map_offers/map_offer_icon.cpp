#include "shop/map_offers/map_offer_icon.h"

#include <utility>

#include "config/config_manager.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "engine/ui/box.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "shop/packs/popup_promotion_packs.h"
#include "shop/vip_subscription_panel.h"

namespace Orvale {

DESCRIBE(MapOfferIcon, content, OnButtonIconClick)

namespace {

template <class Screen>
bool IsOnScreen() {
    return Screen::Instance && Screen::Instance->Object().IsActive();
}

// Whether the player belongs to the group of the A/B test that sees no icons before the first purchase.
// "Base" is the group for which nothing changes.
bool WaitForFirstPurchase() {
    const std::string variant = ConfigManager::instance()->configFeatureABTest()->GetABTestVariant(
        "HideOfferIconOnMapBeforeFirstPurchase");
    return !variant.empty() && variant != "Base";
}

}  // namespace

bool MapOfferIcon::AreHidden() {
    return EventShortTimeController::IsInSpecialSpace() || IsOnScreen<PopupPromotionPacks>() ||
           IsOnScreen<VipSubscriptionPanel>() ||
           (GameHub::instance()->userData->purchasedCount < 1 && WaitForFirstPurchase());
}

void MapOfferIcon::OnEnable() {
    isShown = true;  // in the template, the icon is visible
    Show(false);     // until OnFrame has checked whether there is something to offer
}

void MapOfferIcon::OnFrame() {
    Show(!AreHidden() && CheckActive());
    if (isShown) Refresh();
}

void MapOfferIcon::Show(bool shown) {
    if (isShown == shown) return;
    isShown = shown;
    content->SetActive(shown);
    Get<engine::Box>()->SetInLayout(shown);  // without it, the other icons close the gap
}

}  // namespace Orvale
