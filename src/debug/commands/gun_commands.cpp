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
constexpr int kBulletsOfNewGun = 10, kLastLevelBeforeRanks = 170;
// The tables of ranks and card levels have no end; their prices and powers must stay numbers.
constexpr int kLastRank = 9'999, kLastCardLevel = 9'999, kMostCardCopies = 1'000'000;

ConfigWeapon& GunRows() { return *ConfigManager::instance()->configItem(); }
double FirePower() { return GunSystem::instance()->GetFirePowerUI(); }
int LastGunLevel() { return static_cast<int>(ConfigManager::instance()->configUpgradeDPS()->records.size()); }
bool IsGunLevel(int level) { return level >= 1 && level <= LastGunLevel(); }
bool IsGun(int id) { return GunRows().GetConfigByID(id); }

// ---- Guns

Answer AddGun(const Line& line) {
    const int gun = line.Int();
    if (!IsGun(gun)) return kWrongGun;
    DSystem& system = *DSystem::instance();
    system.UnlockItem(gun);
    system.InventoryUpdate(gun, PlayerRecord().GunLevel(), false);
    system.AddBulletGun(gun, kBulletsOfNewGun);
    return Format("Add gun id {0}", gun);
}

Answer RemoveGun(const Line& line) {
    const int gun = line.Int();
    if (!IsGun(gun)) return kWrongGun;
    for (const auto& [slot, equipped] : PlayerRecord().EquipedItems())
        if (equipped == gun) return Format("Fail! Gun id {0} is equipped", gun);
    DSystem::instance()->RemoveGun(gun);
    return Format("Remove gun id {0}", gun);
}

Answer UnlockGuns(const Line&) {
    DSystem::instance()->UnlockAllGuns();
    return {};
}

Answer UnlockSkins(const Line&) {
    DSystem::instance()->UnlockAllGunSkins();
    return "Unlock all gun skin success!";
}

Answer UnhideSkins(const Line&) {
    FastPlay::SetUnhideSkin(true);
    return "Show All Skin In Gun Shop";
}

Answer SetKills(const Line& line) {
    const ItemConfig* gun = GunRows().GetConfigByID(line.Int());
    if (!gun) return {};
    PlayerRecord().GunKillZb[line.Int()] = line.Int(2);
    DSystem::instance()->SaveGameLocal();
    return Format(" Add Gun Kill {0} -- Kill: {1}", gun->picName, line.Int(2));
}

// Damage alone, or damage/fire rate/clip/critical/penetration/accuracy.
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
        if (!value || ((i == kClip || i == kPenetration) && !engine::ParseInt(parts[i])))
            return "Wrong param. Some value is not float!";
        bonus[i] = *value;
    }
    forced = bonus;
    return Format("Dmg: {0}, Firerate: {1}, Clipsize: {2}, Crit: {3}, Pen: {4}, Acc: {5}", bonus[0], bonus[1],
                  bonus[2], bonus[3], bonus[4], bonus[5]);
}

// ---- Power

Answer ResetGun(const Line& line) {
    int gun = -1, level = -1;
    for (std::size_t word = 1; word < line.Size(); ++word) {
        if (line.Text(word) == "-id") gun = line.Int(word + 1);
        if (line.Text(word) == "-lv") level = line.Int(word + 1);
    }
    if (gun == -1 || level == -1) return "Fail! Reset level gun wrong params!";
    if (!PlayerRecord().Inventory().contains(gun)) return Format("GunId {0} not found in inventory", gun);
    if (!IsGunLevel(level)) return OutOfRange("The gun level", 1, LastGunLevel());
    PlayerRecord().Inventory()[gun] = PlayerRecord().GunLevel() = level;
    DSystem::instance()->SaveGameLocal();
    return Format("Reset GunId {0} level {1}", gun, level);
}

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

// In the order in which a player would buy.
Answer RaisePower(const Line& line) {
    const auto target = line.Size() == 2 ? ParseDecimal(line.Text(1)) : std::nullopt;
    if (!target) return "Cannot parse float " + line.Text(1);

    auto& user = PlayerRecord();
    const auto& all = GunRows().GetAllConfig();
    int levels = 0, guns = 0, ranks = 0;
    while (ranks < kLastRank && user.RankLevel() < kLastRank && FirePower() < *target) {
        const auto lacking = std::ranges::find_if(
            all, [&](const ItemConfig* gun) { return !user.Inventory().contains(gun->idItem); });
        if (GunSystem::instance()->CanUpgradeGun() && IsGunLevel(user.GunLevel() + 1)) {
            ++user.GunLevel();
            ++levels;
        } else if (lacking != all.end()) {
            DSystem::instance()->InventoryUpdate((*lacking)->idItem, user.GunLevel(), true);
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

Answer SetCardLevel(const Line& line) {
    int level = line.Int(2);
    if (level > kLastCardLevel) return OutOfRange("The card's level", 0, kLastCardLevel);
    if (CardInfo* card = OwnedCards().DicActiveCard().Find(line.Int()))
        card->Level = level = std::max(level, 0);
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
