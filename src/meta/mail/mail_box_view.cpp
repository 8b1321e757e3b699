#include "meta/mail/mail_box_view.h"

#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/host/open_link.h"
#include "engine/services/device_services.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "meta/mail/mail_box_controller.h"
#include "meta/mail/mail_box_item_reward.h"
#include "meta/mail/own_mails.h"
#include "terms/effect_id.h"
#include "ui/game_director.h"

namespace Orvale {

DESCRIBE(MailBoxItemUGUI, bg_new, go_outline, _rewardNoti, go_icon_new_mail, go_icon_old_mail,
         go_icon_new_mail_reward, go_icon_old_mail_reward, lbtime, lbtittle, OnClick)
DESCRIBE(MailContentItemUGUI, btnclaim, lbdate, lbtittle, lbcontent, text, rewards, groupRewards, goNotice,
         rewardNotice, btnCopy, btnOpenLink, OnClaimRewards, OpenLink, CopyMailContent)
DESCRIBE(MailBoxView, mailitems, mail_content, noMails, chooseHint)

namespace {

constexpr int kDaysAgoText = 102305, kHoursAgoText = 102306, kJustNowText = 102304;

std::string AgeOf(const MailBoxData& mail) {
    if (mail.date._seconds <= 0) return {};
    const std::int64_t hours = (DataObject::Timestamp::Now()._seconds - mail.date._seconds) / 3600;
    return hours >= 24  ? DUtil::ParseString(kDaysAgoText, hours / 24)
           : hours >= 1 ? DUtil::ParseString(kHoursAgoText, hours)
                        : DUtil::GetString(kJustNowText);
}

void PlayMailClick() { SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal); }

// Whole tags, however long.
std::string WithoutColours(std::string text) {
    text = engine::Replace(text, "</color>", "");
    for (std::size_t begin; (begin = text.find("<color=")) != text.npos;)
        text.erase(begin, std::min(text.find('>', begin), text.size() - 1) - begin + 1);
    return text;
}

}  // namespace

// ---- A row

void MailBoxItemUGUI::SetUp(int number, const MailBoxData& mail) {
    index = number;
    const bool hasRewards = !mail.rewards.empty();
    bg_new->SetActive(!mail.isRead);
    go_icon_new_mail_reward->SetActive(hasRewards && !mail.isclaimreward);
    go_icon_old_mail_reward->SetActive(hasRewards && mail.isclaimreward);
    go_icon_new_mail->SetActive(!hasRewards && !mail.isRead);
    go_icon_old_mail->SetActive(!hasRewards && mail.isRead);
    _rewardNoti->SetActive(mail.HasOpenReward() && mail.urlLink.empty());
    lbtime->SetText(AgeOf(mail));
    lbtittle->SetText(WithoutColours(mail.tittle));
}

void MailBoxItemUGUI::OnClick() {
    PlayMailClick();
    GameDirector::Events().HandleEvent(
        MailBoxUIActionEvent(MailBoxUiAction::MailSelectChange, {"index=" + std::to_string(index)}));
}

// ---- The open mail

void MailContentItemUGUI::Show(MailBoxData* mail) {
    mailData = mail;
    Object().SetActive(mail != nullptr);
    if (!mail) return;
    text->SetScroll({0, 1});
    Refresh();
}

void MailContentItemUGUI::Refresh() {
    if (!mailData) return;
    const MailBoxData& mail = *mailData;
    lbdate->SetText(mail.date.GetString());
    lbtittle->SetText(mail.tittle);
    lbcontent->SetText(mail.content);

    std::vector<MailReward> paid;
    for (const MailReward& reward : mail.rewards)
        if (reward.amount > 0) paid.push_back(reward);
    const bool hasLink = !mail.urlLink.empty();
    const bool mustOpenLink = hasLink && !mail.isclaimreward && !mail.isOpenTheLink;
    const bool showsRewards = !paid.empty() && !(mail.isclaimreward && hasLink);
    const bool showsClaim = showsRewards && !mustOpenLink;
    groupRewards->SetActive(showsRewards);
    rewards.Show(paid, [](MailBoxItemReward& cell, const MailReward& reward) { cell.SetReward(reward); });
    rewardNotice->SetActive(showsRewards && !mail.isclaimreward && !hasLink);
    goNotice->SetActive(showsRewards && mustOpenLink);
    btnclaim->SetActive(showsClaim);
    btnclaim->SetInteractable(!mail.isclaimreward);
    btnclaim->SetTextId(mail.isclaimreward ? 31132 : 101860);
    btnOpenLink->SetActive(hasLink && !showsClaim);
}

void MailContentItemUGUI::OnClaimRewards() {
    PlayMailClick();
    std::vector<engine::Vec3> places;
    int cell = 0;
    for (const MailReward& reward : mailData->rewards)
        places.push_back(reward.amount > 0 ? rewards[cell++].Object().Position() : engine::Vec3());
    if (!MailBoxController::instance()->Claim(*mailData, places)) return;
    GameDirector::Events().HandleEvent(MailBoxUIActionEvent(MailBoxUiAction::RefrestCurMailItem));
}

void MailContentItemUGUI::OpenLink() {
    PlayMailClick();
    engine::OpenLink(mailData->urlLink);
    mailData->isOpenTheLink = true;
    Refresh();
}

void MailContentItemUGUI::CopyMailContent() {
    PlayMailClick();
    engine::Sharing::Current().Copy(WithoutColours(mailData->tittle + "\n\n" + mailData->content));
}

// ---- The screen

void MailBoxView::OnCreate() {
    View::OnCreate();
    Instance = this;
    GameDirector::Events().AddEventHandler<&MailBoxView::Dispatch>(this);
}

void MailBoxView::OnDestroy() { GameDirector::Events().RemoveEventHandler<&MailBoxView::Dispatch>(this); }

void MailBoxView::Dispatch(const MailBoxUIActionEvent& event) {
    event.ActionType == MailBoxUiAction::MailSelectChange
        ? MailSelectChange(Query::GetInt("index", event.QueryStr))
        : Refresh();
}

void MailBoxView::ShowMails() {
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_MAIL_BOX);
    shown.clear();
    for (MailBoxData& mail : MailBoxController::instance()->MailDatas) {
        if (mail.db_id.empty()) OwnMails::Write(mail);
        shown.insert(shown.begin(), &mail);
    }
    noMails->SetActive(shown.empty());
    mail_content->Show(nullptr);
    Refresh();
}

void MailBoxView::Refresh() {
    mailitems.Show(shown, [this](MailBoxItemUGUI& row, const MailBoxData* mail, int index) {
        row.SetUp(index, *mail);
        row.SetSelected(mail == mail_content->Mail());
    });
    chooseHint->SetActive(!mail_content->Mail() && !shown.empty());
    mail_content->Refresh();
}

void MailBoxView::MailSelectChange(int index) {
    if (index < 0 || index >= std::ssize(shown)) return;
    MailBoxController::instance()->Read(*shown[index]);
    mail_content->Show(shown[index]);
    Refresh();
}

void MailBoxView::OnHideComplete() {
    View::OnHideComplete();
    MailBoxController::instance()->RefreshMailCounter();
    MailBoxController::instance()->PushMailChangeToServer();
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_MAIL_BOX)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

}  // namespace Orvale
