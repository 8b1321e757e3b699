#pragma once

#include <vector>

#include "config/tables/liveops/config_est_spin_machine.h"
#include "engine/math/vector.h"

namespace Orvale {

struct Prize;

// The rules of the event's slot machine. It has several slots (reels), and higher levels of the machine open
// more of them. A spin first chooses a pattern at random, for example "three times cash". Then three slots
// stop at cash, and each of the remaining slots at another symbol. The player wins the reward of the pattern.
struct SpinMachine {
    using Type = SpinMachineRewardType;
    // The field RewardPattern contains the winning symbol as often as it has to appear: "Cash|Cash|Cash".
    using Pattern = SpinMachineRewardPatternRecord;

    static const SpinMachineLevelRecord& Level();  // the level that the player's machine has
    static int MaxLevel();
    static bool IsAtTop();                           // whether the machine has its highest level
    static int SlotCount();                          // the number of slots at the highest level
    static int RequiredLevel(int slot);              // the level that opens the slot; 0 is the first slot
    static const std::vector<Pattern*>& Patterns();  // all that can win with the open slots

    static const Pattern& Draw();                            // chooses a pattern at random
    static std::vector<Type> Stops(const Pattern& pattern);  // the symbol at which each open slot stops
    // How much of a reward the player gets. `patternFactor` is the RewardFactor of the pattern.
    static int Amount(Type type, float patternFactor);
    static Prize PrizeOf(const Pattern& pattern);

    // Takes the coins and gives the reward. Returns false if the player has too few coins.
    // `from` is the place on the screen from which the reward flies to the top bar.
    static bool Pay(const Pattern& pattern, engine::Vec3 from);
    static bool LevelUp();  // costs tokens; false if the player has too few, or at the highest level
};

}  // namespace Orvale
