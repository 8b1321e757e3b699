#pragma once

#include "core/singleton.h"
#include "engine/data/settings_store.h"

namespace Orvale {

// Counts finished battles, by which the world map advertises passes. It shows no banners yet.
class BattlePassBannerManager : public Singleton<BattlePassBannerManager> {
public:
    void CheckShowBanner() {}

    int CountMainBattle = 0;  // in this run
    int CountExtremeBattle() const { return engine::SettingsStore::GetInt(kExtremeKey, 0); }
    void SetCountExtremeBattle(int count) { engine::SettingsStore::SetInt(kExtremeKey, count); }
    int CountRaidBossBattle() const { return engine::SettingsStore::GetInt(kRaidKey, 0); }
    void SetCountRaidBossBattle(int count) { engine::SettingsStore::SetInt(kRaidKey, count); }

private:
    static constexpr const char *kExtremeKey = "count_extreme_battle", *kRaidKey = "count_raid_boss_battle";
};

}  // namespace Orvale
