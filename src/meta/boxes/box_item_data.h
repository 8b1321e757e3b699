#pragma once

#include <array>
#include <optional>
#include <string>

#include "engine/core/describe.h"
#include "engine/core/ordered_map.h"
#include "terms/box_type.h"
#include "terms/card_rarity.h"

namespace Orvale {

// Where a box comes from. Analytics report this, and some rules below depend on it. EVENTSHORTTIME and EST
// stand for the Outbreak event, and ELO for the other live events.
DESCRIBED_ENUM(BoxEarnLocation, int, SHOP = 1, RAIDBOSS = 2, EVENTSHORTTIME = 3, PASS = 4, SPINNER = 5,
               COMBOCARDBOX = 6, SPINMACHINE = 7, EST_LUCKYWHEEL = 8, ELO_LUCKYWHEEL = 9,
               ELO_STEPUPPURCHASE = 10, ELO_WHEELOFFORTUNE = 11, ELO_EXCHANGESPIN = 12, ELO_GACHABOX = 13)

inline constexpr std::array kCardRarities{CardRarity::Common, CardRarity::Uncommon, CardRarity::Rare,
                                          CardRarity::Legendary};

// One box of cards that is still to be opened. A pack with cards of one rarity is such a box, too.
struct BoxItemData {
    static constexpr int kUnlimited = -1;
    struct Share {
        int guarantee = 0;  // how many cards of this rarity the box contains at least
        // How many cards of this rarity the box contains at most. CountCard in box_gacha_manager_opening.cpp
        // tells what 0 means.
        int max = 0;
        // How likely a random card has this rarity, compared with the other rates. The rates of the shop's
        // boxes are in per cent.
        float rate = 0;
        bool operator==(const Share&) const = default;
    };

    Share& Of(CardRarity rarity) { return shares[engine::Index(rarity)]; }
    const Share& Of(CardRarity rarity) const { return shares[engine::Index(rarity)]; }
    // Turns this box into `amount` boxes that open as one. The guarantees stay those of a single box.
    void MultipleBox(int amount);
    // The lowest rarity that the box guarantees; of a pack, its only rarity.
    CardRarity GetCardRarity() const;
    bool IsFromStock() const;      // whether the shop gives the box away, for free or for an ad
    bool EarnsExperience() const;  // whether the opening counts for the player's box level

    BoxType boxType = BoxType::NONE;
    int boxId = 0;                      // 0 for a box that is not in the table, such as a pack
    float boxPrice = 0, realPrice = 0;  // in gold; both are always the same
    std::string boxName = {}, boxImage = {}, backGroundImage = {};
    int totalCard = 0;
    int boxAmount = 1;                 // how many boxes open as one, see MultipleBox
    std::array<Share, 4> shares = {};  // the share of each rarity
    BoxEarnLocation boxEarnLocation = BoxEarnLocation::SHOP;
    bool isPaid = false;  // whether opening the box leaves the shop's free stock as it is
};

}  // namespace Orvale
