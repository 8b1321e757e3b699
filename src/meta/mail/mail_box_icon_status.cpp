#include "meta/mail/mail_box_icon_status.h"

#include <cmath>

#include "engine/core/time.h"
#include "meta/mail/mail_box_controller.h"

namespace Orvale {

DESCRIBE(MailBoxIconStatus, newMailCounterLb)

namespace {
constexpr float kFirstTurn = 1.5f, kTurn = 2.5f, kDegrees = 10, kSwing = 0.075f;  // seconds from side to side
}

void MailBoxIconStatus::SetNewMailCounter(int count) {
    if (count < 0) return;
    newMails = count;
    if (IsEnabled()) ShowCounter();
}

// The mails may have come before the icon.
void MailBoxIconStatus::OnEnable() {
    newMails = MailBoxController::instance()->NewMails();
    ShowCounter();
}

void MailBoxIconStatus::ShowCounter() {
    newMailCounterLb->CheckShowNumber(newMails);
    ForceStopTween();
    wobbles = newMails > 0;
    nextSwitch = engine::Time::UnscaledNow() + kFirstTurn;
}

void MailBoxIconStatus::ForceStopTween() {
    wobbles = false;
    Object().SetLocalTurn({});
}

void MailBoxIconStatus::OnFrame() {
    if (newMails < 1) return;
    const float now = engine::Time::UnscaledNow();
    if (now > nextSwitch) {
        nextSwitch = now + kTurn;
        wobbles = !wobbles;
        Object().SetLocalTurn({});
    }
    if (wobbles)
        Object().SetLocalTurn(engine::Rotation::Euler({0, 0, kDegrees * std::cos(now / kSwing * 3.1416f)}));
}

}  // namespace Orvale
