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
#include "terms/shared_text.h"
#include "ui/game_director.h"

namespace Orvale {

DESCRIBE(MailBoxItemUGUI, bg_new, go_outline, _rewardNoti, go_icon_new_mail, go_icon_old_mail,
         go_icon_new_mail_reward, go_icon_old_mail_reward, lbtime, lbtittle, OnClick)
DESCRIBE(MailContentItemUGUI, btnclaim, lbdate, lbtittle, lbcontent, text, rewards, groupRewards, goNotice,
         rewardNotice, btnCopy, btnOpenLink, OnClaimRewards, OpenLink, CopyMailContent)
DESCRIBE(MailBoxView, mailitems, mail_content, noMails, chooseHint)

namespace {

constexpr int kDaysAgoText = 102305, kHoursAgoText = 102306, kJustNowText = 102304;
constexpr int kClaimedText = 31132;

std::string AgeOf(const MailBoxData& mail) {
    const bool hasDate = mail.date._seconds > 0;
    if (!hasDate) return {};
    const std::int64_t hours = (DataObject::Timestamp::Now()._seconds - mail.date._seconds) / 3600;
    if (hours >= 24) return DUtil::ParseString(kDaysAgoText, hours / 24);
    return hours >= 1 ? DUtil::ParseString(kHoursAgoText, hours) : DUtil::GetString(kJustNowText);
}

void PlayMailClick() { SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal); }

// Removes the colour tags, such as "<color=#ff8533>". If a tag has no end, the rest of the text goes with it.
std::string WithoutColours(std::string text) {
    constexpr const char* kTag = "<color=";
    text = engine::Replace(text, "</color>", "");
    for (std::size_t begin = text.find(kTag); begin != text.npos; begin = text.find(kTag)) {
        const std::size_t end = std::min(text.find('>', begin), text.size() - 1);
        text.erase(begin, end - begin + 1);
    }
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
    // A reward that waits behind a link gets no dot, as in MailBoxController::IsMailNeedCount.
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
    text->SetScroll({0, 1});  // to the beginning of the text
    Refresh();
}

// A mail with a link gives its rewards only after the player has opened the link. Until then `btnOpenLink`
// takes the place of `btnclaim`. When the rewards are claimed, the mail hides them and shows `btnOpenLink`
// again.
void MailContentItemUGUI::Refresh() {
    if (!mailData) return;
    const MailBoxData& mail = *mailData;
    lbdate->SetText(mail.date.GetString());
    lbtittle->SetText(mail.tittle);
    lbcontent->SetText(mail.content);

    std::vector<MailReward> realRewards;  // without those of amount 0
    for (const MailReward& reward : mail.rewards)
        if (reward.amount > 0) realRewards.push_back(reward);
    const bool hasLink = !mail.urlLink.empty();
    const bool mustOpenLink = hasLink && !mail.isclaimreward && !mail.isOpenTheLink;
    const bool showsRewards = !realRewards.empty() && !(mail.isclaimreward && hasLink);
    const bool showsClaim = showsRewards && !mustOpenLink;
    groupRewards->SetActive(showsRewards);
    rewards.Show(realRewards,
                 [](MailBoxItemReward& cell, const MailReward& reward) { cell.SetReward(reward); });
    rewardNotice->SetActive(showsRewards && !mail.isclaimreward && !hasLink);
    goNotice->SetActive(showsRewards && mustOpenLink);
    btnclaim->SetActive(showsClaim);
    btnclaim->SetInteractable(!mail.isclaimreward);
    btnclaim->SetTextId(mail.isclaimreward ? kClaimedText : SharedText::kClaim);
    btnOpenLink->SetActive(hasLink && !showsClaim);
}

void MailContentItemUGUI::OnClaimRewards() {
    PlayMailClick();
    std::vector<engine::Vec3> places;  // places of the rewards; those of amount 0 have no cell on the screen
    int cell = 0;
    for (const MailReward& reward : mailData->rewards) {
        const bool hasCell = reward.amount > 0;
        places.push_back(hasCell ? rewards[cell].Object().Position() : engine::Vec3());
        if (hasCell) ++cell;
    }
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
    if (event.ActionType == MailBoxUiAction::MailSelectChange)
        MailSelectChange(Query::GetInt("index", event.QueryStr));
    else
        Refresh();
}

void MailBoxView::ShowMails() {
    DSystem& game = *DSystem::instance();
    // Notes which screen lies over the map, unless another screen is open already.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_MAIL_BOX);
    shown.clear();
    for (MailBoxData& mail : MailBoxController::instance()->MailDatas) {
        const bool isOwnMail = mail.db_id.empty();
        if (isOwnMail) OwnMails::Write(mail);  // the player may have changed the language
        shown.insert(shown.begin(), &mail);    // MailDatas begins with the oldest mail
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
