#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/vector.h"
#include "meta/boxes/box_item_data.h"
#include "terms/trade_feature.h"

namespace Orvale {

struct Prize {
    DESCRIBED_RECORD()
    DESCRIBED_NESTED_ENUM(Kind, int, Nothing, Cash, Gold, Cards, Box, PackBox, Skin, Gun, HijackTicket,
                          RaidBossTicket, LuckySpinnerTicket, WheelTicket, Coin, Crystal)

    Kind kind = Kind::Nothing;
    int id = 0;  // of a box, or the rarity of cards
    int amount = 0;
    // For a raid boss's box `id` is the row of ConfigRewardScaleRaidBoss, and `amount` the milestone.
    BoxEarnLocation location = BoxEarnLocation::SPINNER;
    std::string item = {};  // "AK47_2", "AK47"; the event of a crystal; of money a word for analytics
    TradeFeature reason = TradeFeature::LuckyWheel;

    bool IsMoney() const { return kind == Kind::Cash || kind == Kind::Gold; }
    bool operator==(const Prize&) const = default;
};

// What the player has paid for but not been given yet: a wheel is still turning, an ad has ended late, a
// pack has more boxes. It is added in the step that pays and struck in the one that grants, so a kill at
// any moment loses and doubles nothing. What is left comes when he is next on the map.
class OwedPrizes {
public:
    static void Add(const Prize& prize);
    static std::vector<Prize> All();

    // False when it is not owed. Money flies from that place, and cards and boxes open their popup.
    static bool HandOver(const Prize& prize, engine::Vec3 from = {});
    // The map opens all boxes but the first.
    static void HandOver(const std::vector<Prize>& prizes, engine::Vec3 from);
    static void HandOverOnMap();  // the next one, unless something is in the way
    static bool IsShowing();      // one that was handed over still has its popup or screen

    // Within a trade that has taken it off its own list. Money flies from the place, if there is one, and
    // else is for the caller to show; skins and guns are presented.
    static void Give(const Prize& prize, const std::optional<engine::Vec3>& from);

    // For one who shows it himself; false when it is not owed.
    static bool Strike(const Prize& prize);
    static void KeepFromEvent();  // the short-time event ends: what is the player's everywhere stays owed
    static BoxItemData BoxOf(const Prize& prize);
};

}  // namespace Orvale
