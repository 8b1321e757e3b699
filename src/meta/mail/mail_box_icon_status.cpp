#include "meta/mail/mail_box_icon_status.h"

namespace Orvale {

DESCRIBE(MailBoxIconStatus, newMailCounterLb)

void MailBoxIconStatus::SetNewMailCounter(int count) {
    if (count < 0) return;
    newMails = count;
    if (IsEnabled()) OnEnable();
}

}  // namespace Orvale
