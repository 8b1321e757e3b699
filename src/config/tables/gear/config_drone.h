#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "config/tables/guns/i_item_config.h"
#include "config/tables/guns/i_skin_record.h"
#include "config/tables/guns/skin_skills.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// A drone that fights beside the player. What it can do at each level is in ConfigUpgradeDrone.
struct DroneConfig : IItemConfig {
    DESCRIBED_RECORD()
    int idItem = 0;
    std::uint16_t idName = 0;  // of its text
    std::uint16_t idNameSub = 0;
    std::string subNameColorHex;
    int idDes = 0;
    std::string picName;  // also what skins and saved files call it by
    std::uint16_t shotType = 0;
    int price = 0;
    std::uint8_t priceType = 0;  // a PriceType
    std::uint16_t priceSale = 0;
    std::uint16_t priceUnlock = 0;
    std::uint8_t priceTypeUnlock = 0;
    int normalPart = 0;  // drone parts that it costs
    int specialType = 0;
    int specialPart = 0;

    int IdName() const override { return idName; }
    const std::string& PicName() const override { return picName; }
    int IdItem() const override { return idItem; }
};

class ConfigDrone : public VAzaveziru::GConfigDataTable<DroneConfig> {
public:
    DroneConfig* GetConfigByID(int idItem) const { return FindRecordByIndex("idItem", idItem); }
    DroneConfig* GetConfigByPicname(std::string_view picName) const;
    int GetIdByPicname(std::string_view picName) const;  // -1 for an unknown drone
    const std::vector<DroneConfig*>& GetAllConfig() const { return records; }

private:
    void OnDataLoaded() override;
};

// A look of a drone. Index 0 is its own. Nothing reads `skill` yet.
struct DroneSkinRecord : SkinSkills, ISkinRecord {
    DESCRIBED_RECORD()
    std::string picName;  // of the drone
    int index = 0;
    std::uint16_t indexInShop = 0;
    int nameID = 0;  // of its text
    int hintID = 0;
    std::string detailID;
    std::string skill;

    std::uint16_t IndexInShop() const override { return indexInShop; }
    int Index() const override { return index; }
    int NameID() const override { return nameID; }
    const std::string& PicName() const override { return picName; }
    int HintID() const override { return hintID; }
    const std::string& DetailID() const override { return detailID; }
    std::uint16_t NumOfPart() const override { return 1; }
};

class ConfigDroneSkin : public VAzaveziru::GConfigDataTable<DroneSkinRecord> {
public:
    // All but the drone's own look, by index.
    engine::OrderedMap<int, DroneSkinRecord*> GetSkinRecords(std::string_view picName) const;
    DroneSkinRecord* GetSkinRecord(std::string_view picName, int index) const;
    int GetSkinNameResourceId(std::string_view picName, int index) const;  // -1 for an unknown skin

private:
    void OnDataLoaded() override { RebuildIndexField("picName"); }
};

}  // namespace Orvale
