#pragma once

#include <functional>
#include <map>

#include "config/config_data_table.h"
#include "engine/core/enum_info.h"
#include "engine/math/vector.h"

namespace Orvale {

class PlayerController;

// Gifts that zombies drop or that lie on a route, one of them at random. No files come with these tables.

DESCRIBED_ENUM(eTypeGiftReward, int, GameMoney = 0, PayMoney = 1, Grenades = 2, AidKit = 3, Event = 4,
               InfinityBulletLimited = 5, NoReloadLimited = 6, BoostDamage = 7, BoostCritical = 8,
               BoostFireRate = 9, CrossbowPiece = 10, CrossbowArrow = 11)

struct ConfigGiftRewardRecord {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;
    std::uint8_t Type = 0;
    std::uint16_t value = 0;
    float percent = 0;  // its share of the table's sum

    eTypeGiftReward typeGiftReward = eTypeGiftReward::GameMoney;
    engine::Vec3 position;

    void ParseData() { typeGiftReward = static_cast<eTypeGiftReward>(Type); }
    ConfigGiftRewardRecord Clone() const { return *this; }
};

class ConfigGiftReward : public VAzaveziru::GConfigDataTable<ConfigGiftRewardRecord> {
public:
    using Callback =
        std::function<void(PlayerController* player, bool dropped, ConfigGiftRewardRecord* last)>;

    ConfigGiftRewardRecord* GetRadomReward() const;
    // One for each full 100 per cent, and one more with the chance of the rest.
    std::vector<ConfigGiftRewardRecord*> GetRadomZombieGiftReward(PlayerController* player, float percent,
                                                                  const Callback& callback = {}) const;

    static ConfigGiftRewardRecord GetEventReward() { return EventReward(1); }
    static std::vector<ConfigGiftRewardRecord> GetEventRewardBossClover();

    float sumPercent = 0;

private:
    void OnDataLoaded() override;
    static ConfigGiftRewardRecord EventReward(int value);
};

struct ConfigGiftRouteRecord {
    DESCRIBED_RECORD()
    int index = 0;
    float speed = 0;
    float alphaSpeed = 0;
    float timeSpawn = 0;
    float alphaTimeSpawn = 0;
};

class ConfigGiftRoute : public VAzaveziru::GConfigDataTable<ConfigGiftRouteRecord> {
public:
    std::map<int, ConfigGiftRouteRecord*> GetDicRecord() const;  // by index

private:
    void OnDataLoaded() override;
};

struct ConfigGiftRouteRewardRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int Type = 0;
    int value = 0;
    float percent = 0;

    eTypeGiftReward typeGiftReward = eTypeGiftReward::GameMoney;
    engine::Vec3 position;

    void ParseData() { typeGiftReward = static_cast<eTypeGiftReward>(Type); }
};

class ConfigGiftRouteReward : public VAzaveziru::GConfigDataTable<ConfigGiftRouteRewardRecord> {
public:
    ConfigGiftRouteRewardRecord* GetRadomReward() const;
    ConfigGiftRouteRewardRecord* GetRadomZombieGiftReward(float percent) const;

    float sumPercent = 0;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
