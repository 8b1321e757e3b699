#pragma once

#include "engine/ui/widgets.h"
#include "meta/mail/mail_box_data.h"

namespace Orvale {

// One reward of the mail that the player reads.
class MailBoxItemReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetReward(MailReward shown);
    void UpdateReward();  // draws the reward again

private:
    engine::Ref<engine::SceneObject> goWaiting, goDownloadFailed;  // always hidden at present
    engine::Ref<engine::Label> desc, rewardNum;
    engine::Ref<engine::Image> rewardIcon;
    engine::Ref<engine::Button> btnItem;
    MailReward reward;
};

}  // namespace Orvale
