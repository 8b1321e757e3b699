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

constexpr int kWelcome = 0, kOfVersion75 = 2, kOfVersion76 = OwnMails::kLastId;
constexpr std::int64_t kThreeDays = 3 * 24 * 3600;
constexpr const char* kCompensationCashKey = "compensation_mail_reward_cash_ver_76";

struct OwnMail {
    int id;
    const char* dateKey;
    const char* readKey;
    bool UserData::*isClaimed;
    const char* claimedKey;
    int title, text;
    const char* reward;
    std::int64_t (*amount)();  // below 1: the player is owed nothing
};

UserData& MailOwner() { return *GameHub::instance()->userData; }

bool BeganBefore(int version) {
    return MailOwner().newUserVersion < version && GunSystem::instance()->GetFirePowerUI() > 0;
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

// ---- The compensation: what the power costs that the player lacks

float FirstSkinBonus(const std::string& gun) {
    const WeaponSkinRecord* skin = ConfigManager::instance()->configItemSkin()->GetSkinRecord(gun, 0);
    return skin ? skin->bonusDPSPercentage : 0;
}

double ToThousandth(double value) { return engine::RoundToEven(value * 1000) / 1000; }

// What guns of this bonus multiply power by.
double GunFactor(double bonus) { return GunSystem::instance()->powerCalculate().GetBonusByGunPercent(bonus); }

std::int64_t PriceOfLevel(int level) {
    const auto* row = ConfigManager::instance()->configUpgradeDPS()->GetConfigByLevel(level);
    return row ? row->price : 0;
}

std::int64_t PriceOfRank(int rank) {
    const auto* row = ConfigManager::instance()->configRankUp()->GetConfigAtRank(rank);
    if (!row) return 0;
    const auto r = static_cast<float>(rank);
    return engine::ToInt<std::int64_t>(engine::RoundToEven((row->C + (row->A * r * r + row->B * r)) / 100) *
                                       100);
}

std::int64_t PriceOfRanks(int first, double missing) {  // `missing`: the power wanted over the power there is
    const int count = engine::ToInt(std::floor(std::log(missing) / std::log(1.0276)));
    std::int64_t price = 0;
    for (int i = 0; i < count; ++i) price += PriceOfRank(first + i);
    return price;
}

std::int64_t PriceOfPower(double power, double wanted) {
    constexpr int kLastLevel = 170;
    constexpr double kPerLevel = 1.07;  // by which each level multiplies power
    const UserData& user = MailOwner();
    if (user.gunLevel >= kLastLevel) return PriceOfRanks(user.rankLevel + 1, wanted / power);

    double bonus = 0;
    std::vector<const ItemConfig*> missing;
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem())
        if (user.inventory.contains(gun->idItem))
            bonus = ToThousandth(bonus + FirstSkinBonus(gun->picName));
        else
            missing.push_back(gun);
    const int perGun = GunSystem::instance()->NumberGunUpgradeAvailablePerGun();
    int limit = std::max(std::min(static_cast<int>(user.inventory.size()) * perGun, kLastLevel), 10);

    std::int64_t price = 0;
    std::size_t next = 0;
    for (int level = user.gunLevel; level != kLastLevel - 1 && power <= wanted; ++level) {
        if (level >= limit) {
            if (next == missing.size()) continue;
            const ItemConfig& gun = *missing[next];
            const double before = GunFactor(bonus);
            bonus = ToThousandth(bonus + FirstSkinBonus(gun.picName));
            power *= GunFactor(bonus) / before;
            price += gun.price;
            if (power > wanted) break;
            ++next;
            limit += 10;
        }
        price += PriceOfLevel(level + 1);
        power *= kPerLevel;
    }
    return power < wanted ? price + PriceOfRanks(1, wanted / power) : price;
}

}  // namespace

std::int64_t OwnMails::CalculateCompensationCashNewVersion76() {
    constexpr int kFirstPaidMission = 300;
    const UserData& user = MailOwner();
    const auto stored = static_cast<double>(SettingsStore::GetFloat(kCompensationCashKey, -1));
    if (stored == 0 || (stored > 0 && user.IsClaimRewardCompensationMailNewVersion76))
        return engine::ToInt<std::int64_t>(stored);
    const auto open = user.battleCompleted.GetBattlesUnCompleted(1);
    const int next = open.empty() ? 0 : open.front();
    std::int64_t price = 0;
    const BattleConfig* battle =
        next < kFirstPaidMission
            ? nullptr
            : ConfigManager::instance()->configBattle()->GetConfigByID(next, MissionType::Normal);
    if (battle) {
        const auto* loop =
            ConfigManager::instance()->ConfigLoopMission()->FindFirst([](const auto&) { return true; });
        const bool isWritten = !loop || battle->battleInfoID < loop->CheckpointMission;
        const double wanted = isWritten ? battle->suggestGunPower : battle->SuggestPower;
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
