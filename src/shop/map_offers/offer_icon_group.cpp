#include "shop/map_offers/offer_icon_group.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_offer_on_map.h"
#include "engine/data/wall_clock.h"
#include "engine/text/text.h"
#include "engine/ui/canvas_group.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "shop/packs/icon_offer_promotion_packs.h"
#include "shop/promotions/promotion_system.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(OfferIconWorldMap, iconOffer, txtName, groupRemainTime, txtRemainTime)
DESCRIBE(OfferIconGroup, lstIcons, imgBG)

// ---- A pack

std::string_view OfferIconWorldMap::GetIcon(const ConfigPromotionPacksRecord& pack) {
    using enum PromotionPackFormat;
    switch (pack.packType) {
        case PromotionPackType::GUN_RECOMMENDATION:
            return "icon_gun_deal";
        case PromotionPackType::REMOVE_ADS:
            return "img_remove_ads";
        case PromotionPackType::SKIN_COMBO:
            return "icon_skin_deal";
        case PromotionPackType::PIGGYBANK:
            return "safebox_1";
        case PromotionPackType::PROMO:
            return pack.packFormat == FORMAT_2    ? "icon_destructive_deal"
                   : pack.packFormat == FORMAT_3  ? "icon_starterpack"
                   : pack.packFormat == FORMAT_12 ? "icon_offer_card_box_deal"
                   : pack.packFormat == FORMAT_15 ? "icon_dealoftheday"
                                                  : IconOfferPromotionPacks::GetFormatIcon(pack.packFormat);
        default:
            return IconOfferPromotionPacks::GetFormatIcon(pack.packFormat);
    }
}

bool OfferIconWorldMap::CheckActive() {
    return promoPack && PromotionSystem::instance()->IsLive(promoPack->sku) &&
           !(promoPack->packType == PromotionPackType::REMOVE_ADS &&
             DSystem::instance()->IsSubscriptionAdsOffer());
}

void OfferIconWorldMap::Refresh() {
    const engine::DateTime end =
        PromotionSystem::instance()->Dic_PromoPacksUnlocked().Find(promoPack->sku)->date_EndPromo;
    const bool isForATime = end != engine::DateTime();
    groupRemainTime->SetActive(isForATime);
    if (isForATime) txtRemainTime->SetText(DUtil::TimeToStringFull((end - engine::WallClock::Now()).ticks));
    iconOffer->SetPicture(GUIManager::instance()->GetSpriteRGBA(GetIcon(*promoPack)));
    txtName->SetTextId(engine::ParseInt(promoPack->title).value_or(0));
}

void OfferIconWorldMap::OnButtonIconClick() { PromotionSystem::instance()->ForceShowPopUp(promoPack->sku); }

// ---- The choice

void OfferIconGroup::OnCreate() {
    Instance = this;
    EventShortTimeController::OnStateChanged().Add(this, &OfferIconGroup::OnEnable);
}
void OfferIconGroup::OnDestroy() {
    EventShortTimeController::OnStateChanged().Remove(this, &OfferIconGroup::OnEnable);
}

// On the first visit the map chooses soon, and the whole row waits for it: all of it would shift.
void OfferIconGroup::OnEnable() {
    if (!DSystem::instance()->isFirstTimeWorldMap) return Init();
    Object().GetAbove<engine::CanvasGroup>()->SetAlpha(0);
}

void OfferIconGroup::OnFrame() {
    imgBG->SetActive(std::ranges::any_of(lstIcons, [](const auto& icon) { return icon->IsShown(); }));
}

// Goes down the table once. After a pack only those of a higher PriorityGroup follow.
auto OfferIconGroup::GetListOfferWorldMap(const Packs& packs, std::size_t maxLength) -> Packs {
    Packs chosen;
    int nextGroup = 0;
    for (const auto* record : *ConfigManager::instance()->configPromotionOfferOnMaps()) {
        if (chosen.size() >= maxLength) break;
        const auto pack = std::ranges::find(packs, record->Sku, &ConfigPromotionPacksRecord::sku);
        const bool isFitting = record->PriorityGroup >= nextGroup && pack != packs.end() &&
                               !((*pack)->packType == PromotionPackType::REMOVE_ADS &&
                                 DSystem::instance()->IsSubscriptionAdsOffer());
        if (!isFitting) continue;
        chosen.push_back(*pack);
        nextGroup = record->PriorityGroup + 1;
    }
    return chosen;
}

void OfferIconGroup::Init() {
    const Packs chosen = GetListOfferWorldMap(PromotionSystem::instance()->GetLivePromos(), lstIcons.size());
    for (std::size_t i = 0; i < lstIcons.size(); ++i)
        lstIcons[i]->SetPromotionOffer(i < chosen.size() ? chosen[i] : nullptr);
    constexpr float kIconsFollow = 0.1f;  // seconds
    Object().GetAbove<engine::CanvasGroup>()->FadeTo(1, 0.25f).Delay(kIconsFollow);
}

bool OfferIconGroup::HasFreePlace() const {
    return std::ranges::any_of(lstIcons, [](const auto& icon) { return !icon->IsShown(); });
}

}  // namespace Orvale
