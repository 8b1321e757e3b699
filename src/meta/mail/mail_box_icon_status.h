#pragma once

#include "ui/parts/icon_notification_ctrl.h"

namespace Orvale {

// The number of new mails on the top bar's button. It does not wobble yet.
class MailBoxIconStatus : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetNewMailCounter(int count);
    void ForceStopTween() { Object().SetLocalTurn({}); }

private:
    void OnEnable() override { newMailCounterLb->CheckShowNumber(newMails); }
    void OnDisable() override { newMailCounterLb->Hide(); }

    engine::Ref<IconNotificationCtrl> newMailCounterLb;
    int newMails = 0;
};

}  // namespace Orvale
