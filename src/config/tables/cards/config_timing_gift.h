#pragma once

#include "config/config_data_table.h"

// The wheels of the timing gifts.
namespace Orvale {

struct ConfigTGItemData {
    DESCRIBED_RECORD()
    std::uint8_t idItem = 0;
    std::uint8_t spinPanelID = 0;  // the wheel it is on
    std::string iconName;
    int amount = 0;
    std::uint8_t colorID = 0;  // in the wheel's list of colours
    std::string giftType;
    std::int16_t giftTypeId = 0;
    float freeSpinRate0 = 0;  // nothing goes by these four rates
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

struct ConfigTGBonusRuleData {
    DESCRIBED_RECORD()
    int numSpin = 0;
    int rewardtype = 0;
    int rewardvalue = 0;
    std::string icon;
};

// Extra gifts for many spins. No file comes with it.
class ConfigTimingGiftBonusRule : public VAzaveziru::GConfigDataTable<ConfigTGBonusRuleData> {
public:
    ConfigTGBonusRuleData* GetConfigByID(int numSpin) const { return FindRecordByIndex("numSpin", numSpin); }
    const std::vector<ConfigTGBonusRuleData*>& GetAllConfig() const { return records; }

private:
    void OnDataLoaded() override;
};

struct ConfigTGFreeTimeData {
    DESCRIBED_RECORD()
    int id = 0;
    int timeToSpin = 0;
};

// How long players wait for each free spin. No file comes with it.
class ConfigTimingGiftFreeTime : public VAzaveziru::GConfigDataTable<ConfigTGFreeTimeData> {
public:
    ConfigTGFreeTimeData* GetConfigByID(int id) const { return FindRecordByIndex("id", id); }
    const std::vector<ConfigTGFreeTimeData*>& GetAllConfig() const { return records; }
    int getCount() const { return count(); }
    int GetTimeToSpin(int index) const;  // the last one from the end of the table on

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
