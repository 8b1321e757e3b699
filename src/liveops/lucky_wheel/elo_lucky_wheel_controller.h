#pragma once

#include <array>
#include <optional>
#include <vector>

namespace Orvale {

struct ConfigELOLuckyWheelDetailRecord;
struct Prize;

// The rules of a lucky wheel: each prize can be won once, each spin costs more than the last one, and the
// odds follow what is left. All is about the open event.
class ELOLuckyWheelController {
public:
    using Row = ConfigELOLuckyWheelDetailRecord;

    static Prize PrizeOf(const Row& row);  // gold for a skin that he has
    static bool IsWon(const Row& row);
    static std::vector<const Row*> AvailableRewards();
    static std::array<float, 5> Odds();  // of each rarity, in percent

    static std::optional<int> PriceOfSpin();  // in gold; none when all is won
    static const Row& Draw();
    static const Row* PayAndDraw();  // the prize is owed from here on; none when he is short
};

}  // namespace Orvale
