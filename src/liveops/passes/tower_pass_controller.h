#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "core/singleton.h"
#include "game/save/stored_value.h"

namespace Orvale {

struct ConfigTowerPassRecord;

// The tower's pass has no seasons: floors that the player has passed pay once, and once more on each track
// that he has bought. There are two of those, "2 stars" and "3 stars", for the first phase of floors and two
// for the second.
class TowerPassController : public Singleton<TowerPassController> {
public:
    struct ClaimedTriple {  // the free reward, that of two stars and that of three
        DESCRIBED_RECORD()
        bool Item1 = false, Item2 = false, Item3 = false;
    };
    static constexpr std::pair<int, int> Phase1{1, 50}, Phase2{51, 100};  // floors
    static std::pair<int, int> FloorsOf(int phase) { return phase == 1 ? Phase1 : Phase2; }
    static int PhaseOf(int floor) { return floor <= Phase1.second ? 1 : 2; }
    static std::vector<ConfigTowerPassRecord*> RowsOf(int phase);
    static bool PaysAlready(int phase);  // he has passed its first floor that pays
    // Of the second phase two must pay: many a player gets no further than the first, which brings little.
    static int SoldFromFloor(int phase);
    static bool IsSold(int phase);
    static std::string PictureOf(int phase, int stars);  // "TowerPass1_2Stars"

    TowerPassController();
    ~TowerPassController();

    // ---- What is bought. Call the purchases within a trade.
    static constexpr StoredInt Unlock2Stars{{"tower_pass_unlock_2_stars", Space::Normal}},
        Unlock3Stars{{"tower_pass_unlock_3_stars", Space::Normal}},
        Unlock2StarsPhase2{{"tower_pass_unlock_2_stars_phase_2", Space::Normal}},
        Unlock3StarsPhase2{{"tower_pass_unlock_3_stars_phase_2", Space::Normal}};
    static const StoredInt& Unlock(int phase, int stars);
    static void Purchase(int phase, int stars) { Unlock(phase, stars).Set(1); }
    static bool HasPass(int floor, int stars) { return Unlock(PhaseOf(floor), stars).Get() != 0; }
    static bool HasAnyPass(int phase) { return Unlock(phase, 2).Get() != 0 || Unlock(phase, 3).Get() != 0; }
    static bool HasBothPasses(int phase) {
        return Unlock(phase, 2).Get() != 0 && Unlock(phase, 3).Get() != 0;
    }

    // ---- What is claimed, by floor
    std::vector<ClaimedTriple>& ClaimedRewards();
    bool& ClaimedFlag(int floor, int stars);
    void Save();

    static bool IsRewardTowerPass(int phase, std::string_view skin);  // neither 1 nor 2: of any phase

private:
    std::vector<ClaimedTriple> claimedRewards;
};

}  // namespace Orvale
