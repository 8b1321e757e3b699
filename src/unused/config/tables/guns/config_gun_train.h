#pragma once

#include <map>

#include "config/tables/battles/config_battle.h"

namespace Orvale {

// Battles to train with one gun. No files come with these tables.

// Beyond its rows there is a battle for every id, and each pays more than the one before.
class ConfigGunTrainBattle : public VAzaveziru::GConfigDataTable<BattleConfig> {
public:
    BattleConfig* GetConfigByID(int battleInfoID);
    BattleConfig* GetAutoInitBattle() const;  // a random one of the rows with a negative id

private:
    void OnDataLoaded() override;

    std::map<int, BattleConfig> computed;
    int written = 0;  // rows without a negative id
    std::vector<BattleConfig*> negativeIds;
};

struct GunTrainMissionConfig {
    DESCRIBED_RECORD()
    int id = 0;
    int missionMin = 0;
    int missionMax = 0;
    int gunId = 0;

    void PrintDebug() const;
};

class ConfigGunTrainMission : public VAzaveziru::GConfigDataTable<GunTrainMissionConfig> {
    void OnDataLoaded() override;
};

struct GunTrainMissionDetailConfig {
    DESCRIBED_RECORD()
    int gunId = 0;
    std::string gunName;
    int battleMin = 0;
    int battleMax = 0;

    void PrintDebug() const;
};

class ConfigGunTrainMissionDetail : public VAzaveziru::GConfigDataTable<GunTrainMissionDetailConfig> {
public:
    int GetTrainMissionByGun(int gunid) const;  // a random one of the gun's battles; 0 without any

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
