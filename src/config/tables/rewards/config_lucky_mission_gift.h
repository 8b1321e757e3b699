#pragma once

#include "config/config_data_table.h"
#include "engine/core/enum_info.h"

namespace Orvale {

// GameMoney is cash, and PayMoney is gold. FarmModeTicket is a try in the hijack (a short battle against an
// armoured car), ESTEnergy the energy of the Outbreak event, and ELO_SUP_Reward a step of the step-up offer.
// The game gives no Event and no Piece at present.
DESCRIBED_ENUM(eTypeLuckyGift, std::uint8_t, GameMoney = 0, PayMoney = 1, Card = 2, Boost = 3, Event = 4,
               Piece = 5, FarmModeTicket = 6, RaidBossTicket = 7, None = 8, BoosterDamage = 9,
               BoosterAmmo = 10, BoosterCash = 11, GunModule = 12, BoxGacha = 13, ESTEnergy = 14,
               ELO_SUP_Reward = 15)

// A reward of a battle. Battles also create such records themselves, for everything that they pay.
struct ConfigLuckyMissionGiftRecord {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;
    std::uint8_t Type = 0;   // an eTypeLuckyGift
    std::uint8_t value = 0;  // which one of this type, for example which booster
    int number = 0;          // the amount
    float percent = 0;       // the probability in per cent

    eTypeLuckyGift typeGift = eTypeLuckyGift::GameMoney;  // `Type`, converted by ParseData

    void ParseData() { typeGift = static_cast<eTypeLuckyGift>(Type); }
};

// Random gifts after a mission. The game has no file for this table.
class ConfigLuckyMissionGift : public VAzaveziru::GConfigDataTable<ConfigLuckyMissionGiftRecord> {
public:
    // Up to 4 gifts, all of different types.
    std::vector<ConfigLuckyMissionGiftRecord*> GetRandomListLuckyMissionGift() const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
