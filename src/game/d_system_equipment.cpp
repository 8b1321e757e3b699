#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/gear/config_player_armor.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "core/event_manager.h"
#include "engine/core/log.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "terms/gun_id.h"
#include "terms/price_type.h"
#include "terms/shared_text.h"
#include "ui/actions/mission_actions.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"

namespace Orvale {

namespace {

constexpr int kFirstSlot = DataPlayerDefault::Default_SlotEqui1,
              kSecondSlot = DataPlayerDefault::Default_SlotEqui2;
constexpr int kStraySlot = -1;  // older versions left guns there

struct WornArmor {
    InfoArmor* state;
    const ConfigPlayerArmorRecord* record;

    explicit WornArmor(DataNetworkTransfer::UserData& user)
        : state(user.armor.Find(user.curArmor)),
          record(
              state ? ConfigManager::instance()->configPlayerArmor()->GetConfigPlayerRecordByID(user.curArmor)
                    : nullptr) {}
    explicit operator bool() const { return record; }
    double Total() const { return record->GetTotalArmor(state->level); }
};

}  // namespace

// ---- The two slots

void DSystem::EquipedItems(int slot, int gun) {
    userData->EquipedItems()[slot] = gun;
    if (GunTokenId && slot == GunTokenSlotIndex)
        GameDirector::Events().HandleEvent(
            BattlePreparationUIActionEvent(BattlePreparationUIAction::UnUseGunToken));
    EquipedItemsChange();
    isGameResourceChanged = true;
}

void DSystem::EquipGun(const UpgradeWeaponRecord* gun) {
    if (gun) EquipedItems(kFirstSlot, gun->idItem);
}

bool DSystem::HaveEquipGun(int gun) const {
    const int *first = userData->EquipedItems().Find(kFirstSlot),
              *second = userData->EquipedItems().Find(kSecondSlot);
    return (first && *first == gun) || (second && *second == gun);
}

void DSystem::SwitchItemsEquiped() {
    int *first = userData->EquipedItems().Find(kFirstSlot),
        *second = userData->EquipedItems().Find(kSecondSlot);
    if (!first || !second) return;
    std::swap(*first, *second);
    EquipedItemsChange();
}

// The stronger of the two old guns stays, as the second.
void DSystem::CheckEquipIfNeed(int gun) {
    const int *first = userData->EquipedItems().Find(kFirstSlot),
              *second = userData->EquipedItems().Find(kSecondSlot);
    if (first && *first == gun) return;
    if (!first || (second && *second != gun && GetStrongerGun(*first, *second) == *second))
        return EquipedItems(kFirstSlot, gun);
    if (!second || *second != gun) EquipedItems(kSecondSlot, gun);
    SwitchItemsEquiped();
}

UpgradeWeaponRecord* DSystem::GetCurEquipedGun(int slot) const {
    auto& slots = userData->EquipedItems();
    if (slots.erase(kStraySlot)) {
        const int free = slots.contains(kFirstSlot) ? kSecondSlot : kFirstSlot;
        const int* other = slots.Find(free == kFirstSlot ? kSecondSlot : kFirstSlot);
        const ItemConfig* gun =
            GetDefaultGun(other && *other == static_cast<int>(GUNID::M1911) ? kFirstSlot : kSecondSlot);
        if (gun && !slots.contains(free)) slots[free] = gun->idItem;
    }
    const int* gun = slots.Find(slot);
    const ConfigWeapon* guns = ConfigManager::instance()->configItem();
    if (!gun || !CheckHaveGun(*gun) || !guns || !guns->GetConfigByID(*gun)) return nullptr;
    return ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(*gun, userData->GunLevel());
}

// A gun that isn't his makes way for the second default gun; for the first, where that one is in his hands.
void DSystem::FixedWrongEquipWeapon() {
    const ItemConfig *first = GetDefaultGun(kFirstSlot), *second = GetDefaultGun(kSecondSlot);
    if (!first || !second) return;
    auto& slots = userData->EquipedItems();
    if (slots.empty()) slots = {{kFirstSlot, first->idItem}, {kSecondSlot, second->idItem}};
    for (auto& [slot, gun] : slots)
        if (!CheckHaveGun(gun) && gun != second->idItem)
            gun = HaveEquipGun(second->idItem) ? first->idItem : second->idItem;
}

void DSystem::UndoGunToken() {
    if (!GunTokenId) return;
    if (SkinData* skins = userData->GunSkinData().Find(GunTokenPic))
        skins->CurrentIndex = GunTokenSkinRestore;
    userData->EquipedItems()[GunTokenSlotIndex] = GunTokenRestore;
    GunTokenId = GunTokenSkinIndex = GunTokenSkinRestore = GunTokenRestore = 0;
    GunTokenSlotIndex = -1;
    GunTokenPic.clear();
    EquipedItemsChange();
}

std::string DSystem::GetLogDetail_Weapons() const {
    const auto describe = [this](int slot) -> std::string {
        const UpgradeWeaponRecord* gun = GetCurEquipedGun(slot);
        if (!gun) return "empty:0";
        return engine::Format("{0}:{1}",
                              ConfigManager::instance()->configItem()->GetPicNameFromID(gun->idItem),
                              userData->GunLevel());
    };
    return describe(kFirstSlot) + "," + describe(kSecondSlot);
}

// ---- Ammunition

int DSystem::GetCurBulletGun(int gun) const {
    const int* stock = userData->ammoInventory.Find(gun);
    return stock ? *stock : 0;
}

void DSystem::AddBulletGun(int gun, int bullets) {
    userData->ammoInventory[gun] += bullets;
    AmmoChange();
}

int DSystem::ReloadAmmo(int, int clipSize, int gun) {
    userData->ammoInventory[gun] = clipSize;
    AmmoChange();
    return clipSize;
}

UpgradeWeaponRecord* DSystem::GunAsHeld(int gun) const {
    return ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(
        gun, CheckHaveGun(gun) ? userData->GunLevel() : 1);
}

void DSystem::BuySomeBullet(int gun, bool) {
    if (const UpgradeWeaponRecord* record = GunAsHeld(gun)) AddBulletGun(gun, record->clipSize());
}

bool DSystem::CheckCanBuySomeBullet(int gun) const { return CheckCanBuySomeBullet(GunAsHeld(gun)); }

bool DSystem::CheckCanBuySomeBullet(const UpgradeWeaponRecord* gun) const {
    if (!gun) return false;
    return (PriceType{gun->ammoPriceType} == PriceType::PriceTypeGame ? gameMoney() : payMoney()) >=
           gun->ammoPrice;
}

void DSystem::RemoveSpecialBullet(int gun, int curSpecialBullet,
                                  const std::function<void(int)>& setCurBullet) {
    const int stock = GetCurBulletGun(gun);
    if (stock < curSpecialBullet && setCurBullet) setCurBullet(curSpecialBullet - stock);
    AddBulletGun(gun, -std::min(stock, curSpecialBullet));
    userData->RemoveSpecialBullet();
}

// ---- Armour

void DSystem::AutoUnlockInventory() { ConfigManager::instance()->configItem(); }

void DSystem::AddArmor() {
    if (!userData->armor.empty() || level() < DataPlayerDefault::Default_LevelGetArmor) return;
    const auto& armours = ConfigManager::instance()->configPlayerArmor()->GetAllConfigRecord();
    if (armours.empty()) return;
    const ConfigPlayerArmorRecord& first = *armours.front();
    engine::log::Info(engine::Format("AddArmor {0}", first.ID));
    userData->armor[first.ID] = {1, first.GetTotalArmor(1)};
    userData->curArmor = first.ID;
    ArmorItemChange();
}

void DSystem::UpgradeCurrentArmor() {
    const WornArmor worn(*userData);
    if (!worn) return;
    const auto hide = [] { DMessageBox::instance()->Hide(); };
    if (worn.record->CanUpgrade(worn.state->level))
        DMessageBox::instance()->Show(DMessageType::Question, DUtil::GetString(SharedText::kAreYouSure),
                                      DUtil::GetString(3007), hide, hide);
    else if (worn.state->level >= worn.record->GetMaxLevelUpgrade())
        DMessageBox::instance()->ShowNotice(DUtil::GetString(3009), DUtil::GetString(3010));
}

// White when whole, red when broken.
int DSystem::GetColorArmor(std::string& hpShow) const {
    const WornArmor worn(*userData);
    hpShow = worn ? engine::Format("{0}/{1}", worn.state->durability, worn.Total()) : "";
    if (!worn) return -1;
    const unsigned pale =
        engine::ToInt(static_cast<float>(worn.state->durability / worn.Total()) * 255) & 0xFF;
    return static_cast<int>(0xFF0000FFu | pale << 16 | pale << 8);
}

int DSystem::GetCurArmorPriceUpgrade(int& typePrice) const {
    const WornArmor worn(*userData);
    const ConfigUpgradeArmorRecord* upgrade = worn ? worn.record->GetConfig(worn.state->level) : nullptr;
    typePrice = static_cast<int>(!upgrade                  ? PriceType::Unknown
                                 : upgrade->priceType == 0 ? PriceType::PriceTypeGame
                                                           : PriceType::PriceTypePay);
    return upgrade ? upgrade->price : 0;
}

int DSystem::GetCurArmorPriceRepair() {
    const WornArmor worn(*userData);
    if (!worn) return 0;
    worn.state->durability = std::min(worn.state->durability, worn.Total());
    return worn.record->GoldRepair(worn.state->durability, worn.state->level);
}

}  // namespace Orvale
