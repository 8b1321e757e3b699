#pragma once

#include <string>

#include "meta/boxes/owed_prizes.h"
#include "terms/item_type.h"

namespace Orvale {

// How the kinds of events differ when they pay a prize.
struct EventTerms {
    // The source that analytics is told, for each sort of prize. `goldAndSkins` also holds for guns and
    // crystals.
    TradeFeature goldAndSkins = TradeFeature::Unknown, cash = goldAndSkins, others = goldAndSkins;
    // The source that is noted for card boxes. Lucky wheels and steps use the source of the Outbreak
    // (EVENTSHORTTIME), although BoxEarnLocation has values for both kinds.
    BoxEarnLocation boxes = BoxEarnLocation::EVENTSHORTTIME;
    bool growsCards = false;   // whether players with better card boxes get more cards
    int goldForOwnedSkin = 0;  // the gold instead of a skin that the player has; 0: the prize stays a skin
};

// Turns a row of an event's table into a prize. The amounts of cash and cards in the tables are for
// beginners, and grow with the player's progress. The prize has the final amount, so screens show exactly
// what the player gets.
struct EventPrize {
    static constexpr int kGoldForOwnedSkin = 100;

    // The terms of each kind of event. Some kinds report a part of their prizes under the name of the lucky
    // wheel.
    static constexpr EventTerms kLuckyWheel{.growsCards = true, .goldForOwnedSkin = kGoldForOwnedSkin};
    static constexpr EventTerms kStepUpPurchase = kLuckyWheel;
    static constexpr EventTerms kWheelOfFortune{.goldAndSkins = TradeFeature::ELO_LuckyWheel,
                                                .cash = TradeFeature::LuckyWheel,
                                                .others = TradeFeature::Unknown,
                                                .boxes = BoxEarnLocation::ELO_WHEELOFFORTUNE,
                                                .goldForOwnedSkin = kGoldForOwnedSkin};
    static constexpr EventTerms kGachaBox{.goldAndSkins = TradeFeature::ELO_LuckyWheel,
                                          .cash = TradeFeature::GachaBox,
                                          .boxes = BoxEarnLocation::ELO_GACHABOX};
    static constexpr EventTerms kExchangeSpin{.goldAndSkins = TradeFeature::ELO_ExchangeSpin,
                                              .boxes = BoxEarnLocation::ELO_EXCHANGESPIN};

    // `value` depends on the type: the name of a gun or of a skin ("AK47_30"), the rarity of cards, the type
    // of a box, or the name of the event to which crystals belong. Types that events can't give result in
    // Prize::Kind::Nothing. `mission` is for CashFor.
    static Prize Of(ItemType type, const std::string& value, int amount, const EventTerms& terms,
                    int mission = 0);
    // The cash for a player who has won `mission`. If `mission` is 0, the highest mission that he has won now
    // counts.
    static int CashFor(int amount, int mission);
};

}  // namespace Orvale
