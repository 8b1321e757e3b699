#include "config/tables/shop/config_target_user_offer.h"

#include <algorithm>
#include <optional>
#include <type_traits>
#include <utility>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"

namespace Orvale {

DESCRIBE(TargetUserTriggerRecord, id, platform, usertype, condition, packid)
DESCRIBE(OfferBaseOnGunRecord, gunhave, gunoffer)
CONFIG_TABLE(ConfigTargetUserOfferTrigger)
CONFIG_TABLE(ConfigOfferBaseOnGun)

// ---- Who gets an offer

namespace {

// Whether a comparison such as "install_day>=3" holds for a value.
template <class Number>
bool ComparisonHolds(std::string_view comparison, Number value) {
    std::size_t lastSignAt = comparison.npos;
    for (const char sign : {'=', '>', '<'})  // '=' comes first, because ">=" and "<=" end with it
        if (lastSignAt == comparison.npos) lastSignAt = comparison.find(sign);
    if (lastSignAt == comparison.npos) return false;

    std::optional<Number> limit;
    if constexpr (std::is_integral_v<Number>)
        limit = engine::ParseInt<Number>(comparison.substr(lastSignAt + 1));
    else
        limit = engine::ParseReal<Number>(comparison.substr(lastSignAt + 1));
    if (!limit) return false;

    if (comparison[lastSignAt] == '>') return value > *limit;
    if (comparison[lastSignAt] == '<') return value < *limit;
    const char signBefore = lastSignAt > 0 ? comparison[lastSignAt - 1] : ' ';
    if (signBefore == '>') return value >= *limit;
    if (signBefore == '<') return value <= *limit;
    return value == *limit;
}

}  // namespace

int ConfigTargetUserOfferTrigger::GetPackidOffer() const {
    const auto* offer = FindFirst([](const auto& offer) {
        return IsValidFlatform(offer.platform) && IsValidUserType(offer.usertype) &&
               IsValidCondition(offer.condition);
    });
    return offer ? offer->packid : 0;
}

bool ConfigTargetUserOfferTrigger::IsValidFlatform(std::string_view flatform) {
    return engine::EqualsIgnoringCase(flatform, "all") ||
           engine::EqualsIgnoringCase(flatform, DUtil::CurrentPlatformToString());
}

bool ConfigTargetUserOfferTrigger::IsValidUserType(std::string_view usertype) {
    return engine::EqualsIgnoringCase(usertype, DSystem::instance()->IsPaidUser() ? "paid" : "free");
}

bool ConfigTargetUserOfferTrigger::IsValidCondition(std::string_view condition) {
    constexpr std::pair<std::string_view, bool (*)(std::string_view)> kMeasures[] = {
        {"install_day", &IsValidConditionInstallDay},
        {"last_purchased_day", &IsValidConditionLastPurchasedDay},
        {"average_paid_amout", &IsValidConditionAveragePaidAmount}};
    return std::ranges::all_of(engine::Split(condition, "&"), [&](std::string_view comparison) {
        for (const auto& [measure, holds] : kMeasures)
            if (comparison.find(measure) != comparison.npos) return holds(comparison);
        return false;
    });
}

bool ConfigTargetUserOfferTrigger::IsValidConditionInstallDay(std::string_view comparison) {
    return ComparisonHolds(comparison, DSystem::instance()->InstallDay());
}

bool ConfigTargetUserOfferTrigger::IsValidConditionLastPurchasedDay(std::string_view comparison) {
    return ComparisonHolds(comparison, DSystem::instance()->LastPurchasedDay());
}

bool ConfigTargetUserOfferTrigger::IsValidConditionAveragePaidAmount(std::string_view comparison) {
    return ComparisonHolds(comparison, DSystem::instance()->AveragePaidAmount());
}

// ---- Which gun

std::string ConfigOfferBaseOnGun::GetGunOfferBaseOnGunOwned() const {
    // The last gun in the table that the player has counts as his best one. Crossbows don't count.
    const auto guns = ConfigManager::instance()->configItem()->GetAllGunAvailable(/*crossbow=*/false);
    const auto best = std::find_if(guns.rbegin(), guns.rend(), [](const ItemConfig* gun) {
        return DSystem::instance()->CheckHaveGun(gun->idItem);
    });
    if (best == guns.rend()) return "";
    const auto* offer = FindFirst([&](const auto& offer) { return offer.gunhave == (*best)->picName; });
    return offer ? offer->gunoffer : "";
}

}  // namespace Orvale
