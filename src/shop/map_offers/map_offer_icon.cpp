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
    isShown = true;  // as the template has it
    Show(false);
}

void MapOfferIcon::OnFrame() {
    Show(!AreHidden() && CheckActive());
    if (isShown) Refresh();
}

void MapOfferIcon::Show(bool shown) {
    if (std::exchange(isShown, shown) == shown) return;
    content->SetActive(shown);
    Get<engine::Box>()->SetInLayout(shown);
}

}  // namespace Orvale
