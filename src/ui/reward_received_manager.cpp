#include "ui/reward_received_manager.h"

#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(RewardReceivedManager)

void RewardReceivedManager::AddGold(int amount, engine::Vec3 from, bool pending) {
    if (const auto& bar = TopPersistentHUD::Instance(); pending && bar && bar->IsActive())
        bar->ShowGoldEffect(from.XY(), amount, engine::Picture::Named("Icons/Loot/Gold"));
}

}  // namespace Orvale
