#pragma once

#include "config/config_data_table.h"

// The tables of the timing gifts, an older slot machine. Only code in src/unused/ reads these tables.
namespace Orvale {

// A gift that the player can win.
struct ConfigTGItemData {
    DESCRIBED_RECORD()
    std::uint8_t idItem = 0;
    std::uint8_t spinPanelID = 0;  // the reel of the slot machine, from 0
    std::string iconName;
    int amount = 0;
    std::uint8_t colorID = 0;     // the colour of the amount: 0 is green, 1 orange and 2 blue
    std::string giftType;         // "AddGameMoney" for cash, "AddPayMoney" for gold
    std::int16_t giftTypeId = 0;  // not used
    float freeSpinRate0 = 0;      // this column and the next three are not used
    float freeSpinRate1 = 0;
    float goldSpinRate0 = 0;
    float goldSpinRate1 = 0;
};

class ConfigTimingGiftItem : public VAzaveziru::GConfigDataTable<ConfigTGItemData> {
public:
    ConfigTGItemData* GetConfigByID(std::uint8_t idItem) const { return FindRecordByIndex("idItem", idItem); }
    const std::vector<ConfigTGItemData*>& GetAllConfig() const { return records; }
    std::vector<ConfigTGItemData*> GetAllItemOfSpin(std::uint8_t spinPanelID) const;

private:
    void OnDataLoaded() override;
};

// An extra gift for a number of spins. This table has no file.
struct ConfigTGBonusRuleData {
    DESCRIBED_RECORD()
    int numSpin = 0;
    int rewardtype = 0;
    int rewardvalue = 0;
    std::string icon;
};

class ConfigTimingGiftBonusRule : public VAzaveziru::GConfigDataTable<ConfigTGBonusRuleData> {
public:
    ConfigTGBonusRuleData* GetConfigByID(int numSpin) const { return FindRecordByIndex("numSpin", numSpin); }
    const std::vector<ConfigTGBonusRuleData*>& GetAllConfig() const { return records; }

private:
    void OnDataLoaded() override;
};

// How long the player waits for a free spin. This table has no file.
struct ConfigTGFreeTimeData {
    DESCRIBED_RECORD()
    int id = 0;
    int timeToSpin = 0;
};

class ConfigTimingGiftFreeTime : public VAzaveziru::GConfigDataTable<ConfigTGFreeTimeData> {
public:
    ConfigTGFreeTimeData* GetConfigByID(int id) const { return FindRecordByIndex("id", id); }
    const std::vector<ConfigTGFreeTimeData*>& GetAllConfig() const { return records; }
    int getCount() const { return count(); }
    int GetTimeToSpin(int index) const;  // beyond the end of the table, the time of the last row

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
