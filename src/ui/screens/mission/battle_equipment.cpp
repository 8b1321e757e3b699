#include "ui/screens/mission/battle_equipment.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "guns/gun_system.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

DESCRIBE(BattleEquipment, imgGuns, imgLine, OnSwapGunClick, OnChangeGunClick)

namespace {
constexpr float kBetweenGunChanges = 0.5f;  // seconds in which a second click on "change" is ignored
}

void BattleEquipment::SetGunData() {
    for (int slot = 0; slot < std::ssize(imgGuns); ++slot) SetGunSprite(slot);
}

void BattleEquipment::SetGunSprite(int slot) {
    auto& data = *DSystem::instance()->userData;
    const int* id = data.EquipedItems().Find(slot);
    const ItemConfig* gun = id ? ConfigManager::instance()->configItem()->GetConfigByID(*id) : nullptr;
    imgGuns[slot]->SetActive(gun != nullptr);
    // SetGunData calls this for both slots, so in the end the second slot decides about the line.
    if (imgLine) imgLine->SetActive(gun != nullptr);
    if (!gun) return;
    const SkinData* skins = data.GunSkinData().Find(gun->picName);
    GUIManager::instance()->LoadSpriteGunOrSkin(
        *imgGuns[slot], GunSkinManager::LookName(gun->picName, skins ? skins->CurrentIndex : 0));
}

void BattleEquipment::OnSwapGunClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_UpgradeBTN);
    auto& guns = DSystem::instance()->userData->EquipedItems();
    if (guns.contains(0) && guns.contains(1)) std::swap(guns[0], guns[1]);
    SetGunData();
}

void BattleEquipment::OnChangeGunClick() {
    AppsflyerEventTracking::TrackEventLobbyInteract("Battle", DSystem::instance()->curBattleIDSelect,
                                                    "CHANGE_GUN");
    if (engine::Time::Now() - swapDelay <= kBetweenGunChanges) return;
    swapDelay = engine::Time::Now();
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_UpgradeBTN);
    // The shop ignores `showChallengTutor`.
    GuiManager::instance()->ShowWeaponShop(GetGunPowerful(), /*showChallengTutor=*/false);
    // In the shop a hand shows how to reach the power that the mission asks for.
    WeaponShopView::LeadToPower(GunSystem::instance()->LastPowerMissionNeeded);
}

int BattleEquipment::GetGunPowerful() {
    constexpr int kNotOwned = 0, kEquipped = 1, kOwned = 2;  // the higher, the better for this purpose
    const DSystem& system = *DSystem::instance();
    const auto rank = [&](const ItemConfig* gun) {
        if (!system.userData->Inventory().contains(gun->idItem)) return kNotOwned;
        return system.HaveEquipGun(gun->idItem) ? kEquipped : kOwned;
    };
    // The table lists the best guns last. So among guns of the same rank, the last one wins.
    const ItemConfig* best = nullptr;
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem())
        if (!best || rank(gun) >= rank(best)) best = gun;
    return best->idItem;
}

}  // namespace Orvale
