#include "config/tables/shop/config_weapon_sale_iap.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/text/text.h"
#include "game/d_system.h"

namespace Orvale {

DESCRIBE(WeaponSaleIAPRecord, idItem, picName, price, packid, condition)
CONFIG_TABLE(ConfigWeaponSaleIAP)

WeaponSaleIAP::WeaponSaleIAP(const WeaponSaleIAPRecord& record)
    : idItem(record.idItem),
      picName(record.picName),
      price(record.price),
      OrginalPrice(record.price),
      packid(record.packid),
      orginalpackid(record.packid) {}

bool ConfigWeaponSaleIAP::IsGunSaleByDollars(std::string_view gunName) const {
    return FindFirst([&](const auto& sale) { return sale.picName == gunName; });
}

WeaponSaleIAPRecord* ConfigWeaponSaleIAP::GetRecordById(int id, std::string_view condition) const {
    return FindFirst([&](const auto& sale) { return sale.idItem == id && sale.condition == condition; });
}

// The usual price, or a special price if the player meets the condition of another row.
std::optional<WeaponSaleIAP> ConfigWeaponSaleIAP::GetWeaponIAPSale(int id) const {
    const WeaponSaleIAPRecord* regular = GetRecordById(id, "default");
    if (!regular) return {};
    WeaponSaleIAP offer(*regular);
    const auto* sale =
        FindFirst([&](const auto& row) { return row.idItem == id && PassCondition(row.condition); });
    if (sale) {
        offer.packid = sale->packid;
        offer.price = sale->price;
        offer.isSaleOff = true;
    }
    return offer;
}

// ---- Conditions

namespace {
bool Mentions(std::string_view text, std::string_view word) { return text.find(word) != text.npos; }
}  // namespace

bool ConfigWeaponSaleIAP::PassCondition(std::string_view condition) {
    if (condition == "default") return false;  // the row with the usual price is no special offer
    if (Mentions(condition, "&"))
        return std::ranges::all_of(engine::Split(condition, "&"), &ConfigWeaponSaleIAP::PassSingleCondition);
    return std::ranges::any_of(engine::Split(condition, "|"), &ConfigWeaponSaleIAP::PassSingleCondition);
}

bool ConfigWeaponSaleIAP::PassSingleCondition(std::string_view part) {
    if (Mentions(part, "paid")) return PassConditionPayingUser(part);
    if (Mentions(part, "havegunormore")) return PassConditionWeapon(part);
    return false;
}

bool ConfigWeaponSaleIAP::PassConditionPayingUser(std::string_view part) {
    const bool hasPaid = DSystem::instance()->IsPaidUser();
    const bool isTrue = (Mentions(part, "true") && hasPaid) || (Mentions(part, "false") && !hasPaid);
    const bool isNegated = Mentions(part, "!");
    return isTrue != isNegated;
}

// Whether the player has the gun that `part` names, or a later gun of ConfigWeapon.
bool ConfigWeaponSaleIAP::PassConditionWeapon(std::string_view part) {
    const auto colon = part.find(':');
    if (colon == part.npos) return false;
    // The guns without the crossbows, in the order of the table.
    const auto guns = ConfigManager::instance()->configItem()->GetAllGunAvailable(/*crossbow=*/false);
    const auto named = std::ranges::find(guns, part.substr(colon + 1), &ItemConfig::picName);
    const bool isTrue = std::any_of(named, guns.end(), [](const ItemConfig* gun) {
        return DSystem::instance()->CheckHaveGun(gun->idItem);
    });
    const bool isNegated = Mentions(part, "!");
    return isTrue != isNegated;
}

}  // namespace Orvale
