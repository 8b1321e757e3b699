#pragma once

#include <set>
#include <utility>

#include "engine/scene/component.h"

namespace Orvale {

struct ConfigZombieCategoryRecord;
enum class ZombieModel : int;

// The player's collection of enemies. Each entry pays its gold once.
class ZombieCategoryController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Entries = std::set<std::pair<ZombieModel, int>>;  // kinds and levels
    static inline engine::Ref<ZombieCategoryController> Instance;

    Entries ClaimedRewards;
    void SetClaimedRewards(Entries claimed);  // and saves them

    // Whether its mission is won. What has paid stays unlocked for good.
    bool IsUnlock(const ConfigZombieCategoryRecord& enemy) const;
    bool IsClaimed(const ConfigZombieCategoryRecord& enemy) const;
    bool CanClaim(const ConfigZombieCategoryRecord& enemy) const {
        return IsUnlock(enemy) && !IsClaimed(enemy);
    }
    bool Claim(const ConfigZombieCategoryRecord& enemy);
    void SaveData() const;

private:
    void OnCreate() override;
    static engine::Routine<> FetchPictures();
};

}  // namespace Orvale
