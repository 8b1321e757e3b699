#pragma once

#include <array>
#include <optional>
#include <vector>

namespace Orvale {

struct ConfigELOLuckyWheelDetailRecord;
struct Prize;

// The rules of a lucky wheel. Each prize can be won only once, so each spin has better odds than the one
// before, but also costs more. All functions are about the event whose screen is open.
class ELOLuckyWheelController {
public:
    using Row = ConfigELOLuckyWheelDetailRecord;

    static Prize PrizeOf(const Row& row);  // gold instead of a skin that the player has already
    static bool IsWon(const Row& row);
    static std::vector<const Row*> AvailableRewards();  // the prizes that can still be won
    static std::array<float, 5> Odds();                 // how likely each rarity is, in per cent

    static std::optional<int> PriceOfSpin();  // in gold; empty if the player has won everything
    static const Row& Draw();                 // only chooses a random prize; PayAndDraw is a whole spin
    // Takes the price, and adds the prize to OwedPrizes. Returns nullptr if the player has too little gold.
    static const Row* PayAndDraw();
};

}  // namespace Orvale
