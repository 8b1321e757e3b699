#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "config/config_data_table.h"

namespace Orvale {

// The price of a gun in real money. Only code in src/unused/ sells guns like this. Each gun has a row with
// the condition "default", which has its usual price. Other rows have a special price for some players.
//
// The condition of a special price has terms with "&" ("and") or "|" ("or") between them, but not both signs.
// There are two terms: "paid:true" is true for players who have ever paid. "havegunormore:AK47" is true for
// players who have the AK47 or a later gun of ConfigWeapon. "!" negates a term. So
// "paid:true&!havegunormore:AK47" is for players who have paid, but have only guns before the AK47.
struct WeaponSaleIAPRecord {
    DESCRIBED_RECORD()
    int idItem = 0;       // the id of the gun
    std::string picName;  // the name of the gun, such as "AK47"
    float price = 0;      // US dollars
    int packid = 0;       // the product in the store that costs `price`
    std::string condition;
};

// The price of a gun for this player. `OrginalPrice` and `orginalpackid` belong to the usual price.
struct WeaponSaleIAP {
    explicit WeaponSaleIAP(const WeaponSaleIAPRecord& record);

    int idItem;
    std::string picName;
    float price;
    float OrginalPrice;
    bool isSaleOff = false;  // whether `price` is a special price
    int packid;
    int orginalpackid;
};

class ConfigWeaponSaleIAP : public VAzaveziru::GConfigDataTable<WeaponSaleIAPRecord> {
public:
    bool IsGunSaleByDollars(std::string_view gunName) const;
    WeaponSaleIAPRecord* GetRecordById(int id, std::string_view condition) const;
    std::optional<WeaponSaleIAP> GetWeaponIAPSale(int id) const;  // empty for guns that real money can't buy

    static bool PassCondition(std::string_view condition);  // whether the player gets this special price

private:
    // `part` is a single term, such as "!paid:true".
    static bool PassSingleCondition(std::string_view part);
    static bool PassConditionPayingUser(std::string_view part);
    static bool PassConditionWeapon(std::string_view part);
};

}  // namespace Orvale
