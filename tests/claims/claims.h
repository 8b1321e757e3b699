#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <ostream>
#include <string>

#include "tests/support/real_game.h"

namespace Orvale {
class UserRaidPassData;
}

namespace Orvale::test {

// One way to get or spend something. claims_test.cpp says what it has to stand.
struct Claim {
    std::string name;
    std::function<void()> setUp = {};               // on the map, once; it is saved
    std::function<void()> open = {};                // on the map, before `reach`: for what no tap opens
    std::function<void(RealGame&)> playFirst = {};  // then, for a button on a battle's result
    std::string reach = {};                         // commands that lead from there to the button
    std::string button;
    std::function<std::string()> holdings;  // all that it changes besides cash, gold and power, as a text
    bool repeats = false;                   // two taps in earnest get two, but not a finger that bounces
    bool secondTapUndoes = false;
    bool leavingUndoes = false;  // who goes before it is granted has paid nothing
    bool hasAd = false;
    bool costsMoney = false;
    bool mayEndBehind = false;  // bought on a clock that is behind, it can't be told from an old one
    float seconds = 0.5f;       // from the tap until it is granted
    std::function<void(RealGame&)> battle =
        {};  // decides the battle that the button starts, whose end grants
    std::string profile = "mission11", entries = "{}";
    std::function<void(RealGame&)> arrive = {};  // from the map to where all this is, after each start
};

// With every card owned, which ones a box holds does not change the power.
void OwnEveryCard();
std::string CardsAndStocks();

// The calendar's first one, in which all claims are made.
UserRaidPassData& BeginRaidSeason();

// The button is the test store's own.
Claim BuyingRow(std::string name, std::string_view product, std::string entries = "{}");

inline void PrintTo(const Claim& claim, std::ostream* out) { *out << claim.name; }

class Claims : public testing::TestWithParam<Claim> {};

// CLAIMS(Gear, rows), with a vector of them.
#define CLAIMS(FEATURE, ROWS)                                          \
    INSTANTIATE_TEST_SUITE_P(FEATURE, Claims, testing::ValuesIn(ROWS), \
                             [](const auto& row) { return row.param.name; })

}  // namespace Orvale::test
