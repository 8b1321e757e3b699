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

constexpr const char* kClaimedIdsKey = "ib_rw_colleted";
constexpr int kMailsPerPage = 20;

std::string IdAtTheInbox() { return DSystem::instance()->Get3rdId(); }

// A mail may be written for a later version.
bool IsKnown(const MailReward& reward) {
    return reward.IsCash() || reward.IsGold() || (reward.IsProduct() && ProductGrants::Knows(reward.id));
}

void ShowPurchase(const std::vector<PurchaseRewardResult>& results, engine::Vec3 place) {
    RewardReceivedManager& notices = *RewardReceivedManager::instance();
    for (const PurchaseRewardResult& result : results) {
        if (result.Type == PurchaseRewardType::Cash) notices.AddCash(result.Value, place, false);
        if (result.Type == PurchaseRewardType::Gold) notices.AddGold(result.Value, place, false);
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
        notices.AddCash(reward.amount, place, false);
    } else if (reward.IsGold()) {
        game.AddPayMoney(reward.amount, kReason);
        notices.AddGold(reward.amount, place, false);
    } else if (reward.IsProduct()) {
        PaymentController::ApplyPurchase(reward.id);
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
    if (!MailDatas.empty()) DSystem::instance()->SaveGameLocal();
    RefreshMailCounter();
}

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
    const std::vector<DbInboxData> page = co_await DFB_InboxConnector::GetInbox(id, 0, kMailsPerPage);
    while (game.isFirstTimeWorldMap) co_await engine::NextFrame();  // only then is it known how far he is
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
        MailBoxData mail{.id = ++id,
                         .db_id = record.db_id,
                         .date = record.date_begin,
                         .tittle = record.title,
                         .content = record.content,
                         .urlLink = GetLinkFromText(record.content),
                         .isRead = record.status != "Unread"};
        for (const DataObject::DbItemData& item : record.rewards)
            if (const MailReward reward{item.code, item.value}; IsKnown(reward))
                mail.rewards.push_back(reward);
        PushToMailbox(std::move(mail));
    }
    ReportClaimed();
    RefreshMailCounter();
}

void MailBoxController::PushToMailbox(MailBoxData mail) {
    if (!mail.db_id.empty() && IsOneOf(mail.db_id, MailDatas, &MailBoxData::db_id)) return;
    MailDatas.push_back(std::move(mail));
    MailDatas.sort([](const MailBoxData& a, const MailBoxData& b) {
        return std::tie(a.date._seconds, a.tittle) < std::tie(b.date._seconds, b.tittle);
    });
}

// White space ends an address, and so does a tag.
std::string MailBoxController::GetLinkFromText(const std::string& text) {
    for (const std::string_view scheme : {"http://", "https://", "market://"}) {
        const std::size_t begin = text.find(scheme);
        if (begin == text.npos) continue;
        return text.substr(begin, std::min(text.find_first_of(" \t\r\n<", begin), text.size()) - begin);
    }
    return {};
}

// ---- Reading and claiming

void MailBoxController::Read(MailBoxData& mail) {
    if (std::exchange(mail.isRead, true)) return;
    mail.db_id.empty() ? OwnMails::MarkRead(mail) : readIds.push_back(mail.db_id);
}

bool MailBoxController::Claim(MailBoxData& mail, const std::vector<engine::Vec3>& places) {
    return Trade{.reason = TradeFeature::Mailbox, .allowed = [&] { return mail.HasOpenReward(); }}.Make([&] {
        Static_UpdatePowerView::CacheOldPower();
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
    ids.empty() ? engine::SettingsStore::Delete(kClaimedIdsKey)
                : engine::SettingsStore::SetText(kClaimedIdsKey, engine::Join(ids, ",") + ",");
}

// Each is struck from the list once the inbox has confirmed it.
void MailBoxController::ReportClaimed() {
    const std::vector<std::string> reported = ClaimedIds();
    if (reported.empty() || !DDatabaseServer::IsConfigured()) return;
    DFB_InboxConnector::Collected(IdAtTheInbox(), engine::Join(reported, ","), [reported] {
        std::vector<std::string> left = ClaimedIds();
        std::erase_if(left, [&](const std::string& id) { return IsOneOf(id, reported); });
        SetClaimedIds(left);
    });
}

void MailBoxController::PushMailChangeToServer() {
    ReportClaimed();
    const std::vector<std::string> read = std::exchange(readIds, {});
    if (!read.empty() && DDatabaseServer::IsConfigured())
        DFB_InboxConnector::Readed(IdAtTheInbox(), engine::Join(read, ","));
}

// ---- The counter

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
