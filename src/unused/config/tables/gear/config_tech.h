#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"

// Tech modules, which fit into a gun's slots: kinds, prices and effects. Tables without indexes: they are
// short.
namespace Orvale {

struct TechTypeRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int slot = 0;
    std::string name;
    int nameid = 0;  // text
    std::string icon;
};

class ConfigTechType : public VAzaveziru::GConfigDataTable<TechTypeRecord> {
public:
    ConfigTechType() : GConfigDataTable("ConfigTech") {}

    TechTypeRecord* GetRecordById(int id) const;
    TechTypeRecord* GetRecordByIcon(std::string_view icon) const;
    std::vector<TechTypeRecord*> GetRecordsBySlot(int slot) const;
    // The id of some kind for that slot, or for any slot up to it; 1 when there is none.
    int RandomTechInMaxSlot(int maxslot, bool randomslot) const;
};

// ---- Prices

struct TechShopRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int rare = 0;
    int priceintoken = 0;
};

class ConfigTechShop : public VAzaveziru::GConfigDataTable<TechShopRecord> {
public:
    TechShopRecord* GetRecordById(int id, int rare) const;
};

struct TechFusionRecord {
    DESCRIBED_RECORD()
    int rare = 0;
    int star = 0;
    int pricegold = 0;
};

class ConfigTechFusion : public VAzaveziru::GConfigDataTable<TechFusionRecord> {
public:
    TechFusionRecord* GetRecordById(int rare, int star) const;
};

// ---- Effects

struct TechEffectRecord {
    DESCRIBED_RECORD()
    int techid = 0;
    int rare = 0;
    std::string effType;
    int effStrId = 0;  // text
    std::string color;
    std::string firstParam, secondParam, thirdParam;
};

class ConfigTechEffect : public VAzaveziru::GConfigDataTable<TechEffectRecord> {
public:
    std::vector<TechEffectRecord*> GetRecordById(int techid, int rare) const;
};

struct TechEffectBaseOnStarRecord {
    DESCRIBED_RECORD()
    std::string effType;
    int rare = 0;
    int star = 0;
    float value = 0;
};

class ConfigTechEffectBaseOnStar : public VAzaveziru::GConfigDataTable<TechEffectBaseOnStarRecord> {
public:
    TechEffectBaseOnStarRecord* GetRecordById(std::string_view effType, int rare, int star) const;
};

// ---- Where they come from

struct ModuleBoxRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string boxname;
    int price = 0;
    int tokenreturn = 0;
    bool freefirsttime = false;
    int freeinhours = 0;
    int bonusbuyx10 = 0;
    int bonusvipitem = 0;
};

class ConfigModuleBox : public VAzaveziru::GConfigDataTable<ModuleBoxRecord> {
public:
    ModuleBoxRecord* GetRecordById(int id) const;
};

struct ModuleConvertPriceRecord {
    DESCRIBED_RECORD()
    int itemid = 0;
    std::string picname;
    int price = 0;
    int convert = 0;
    int frommission = 0;  // the missions that drop it
    int tomission = 0;
    int drop = 0;
};

class ConfigModuleConvertPrice : public VAzaveziru::GConfigDataTable<ModuleConvertPriceRecord> {
public:
    // The last row stands for all modules that have none.
    ModuleConvertPriceRecord* GetRecordById(int id) const;
    ModuleConvertPriceRecord* GetRecordByPicName(std::string_view picname) const;
    std::vector<ModuleConvertPriceRecord*> GetModuleDropByMission(int battleid) const;

private:
    ModuleConvertPriceRecord* Last() const { return isEmpty() ? nullptr : records.back(); }
};

}  // namespace Orvale
