// Tells whether an offer is meant for this player. The texts have to be written exactly as in the header:
// "de" is not "DE". Only "ALL" may also be "all".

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
    const std::string& countryOfPlayer = DSystem::instance()->countryAutoDetect;  // empty until it is known
    return IsForAll(countries) ||
           (!countryOfPlayer.empty() && IsOneOf(countryOfPlayer, engine::Split(countries, ";")));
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
    const bool isForPlayer = fields.size() == 4 && IsValidCountries(fields[0]) &&
                             IsValidPaymentSegment(fields[1]) && IsValidRegisterUser(fields[2]);
    return isForPlayer ? std::optional(fields[3]) : std::nullopt;
}

}  // namespace Orvale
