// Whom an offer is meant for. Rules compare letter by letter.

#include "core/is_one_of.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"

namespace Orvale {

namespace {
bool IsForAll(std::string_view rule) { return rule == "ALL" || rule == "all"; }
}  // namespace

bool ServerConfigManager::IsValidCountries(std::string_view countries) {
    const std::string& own = DSystem::instance()->countryAutoDetect;
    return IsForAll(countries) || (!own.empty() && IsOneOf(own, engine::Split(countries, ";")));
}

bool ServerConfigManager::IsValidPaymentSegment(std::string_view segment) {
    const bool hasPaid = DSystem::instance()->userData->purchasedMoney > 0;
    return segment.empty() || IsForAll(segment) || segment == (hasPaid ? "PAID" : "FREE");
}

bool ServerConfigManager::IsValidRegisterUser(std::string_view segment) {
    return segment.empty() || IsForAll(segment) ||
           segment == (DSystem::instance()->IsNewRegisterUser ? "NEW" : "OLD");
}

bool ServerConfigManager::IsValidPlatform(std::string_view platform) {
    return IsForAll(platform) || (!platform.empty() && platform == DUtil::CurrentPlatformToString());
}

std::optional<std::string> ServerConfigManager::SuffixOfSegment(std::string_view segment) {
    const auto fields = engine::Split(segment, "*");
    const bool isForHim = fields.size() == 4 && IsValidCountries(fields[0]) &&
                          IsValidPaymentSegment(fields[1]) && IsValidRegisterUser(fields[2]);
    return isForHim ? std::optional(fields[3]) : std::nullopt;
}

}  // namespace Orvale
