#pragma once

#include <algorithm>
#include <optional>
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"

namespace Orvale {

// The tower's screen. There is no tower yet, so it has no popups waiting.
class TowerInfoView {
public:
    static inline engine::PerRun<int> stackPopup{-1};  // 0 or more: it opens again after its battle
    static inline engine::PerRun<std::optional<int>> CacheEquip1, CacheEquip2;  // the player's guns before it

    static int CurTower() { return engine::SettingsStore::GetInt("current_tower", 1); }  // the floor
    static void SetCurTower(int floor) { engine::SettingsStore::SetInt("current_tower", std::max(floor, 1)); }
};

}  // namespace Orvale
