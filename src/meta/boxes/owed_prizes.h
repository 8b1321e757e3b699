#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/vector.h"
#include "meta/boxes/box_item_data.h"
#include "terms/trade_feature.h"

namespace Orvale {

// Something that the player wins or gets from an event. What the fields mean depends on the kind:
//
//     Cards          `id` is their rarity (CardRarity)
//     Box            `id` is the box in ConfigBoxDetail
//     PackBox        the same, for one of the boxes in a pack that was bought for real money
//     Gun, Skin      `item` is the gun or the skin, such as "AK47" or "AK47_2"
//     Crystal        `item` is the event to which the crystal belongs
//     Cash, Gold     `item` is a word for analytics
//
// `amount` says how much or how many the player gets. For boxes, 0 means one box, too.
//
// The box of a raid has the `location` RAIDBOSS. Its `id` is the row of ConfigRewardScaleRaidBoss, and its
// `amount` is the milestone that the player has reached.
struct Prize {
    DESCRIBED_RECORD()
    DESCRIBED_NESTED_ENUM(Kind, int, Nothing, Cash, Gold, Cards, Box, PackBox, Skin, Gun, HijackTicket,
                          RaidBossTicket, LuckySpinnerTicket, WheelTicket, Coin, Crystal)

    Kind kind = Kind::Nothing;
    int id = 0;
    int amount = 0;
    BoxEarnLocation location = BoxEarnLocation::SPINNER;  // only for cards and boxes
    std::string item = {};
    TradeFeature reason = TradeFeature::LuckyWheel;  // for analytics

    bool IsMoney() const { return kind == Kind::Cash || kind == Kind::Gold; }
    bool operator==(const Prize&) const = default;
};

// Prizes that the player has won or paid for, but doesn't have yet: for example, because a wheel is still
// turning, or because a pack contains more than one box. They are saved in a list. The trade in which the
// player pays adds the prize to the list, and the trade that gives him the prize strikes it off. So if the
// process is killed at any moment, no prize is lost, and none is given twice. Whatever is left on the list
// comes when the player is on the map again.
class OwedPrizes {
public:
    static void Add(const Prize& prize);  // puts the prize on the list
    static std::vector<Prize> All();      // the list, with the boxes of bought packs at the end

    // Gives the player a prize from the list, and shows it: money flies from the place `from` on the screen,
    // and cards and boxes open their popup. So `from` is needed only for money. Gives false if the prize is
    // not on the list.
    static bool HandOver(const Prize& prize, engine::Vec3 from = {});
    // The same for several prizes. Only the first box opens now. The others stay on the list until the player
    // is on the map.
    static void HandOver(const std::vector<Prize>& prizes, engine::Vec3 from);
    // Hands over the first prize of the list, unless a popup or an introduction is shown.
    static void HandOverOnMap();
    static bool IsShowing();  // whether the popup or the screen of a prize is still open

    // Gives a prize that is not on the list, for example because a feature notes by itself what is claimed.
    // Call it in the feature's trade. Without `from`, the caller has to show the money. Guns and skins are
    // always presented.
    static void Give(const Prize& prize, const std::optional<engine::Vec3>& from);

    // Takes a prize off the list, for a caller who gives and shows it himself. False if the prize is not on
    // the list.
    static bool Strike(const Prize& prize);
    // Call this when the Outbreak event ends. Prizes that are of use in the normal game move to its list.
    static void KeepFromEvent();
    static BoxItemData BoxOf(const Prize& prize);  // for a prize of cards or boxes
};

}  // namespace Orvale
