#include "meta/tower/tower_loadout.h"

#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(TowerLoadout, CacheEquip1, CacheEquip2)

namespace {

constexpr StoredJson<TowerLoadout> kOwnGuns{{{"tower_loadout", Space::Normal}}};
constexpr int kFirstSlot = DataPlayerDefault::Default_SlotEqui1,
              kSecondSlot = DataPlayerDefault::Default_SlotEqui2;
constexpr int kNoGun = 0;

int GunInSlot(int slot) {
    const int* gun = DSystem::instance()->userData->EquipedItems().Find(slot);
    return gun ? *gun : kNoGun;
}

void PutGunInSlot(int slot, int gun) {
    DSystem& game = *DSystem::instance();
    if (gun == kNoGun)
        game.userData->EquipedItems().erase(slot);
    else
        game.EquipedItems(slot, gun);
}

}  // namespace

void TowerLoadout::Lend(int gun) {
    const engine::SettingsStore::OneFlush oneFlush;
    GiveBack();  // if a gun is still lent, the player's own guns would be lost otherwise
    const TowerLoadout own{.CacheEquip1 = GunInSlot(kFirstSlot), .CacheEquip2 = GunInSlot(kSecondSlot)};
    kOwnGuns.Set(own);
    PutGunInSlot(kFirstSlot, gun);
    const bool needsOtherGun = own.CacheEquip2 == kNoGun || own.CacheEquip2 == gun;
    if (needsOtherGun) PutGunInSlot(kSecondSlot, own.CacheEquip1 == gun ? kNoGun : own.CacheEquip1);
    DSystem::instance()->SaveGameLocal();
}

void TowerLoadout::GiveBack() {
    const TowerLoadout own = kOwnGuns.Get();
    if (own.CacheEquip1 == kNoGun && own.CacheEquip2 == kNoGun) return;
    const engine::SettingsStore::OneFlush oneFlush;
    PutGunInSlot(kFirstSlot, own.CacheEquip1);
    PutGunInSlot(kSecondSlot, own.CacheEquip2);
    kOwnGuns.text.Set("");  // no gun is lent any more
    DSystem::instance()->SaveGameLocal();
}

}  // namespace Orvale
