#include "meta/mail/own_mails.h"

#include <algorithm>
#include <cmath>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_loop_mission.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/progress/config_rank_up.h"
#include "engine/data/settings_store.h"
#include "engine/math/numbers.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/power/power_calculate.h"

namespace Orvale {

using DataNetworkTransfer::UserData;
using engine::SettingsStore;

namespace {

// The ids of the mails. No mail has the id 1.
constexpr int kWelcome = 0, kOfVersion75 = 2, kOfVersion76 = OwnMails::kLastId;
constexpr std::int64_t kThreeDays = 3 * 24 * 3600;  // seconds
constexpr const char* kCompensationCashKey = "compensation_mail_reward_cash_ver_76";

struct OwnMail {
    int id;
    const char* dateKey;  // where the settings store keeps when the mail came, and whether it was read
    const char* readKey;
    bool UserData::*isClaimed;  // kept in the save, and also in the settings store
    const char* claimedKey;
    int title, text;           // the numbers of the texts
    const char* reward;        // "0" for cash, "1" for gold
    std::int64_t (*amount)();  // below 1, the player doesn't get the mail
};

UserData& MailOwner() { return *GameHub::instance()->userData; }

// Whether the player's first version of the game was older than `version`. Also false while he has no guns.
bool BeganBefore(int version) {
    if (MailOwner().newUserVersion >= version) return false;
    const bool hasGuns = GunSystem::instance()->GetFirePowerUI() > 0;
    return hasGuns;
}

constexpr OwnMail kOwnMails[] = {
    {kWelcome, "welcomemail_create_key", "welcomemail_readstatus_key", &UserData::IsClaimRewardWelcomeMail,
     "IsClaimRewardWelcomeMail", 31120, 31121, "1", [] { return std::int64_t{10}; }},
    {kOfVersion76, "compensation_mail_create_key_ver_76", "compensation_mail_readstatus_key_ver_76",
     &UserData::IsClaimRewardCompensationMailNewVersion76, "IsClaimRewardCompensationMailNewVersion76", 31122,
     31124, "0", [] { return BeganBefore(76) ? OwnMails::CalculateCompensationCashNewVersion76() : 0; }},
    {kOfVersion75, "compensation_mail_create_key_ver_75", "compensation_mail_readstatus_key_ver_75",
     &UserData::IsClaimRewardCompensationMailNewVersion75, "IsClaimRewardCompensationMailNewVersion75", 31122,
     31123, "1", [] { return BeganBefore(75) ? std::int64_t{1000} : 0; }}};

const OwnMail& RowOf(const MailBoxData& mail) { return *std::ranges::find(kOwnMails, mail.id, &OwnMail::id); }

// ---- The compensation of version 76
// These functions estimate what the player would have to pay until he has the power for his next mission.
// They go through what he would buy: gun levels, then a new gun whenever he needs one for further levels, and
// at last ranks.

// What owning the gun adds to the player's power, as a share. The table keeps it in the row of skin 0, the
// gun itself.
float FirstSkinBonus(const std::string& gun) {
    const WeaponSkinRecord* skin =
        ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun, /*skin=*/0);
    return skin ? skin->bonusDPSPercentage : 0;
}

double ToThousandth(double value) { return engine::RoundToEven(value * 1000) / 1000; }

// The factor by which the player's guns multiply his power if their bonuses add up to `bonus`.
double GunFactor(double bonus) { return GunSystem::instance()->powerCalculate().GetBonusByGunPercent(bonus); }

std::int64_t PriceOfLevel(int level) {
    const auto* row = ConfigManager::instance()->configUpgradeDPS()->GetConfigByLevel(level);
    return row ? row->price : 0;
}

// Like the price in the shop, this is a multiple of 100.
std::int64_t PriceOfRank(int rank) {
    const auto* row = ConfigManager::instance()->configRankUp()->GetConfigAtRank(rank);
    if (!row) return 0;
    const auto r = static_cast<float>(rank);
    return engine::ToInt<std::int64_t>(engine::RoundToEven((row->C + (row->A * r * r + row->B * r)) / 100) *
                                       100);
}

// The price of the ranks that multiply the player's power by `growth`, beginning with the rank `first`.
std::int64_t PriceOfRanks(int first, double growth) {
    constexpr double kPerRank = 1.0276;  // by which each rank multiplies power, roughly
    const int count = engine::ToInt(std::floor(std::log(growth) / std::log(kPerRank)));
    std::int64_t price = 0;
    for (int i = 0; i < count; ++i) price += PriceOfRank(first + i);
    return price;
}

// The price of everything that raises the player's power from `power` to `wanted`.
std::int64_t PriceOfPower(double power, double wanted) {
    constexpr int kLastLevel = 170;
    constexpr int kLevelsPerGun = 10;   // each gun that the player owns allows so many levels
    constexpr double kPerLevel = 1.07;  // by which each level multiplies power, roughly
    const UserData& user = MailOwner();
    if (user.gunLevel >= kLastLevel) return PriceOfRanks(user.rankLevel + 1, wanted / power);

    double bonus = 0;  // the sum of what the player's guns add to his power
    std::vector<const ItemConfig*> missing;
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem())
        if (user.inventory.contains(gun->idItem))
            bonus = ToThousandth(bonus + FirstSkinBonus(gun->picName));
        else
            missing.push_back(gun);
    // The same as kLevelsPerGun, except in the Outbreak event.
    const int perGun = GunSystem::instance()->NumberGunUpgradeAvailablePerGun();
    // The level that the player can reach with the guns that he has, and later with those that he buys here.
    int limit =
        std::max(std::min(static_cast<int>(user.inventory.size()) * perGun, kLastLevel), kLevelsPerGun);

    std::int64_t price = 0;
    std::size_t next = 0;  // in `missing`
    // The estimate leaves out the last level.
    for (int level = user.gunLevel; level != kLastLevel - 1 && power <= wanted; ++level) {
        const bool needsGun = level >= limit;
        if (needsGun) {
            if (next == missing.size()) continue;  // no gun is left, so no further level can be bought
            const ItemConfig& gun = *missing[next];
            const double before = GunFactor(bonus);
            bonus = ToThousandth(bonus + FirstSkinBonus(gun.picName));
            power *= GunFactor(bonus) / before;
            price += gun.price;
            if (power > wanted) break;
            ++next;
            limit += kLevelsPerGun;
        }
        price += PriceOfLevel(level + 1);
        power *= kPerLevel;
    }
    return power < wanted ? price + PriceOfRanks(/*first=*/1, wanted / power) : price;
}

}  // namespace

std::int64_t OwnMails::CalculateCompensationCashNewVersion76() {
    constexpr int kFirstPaidMission = 300;  // players who are not so far get nothing
    const UserData& user = MailOwner();
    // The result is stored. It is final if the player is owed nothing, or has claimed the cash. Until then it
    // is computed anew, because it changes with his cash and power.
    constexpr float kNeverStored = -1;
    const auto stored = static_cast<double>(SettingsStore::GetFloat(kCompensationCashKey, kNeverStored));
    if (stored == 0 || (stored > 0 && user.IsClaimRewardCompensationMailNewVersion76))
        return engine::ToInt<std::int64_t>(stored);
    // The first mission that the player hasn't won.
    const auto open = user.battleCompleted.GetBattlesUnCompleted(/*num=*/1);
    const int next = open.empty() ? 0 : open.front();
    std::int64_t price = 0;
    const BattleConfig* battle = nullptr;
    if (next >= kFirstPaidMission)
        battle = ConfigManager::instance()->configBattle()->GetConfigByID(next, MissionType::Normal);
    if (battle) {
        // From the first checkpoint on, which is in the table's first row, missions are harder copies of
        // earlier ones. They have the power in another field.
        const auto* loop =
            ConfigManager::instance()->ConfigLoopMission()->FindFirst([](const auto&) { return true; });
        const bool isRepeated = loop && battle->battleInfoID >= loop->CheckpointMission;
        const double wanted = isRepeated ? battle->SuggestPower : battle->suggestGunPower;
        const double power = GunSystem::instance()->GetFirePowerUI();
        if (power < wanted) price = PriceOfPower(power, wanted);
    }
    const std::int64_t cash = std::max<std::int64_t>(price - user.gameMoney, 0);
    SettingsStore::SetFloat(kCompensationCashKey, static_cast<float>(cash));
    return cash;
}

std::vector<MailBoxData> OwnMails::Due() {
    const std::int64_t now = DataObject::Timestamp::Now()._seconds;
    std::vector<MailBoxData> mails;
    for (const OwnMail& mail : kOwnMails) {
        const std::int64_t amount = mail.amount();
        if (amount < 1) continue;
        // The mail has the date of the first call of this function. Later calls read this date.
        const auto date = engine::ParseInt<std::int64_t>(SettingsStore::GetText(mail.dateKey));
        if (!date) SettingsStore::SetText(mail.dateKey, std::to_string(now));
        const bool isClaimed = MailOwner().*mail.isClaimed;
        if (isClaimed && now - date.value_or(now) > kThreeDays) continue;
        mails.push_back({.id = mail.id,
                         .date = {._seconds = date.value_or(now)},
                         .isRead = isClaimed || SettingsStore::Has(mail.readKey),
                         .isclaimreward = isClaimed,
                         .rewards = {{mail.reward, amount}}});
        Write(mails.back());
    }
    return mails;
}

void OwnMails::Write(MailBoxData& mail) {
    mail.tittle = DUtil::GetString(RowOf(mail).title);
    mail.content = DUtil::GetString(RowOf(mail).text);
}

void OwnMails::MarkRead(const MailBoxData& mail) { SettingsStore::SetInt(RowOf(mail).readKey, 1); }

void OwnMails::MarkClaimed(const MailBoxData& mail) {
    MailOwner().*RowOf(mail).isClaimed = true;
    SettingsStore::SetInt(RowOf(mail).claimedKey, 1);
}

}  // namespace Orvale
