#pragma once

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "meta/mail/mail_box_data.h"
#include "ui/actions/map_actions.h"
#include "ui/view.h"

namespace Orvale {

class MailBoxItemReward;

// A row in the list of mails.
class MailBoxItemUGUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetUp(int number, const MailBoxData& mail);  // `number` is the row's place in the list
    void SetSelected(bool isSelected) { go_outline->SetActive(isSelected); }

private:
    void OnClick();

    engine::Ref<engine::SceneObject> bg_new, go_outline, _rewardNoti;
    engine::Ref<engine::SceneObject> go_icon_new_mail, go_icon_old_mail, go_icon_new_mail_reward,
        go_icon_old_mail_reward;
    engine::Ref<engine::Label> lbtime, lbtittle;
    int index = 0;
};

// The mail that the player reads.
class MailContentItemUGUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(MailBoxData* mail);  // null hides this part of the screen
    void Refresh();
    MailBoxData* Mail() const { return mailData; }

    engine::Ref<engine::Button> btnclaim;

private:
    void OnClaimRewards();
    void OpenLink();
    void CopyMailContent();

    engine::Ref<engine::Label> lbdate, lbtittle, lbcontent;
    engine::Ref<engine::ScrollView> text;  // scrolls `lbcontent`
    engine::ListOf<MailBoxItemReward> rewards;
    engine::Ref<engine::SceneObject> groupRewards;
    engine::Ref<engine::SceneObject> goNotice;      // asks the player to open the link first
    engine::Ref<engine::SceneObject> rewardNotice;  // the red dot on the button that claims the rewards
    engine::Ref<engine::Button> btnCopy, btnOpenLink;
    MailBoxData* mailData = nullptr;
};

// The screen for mails: a list with the newest mail first, and beside it the mail that the player reads.
class MailBoxView : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<MailBoxView> Instance;

    void PreRender() override { ShowMails(); }
    void OnHideComplete() override;

    engine::ListOf<MailBoxItemUGUI> mailitems;
    engine::Ref<MailContentItemUGUI> mail_content;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const MailBoxUIActionEvent& event);
    void ShowMails();
    void Refresh();
    void MailSelectChange(int index);

    // Two texts: there are no mails, or the player should choose one.
    engine::Ref<engine::SceneObject> noMails, chooseHint;
    // In the order of the rows. Mails that arrive while the screen is open are added at the next visit.
    std::vector<MailBoxData*> shown;
};

}  // namespace Orvale
