#pragma once

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "meta/mail/mail_box_data.h"
#include "ui/actions/map_actions.h"
#include "ui/view.h"

namespace Orvale {

class MailBoxItemReward;

// A mail in the list.
class MailBoxItemUGUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetUp(int number, const MailBoxData& mail);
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
    void Show(MailBoxData* mail);  // none hides it
    void Refresh();
    MailBoxData* Mail() const { return mailData; }

    engine::Ref<engine::Button> btnclaim;

private:
    void OnClaimRewards();
    void OpenLink();
    void CopyMailContent();

    engine::Ref<engine::Label> lbdate, lbtittle, lbcontent;
    engine::Ref<engine::ScrollView> text;
    engine::ListOf<MailBoxItemReward> rewards;
    engine::Ref<engine::SceneObject> groupRewards, goNotice, rewardNotice;
    engine::Ref<engine::Button> btnCopy, btnOpenLink;
    MailBoxData* mailData = nullptr;
};

// The mails, the newest first, and the one that is being read.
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

    engine::Ref<engine::SceneObject> noMails, chooseHint;
    std::vector<MailBoxData*> shown;  // what arrives meanwhile waits for the next visit
};

}  // namespace Orvale
