#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/singleton.h"
#include "game/save/stored_value.h"

namespace Orvale {

struct ConfigTowerPassRecord;

// What the player has bought and claimed in the tower pass. This pass has no seasons.
//
// The tower's floors are divided into two phases. For each phase the game sells two passes, which are called
// "2 stars" and "3 stars". A floor that the player has won gives a free reward, which counts as 1 star, and a
// further reward for each of the two passes. Not every floor has rewards.
class TowerPassController : public Singleton<TowerPassController> {
public:
    struct ClaimedTriple {  // which rewards of a floor are claimed, for 1, 2 and 3 stars
        DESCRIBED_RECORD()
        bool Item1 = false, Item2 = false, Item3 = false;
    };
    static constexpr std::pair<int, int> Phase1{1, 50}, Phase2{51, 100};  // floors
    static std::pair<int, int> FloorsOf(int phase) { return phase == 1 ? Phase1 : Phase2; }
    static int PhaseOf(int floor) { return floor <= Phase1.second ? 1 : 2; }
    static std::vector<ConfigTowerPassRecord*> RowsOf(int phase);  // the phase's floors with rewards
    static bool PaysAlready(int phase);  // whether the player has won the phase's first floor with rewards
    // The passes of a phase are sold when the player has won this floor. In phase 1 it is the first floor
    // with rewards, in phase 2 the second one: many players get no further than the first one there, and
    // would get little for their money.
    static int SoldFromFloor(int phase);
    static bool IsSold(int phase);
    static std::string PictureOf(int phase, int stars);  // "TowerPass1_2Stars"

    TowerPassController();
    ~TowerPassController();

    // ---- The passes that the player has bought. The stored values are 1 for a bought pass, else 0.
    // Space::Normal stands for the normal game, beside which the Outbreak, an event, has values of its own.
    static constexpr StoredInt Unlock2Stars{{"tower_pass_unlock_2_stars", Space::Normal}},
        Unlock3Stars{{"tower_pass_unlock_3_stars", Space::Normal}},
        Unlock2StarsPhase2{{"tower_pass_unlock_2_stars_phase_2", Space::Normal}},
        Unlock3StarsPhase2{{"tower_pass_unlock_3_stars_phase_2", Space::Normal}};
    static const StoredInt& Unlock(int phase, int stars);  // the stored value of a pass; unlocks nothing
    // Gives the player a pass that he has paid for. Call this within a trade.
    static void Purchase(int phase, int stars) { Unlock(phase, stars).Set(1); }
    static bool HasPass(int floor, int stars) { return Unlock(PhaseOf(floor), stars).Get() != 0; }
    static bool HasAnyPass(int phase) { return Unlock(phase, 2).Get() != 0 || Unlock(phase, 3).Get() != 0; }
    static bool HasBothPasses(int phase) {
        return Unlock(phase, 2).Get() != 0 && Unlock(phase, 3).Get() != 0;
    }

    // ---- Claimed rewards. The first element is floor 1. After a change, call Save.
    std::vector<ClaimedTriple>& ClaimedRewards();
    bool& ClaimedFlag(int floor, int stars);
    void Save();

    // Whether the skin is a reward of this phase. Any `phase` except 1 and 2 stands for both phases.
    static bool IsRewardTowerPass(int phase, std::string_view skin);

private:
    std::vector<ClaimedTriple> claimedRewards;
};

}  // namespace Orvale
