#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "config/tables/guns/config_weapon.h"
#include "debug/cheats/fast_play.h"
#include "debug/commands/command.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/cards/card_system_controller.h"
#include "terms/gun_id.h"

namespace Orvale::Commands {

using engine::Format;

namespace {

constexpr auto kWrongGun = "Fail! gun Id wrong params!";
constexpr int kBulletsOfNewGun = 10;
constexpr int kLastLevelBeforeRanks = 170;  // -pr raises the gun level up to here, and then the rank
// Ranks and card levels go on without an end. These limits keep their prices and powers finite.
constexpr int kLastRank = 9'999, kLastCardLevel = 9'999, kMostCardCopies = 1'000'000;

ConfigWeapon& GunRows() { return *ConfigManager::instance()->configItem(); }
double FirePower() { return GunSystem::instance()->GetFirePowerUI(); }
int LastGunLevel() { return static_cast<int>(ConfigManager::instance()->configUpgradeDPS()->records.size()); }
bool IsGunLevel(int level) { return level >= 1 && level <= LastGunLevel(); }
bool IsGun(int id) { return GunRows().GetConfigByID(id); }

// ---- Guns

// Only unlocks the gun: the shop then sells it, but the player doesn't own it yet. In InventoryUpdate,
// `unlock` has another meaning: with true, the player gets the gun.
Answer AddGun(const Line& line) {
    const int gun = line.Int();
    if (!IsGun(gun)) return kWrongGun;
    DSystem& system = *DSystem::instance();
    system.UnlockItem(gun);
    system.InventoryUpdate(gun, PlayerRecord().GunLevel(), /*unlock=*/false);
    system.AddBulletGun(gun, kBulletsOfNewGun);
    return Format("Add gun id {0}", gun);
}

// Takes the gun from the player, and out of the shop.
Answer RemoveGun(const Line& line) {
    const int gun = line.Int();
    if (!IsGun(gun)) return kWrongGun;
    for (const auto& [slot, equipped] : PlayerRecord().EquipedItems())
        if (equipped == gun) return Format("Fail! Gun id {0} is equipped", gun);
    DSystem::instance()->RemoveGun(gun);
    return Format("Remove gun id {0}", gun);
}

// The shop then sells all guns.
Answer UnlockGuns(const Line&) {
    DSystem::instance()->UnlockAllGuns();
    return {};
}

// Gives the player all skins. The shop then sells all guns, too.
Answer UnlockSkins(const Line&) {
    DSystem::instance()->UnlockAllGunSkins();
    return "Unlock all gun skin success!";
}

Answer UnhideSkins(const Line&) {
    FastPlay::SetUnhideSkin(true);
    return "Show All Skin In Gun Shop";
}

// "-zb_kill 10 500" stores that the player has killed 500 enemies with gun 10. Some skins are earned by such
// kills.
Answer SetKills(const Line& line) {
    const ItemConfig* gun = GunRows().GetConfigByID(line.Int());
    if (!gun) return {};
    PlayerRecord().GunKillZb[line.Int()] = line.Int(2);
    DSystem::instance()->SaveGameLocal();
    return Format(" Add Gun Kill {0} -- Kill: {1}", gun->picName, line.Int(2));
}

// Replaces the bonuses of all gun skins. The argument is either all six values in the order
// damage/fire rate/clip size/critical/penetration/accuracy, or only the damage, and the others stay. "off"
// ends the cheat.
Answer SetGunBonus(const Line& line) {
    constexpr std::size_t kBonuses = 6, kClip = 2, kPenetration = 4;
    std::vector<float>& forced = DSystem::instance()->cheatGunBonus;
    if (line.Text(1) == "off") {
        forced.clear();
        return "Turn off gun bonus cheat";
    }
    const std::vector<std::string> parts = engine::Split(line.Text(1), "/");
    if (parts.size() != 1 && parts.size() != kBonuses)
        return Format("Wrong param. Only {0} inputs. Need 6 inputs!", parts.size());

    std::vector<float> bonus = forced;
    bonus.resize(kBonuses);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const auto value = ParseDecimal(parts[i]);
        const bool needsInteger = i == kClip || i == kPenetration;
        if (!value || (needsInteger && !engine::ParseInt(parts[i])))
            return "Wrong param. Some value is not float!";
        bonus[i] = *value;
    }
    forced = bonus;
    return Format("Dmg: {0}, Firerate: {1}, Clipsize: {2}, Crit: {3}, Pen: {4}, Acc: {5}", bonus[0], bonus[1],
                  bonus[2], bonus[3], bonus[4], bonus[5]);
}

// ---- Power

// "-gun -id 3 -lv 20" gives gun 3 the level 20. All guns share one level, which changes, too.
Answer ResetGun(const Line& line) {
    int gun = -1, level = -1;  // -1 if the line doesn't contain them
    for (std::size_t word = 1; word < line.Size(); ++word) {
        if (line.Text(word) == "-id") gun = line.Int(word + 1);
        if (line.Text(word) == "-lv") level = line.Int(word + 1);
    }
    if (gun == -1 || level == -1) return "Fail! Reset level gun wrong params!";
    if (!PlayerRecord().Inventory().contains(gun)) return Format("GunId {0} not found in inventory", gun);
    if (!IsGunLevel(level)) return OutOfRange("The gun level", 1, LastGunLevel());
    PlayerRecord().GunLevel() = level;
    PlayerRecord().Inventory()[gun] = level;
    DSystem::instance()->SaveGameLocal();
    return Format("Reset GunId {0} level {1}", gun, level);
}

// Sets the level that all guns share, although the command is called "-addlv".
Answer SetGunLevel(const Line& line) {
    if (!IsGunLevel(line.Int())) return OutOfRange("The gun level", 1, LastGunLevel());
    PlayerRecord().GunLevel() = line.Int();
    return Format("Add level Success! {0}", line.Int());
}

Answer SetRank(const Line& line) {
    if (line.Int() < 0 || line.Int() > kLastRank) return OutOfRange("The rank", 0, kLastRank);
    PlayerRecord().SetRankLevel(line.Int());
    return Format("Up Rank To: {0}", line.Int());
}

// "-pr 30 1.5" sets gun level and rank so that the player has 1.5 times the power that mission 30 suggests.
Answer MatchPowerOfBattle(const Line& line) {
    const auto& battles = ConfigManager::instance()->configBattle()->records;
    const auto battle = std::ranges::find(battles, line.Int(), &BattleConfig::battleInfoID);
    if (battle == battles.end()) throw engine::Error(Format("-pr: there is no battle {0}", line.Int()));
    const double target = (*battle)->suggestGunPower * line.Decimal(2);

    auto& user = PlayerRecord();
    user.rankLevel = 0;
    user.GunLevel() = 1;
    while (user.GunLevel() < kLastLevelBeforeRanks && FirePower() < target) ++user.GunLevel();
    while (user.rankLevel < kLastRank && FirePower() < target) ++user.rankLevel;
    engine::log::Info(Format("gun level: {0};{1}", user.GunLevel(), user.rankLevel));
    return {};
}

// Gives the player gun levels, guns and ranks until he has this power, in the order in which
// he would buy them.
Answer RaisePower(const Line& line) {
    const auto target = line.Size() == 2 ? ParseDecimal(line.Text(1)) : std::nullopt;
    if (!target) return "Cannot parse float " + line.Text(1);

    auto& user = PlayerRecord();
    const auto& allGuns = GunRows().GetAllConfig();
    int levels = 0, guns = 0, ranks = 0;  // how many of each the player gets
    while (ranks < kLastRank && user.RankLevel() < kLastRank && FirePower() < *target) {
        const auto missingGun = std::ranges::find_if(
            allGuns, [&](const ItemConfig* gun) { return !user.Inventory().contains(gun->idItem); });
        // The more guns the player owns, the higher the level that CanUpgradeGun allows.
        if (GunSystem::instance()->CanUpgradeGun() && IsGunLevel(user.GunLevel() + 1)) {
            ++user.GunLevel();
            ++levels;
        } else if (missingGun != allGuns.end()) {
            DSystem::instance()->InventoryUpdate((*missingGun)->idItem, user.GunLevel(), /*unlock=*/true);
            ++guns;
        } else {
            user.SetRankLevel(user.RankLevel() + 1);
            ++ranks;
        }
    }
    return Format("Updated {0} lv, {1} gun, {2} rank", levels, guns, ranks);
}

// ---- Cards

CardSystemController& OwnedCards() { return *CardSystemController::Instance(); }

Answer AddCard(const Line& line) {
    if (line.Int(2) < 0 || line.Int(2) > kMostCardCopies) return OutOfRange("The amount", 0, kMostCardCopies);
    OwnedCards().GetNewCard(line.Int(), line.Int(2));
    return Format("Add card {0}; amount: {1}", line.Int(), line.Int(2));
}

// If the player doesn't own the card, only the answer speaks of a new level.
Answer SetCardLevel(const Line& line) {
    int level = line.Int(2);
    if (level > kLastCardLevel) return OutOfRange("The card's level", 0, kLastCardLevel);
    if (CardInfo* card = OwnedCards().DicActiveCard().Find(line.Int())) {
        level = std::max(level, 0);
        card->Level = level;
    }
    OwnedCards().SaveData();
    return Format("Cheat card {0} to lv {1}", line.Int(), level);
}

Answer DeleteCard(const Line& line) {
    OwnedCards().RemoveCard(line.Int());
    return Format("Delete card {0};", line.Int());
}

Answer DeleteAllCards(const Line&) {
    OwnedCards().RemoveAllCard();
    return "Delete all cards";
}

Answer ResetCardLevels(const Line&) {
    for (auto& [id, card] : OwnedCards().DicActiveCard()) card.Level = 1;
    return "Reset all cards level";
}

// Until the game ends, cards don't wait any more for the missions that unlock them.
Answer UnlockCards(const Line&) {
    *CardSystemController::CheatUnlockAllCards = true;
    return "Unlock all cards";
}

}  // namespace

Family GunsAndCards() {
    using enum Rule;
    return {
        {"-addgun", {Guarded}, AddGun, Count::Needed, kWrongGun},
        {"-removegun", {Guarded}, RemoveGun, Count::Needed, kWrongGun},
        {"-allgun", {}, UnlockGuns},
        {"-allskin", {}, UnlockSkins},
        {"-unhide_skin", {}, UnhideSkins},
        {"-zb_kill", {Lenient, Lenient}, SetKills},
        {"-gunbonus", {Text}, SetGunBonus},
        {"-gun", {}, ResetGun},
        {"-addlv", {Lenient}, SetGunLevel},
        {"-rank", {Lenient}, SetRank},
        {"-pr", {Strict, StrictDecimal}, MatchPowerOfBattle},
        {"-power", {Text}, RaisePower},
        {"-cheatcard", {Lenient, Lenient}, AddCard},
        {"-cheatcardlv", {Lenient, Lenient}, SetCardLevel},
        {"-deletecard", {Lenient}, DeleteCard},
        {"-deleteallcards", {}, DeleteAllCards},
        {"-resetcardslv", {}, ResetCardLevels},
        {"-unlockallcards", {}, UnlockCards},
    };
}

}  // namespace Orvale::Commands
