/*
 * Sends notifier events on DSystem::Events() and answers questions about places, storage keys and
 * skins that the player lacks. The senders are static and use no place data, while the two lookups
 * search NotifierPlaces. Both key builders for guns end in the same picture name and id, so a sale
 * and its gun share a key.
 */
#include "unused/ui/notifier/notifier_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/event_manager.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "game/user_data.h"
#include "guns/gun_system.h"

namespace Orvale {

DESCRIBE(NotifierManager)

namespace {

// Finds a gun's item by picture name; callers here check the result for null.
const ItemConfig* NotifierGun(std::string_view picName) {
    return ConfigManager::instance()->configItem()->GetConfigByName(picName);
}

}  // namespace

// A NotifierHolder of this place hides its dot when `value` is absent and shows it for any present
// value, even an empty one.
void NotifierManager::CheckNoti(ENotifierPlace place, std::string name, std::optional<std::string> value) {
    DSystem::Events().HandleEvent(NotifierEvent{.Type = NotifierEvent::EType::Check,
                                                .Name = std::move(name),
                                                .Place = place,
                                                .value = std::move(value)});
}

void NotifierManager::EquipedItemsChange() {
    // The other fields keep their defaults, and a holder hides its dot for this type without
    // comparing places.
    DSystem::Events().HandleEvent(NotifierEvent{NotifierEvent::EType::UpdateGameResource});
}

void NotifierManager::CheckUpgradeStatus() {
    // The level travels as the name and the price as the value: level 3 at a price of 500 sends
    // "3" and "500".
    CheckNoti(ENotifierPlace::GunUpgrade, std::to_string(DSystem::instance()->userData->GunLevel()),
              std::to_string(GunSystem::instance()->GetGunUpgradePrice()));
}

// The pointer leads into NotifierPlaces and is invalid once that vector reallocates. Child places
// are not searched, and the first of several equal places wins.
NotifierPlace* NotifierManager::GetPlaceName(ENotifierPlace place) {
    const auto found = std::ranges::find(NotifierPlaces, place, &NotifierPlace::_notifierPlace);
    if (found != NotifierPlaces.end()) return &*found;
    CDebug::Log(engine::Format("GetPlaceName null{0}", place));
    return nullptr;
}

// Returns a copy, so changing it does not change the place. Items of child places are not looked
// at.
NotifierItemData NotifierManager::GetDataByName(ENotifierPlace place, std::string_view name) const {
    for (const NotifierPlace& candidate : NotifierPlaces)
        for (const NotifierItemData& item : candidate._itemsData)
            if (candidate._notifierPlace == place && item.name == name) return item;
    return {};
}

std::string NotifierManager::GetKeyToSave(const ItemConfig* gun) {
    // Picture name "abc" with id 12 gives "abc12"; a null gun gives an empty key.
    return gun ? gun->picName + std::to_string(gun->idItem) : std::string();
}

std::string NotifierManager::GetKeyToSave(const SkinForSaleRecord& sale) {
    return GetKeyToSave(NotifierGun(sale.picName));
}

std::string NotifierManager::GetKeyNotifierPlace(ENotifierPlace place, std::string_view name) {
    // Values are stored under this text, so another pattern would no longer find those already
    // saved.
    return engine::Format("noti|pref|{0}|{1}", place, name);
}

// Collects sale records of skins that the player lacks, for owned guns only. The pointers are the
// sale table's own, not copies.
std::vector<SkinForSaleRecord*> NotifierManager::GetNOTOwnSkin() {
    std::vector<SkinForSaleRecord*> missing;
    for (SkinForSaleRecord* sale : *ConfigManager::instance()->configSkinForSale()) {
        const ItemConfig* gun = NotifierGun(sale->picName);
        if (!gun || !IsOwnedGunId(gun->idItem)) continue;
        const SkinData* skins = DSystem::instance()->userData->GunSkinData().Find(sale->picName);
        // With no skin data for the gun its sales all count as missing, even index 0. With data,
        // index 2 is missing unless owned, while index 0 or below is left out.
        if (!skins || (sale->skinIndex > 0 && !skins->isOwnSkin(sale->skinIndex))) missing.push_back(sale);
    }
    return missing;
}

bool NotifierManager::IsOwnedGunId(int id) { return DSystem::instance()->CheckHaveGun(id); }

}  // namespace Orvale
