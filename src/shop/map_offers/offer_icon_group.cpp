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

// Some kinds of packs have a picture of their own on the map. The other packs have the picture of their
// format, as in the popup with packs. docs/shop.md lists the formats.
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

// A player who has no ads at the moment isn't offered a pack that removes them.
bool OfferIconWorldMap::CheckActive() {
    return promoPack && PromotionSystem::instance()->IsLive(promoPack->sku) &&
           !(promoPack->packType == PromotionPackType::REMOVE_ADS &&
             DSystem::instance()->IsSubscriptionAdsOffer());
}

// Runs only after CheckActive has found the pack among the unlocked ones, so Find can't fail.
void OfferIconWorldMap::Refresh() {
    const engine::DateTime end =
        PromotionSystem::instance()->Dic_PromoPacksUnlocked().Find(promoPack->sku)->date_EndPromo;
    const bool hasEnd = end != engine::DateTime();  // packs without an end have an empty date
    groupRemainTime->SetActive(hasEnd);
    if (hasEnd) txtRemainTime->SetText(DUtil::TimeToStringFull((end - engine::WallClock::Now()).ticks));
    iconOffer->SetPicture(GUIManager::instance()->GetSpriteRGBA(GetIcon(*promoPack)));
    txtName->SetTextId(engine::ParseInt(promoPack->title).value_or(0));
}

void OfferIconWorldMap::OnButtonIconClick() { PromotionSystem::instance()->ForceShowPopUp(promoPack->sku); }

// ---- The choice of packs

void OfferIconGroup::OnCreate() {
    Instance = this;
    // The Outbreak, an event, has other packs than the normal game.
    EventShortTimeController::OnStateChanged().Add(this, &OfferIconGroup::OnEnable);
}
void OfferIconGroup::OnDestroy() {
    EventShortTimeController::OnStateChanged().Remove(this, &OfferIconGroup::OnEnable);
}

// On the first visit to the map, the packs are not known yet, and the map calls Init a little later. Until
// then, the whole row of icons is invisible. Otherwise the player would see the other icons move aside when
// the packs appear.
void OfferIconGroup::OnEnable() {
    if (!DSystem::instance()->isFirstTimeWorldMap) return Init();
    Object().GetAbove<engine::CanvasGroup>()->SetAlpha(0);
}

void OfferIconGroup::OnFrame() {
    imgBG->SetActive(std::ranges::any_of(lstIcons, [](const auto& icon) { return icon->IsShown(); }));
}

// The rows of the table are sorted by PriorityGroup. After a pack has been chosen, the next pack must have a
// higher PriorityGroup, so no two packs are of the same group.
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
    // The icons take their places in the next frames. The row becomes visible only after that.
    constexpr float kDelay = 0.1f, kFadeIn = 0.25f;  // seconds
    Object().GetAbove<engine::CanvasGroup>()->FadeTo(1, kFadeIn).Delay(kDelay);
}

bool OfferIconGroup::HasFreePlace() const {
    return std::ranges::any_of(lstIcons, [](const auto& icon) { return !icon->IsShown(); });
}

}  // namespace Orvale
