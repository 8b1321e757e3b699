#pragma once

#include <set>
#include <utility>

#include "engine/scene/component.h"
#include "terms/zombie_model.h"

namespace Orvale {

struct ConfigZombieCategoryRecord;

// The player's collection of enemies.
class ZombieCategoryController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::Ref<ZombieCategoryController> Instance;

    std::set<std::pair<ZombieModel, int>> ClaimedRewards;  // kinds and levels that have paid their gold

    // Whether its mission is won. What has paid stays unlocked for good.
    bool IsUnlock(const ConfigZombieCategoryRecord& enemy) const;
    void SaveData() const;

private:
    void OnCreate() override { Instance = this; }
};

}  // namespace Orvale
