#pragma once

#include "config/config_data_table.h"
#include "terms/card_rarity.h"
#include "terms/card_stat.h"

namespace Orvale {

// All cards of a rarity add the same power to the player, and need the same number of copies for their next
// level. Both numbers depend on the card's level, by a formula with four parameters. ConfigCardRecord has the
// formulas.
struct ConfigCardRarityRecord {
    DESCRIBED_RECORD()
    std::string strCardRarity;
    std::string calculationPower;  // the formula for the power
    float paramPower1 = 0;
    float paramPower2 = 0;
    float paramPower3 = 0;
    float paramPower4 = 0;
    float MaxLevelPower = 0;  // the power stays the same from this level on; an empty cell means no limit
    std::string calculationCardUpgrade;  // the formula for the copies
    float paramCardUpgrade1 = 0;
    float paramCardUpgrade2 = 0;
    float paramCardUpgrade3 = 0;
    float paramCardUpgrade4 = 0;
    float MaxLevelCardUpgrade = 0;  // the level from which on the number of copies stays the same

    // Not a column: ParseData reads it from strCardRarity.
    Orvale::CardRarity CardRarity = Orvale::CardRarity::Common;
    void ParseData();

    float GetPowerIncrease(int level) const;  // the power that the card adds, in per cent
    int GetCardUpgrade(int level) const;      // how many copies the player needs for the next level
};

class ConfigCardRarity : public VAzaveziru::GConfigDataTable<ConfigCardRarityRecord> {
public:
    ConfigCardRarityRecord* GetConfig(CardRarity cardRarity) const;

private:
    void OnDataLoaded() override { ParseRecords(); }
};

// An ability card. Its effect has up to three values, X, Y and Z, such as a damage and a duration. They
// depend on the card's level. In the columns of each value are the name of a formula and its parameters p1 to
// p4:
// - Linear: p1 + p2 * (level - 1)
// - Progression: p1 + p2 * level * (level - 1) / 2
// - CeilingPower: p4 * (level / p3) ^ (1 / (p1 + p2 * level / p3))
// - SigmoidLogistic: p1 / (1 + e ^ (-p2 * (level - p3))). Only ConfigCardRarity can use this formula.
struct ConfigCardRecord {
    DESCRIBED_RECORD()
    static constexpr std::string_view LINEAR_FORMULA = "Linear";
    static constexpr std::string_view PROGRESSION_FORMULA = "Progression";
    static constexpr std::string_view CEILINGPOWER_FORMULA = "CeilingPower";
    static constexpr std::string_view SIGMOIDLOGISTIC_FORMULA = "SigmoidLogistic";

    int ID = 0;
    std::string Name;  // the number of the text with the card's name
    std::string Image;
    // This column and the next three contain names from enumerations. ParseData converts them.
    std::string strCardType;
    std::string strCardRarity;
    std::string strCardActiveTime;
    std::string strCardStat;
    int DescriptionID = 0;  // the number of a text with {0}, {1} and {2} in the place of the values

    // The same seven columns follow for Y and for Z.
    std::string DescriptionX;  // the number of the text that names X; empty if the card has no X
    std::string calculationX;  // the name of the formula
    float paramX1 = 0;
    float paramX2 = 0;
    float paramX3 = 0;
    float paramX4 = 0;
    std::string UnitX;  // "%" or another sign that stands behind the value
    int RoundX = 0;     // the number of decimals
    // Despite the name, this is a level. From this level on, the value stays the same. An empty cell means no
    // limit.
    float MaxValueX = 0;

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

    int MissionUnlock = 0;  // boxes can contain the card when this mission is won; 0: from the start
    float Cooldown = 0;     // how many seconds after its effect the card can act again

    // Not columns: ParseData fills these fields.
    Orvale::CardType CardType = Orvale::CardType::Buff;
    Orvale::CardRarity CardRarity = Orvale::CardRarity::Common;
    Orvale::CardActiveTime CardActiveTime = Orvale::CardActiveTime::Always;
    Orvale::CardStat CardStat = Orvale::CardStat::FireRate;
    ConfigCardRarityRecord* configRarity = nullptr;
    void ParseData();

    float GetValueX(int level) const;
    float GetValueY(int level) const;
    float GetValueZ(int level) const;

    // The power that the card adds to the player at this level, in per cent.
    float GetPowerIncrease(int level) const { return Rarity().GetPowerIncrease(level); }
    // The part of this power that the card did not have at the level before.
    float GetPowerIncreaseBy(int level) const {
        return GetPowerIncrease(level) - GetPowerIncrease(level - 1);
    }
    // How many copies the player needs for the next level.
    int GetCardUpgrade(int level) const { return Rarity().GetCardUpgrade(level); }

private:
    const ConfigCardRarityRecord& Rarity() const;
};

class ConfigCard : public VAzaveziru::GConfigDataTable<ConfigCardRecord> {
public:
    using Cards = std::vector<ConfigCardRecord*>;

    ConfigCardRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }
    ConfigCardRecord* GetCardByStat(CardStat stat) const;  // the first card with this effect
    Cards GetAllUnlockedCard() const;
    Cards GetCardsUnlockAtMission(int battleInfoID) const;

    // A random card of the list `lstCf` that has this rarity, and whose MissionUnlock the player has reached.
    // If the list has no such card, the result is a random card of the list. (GetAllUnlockedCard is stricter:
    // for some cards, the player must also own a certain gun.)
    ConfigCardRecord* GetRandomCardRecordByRarity(CardRarity cardRarity, const Cards& lstCf) const;

    // What a card does at this level, in the player's language. The card comes from the table that the game
    // uses now, even if this is another table.
    std::string GetDesc(int cardID, int cardLevel) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
