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
constexpr int kTowerSlot = DataPlayerDefault::Default_SlotEqui1,
              kSpareSlot = DataPlayerDefault::Default_SlotEqui2;

int HeldIn(int slot) {
    const int* gun = DSystem::instance()->userData->EquipedItems().Find(slot);
    return gun ? *gun : 0;
}

void HoldGun(int slot, int gun) {
    DSystem& game = *DSystem::instance();
    gun != 0 ? game.EquipedItems(slot, gun) : void(game.userData->EquipedItems().erase(slot));
}

}  // namespace

void TowerLoadout::Lend(int gun) {
    const engine::SettingsStore::OneFlush oneFlush;
    GiveBack();
    const TowerLoadout own{.CacheEquip1 = HeldIn(kTowerSlot), .CacheEquip2 = HeldIn(kSpareSlot)};
    kOwnGuns.Set(own);
    HoldGun(kTowerSlot, gun);
    if (own.CacheEquip2 == 0 || own.CacheEquip2 == gun)
        HoldGun(kSpareSlot, own.CacheEquip1 == gun ? 0 : own.CacheEquip1);
    DSystem::instance()->SaveGameLocal();
}

void TowerLoadout::GiveBack() {
    const TowerLoadout own = kOwnGuns.Get();
    if (own.CacheEquip1 == 0 && own.CacheEquip2 == 0) return;
    const engine::SettingsStore::OneFlush oneFlush;
    HoldGun(kTowerSlot, own.CacheEquip1);
    HoldGun(kSpareSlot, own.CacheEquip2);
    kOwnGuns.text.Set("");
    DSystem::instance()->SaveGameLocal();
}

}  // namespace Orvale
