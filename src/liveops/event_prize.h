#pragma once

#include <string>

#include "meta/boxes/owed_prizes.h"
#include "terms/item_type.h"

namespace Orvale {

// How events differ in what they pay.
struct EventTerms {
    // What analytics is told of each.
    TradeFeature goldAndSkins = TradeFeature::Unknown, cash = goldAndSkins, others = goldAndSkins;
    BoxEarnLocation boxes = BoxEarnLocation::EVENTSHORTTIME;
    bool growsCards = false;   // with the level of the boxes
    int goldForOwnedSkin = 0;  // 0: it is a skin all the same
};

// Turns the rows of events' tables into prizes. Cash and cards have grown already, so what a screen shows of
// a prize is what it pays.
struct EventPrize {
    static constexpr int kGoldForOwnedSkin = 100;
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

    // `value` is the name of a gun, a skin ("AK47_30"), a rarity of cards, a type of box, or for crystals
    // their event. Nothing for what events don't give. The mission is the one by which cash grows; 0 is the
    // player's highest.
    static Prize Of(ItemType type, const std::string& value, int amount, const EventTerms& terms,
                    int mission = 0);
    static int CashFor(int amount, int mission);
};

}  // namespace Orvale
