#include "services/ads/tiered_ad_loader.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/time.h"

namespace Orvale {

namespace {
constexpr float LOAD_TIMEOUT = 60;  // seconds
// The names of the last three tiers. MAIN is the unit without a lowest price.
constexpr std::string_view TIER_NAMES[] = {"HIGH", "MEDIUM", "MAIN"};
}  // namespace

bool TieredAdLoader::IsLoading() const {
    return loadingTier >= 0 && engine::Time::RealNow() - loadStartTime < LOAD_TIMEOUT;
}

bool TieredAdLoader::StartLoadCycle() {
    if (IsLoading() || GetReadyAdUnit()) return false;
    LoadTier(0);
    return true;
}

void TieredAdLoader::LoadTier(int tier) {
    loadingTier = tier;
    loadStartTime = engine::Time::RealNow();
    engine::log::Info("--> ads: start load | " + GetLogInfo(adUnitIds[tier]));
    loadAction(adUnitIds[tier]);
}

const std::string* TieredAdLoader::GetReadyAdUnit() const {
    const auto ready = std::ranges::find_if(adUnitIds, isReadyFunc);
    return ready == adUnitIds.end() ? nullptr : &*ready;
}

int TieredAdLoader::IndexOf(const std::string& adUnitId) const {
    const auto unit = std::ranges::find(adUnitIds, adUnitId);
    return unit == adUnitIds.end() ? -1 : static_cast<int>(unit - adUnitIds.begin());
}

bool TieredAdLoader::OnAdLoaded(const std::string& adUnitId) {
    const int tier = IndexOf(adUnitId);
    if (tier >= 0 && tier == loadingTier) loadingTier = -1;
    return tier >= 0;
}

// With several tiers, the report of a load that was given up is ignored, because another tier may be loading
// now.
TieredAdLoadResult TieredAdLoader::OnAdLoadFailed(const std::string& adUnitId) {
    const int tier = IndexOf(adUnitId);
    if (tier < 0 || (IsTiered() && tier != loadingTier)) return TieredAdLoadResult::Ignored;
    if (tier + 1 < std::ssize(adUnitIds)) {
        LoadTier(tier + 1);
        return TieredAdLoadResult::NextTier;
    }
    loadingTier = -1;
    return TieredAdLoadResult::AllTiersFailed;
}

std::string TieredAdLoader::GetTierName(const std::string& adUnitId) const {
    const int tier = IndexOf(adUnitId);
    if (tier < 0) return "UNKNOWN";
    const auto nameIndex = std::ssize(TIER_NAMES) + tier - std::ssize(adUnitIds);  // the last tier is MAIN
    return nameIndex < 0 ? "TIER_" + std::to_string(tier) : std::string(TIER_NAMES[nameIndex]);
}

std::string TieredAdLoader::GetLogInfo(const std::string& adUnitId) const {
    return logTag + " tier = " + GetTierName(adUnitId) + " | ad unit = " + adUnitId;
}

}  // namespace Orvale
