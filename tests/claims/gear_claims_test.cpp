/*
 * Exercises the gun shop, its dialogs and the reward window, and records what they do to the
 * player's guns, levels, slots, skins and collections. Gear writes all of that as one text, which
 * the rows share as their holdings. A row may first prepare the player, then reaches its button by
 * a script of taps from the shop or from a window opened directly. One helper in GearClaims gives
 * the rows their common starting money, and a few rows are altered after it.
 */
#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/data/date_time.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/save/save_text.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/skins/skin_collection_controller.h"
#include "tests/claims/claims.h"
#include "ui/reward_received_manager.h"
#include "unused/meta/guns/control_base_skin.h"

namespace Orvale::test {
namespace {

// Looks the singleton up at each call and dereferences it, so the game must be up before the first
// use.
DSystem& Player() { return *DSystem::instance(); }

// Of the inventory only the gun ids are written, each followed by a space, so guns 10 and 25
// appear as "10 25 ". The value stored with each id is left out.
std::string Gear() {
    auto& user = *Player().userData;
    std::string guns;
    for (const auto& [gun, level] : user.inventory) guns += std::to_string(gun) + " ";
    return engine::Format("level {0}, rank {1}, guns {2}, slots {3}, skins {4}, collections {5}",
                          user.gunLevel, user.rankLevel, guns, SaveText::Of(user.equipedItems),
                          SaveText::Of(user.gunSkinData),
                          SaveText::Of(SkinCollectionController::Instance->ListSkinActivated));
}

// Guns and skins go through separate calls, so a row can hand over skins alone, as
// GunForAReceivedSkin does with AK47 skin 1.
void Own(const std::vector<std::string>& guns, const std::vector<std::pair<std::string, int>>& skins = {}) {
    for (const std::string& gun : guns) Player().UnlockGunByEvent(gun, 0);
    for (const auto& [gun, skin] : skins) Player().UnlockGunSkinOnly(gun, skin, false);
}

void OwnAllAtTheLastLevel() {
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem()) Own({gun->picName});
    // Has to follow the loop, because it counts the guns just added. With 20 guns in the inventory
    // the level becomes 200.
    Player().userData->gunLevel = 10 * static_cast<int>(Player().userData->inventory.size());
    engine::SettingsStore::SetInt("first_time_show_rank", 0);
}

// The skin is added first, since ShowReward presents what has been collected so far.
void PresentSkinOfRifle() {
    RewardReceivedManager::instance()->AddWeaponSkin("AK47_1");
    RewardReceivedManager::instance()->ShowReward();
}

std::vector<Claim> GearClaims() {
    // Both scripts end with a line break, so a row can append its next step directly.
    const std::string shop = "tap ShopIcon\nwait 1 seconds\n", rifle = shop + "tap Guns/AK47\n";
    const auto row = [](std::string name, std::function<void()> setUp, std::string reach,
                        std::string button) {
        return Claim{
            .name = name,
            .setUp = setUp,
            .reach = reach,
            .button = button,
            .holdings = Gear,
            .entries =
                R"({"gameMoney": "900000", "payMoney": "900", "first_time_unlock_skincollection": 0})"};
    };
    const auto ownRifle = [] { Own({"AK47"}); };

    Claim level = row("Level", {}, shop, "Upgrade"), rank = row("Rank", OwnAllAtTheLastLevel, shop, "RankUp");
    level.repeats = rank.repeats = true;
    // This replaces the whole text from the helper, so the skin collection flag has to be repeated
    // and payMoney is no longer set.
    rank.entries = R"({"gameMoney": "90000000", "first_time_unlock_skincollection": 0})";
    Claim forItsSkin = row(
        "GunForAReceivedSkin",
        [] {
            Own({}, {{"AK47", 1}});
        },
        "wait 6 seconds\ntap _btnBuyGun", "goldButton");
    forItsSkin.open = PresentSkinOfRifle;
    Claim inOlderShop = row("GunInTheOlderShop", {}, "", "cashButton");
    // Opens the purchase dialog directly, so this row needs no path through the shop and its reach
    // is empty.
    inOlderShop.open = [] {
        ControlItemSkin::BuyGunToUnlockSkin(*ConfigManager::instance()->configItem()->GetConfigByName("AK47"),
                                            {});
    };
    Claim slotChoice = row("SlotChoice", ownRifle, rifle + "tap EquipGun", "left/_changeBtn");
    slotChoice.secondTapUndoes = true;

    // FreeSlot gives the rifle and then erases slot 1, so that EquipGun finds a place.
    // SkinForPlayTime records 900 seconds, or 15 minutes, for gun 7, converted to ticks.
    return {
        level,
        rank,
        forItsSkin,
        inOlderShop,
        slotChoice,
        row("GunForCash", {}, rifle + "tap BuyGun", "Yes"),
        row("GunForGold", {}, rifle + "tap UnlockGun", "Yes"),
        row("GunForASkinInTheShop", {}, rifle + "tap Looks/AK47_1\ntap UseLook", "cashButton"),
        row("SkinForGold", ownRifle, rifle + "tap Looks/AK47_3\ntap UseLook", "Yes"),
        row(
            "FreeSlot", [] { Own({"AK47"}), Player().userData->equipedItems.erase(1); }, rifle, "EquipGun"),
        row(
            "Wearing",
            [] {
                Own({}, {{"XM1014", 10}});
            },
            shop + "tap Guns/XM1014\ntap Looks/XM1014_10", "UseLook"),
        row(
            "SkinForPlayTime",
            [] { GunSystem::instance()->SaveTrackingTime(7, engine::TimeSpan::FromSeconds(900).ticks); },
            shop + "tap Guns/XM1014\ntap Looks/XM1014_1", "UseLook"),
        row(
            "Collection",
            [] {
                // Skin 1 is given for four guns, though only two of those are handed over as guns.
                Own({"AK47", "M1911"}, {{"Blaster", 1}, {"AK47", 1}, {"XM1014", 1}, {"M1911", 1}});
            },
            shop + "tap Collections", "BtnClaim"),
    };
}

}  // namespace

CLAIMS(Gear, GearClaims());

}  // namespace Orvale::test
