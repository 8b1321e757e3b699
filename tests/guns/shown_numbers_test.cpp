// The number above an enemy is the health that he has lost: each gun against each place that it can meet.
#include <iomanip>
#include <iostream>

#include "tests/guns/shipped_looks.h"
#include "tests/support/shown_numbers.h"

namespace {

using namespace Orvale;

constexpr struct {
    const char* name;
    int row;
    ZombiePart aim;
    float ahead;
} kPlaces[] = {{"body", 1, ZombiePart::BodyUpper, 6},
               {"head", 1, ZombiePart::Head, 6},
               {"hat", 11, ZombiePart::Head, 6},
               {"Troll's head", 319, ZombiePart::Head, 14},
               {"Chief's body", 323, ZombiePart::BodyUpper, 14},
               {"Riot chief, open", 347, ZombiePart::None, 14},
               {"Ripper's eye", 342, ZombiePart::None, 14}};

class NumberTable : public testing::TestWithParam<std::string> {};

TEST_P(NumberTable, ShowsWhatIsLost) {
    test::NumberTrial game({1, 11, 319, 323, 342, 347}, GetParam());
    std::cout << GetParam();
    for (const auto& place : kPlaces) {
        const auto sums = game.ShootAt(place.row, place.aim, place.ahead);
        std::cout << " | " << place.name << " " << sums.shown << "/" << sums.lost << std::flush;
        EXPECT_GT(sums.lost, 0) << place.name;
        // The sparks around an arrow that sticks show none.
        EXPECT_TRUE(sums.Agree(GetParam() == "StaticBow" ? 0.3 : 0.08))
            << place.name << " shows " << sums.shown << " for " << sums.lost;
    }
    std::cout << std::endl;
}

INSTANTIATE_TEST_SUITE_P(Shipped, NumberTable, testing::ValuesIn(test::ShippedGuns()),
                         [](const auto& info) { return info.param; });

}  // namespace
