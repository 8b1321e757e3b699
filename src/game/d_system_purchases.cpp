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
constexpr auto kAdsOfferDaysKey = "subscriptionAdsOfferInDay";  // until the clock is known
constexpr auto kEndedAdsOfferKey = "subadsoffer_ended";         // it goes on when the clock comes back
constexpr int kDaysOfForever = 999'999;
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
    const std::vector<std::string> all = GetPrevPurchasedArr();
    return {all.end() - std::clamp<std::ptrdiff_t>(limit, 0, std::ssize(all)), all.end()};
}

std::string DSystem::GetTrimmedPrevPurchase(int limit) const {
    return engine::Join(GetTrimmedPrevPurchasedArr(limit), ";");
}
bool DSystem::UserBoughThisSKU(std::string_view sku) const { return IsOneOf(sku, GetPrevPurchasedArr()); }

bool DSystem::canSkipPromoPack(const RecommendPackRecord& pack, ConfigRecommendPackItem& items) const {
    bool ownsSome = false;
    for (const RecommendPackItemRecord* item : items.GetListItemByPackID(pack.index)) {
        if (item->type == "EQUIPMENT") return false;
        if (item->type == "GUN" && !CheckHaveGun(GetGunID(item->item))) return false;
        if (item->type == "SKIN" && !HaveSkin(item->item, GetSkinIndex(item->item, item->icon))) return false;
        ownsSome |= item->type == "GUN" || item->type == "SKIN";
    }
    return ownsSome;
}

bool DSystem::IsOfferSkinExistFromUserStock(int id, ConfigRecommend& offers, ConfigRecommendPack& packs,
                                            ConfigRecommendPackItem& items) const {
    if (!offers.GetConfigById(id)) return false;
    const auto offered = packs.GetListConfigByType(id);
    return !offered.empty() && canSkipPromoPack(*offered.front(), items);
}

// ---- Days without ads, by the server's clock

engine::Routine<> DSystem::AfterServerTime(void (DSystem::*operation)()) {
    co_await WaitServerTime();
    (this->*operation)();
}

void DSystem::SubscriptionAdsOffer_Register(int days) {
    const int waiting = engine::SettingsStore::GetInt(kAdsOfferDaysKey);
    engine::SettingsStore::SetInt(kAdsOfferDaysKey, std::min(waiting, kDaysOfForever - days) + days);
    engine::SettingsStore::Flush();
    StartRoutine(AfterServerTime(&DSystem::StartAdsOffer));
}

void DSystem::StartAdsOffer() {
    if (!engine::SettingsStore::Has(kAdsOfferDaysKey)) return;
    const int days = engine::SettingsStore::GetInt(kAdsOfferDaysKey);
    engine::SettingsStore::Delete(kAdsOfferDaysKey);
    EndAdsOfferIfOver();  // those that a wrong clock has ended come first
    const std::int64_t now = ServerConfigManager::instance()->lServerTime(),
                       end = std::max(now, userData->subscriptionAdsOfferEndTime) +
                             days * engine::TimeSpan::kDay;
    SetAdsOfferEnd(std::min(end, now + kDaysOfForever * engine::TimeSpan::kDay));
}

void DSystem::SubscriptionAdsOffer_UnRegister() { SetAdsOfferEnd(-1); }

void DSystem::SetAdsOfferEnd(std::int64_t time) {
    userData->subscriptionAdsOfferEndTime = time;
    engine::SettingsStore::SetText("subadsoffer", std::to_string(time));
    isGameResourceChanged = true;
    SaveGame();
}

void DSystem::EndAdsOfferIfOver() {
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

bool DSystem::IsSubscriptionAdsOffer() {
    if (!ServerConfigManager::instance()->HaveServerTime) return false;
    EndAdsOfferIfOver();
    return userData->subscriptionAdsOfferEndTime >= 0;
}

void DSystem::CheckStatusSubscriptionAdsOffer() {
    const bool isWaiting = engine::SettingsStore::Has(kAdsOfferDaysKey);
    StartRoutine(AfterServerTime(isWaiting ? &DSystem::StartAdsOffer : &DSystem::EndAdsOfferIfOver));
}

}  // namespace Orvale
