#pragma once

#include <map>

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigMysteryRewardRecord {
    DESCRIBED_RECORD()
    int id = 0;  // the slot; in the file, and as the key, with a hundred times the spin's id
    int type = 0;
    std::string picName;
    int subId = 0;
    int slotId = 0;
    std::string name;
    int price = 0;
    int num = 0;
    int gold = 0;
    std::string priceUs;
    std::uint8_t weight = 0;
    std::uint8_t typeWeight = 0;
    std::string rarity;
    int availableAfterTurn = 0;

    int GetTypeReward() const { return type; }
    int GetNumber() const { return num; }
    const std::string& GetName() const { return name; }
};

// The rewards of the mystery spins. No file comes with it.
class ConfigMysteryReward : public VAzaveziru::GConfigDataTable<ConfigMysteryRewardRecord> {
public:
    ConfigMysteryRewardRecord* GetConfigById(int id) const { return FindRecordByIndex("id", id); }
    const std::vector<ConfigMysteryRewardRecord*>* GetRecordsBySpinId(int spinid) const;
    void PrepairUnknowGameResource() {}  // all its rewards are known

    std::map<int, std::vector<ConfigMysteryRewardRecord*>> dicRecords;  // by spin

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
