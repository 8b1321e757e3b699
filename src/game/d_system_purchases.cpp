#include <algorithm>

#include "config/tables/shop/config_recommend.h"
#include "core/is_one_of.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"

namespace Orvale {

namespace {
// Days without ads that the player has bought, but that could not begin yet because the server's time is
// unknown.
constexpr auto kAdsOfferDaysKey = "subscriptionAdsOfferInDay";
// When the last time without ads was due to end. If a wrong clock has ended that time too early, it goes on.
constexpr auto kEndedAdsOfferKey = "subadsoffer_ended";
constexpr int kDaysOfForever = 999'999;
constexpr std::int64_t kNoAdsOffer = -1;  // stored as the end while the player sees ads
// A player's class is the number of these amounts that he has spent more than.
constexpr float kSpendingClasses[] = {0, 3, 5, 10, 15, 20, 30, 40, 50};
}  // namespace

bool DSystem::IsPaidUser() const { return userData->purchasedCount >= 1 || userData->purchasedMoney > 0; }
bool DSystem::IsFreeUser() const { return !IsPaidUser() && userData->userType == 0; }

int DSystem::GetUserTypeLTV() const {
    return static_cast<int>(std::ranges::count_if(
        kSpendingClasses, [&](float bound) { return userData->purchasedMoney > bound; }));
}

std::vector<std::string> DSystem::GetPrevPurchasedArr() const {
    return engine::Split(prevPurchased, ";", engine::EmptyParts::Drop);
}

std::vector<std::string> DSystem::GetTrimmedPrevPurchasedArr(int limit) const {
    const std::vector<std::string> products = GetPrevPurchasedArr();
    const auto count = std::clamp<std::ptrdiff_t>(limit, 0, std::ssize(products));
    return {products.end() - count, products.end()};  // the latest ones
}

std::string DSystem::GetTrimmedPrevPurchase(int limit) const {
    return engine::Join(GetTrimmedPrevPurchasedArr(limit), ";");
}
bool DSystem::UserBoughThisSKU(std::string_view sku) const { return IsOneOf(sku, GetPrevPurchasedArr()); }

// Whether the player already owns all guns and skins of the pack, so that it is not offered.
bool DSystem::canSkipPromoPack(const RecommendPackRecord& pack, ConfigRecommendPackItem& items) const {
    bool ownsSome = false;
    for (const RecommendPackItemRecord* item : items.GetListItemByPackID(pack.index)) {
        if (item->type == "EQUIPMENT") return false;  // such a pack is always offered
        if (item->type == "GUN" && !CheckHaveGun(GetGunID(item->item))) return false;
        if (item->type == "SKIN" && !HaveSkin(item->item, GetSkinIndex(item->item, item->icon))) return false;
        ownsSome |= item->type == "GUN" || item->type == "SKIN";
    }
    return ownsSome;
}

// Whether the player already owns all guns and skins in the first pack of an offer.
bool DSystem::IsOfferSkinExistFromUserStock(int id, ConfigRecommend& offers, ConfigRecommendPack& packs,
                                            ConfigRecommendPackItem& items) const {
    if (!offers.GetConfigById(id)) return false;
    const auto offered = packs.GetListConfigByType(id);
    return !offered.empty() && canSkipPromoPack(*offered.front(), items);
}

// ---- Days without ads, by the server's clock. The code calls this time the "ads offer".

// Runs one of the operations below as soon as the server's time is known.
engine::Routine<> DSystem::AfterServerTime(void (DSystem::*operation)()) {
    co_await WaitServerTime();
    (this->*operation)();
}

void DSystem::SubscriptionAdsOffer_Register(int days) {
    const int daysWaiting = engine::SettingsStore::GetInt(kAdsOfferDaysKey);
    // The sum never gets larger than kDaysOfForever.
    engine::SettingsStore::SetInt(kAdsOfferDaysKey, std::min(daysWaiting, kDaysOfForever - days) + days);
    engine::SettingsStore::Flush();
    StartRoutine(AfterServerTime(&DSystem::StartAdsOffer));
}

void DSystem::StartAdsOffer() {
    if (!engine::SettingsStore::Has(kAdsOfferDaysKey)) return;
    const int days = engine::SettingsStore::GetInt(kAdsOfferDaysKey);
    engine::SettingsStore::Delete(kAdsOfferDaysKey);
    // If a wrong clock has ended the last offer too early, that offer goes on now, and the new days follow
    // it.
    SettleAdsOffer();
    const std::int64_t now = ServerConfigManager::instance()->lServerTime(),
                       end = std::max(now, userData->subscriptionAdsOfferEndTime) +
                             days * engine::TimeSpan::kDay;
    SetAdsOfferEnd(std::min(end, now + kDaysOfForever * engine::TimeSpan::kDay));
}

// Shows ads again from now on.
void DSystem::SubscriptionAdsOffer_UnRegister() { SetAdsOfferEnd(kNoAdsOffer); }

void DSystem::SetAdsOfferEnd(std::int64_t time) {
    userData->subscriptionAdsOfferEndTime = time;
    engine::SettingsStore::SetText("subadsoffer", std::to_string(time));
    isGameResourceChanged = true;
    SaveGame();
}

// Ends the time without ads when its end has come. If a wrong clock has ended that time too early, so that
// the stored end is still to come by the server's time, the time without ads goes on.
void DSystem::SettleAdsOffer() {
    const std::int64_t now = ServerConfigManager::instance()->lServerTime(),
                       end = userData->subscriptionAdsOfferEndTime;
    if (end >= 0 && now >= end) {
        engine::SettingsStore::SetText(kEndedAdsOfferKey, std::to_string(end));
        SubscriptionAdsOffer_UnRegister();
    } else if (end < 0) {
        const auto ended = engine::ParseInt<std::int64_t>(engine::SettingsStore::GetText(kEndedAdsOfferKey));
        if (ended > now) SetAdsOfferEnd(*ended);
    }
}

// Whether the player sees no ads now.
bool DSystem::IsSubscriptionAdsOffer() {
    if (!ServerConfigManager::instance()->HaveServerTime) return false;
    SettleAdsOffer();
    return userData->subscriptionAdsOfferEndTime >= 0;
}

void DSystem::CheckStatusSubscriptionAdsOffer() {
    const bool hasDaysWaiting = engine::SettingsStore::Has(kAdsOfferDaysKey);
    StartRoutine(AfterServerTime(hasDaysWaiting ? &DSystem::StartAdsOffer : &DSystem::SettleAdsOffer));
}

}  // namespace Orvale
