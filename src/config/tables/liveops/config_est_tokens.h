#pragma once

#include <string>
#include <string_view>

#include "config/config_data_table.h"

// The short-time event: how players come by its tokens in battles.
namespace Orvale {

// An object that hides in the battle for a while. Times are in seconds.
struct HiddenObjectRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int MissionPacing = 0;  // missions from one to the next
    int DelayStartBattle = 0;
    int DelayInBattle = 0;
    int LifeTime = 0;
    int WarningTime = 0;
};

class ConfigESTHiddenObject : public VAzaveziru::GConfigDataTable<HiddenObjectRecord> {
public:
    HiddenObjectRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    HiddenObjectRecord* GetDefaultConfig() const { return GetConfigByID(0); }

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

struct TokenDropRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int Min = 0;
    int Max = 0;
    float Rate = 0;
};

class ConfigESTTokenDrop : public VAzaveziru::GConfigDataTable<TokenDropRecord> {
public:
    TokenDropRecord* GetConfigByID(int id) const { return FindRecordByIndex("ID", id); }
    TokenDropRecord* GetDefaultConfig() const { return GetConfigByID(0); }

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

// What adds a share to the tokens that the player finds.
struct TokenBoosterRecord {
    DESCRIBED_RECORD()
    std::string ID;
    float BoostValue = 0;
};

class ConfigESTTokenBooster : public VAzaveziru::GConfigDataTable<TokenBoosterRecord> {
public:
    TokenBoosterRecord* GetConfigByID(std::string_view id) const { return FindRecordByIndex("ID", id); }
    TokenBoosterRecord* GetHiddenObjectBoosterConfig() const { return GetConfigByID("HiddenObject"); }
    TokenBoosterRecord* GetTokenBoostConfig() const { return GetConfigByID("TokenBoost"); }
    static int BonusOf(const TokenBoosterRecord* booster, int tokens);  // what it adds to so many

private:
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
