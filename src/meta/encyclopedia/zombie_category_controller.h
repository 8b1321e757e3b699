#pragma once

#include <set>
#include <utility>

#include "engine/scene/component.h"

namespace Orvale {

struct ConfigZombieCategoryRecord;
enum class ZombieModel : int;

// Knows which enemies of the bestiary the player has unlocked, and gives him gold for each of them once.
class ZombieCategoryController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Entries = std::set<std::pair<ZombieModel, int>>;  // the kind and the level of each enemy
    static inline engine::Ref<ZombieCategoryController> Instance;

    Entries ClaimedRewards;                   // the enemies whose gold the player has claimed
    void SetClaimedRewards(Entries claimed);  // also saves the list

    // Whether the player has won the mission of this enemy. An enemy whose gold is claimed stays unlocked in
    // any case.
    bool IsUnlock(const ConfigZombieCategoryRecord& enemy) const;
    bool IsClaimed(const ConfigZombieCategoryRecord& enemy) const;
    bool CanClaim(const ConfigZombieCategoryRecord& enemy) const {
        return IsUnlock(enemy) && !IsClaimed(enemy);
    }
    bool Claim(const ConfigZombieCategoryRecord& enemy);  // false if there is nothing to claim
    void SaveData() const;

private:
    void OnCreate() override;
    static engine::Routine<> FetchPictures();  // downloads the enemies' pictures in advance
};

}  // namespace Orvale
