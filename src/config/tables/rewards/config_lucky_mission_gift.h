#pragma once

#include "config/config_data_table.h"
#include "engine/core/enum_info.h"

namespace Orvale {

DESCRIBED_ENUM(eTypeLuckyGift, std::uint8_t, GameMoney = 0, PayMoney = 1, Card = 2, Boost = 3, Event = 4,
               Piece = 5, FarmModeTicket = 6, RaidBossTicket = 7, None = 8, BoosterDamage = 9,
               BoosterAmmo = 10, BoosterCash = 11, GunModule = 12, BoxGacha = 13, ESTEnergy = 14,
               ELO_SUP_Reward = 15)

// A reward of a battle. Battles make such records of their own, too.
struct ConfigLuckyMissionGiftRecord {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;
    std::uint8_t Type = 0;
    std::uint8_t value = 0;  // which of its kind
    int number = 0;
    float percent = 0;

    eTypeLuckyGift typeGift = eTypeLuckyGift::GameMoney;

    void ParseData() { typeGift = static_cast<eTypeLuckyGift>(Type); }
};

// Gifts after a mission. No file comes with it.
class ConfigLuckyMissionGift : public VAzaveziru::GConfigDataTable<ConfigLuckyMissionGiftRecord> {
public:
    std::vector<ConfigLuckyMissionGiftRecord*> GetRandomListLuckyMissionGift() const;  // up to 4 kinds

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
