#include "meta/mail/mail_box_icon_status.h"

#include <cmath>

#include "engine/core/time.h"
#include "meta/mail/mail_box_controller.h"

namespace Orvale {

DESCRIBE(MailBoxIconStatus, newMailCounterLb)

namespace {
// The button wobbles for kFirstWobble seconds. Then it rests and wobbles in turns, for kPeriod seconds each.
constexpr float kFirstWobble = 1.5f, kPeriod = 2.5f;
constexpr float kDegrees = 10;         // how far the button leans to each side
constexpr float kSwing = 0.075f;       // seconds from one side to the other
constexpr float kRoughlyPi = 3.1416f;  // exact enough for a wobble
}  // namespace

void MailBoxIconStatus::SetNewMailCounter(int count) {
    if (count < 0) return;
    newMails = count;
    if (IsEnabled()) ShowCounter();
}

// The mails may have arrived before this button existed.
void MailBoxIconStatus::OnEnable() {
    newMails = MailBoxController::instance()->NewMails();
    ShowCounter();
}

void MailBoxIconStatus::ShowCounter() {
    newMailCounterLb->CheckShowNumber(newMails);
    ForceStopTween();
    wobbles = newMails > 0;
    nextSwitch = engine::Time::UnscaledNow() + kFirstWobble;
}

void MailBoxIconStatus::ForceStopTween() {
    wobbles = false;
    Object().SetLocalTurn({});
}

void MailBoxIconStatus::OnFrame() {
    if (newMails < 1) return;
    const float now = engine::Time::UnscaledNow();
    if (now > nextSwitch) {
        nextSwitch = now + kPeriod;
        wobbles = !wobbles;
        Object().SetLocalTurn({});
    }
    if (wobbles)
        Object().SetLocalTurn(
            engine::Rotation::Euler({0, 0, kDegrees * std::cos(now / kSwing * kRoughlyPi)}));
}

}  // namespace Orvale
