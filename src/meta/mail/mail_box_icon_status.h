#pragma once

#include "ui/parts/icon_notification_ctrl.h"

namespace Orvale {

// The number of new mails on the top bar's button, which wobbles now and then while there are any.
class MailBoxIconStatus : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetNewMailCounter(int count);
    void ForceStopTween();

private:
    void OnEnable() override;
    void OnDisable() override { newMailCounterLb->Hide(); }
    void OnFrame() override;
    void ShowCounter();

    engine::Ref<IconNotificationCtrl> newMailCounterLb;
    int newMails = 0;
    float nextSwitch = 0;
    bool wobbles = false;
};

}  // namespace Orvale
