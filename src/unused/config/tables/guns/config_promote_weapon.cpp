/*
 * Works out the highest star of a gun and the fragments a promotion costs, from the rows or by a
 * formula.
 */
#include "unused/config/tables/guns/config_promote_weapon.h"

#include <algorithm>

#include "engine/math/numbers.h"

namespace Orvale {

DESCRIBE(UpgradeWeaponLoopInfiRecord, idItem, price, damage, param1, param2, param3, param4,
         SoLuongDanTangOH100, GiaSuaSungOH100)
DESCRIBE(PromoteWeaponRecord, star, fragment)

int ConfigPromoteWeapon::GetMaxLevel() const {
    // Starting at 0 keeps the row with star -1 out, and gives 0 for an empty table.
    int highest = 0;
    for (const PromoteWeaponRecord* row : records) highest = std::max(highest, row->star);
    return highest;
}

int ConfigPromoteWeapon::GetPromoteFragmentByLevel(int level) {
    for (const PromoteWeaponRecord* row : records) {
        if (row->star == level) return row->fragment;
        if (row->star > maxlevel) {
            maxlevel = row->star;
            maxprice = row->fragment;
        }
        if (row->star == -1) loopprice = row->fragment;
    }
    // Reached only after all rows were seen. With a last star of 30 at 100 and a loop price of 20,
    // level 36 costs 100 + 20 * 2 = 140; level 35 costs 120, as the division drops the rest.
    return maxprice + loopprice * ((level - maxlevel) / 3);
}

int ConfigPromoteWeapon::GetPromoteFragmentByLevelV2(int level) {
    // Level 3 gives 5 * 3 * 4 = 60. Doubles keep the product from overflowing an int on the way.
    return engine::ToInt(5.0 * level * (level + 1.0));
}

}  // namespace Orvale
