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

// A drone that fights beside the player. The table ConfigUpgradeDrone tells what the drone can do at each
// level. Drones are not for sale at present, so all prices are 0, and nothing reads them.
struct DroneConfig : IItemConfig {
    DESCRIBED_RECORD()
    int idItem = 0;
    std::uint16_t idName = 0;     // text id of the name
    std::uint16_t idNameSub = 0;  // text id of the line below the name
    std::string subNameColorHex;  // the colour of that line
    int idDes = 0;                // text id of the description
    std::string picName;          // the drone's name in saved files and in the table of skins
    std::uint16_t shotType = 0;   // a GunType
    int price = 0;
    std::uint8_t priceType = 0;  // a PriceType
    std::uint16_t priceSale = 0;
    std::uint16_t priceUnlock = 0;
    std::uint8_t priceTypeUnlock = 0;  // a PriceType
    int normalPart = 0;                // how many drone parts the drone costs
    int specialType = 0;               // a special kind of drone parts, which the drone costs as well
    int specialPart = 0;               // how many parts of the special kind the drone costs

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

// A skin of a drone. The table is empty at present. The skin has no skills: all fields of the base class
// SkinSkills stay as they are, because nothing reads the column `skill` yet.
struct DroneSkinRecord : SkinSkills, ISkinRecord {
    DESCRIBED_RECORD()
    std::string picName;            // the drone's name, as in DroneConfig
    int index = 0;                  // the number of the skin; 0 is the look that the drone has without a skin
    std::uint16_t indexInShop = 0;  // the skin's position in the shop
    int nameID = 0;                 // text id of the name
    int hintID = 0;                 // text id of a hint, which no screen shows
    std::string detailID;           // the lines of the description, as in WeaponSkinRecord
    std::string skill;

    std::uint16_t IndexInShop() const override { return indexInShop; }
    int Index() const override { return index; }
    int NameID() const override { return nameID; }
    const std::string& PicName() const override { return picName; }
    int HintID() const override { return hintID; }
    const std::string& DetailID() const override { return detailID; }
    std::uint16_t NumOfPart() const override { return 1; }  // a single part is the whole skin
};

class ConfigDroneSkin : public VAzaveziru::GConfigDataTable<DroneSkinRecord> {
public:
    // All skins of the drone by their index, without the look with index 0.
    engine::OrderedMap<int, DroneSkinRecord*> GetSkinRecords(std::string_view picName) const;
    DroneSkinRecord* GetSkinRecord(std::string_view picName, int index) const;
    int GetSkinNameResourceId(std::string_view picName, int index) const;  // -1 for an unknown skin

private:
    void OnDataLoaded() override { RebuildIndexField("picName"); }
};

}  // namespace Orvale
