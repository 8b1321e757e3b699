#pragma once

#include <functional>
#include <map>

#include "config/config_data_table.h"
#include "engine/core/enum_info.h"
#include "engine/math/vector.h"

namespace Orvale {

class PlayerController;

// Older tables of gifts that enemies drop or that lie on a route. The game has no files for them. "Radom" in
// the names means "random".

// battle/gameplay.h has the same enumeration for today's drops, so no file can include both headers.

// GameMoney is cash, PayMoney is gold, and Event is an event's token. InfinityBulletLimited (endless
// ammunition) and NoReloadLimited (no reloading) are boosters.
DESCRIBED_ENUM(eTypeGiftReward, int, GameMoney = 0, PayMoney = 1, Grenades = 2, AidKit = 3, Event = 4,
               InfinityBulletLimited = 5, NoReloadLimited = 6, BoostDamage = 7, BoostCritical = 8,
               BoostFireRate = 9, CrossbowPiece = 10, CrossbowArrow = 11)

struct ConfigGiftRewardRecord {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;
    std::uint8_t Type = 0;    // an eTypeGiftReward
    std::uint16_t value = 0;  // the amount
    float percent = 0;        // the weight: a gift with twice the percent is chosen twice as often

    eTypeGiftReward typeGiftReward = eTypeGiftReward::GameMoney;  // `Type`, converted by ParseData
    engine::Vec3 position;                                        // no column and not set by this table

    void ParseData() { typeGiftReward = static_cast<eTypeGiftReward>(Type); }
    ConfigGiftRewardRecord Clone() const { return *this; }
};

class ConfigGiftReward : public VAzaveziru::GConfigDataTable<ConfigGiftRewardRecord> {
public:
    // `last` is the last of the chosen gifts, or null if `dropped` is false.
    using Callback =
        std::function<void(PlayerController* player, bool dropped, ConfigGiftRewardRecord* last)>;

    ConfigGiftRewardRecord* GetRadomReward() const;  // chosen by `percent`; null if the table is empty
    // What an enemy drops, for example with 250 per cent: two gifts for certain, and a third one with a
    // probability of 50 per cent. `player` is only passed on to `callback`.
    std::vector<ConfigGiftRewardRecord*> GetRadomZombieGiftReward(PlayerController* player, float percent,
                                                                  const Callback& callback = {}) const;

    static ConfigGiftRewardRecord GetEventReward() { return EventReward(1); }  // one event token
    static std::vector<ConfigGiftRewardRecord> GetEventRewardBossClover();     // the tokens that a boss drops

    float sumPercent = 0;  // of all rows

private:
    void OnDataLoaded() override;
    static ConfigGiftRewardRecord EventReward(int value);
};

// Nothing reads the fields of this record except `index`.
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

// The fields mean the same as in ConfigGiftRewardRecord.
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
    ConfigGiftRouteRewardRecord* GetRadomReward() const;  // chosen by `percent`; null if the table is empty
    // A random gift or null. The probability of a gift is one per cent higher than `percent`, so even 0 can
    // give one.
    ConfigGiftRouteRewardRecord* GetRadomZombieGiftReward(float percent) const;

    float sumPercent = 0;  // of all rows

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
