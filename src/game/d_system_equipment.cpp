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
constexpr int kUpgradeArmorText = 3007, kNoticeTitle = 3009, kArmorIsAtHighestLevelText = 3010;

// The armour that the player wears, with its row of the table. It converts to false if he wears none.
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

// Puts the gun into the slot. A gun token lends the player a gun for one battle: `GunTokenId` is the lent
// gun, or 0. If the new gun replaces the lent one, the screen before the battle is told that the token is
// unused.
void DSystem::EquipedItems(int slot, int gun) {
    userData->EquipedItems()[slot] = gun;
    const bool replacesLentGun = GunTokenId && slot == GunTokenSlotIndex;
    if (replacesLentGun)
        GameDirector::Events().HandleEvent(
            BattlePreparationUIActionEvent(BattlePreparationUIAction::UnUseGunToken));
    EquipedItemsChange();
    isGameResourceChanged = true;  // SaveGame only saves if this is set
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

// Equips the gun in the first slot. The stronger of the two old guns stays, in the second slot. If the first
// slot held the stronger one, the new gun goes into the second slot, and then the two change places.
void DSystem::CheckEquipIfNeed(int gun) {
    const int *first = userData->EquipedItems().Find(kFirstSlot),
              *second = userData->EquipedItems().Find(kSecondSlot);
    if (first && *first == gun) return;
    const bool replacesFirst =
        !first || (second && *second != gun && GetStrongerGun(*first, *second) == *second);
    if (replacesFirst) return EquipedItems(kFirstSlot, gun);
    if (!second || *second != gun) EquipedItems(kSecondSlot, gun);
    SwitchItemsEquiped();
}

// If an older version has left a gun in the stray slot, one of the two real slots may be empty. That slot
// gets the second default gun, or the first one if the other slot holds an M1911.
void DSystem::MendStraySlot() const {
    auto& slots = userData->EquipedItems();
    const bool hadStrayGun = slots.erase(kStraySlot);
    if (!hadStrayGun) return;
    const int emptySlot = slots.contains(kFirstSlot) ? kSecondSlot : kFirstSlot;
    const int* otherGun = slots.Find(emptySlot == kFirstSlot ? kSecondSlot : kFirstSlot);
    const bool holdsM1911 = otherGun && *otherGun == engine::Index(GUNID::M1911);
    const ItemConfig* gun = GetDefaultGun(holdsM1911 ? kFirstSlot : kSecondSlot);
    if (gun && !slots.contains(emptySlot)) slots[emptySlot] = gun->idItem;
}

UpgradeWeaponRecord* DSystem::GetCurEquipedGun(int slot) const {
    MendStraySlot();  // repairs the record of an older version, although this function is const
    const int* gun = userData->EquipedItems().Find(slot);
    const ConfigWeapon* guns = ConfigManager::instance()->configItem();
    if (!gun || !CheckHaveGun(*gun) || !guns || !guns->GetConfigByID(*gun)) return nullptr;
    return ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(*gun, userData->GunLevel());
}

// Replaces each equipped gun that the player doesn't own by the second default gun. If he already holds that
// gun, he gets the first default gun.
void DSystem::FixedWrongEquipWeapon() {
    const ItemConfig *first = GetDefaultGun(kFirstSlot), *second = GetDefaultGun(kSecondSlot);
    if (!first || !second) return;
    auto& slots = userData->EquipedItems();
    if (slots.empty()) slots = {{kFirstSlot, first->idItem}, {kSecondSlot, second->idItem}};
    for (auto& [slot, gun] : slots)
        if (!CheckHaveGun(gun) && gun != second->idItem)
            gun = HaveEquipGun(second->idItem) ? first->idItem : second->idItem;
}

// Ends the loan of a gun: the slot gets the player's own gun back (`GunTokenRestore`), and the lent gun wears
// the skin that he had chosen for it (`GunTokenSkinRestore`).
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

// The stock of a gun is the number of bullets that the player has for it.
int DSystem::GetCurBulletGun(int gun) const {
    const int* stock = userData->ammoInventory.Find(gun);
    return stock ? *stock : 0;
}

void DSystem::AddBulletGun(int gun, int bullets) {
    userData->ammoInventory[gun] += bullets;
    AmmoChange();
}

// A reload sets the stock to one full clip, whatever was left. The result is the number in the new clip.
int DSystem::ReloadAmmo(int /*currentBullet*/, int clipSize, int gun) {
    userData->ammoInventory[gun] = clipSize;
    AmmoChange();
    return clipSize;
}

// The gun's row for the player's gun level, or for level 1 if he doesn't own the gun.
UpgradeWeaponRecord* DSystem::GunAsHeld(int gun) const {
    return ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(
        gun, CheckHaveGun(gun) ? userData->GunLevel() : 1);
}

// In spite of its name this takes no money. It adds one clip.
void DSystem::BuySomeBullet(int gun, bool /*isInBattle*/) {
    if (const UpgradeWeaponRecord* record = GunAsHeld(gun)) AddBulletGun(gun, record->clipSize());
}

// Whether the player has the money for a clip, although BuySomeBullet doesn't take it.
bool DSystem::CheckCanBuySomeBullet(int gun) const { return CheckCanBuySomeBullet(GunAsHeld(gun)); }

bool DSystem::CheckCanBuySomeBullet(const UpgradeWeaponRecord* gun) const {
    if (!gun) return false;
    const bool costsCash = PriceType{gun->ammoPriceType} == PriceType::PriceTypeGame;
    return (costsCash ? gameMoney() : payMoney()) >= gun->ammoPrice;
}

// Takes back the special bullets that were lent for a battle. If the stock has fewer bullets than that,
// `setCurBullet` gets the number that is missing.
void DSystem::RemoveSpecialBullet(int gun, int curSpecialBullet,
                                  const std::function<void(int)>& setCurBullet) {
    const int stock = GetCurBulletGun(gun);
    if (stock < curSpecialBullet && setCurBullet) setCurBullet(curSpecialBullet - stock);
    AddBulletGun(gun, -std::min(stock, curSpecialBullet));
    userData->RemoveSpecialBullet();  // forgets the note about the lent bullets
}

// ---- Armour

// In spite of its name this only loads the gun table: guns no longer unlock by themselves.
void DSystem::AutoUnlockInventory() { ConfigManager::instance()->configItem(); }

// Gives the player his first armour when his level is high enough.
void DSystem::AddArmor() {
    if (!userData->armor.empty() || level() < DataPlayerDefault::Default_LevelGetArmor) return;
    const auto& armours = ConfigManager::instance()->configPlayerArmor()->GetAllConfigRecord();
    if (armours.empty()) return;
    const ConfigPlayerArmorRecord& first = *armours.front();
    engine::log::Info(engine::Format("AddArmor {0}", first.ID));
    userData->armor[first.ID] = {/*level=*/1, /*durability=*/first.GetTotalArmor(1)};
    userData->curArmor = first.ID;
    ArmorItemChange();
}

// In spite of its name this never upgrades the armour: it only asks whether to, or says that there is no
// higher level.
void DSystem::UpgradeCurrentArmor() {
    const WornArmor worn(*userData);
    if (!worn) return;
    const auto hide = [] { DMessageBox::instance()->Hide(); };
    if (worn.record->CanUpgrade(worn.state->level))
        DMessageBox::instance()->Show(DMessageType::Question, DUtil::GetString(SharedText::kAreYouSure),
                                      DUtil::GetString(kUpgradeArmorText), hide, hide);
    else if (worn.state->level >= worn.record->GetMaxLevelUpgrade())
        DMessageBox::instance()->ShowNotice(DUtil::GetString(kNoticeTitle),
                                            DUtil::GetString(kArmorIsAtHighestLevelText));
}

// The colour (0xRRGGBBAA) goes from white for whole armour to red for broken armour.
int DSystem::GetColorArmor(std::string& hpShow) const {
    constexpr int kWhite = -1;  // 0xFFFFFFFF
    const WornArmor worn(*userData);
    hpShow = worn ? engine::Format("{0}/{1}", worn.state->durability, worn.Total()) : "";
    if (!worn) return kWhite;  // without armour the text is empty
    const unsigned greenAndBlue =
        engine::ToInt(static_cast<float>(worn.state->durability / worn.Total()) * 255) & 0xFF;
    return static_cast<int>(0xFF0000FFu | greenAndBlue << 16 | greenAndBlue << 8);
}

// `typePrice` becomes a PriceType. In the table of armour, 0 stands for cash and all other numbers for gold.
int DSystem::GetCurArmorPriceUpgrade(int& typePrice) const {
    const WornArmor worn(*userData);
    const ConfigUpgradeArmorRecord* upgrade = worn ? worn.record->GetConfig(worn.state->level) : nullptr;
    PriceType type = PriceType::Unknown;
    if (upgrade) type = upgrade->priceType == 0 ? PriceType::PriceTypeGame : PriceType::PriceTypePay;
    typePrice = static_cast<int>(type);
    return upgrade ? upgrade->price : 0;
}

// Also limits the durability to what the armour can have at its level.
int DSystem::GetCurArmorPriceRepair() {
    const WornArmor worn(*userData);
    if (!worn) return 0;
    worn.state->durability = std::min(worn.state->durability, worn.Total());
    return worn.record->GoldRepair(worn.state->durability, worn.state->level);
}

}  // namespace Orvale
