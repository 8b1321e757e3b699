#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

// A price of a gun in real money. One row of each gun has the condition "default"; others hold for some
// players only, such as "paid:true&!havegunormore:AK47": who has bought something and owns neither the AK47
// nor a gun after it in the line-up. "&" binds all, else "|" any; "!" anywhere in a term turns it around.
struct WeaponSaleIAPRecord {
    DESCRIBED_RECORD()
    int idItem = 0;
    std::string picName;
    float price = 0;
    int packid = 0;  // what the store sells
    std::string condition;
};

// What the shop offers for a gun.
struct WeaponSaleIAP {
    explicit WeaponSaleIAP(const WeaponSaleIAPRecord& record);

    int idItem;
    std::string picName;
    float price;
    float OrginalPrice;
    bool isSaleOff = false;
    int packid;
    int orginalpackid;
};

class ConfigWeaponSaleIAP : public VAzaveziru::GConfigDataTable<WeaponSaleIAPRecord> {
public:
    bool IsGunSaleByDollars(std::string_view gunName) const;
    WeaponSaleIAPRecord* GetRecordById(int id, std::string_view condition) const;
    std::optional<WeaponSaleIAP> GetWeaponIAPSale(int id) const;  // none for a gun that is not sold so

    static bool PassCondition(std::string_view condition);

private:
    static bool PassSingleCondition(std::string_view part);
    static bool PassConditionPayingUser(std::string_view part);
    static bool PassConditionWeapon(std::string_view part);
};

}  // namespace Orvale
