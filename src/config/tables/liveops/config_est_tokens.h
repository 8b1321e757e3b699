#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

// How players get tokens in the battles of the Outbreak, an event ("EST"). Dying enemies drop tokens.
namespace Orvale {

// In some battles an enemy carries a hidden object on his head. If the player kills him in time, all tokens
// of the battle count more (ConfigESTTokenBooster). If not, the object passes to another enemy. All times are
// in seconds.
struct HiddenObjectRecord {
    DESCRIBED_RECORD()
    int ID = 0;                // 0; the table has only one row
    int MissionPacing = 0;     // 2: the object comes in each second battle; 0: only in the first battle
    int DelayStartBattle = 0;  // from the start of the battle until an enemy gets the object
    int DelayInBattle = 0;     // from the moment when an enemy loses the object until the next gets it
    int LifeTime = 0;          // how long an enemy keeps the object
    int WarningTime = 0;       // after this time with an enemy, the object begins to fade as a warning
};

class ConfigESTHiddenObject : public VAzaveziru::GConfigDataTable<HiddenObjectRecord> {
public:
    HiddenObjectRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    HiddenObjectRecord* GetDefaultConfig() const { return GetConfigByID(0); }

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

// The tokens that an enemy drops.
struct TokenDropRecord {
    DESCRIBED_RECORD()
    int ID = 0;   // 0; the table has only one row
    int Min = 0;  // the lowest and the highest number of tokens
    int Max = 0;
    float Rate = 0;  // the probability that the enemy drops tokens, in per cent
};

class ConfigESTTokenDrop : public VAzaveziru::GConfigDataTable<TokenDropRecord> {
public:
    TokenDropRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    TokenDropRecord* GetDefaultConfig() const { return GetConfigByID(0); }

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

// A bonus on all tokens of a battle.
struct TokenBoosterRecord {
    DESCRIBED_RECORD()
    std::string ID;        // "HiddenObject", or "TokenBoost" for the booster that players can buy
    float BoostValue = 0;  // per cent
};

class ConfigESTTokenBooster : public VAzaveziru::GConfigDataTable<TokenBoosterRecord> {
public:
    TokenBoosterRecord* GetConfigByID(std::string_view id) const { return FindRecordByIndex("ID", id); }
    TokenBoosterRecord* GetHiddenObjectBoosterConfig() const { return GetConfigByID("HiddenObject"); }
    TokenBoosterRecord* GetTokenBoostConfig() const { return GetConfigByID("TokenBoost"); }
    // How many tokens the booster adds to this number of tokens; 0 if `booster` is null.
    static int BonusOf(const TokenBoosterRecord* booster, int tokens);

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
