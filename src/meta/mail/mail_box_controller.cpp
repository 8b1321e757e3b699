#include "meta/mail/mail_box_controller.h"

#include <algorithm>
#include <cctype>

#include "core/is_one_of.h"
#include "engine/data/settings_store.h"
#include "engine/services/analytics.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "meta/mail/mail_box_rule_filter.h"
#include "meta/mail/own_mails.h"
#include "meta/power/update_power_view.h"
#include "net/d_database_server.h"
#include "net/inbox_connector.h"
#include "shop/payment_controller.h"
#include "shop/product_grants.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

using DataObject::DbInboxData;

namespace {

constexpr const char* kClaimedIdsKey = "ib_rw_colleted";  // misspelled, but players' data have this key
constexpr int kMailsPerPage = 20;

std::string IdAtTheInbox() { return DSystem::instance()->Get3rdId(); }

// The inbox may contain rewards that only a later version of the game can give. This version leaves them out.
bool IsKnown(const MailReward& reward) {
    return reward.IsCash() || reward.IsGold() || (reward.IsProduct() && ProductGrants::Knows(reward.id));
}

// The rewards that ShowPurchase and Give add wait until Claim calls ShowReward.
void ShowPurchase(const std::vector<PurchaseRewardResult>& results, engine::Vec3 place) {
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    for (const PurchaseRewardResult& result : results) {
        if (result.Type == PurchaseRewardType::Cash) notices.AddCash(result.Value, place, /*pending=*/false);
        if (result.Type == PurchaseRewardType::Gold) notices.AddGold(result.Value, place, /*pending=*/false);
        if (result.Type == PurchaseRewardType::Weapon) notices.AddWeapon(result.Id);
        if (result.Type == PurchaseRewardType::WeaponSkin) notices.AddWeaponSkin(result.Id);
    }
}

void Give(const MailReward& reward, engine::Vec3 place) {
    constexpr TradeFeature kReason = TradeFeature::Mailbox;
    DSystem& game = *DSystem::instance();
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    if (reward.IsCash()) {
        game.AddGameMoney(reward.amount, kReason);
        notices.AddCash(reward.amount, place, /*pending=*/false);
    } else if (reward.IsGold()) {
        game.AddPayMoney(reward.amount, kReason);
        notices.AddGold(reward.amount, place, /*pending=*/false);
    } else if (reward.IsProduct()) {
        PaymentController::ApplyPurchase(reward.id);  // gives the product once, whatever the amount
        ShowPurchase(PaymentController::LastRewardResult(), place);
    }
}

}  // namespace

MailBoxController::MailBoxController() = default;
MailBoxController::~MailBoxController() = default;

// ---- On entering the game

void MailBoxController::FirstInitMailData() {
    MailDatas.clear();
    for (MailBoxData& mail : OwnMails::Due()) PushToMailbox(std::move(mail));
    // This also writes the dates of the mails to the disk, which Due has stored.
    if (!MailDatas.empty()) DSystem::instance()->SaveGameLocal();
    RefreshMailCounter();
}

// The inbox knows a player by the id of his installation, which the save keeps as `fbid`. New players get
// their first mails from the inbox at the next start of the game.
engine::Routine<> MailBoxController::FetchInboxAsync() {
    DSystem& game = *DSystem::instance();
    DataNetworkTransfer::UserData& user = *game.userData;
    if (user.fbid.empty()) user.fbid = engine::Attribution::Current().InstallId();
    if (user.fbid.empty() || !DDatabaseServer::IsConfigured()) co_return;
    const std::string id = user.fbid;
    DDatabaseServer::GetInstance()->InitVariables(user.udid, game.isNewUser, id);
    if (engine::SettingsStore::GetText(DFB_UserConnector::kRegisteredIdKey) != id)
        DFB_UserConnector::RegisterNewUser(id, user.udid);
    co_await DFB_InboxConnector::UpdateInboxMailGroup(id);
    if (game.isNewUser) co_return;
    const std::vector<DbInboxData> page =
        co_await DFB_InboxConnector::GetInbox(id, /*start=*/0, kMailsPerPage);
    // Some mails are only for players who have reached a certain mission. The game knows the player's
    // progress when it has shown the map.
    while (game.isFirstTimeWorldMap) co_await engine::NextFrame();
    instance()->InitMailData(page);
}

void MailBoxController::InitMailData(const std::vector<DbInboxData>& page) {
    if (page.empty()) return;
    int id = OwnMails::kLastId;
    for (const MailBoxData& mail : MailDatas) id = std::max(id, mail.id);
    const std::vector<std::string> claimed = ClaimedIds();
    for (const DbInboxData& record : page) {
        if (record.db_id.empty()) continue;  // an empty db_id marks the mails that the game writes itself
        const bool isClaimed = record.status == "Collected" || IsOneOf(record.db_id, claimed);
        if (isClaimed || !MailBoxRuleFilter::IsMatchFilters(record.user_filters)) continue;
        ++id;
        MailBoxData mail{.id = id,
                         .db_id = record.db_id,
                         .date = record.date_begin,
                         .tittle = record.title,
                         .content = record.content,
                         .urlLink = GetLinkFromText(record.content),
                         .isRead = record.status != "Unread"};
        for (const DataObject::DbItemData& item : record.rewards) {
            const MailReward reward{item.code, item.value};
            if (IsKnown(reward)) mail.rewards.push_back(reward);
        }
        PushToMailbox(std::move(mail));
    }
    ReportClaimed();  // once more, in case the inbox did not get the last report
    RefreshMailCounter();
}

void MailBoxController::PushToMailbox(MailBoxData mail) {
    if (!mail.db_id.empty() && IsOneOf(mail.db_id, MailDatas, &MailBoxData::db_id)) return;
    MailDatas.push_back(std::move(mail));
    MailDatas.sort([](const MailBoxData& a, const MailBoxData& b) {
        return std::tie(a.date._seconds, a.tittle) < std::tie(b.date._seconds, b.tittle);
    });
}

// Looks for each kind of address in turn, so an address with http:// is preferred to an earlier one with
// https://. An address ends at white space, or where a tag such as "</color>" begins.
std::string MailBoxController::GetLinkFromText(const std::string& text) {
    for (const std::string_view scheme : {"http://", "https://", "market://"}) {
        const std::size_t begin = text.find(scheme);
        if (begin == text.npos) continue;
        const std::size_t end = std::min(text.find_first_of(" \t\r\n<", begin), text.size());
        return text.substr(begin, end - begin);
    }
    return {};
}

// ---- Reading and claiming

void MailBoxController::Read(MailBoxData& mail) {
    if (std::exchange(mail.isRead, true)) return;
    const bool isOwnMail = mail.db_id.empty();
    if (isOwnMail)
        OwnMails::MarkRead(mail);
    else
        readIds.push_back(mail.db_id);
}

bool MailBoxController::Claim(MailBoxData& mail, const std::vector<engine::Vec3>& places) {
    const auto hasOpenReward = [&] { return mail.HasOpenReward(); };
    return Trade{.reason = TradeFeature::Mailbox, .allowed = hasOpenReward}.Make([&] {
        Static_UpdatePowerView::CacheOldPower();  // the display of the new power counts up from here
        mail.isclaimreward = true;
        if (mail.db_id.empty()) {
            OwnMails::MarkClaimed(mail);
        } else {
            std::vector<std::string> claimed = ClaimedIds();
            claimed.push_back(mail.db_id);
            SetClaimedIds(claimed);
        }
        for (std::size_t i = 0; i < mail.rewards.size(); ++i)
            if (mail.rewards[i].amount > 0)
                Give(mail.rewards[i], i < places.size() ? places[i] : engine::Vec3());
        if (mail.OnClaimReward) mail.OnClaimReward();
        RewardReceivedManager::instance()->ShowReward();
    });
}

std::vector<std::string> MailBoxController::ClaimedIds() {
    return engine::Split(engine::SettingsStore::GetText(kClaimedIdsKey), ",", engine::EmptyParts::Drop);
}

void MailBoxController::SetClaimedIds(const std::vector<std::string>& ids) {
    // The stored text has a comma after each id, also after the last one.
    if (ids.empty())
        engine::SettingsStore::Delete(kClaimedIdsKey);
    else
        engine::SettingsStore::SetText(kClaimedIdsKey, engine::Join(ids, ",") + ",");
}

// Tells the inbox which mails have been claimed. When the inbox has confirmed them, their ids are deleted.
// Ids that were added in the meantime stay.
void MailBoxController::ReportClaimed() {
    const std::vector<std::string> reported = ClaimedIds();
    if (reported.empty() || !DDatabaseServer::IsConfigured()) return;
    DFB_InboxConnector::Collected(IdAtTheInbox(), engine::Join(reported, ","), [reported] {
        std::vector<std::string> unconfirmed = ClaimedIds();
        std::erase_if(unconfirmed, [&](const std::string& id) { return IsOneOf(id, reported); });
        SetClaimedIds(unconfirmed);
    });
}

void MailBoxController::PushMailChangeToServer() {
    ReportClaimed();
    const std::vector<std::string> read = std::exchange(readIds, {});
    if (!read.empty() && DDatabaseServer::IsConfigured())
        DFB_InboxConnector::Readed(IdAtTheInbox(), engine::Join(read, ","));
}

// ---- The counter

// A mail counts until the player has read it and claimed its rewards. If it has a link, reading is enough.
bool MailBoxController::IsMailNeedCount(const MailBoxData& mail) {
    return !mail.isRead || (mail.HasOpenReward() && mail.urlLink.empty());
}

void MailBoxController::RefreshMailCounter() {
    newMailCounter = static_cast<int>(std::ranges::count_if(MailDatas, IsMailNeedCount));
    SetNewMailCounter();
}

void MailBoxController::SetNewMailCounter() {
    ControlMapHelper::SetNewMailCounter(instance()->newMailCounter);
}

}  // namespace Orvale
