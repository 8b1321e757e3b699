#pragma once

#include "ui/parts/icon_notification_ctrl.h"

namespace Orvale {

// The mail button of the top bar shows the number of new mails. While there are any, the button wobbles now
// and then.
class MailBoxIconStatus : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetNewMailCounter(int count);  // ignores a count below 0
    void ForceStopTween();              // only ends the current wobble; the next one comes as usual

private:
    void OnEnable() override;
    void OnDisable() override { newMailCounterLb->Hide(); }
    void OnFrame() override;
    void ShowCounter();

    engine::Ref<IconNotificationCtrl> newMailCounterLb;
    int newMails = 0;
    float nextSwitch = 0;  // when the button begins or stops to wobble; on the clock Time::UnscaledNow
    bool wobbles = false;
};

}  // namespace Orvale
