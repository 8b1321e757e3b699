/*
 * Answers questions about ids from the game's data. Facts about battles and the gun level come
 * from DSystem, while the names of pictures and analytics entries are fixed here.
 */
#include "game/helpers/game_ids.h"

#include "config/tables/battles/config_battle.h"
#include "core/build_info.h"
#include "core/is_one_of.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/event_statics.h"

namespace Orvale {

namespace {
constexpr int kGrenades = 20, kAidKits = 21;  // ids of items
}

// Both 0 (no boss) and -1 (unknown battle) count as no boss.
bool DUtil::IsBossBattle(int battle) { return GetBossInBattle(battle) > 0; }

int DUtil::GetBossInBattle(int battle) {
    const BattleConfig* config = DSystem::instance()->GetConfigByID(battle);
    return config ? config->bossID : -1;
}

std::string_view DUtil::getMissionDifficulty(int difficulty) {
    return difficulty == 1 ? "Easy" : difficulty == 2 ? "Medium" : "Hard";
}

std::string_view DUtil::GetCardInfoImage(CardRarity rarity) {
    switch (rarity) {
        case CardRarity::Uncommon:
            return "icon_CARD_GREEN";
        case CardRarity::Rare:
            return "icon_CARD_BLUE";
        case CardRarity::Legendary:
            return "icon_CARD_YELLOW";
        default:
            // Any rarity without a case of its own gets the white card too.
            return "icon_CARD_WHITE";
    }
}

std::string_view DUtil::GetFBTrackingItemGroup(int item) {
    return item == kGrenades ? "Grenades" : item == kAidKits ? "AIDKits" : "Boost";
}

std::string DUtil::GetFBTrackingItemName(int item, std::string_view name, int amount) {
    // Just grenades and aid kits get a name built from group and amount, such as "GrenadesPack5".
    // Other items keep `name`, and their amount is dropped.
    if (item != kGrenades && item != kAidKits) return std::string(name);
    return std::string(GetFBTrackingItemGroup(item)) + "Pack" + std::to_string(amount);
}

int DUtil::GetGunLevel(int /*gun*/) { return DSystem::instance()->userData->GunLevel(); }

int DUtil::GetEventMoneyDaily() { return EventStatics::loginRewardMoney; }

std::string_view DUtil::CurrentPlatformToString() { return "ANDROID"; }

bool DUtil::IsExcludeThisVersion(std::string_view versions) {
    // The list is split so that whole versions are compared. A plain search in the text would also
    // find "1.4" in "1.47.0".
    return IsOneOf(BuildInfo::BuildVersion, engine::Split(versions, "|"));
}

}  // namespace Orvale
