#pragma once

#include "config/config_data_table.h"
#include "terms/card_rarity.h"
#include "terms/card_stat.h"

namespace Orvale {

struct ConfigCardRarityRecord {
    DESCRIBED_RECORD()
    std::string strCardRarity;
    std::string calculationPower;  // a formula of ConfigCardRecord, with its parameters
    float paramPower1 = 0;
    float paramPower2 = 0;
    float paramPower3 = 0;
    float paramPower4 = 0;
    float MaxLevelPower = 0;  // higher levels count as this one
    std::string calculationCardUpgrade;
    float paramCardUpgrade1 = 0;
    float paramCardUpgrade2 = 0;
    float paramCardUpgrade3 = 0;
    float paramCardUpgrade4 = 0;
    float MaxLevelCardUpgrade = 0;

    Orvale::CardRarity CardRarity = Orvale::CardRarity::Common;
    void ParseData();

    float GetPowerIncrease(int level) const;  // per cent
    int GetCardUpgrade(int level) const;      // copies that the next level takes
};

// What a card's level is worth, and takes, by rarity.
class ConfigCardRarity : public VAzaveziru::GConfigDataTable<ConfigCardRarityRecord> {
public:
    ConfigCardRarityRecord* GetConfig(CardRarity cardRarity) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

// A card has up to three values, X, Y and Z, that change with its level.
struct ConfigCardRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view LINEAR_FORMULA = "Linear";
    static constexpr std::string_view PROGRESSION_FORMULA = "Progression";
    static constexpr std::string_view CEILINGPOWER_FORMULA = "CeilingPower";
    static constexpr std::string_view SIGMOIDLOGISTIC_FORMULA = "SigmoidLogistic";  // of rarities only

    int ID = 0;
    std::string Name;
    std::string Image;
    std::string strCardType;
    std::string strCardRarity;
    std::string strCardActiveTime;
    std::string strCardStat;
    int DescriptionID = 0;  // a text with {0}, {1} and {2} for the values

    std::string DescriptionX;
    std::string calculationX;
    float paramX1 = 0;
    float paramX2 = 0;
    float paramX3 = 0;
    float paramX4 = 0;
    std::string UnitX;
    int RoundX = 0;       // decimals
    float MaxValueX = 0;  // the highest level that changes it

    std::string DescriptionY;
    std::string calculationY;
    float paramY1 = 0;
    float paramY2 = 0;
    float paramY3 = 0;
    float paramY4 = 0;
    std::string UnitY;
    int RoundY = 0;
    float MaxValueY = 0;

    std::string DescriptionZ;
    std::string calculationZ;
    float paramZ1 = 0;
    float paramZ2 = 0;
    float paramZ3 = 0;
    float paramZ4 = 0;
    std::string UnitZ;
    int RoundZ = 0;
    float MaxValueZ = 0;

    int MissionUnlock = 0;  // boxes hold it once this mission is won; below 1 from the start
    float Cooldown = 0;     // seconds

    Orvale::CardType CardType = Orvale::CardType::Buff;
    Orvale::CardRarity CardRarity = Orvale::CardRarity::Common;
    Orvale::CardActiveTime CardActiveTime = Orvale::CardActiveTime::Always;
    Orvale::CardStat CardStat = Orvale::CardStat::FireRate;
    ConfigCardRarityRecord* configRarity = nullptr;
    void ParseData();

    float GetValueX(int level) const;
    float GetValueY(int level) const;
    float GetValueZ(int level) const;

    float GetPowerIncrease(int level) const { return Rarity().GetPowerIncrease(level); }
    float GetPowerIncreaseBy(int level) const {
        return GetPowerIncrease(level) - GetPowerIncrease(level - 1);
    }
    int GetCardUpgrade(int level) const { return Rarity().GetCardUpgrade(level); }

private:
    const ConfigCardRarityRecord& Rarity() const;
};

// The ability cards.
class ConfigCard : public VAzaveziru::GConfigDataTable<ConfigCardRecord> {
public:
    using Cards = std::vector<ConfigCardRecord*>;

    ConfigCardRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }
    ConfigCardRecord* GetCardByStat(CardStat stat) const;
    Cards GetAllUnlockedCard() const;
    Cards GetCardsUnlockAtMission(int battleInfoID) const;

    // One that the player's missions have opened; any card of the list when it has none like that.
    ConfigCardRecord* GetRandomCardRecordByRarity(CardRarity cardRarity, const Cards& lstCf) const;

    // Of a card in the table that is in use now, whichever table is asked.
    std::string GetDesc(int cardID, int cardLevel) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
