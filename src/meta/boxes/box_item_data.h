#pragma once

#include <array>
#include <optional>
#include <string>

#include "engine/core/describe.h"
#include "engine/core/ordered_map.h"
#include "terms/box_type.h"
#include "terms/card_rarity.h"

namespace Orvale {

DESCRIBED_ENUM(BoxEarnLocation, int, SHOP = 1, RAIDBOSS = 2, EVENTSHORTTIME = 3, PASS = 4, SPINNER = 5,
               COMBOCARDBOX = 6, SPINMACHINE = 7, EST_LUCKYWHEEL = 8, ELO_LUCKYWHEEL = 9,
               ELO_STEPUPPURCHASE = 10, ELO_WHEELOFFORTUNE = 11, ELO_EXCHANGESPIN = 12, ELO_GACHABOX = 13)

inline constexpr std::array kCardRarities{CardRarity::Common, CardRarity::Uncommon, CardRarity::Rare,
                                          CardRarity::Legendary};

// One box of cards that is still to be opened.
struct BoxItemData {
    static constexpr int kUnlimited = -1;
    struct Share {
        int guarantee = 0;  // cards that come before any roll
        int max = 0;        // counts down while it is opened
        float rate = 0;
        bool operator==(const Share&) const = default;
    };

    Share& Of(CardRarity rarity) { return shares[engine::Index(rarity)]; }
    const Share& Of(CardRarity rarity) const { return shares[engine::Index(rarity)]; }
    void MultipleBox(int amount);      // so many in one, with the guarantees of one
    CardRarity GetCardRarity() const;  // the lowest that it guarantees
    bool IsFromStock() const;          // the store gives it away, for waiting or for an ad
    bool EarnsExperience() const;

    BoxType boxType = BoxType::NONE;
    int boxId = 0;  // 0 for one that is not in the table
    float boxPrice = 0, realPrice = 0;
    std::string boxName = {}, boxImage = {}, backGroundImage = {};
    int totalCard = 0, boxAmount = 1;
    std::array<Share, 4> shares = {};  // by rarity
    BoxEarnLocation boxEarnLocation = BoxEarnLocation::SHOP;
    bool isPaid = false;  // its stock has been charged already
};

}  // namespace Orvale
