#pragma once

#include <vector>

#include "meta/mail/mail_box_data.h"

namespace Orvale {

// The mails that the game writes itself: a welcome mail, and two compensations for players who began with an
// older version. A mail stays in the list until its reward is claimed, and for at least three days.
struct OwnMails {
    static constexpr int kLastId = 3;  // mails of the inbox have higher ids

    static std::vector<MailBoxData> Due();  // the mails that belong into the list now
    static void Write(MailBoxData& mail);   // fills in title and text, in the present language
    static void MarkRead(const MailBoxData& mail);
    static void MarkClaimed(const MailBoxData& mail);

    // Since version 76, the missions ask for more power than before. This is the cash that the player needs
    // to become strong enough for his next mission, less the cash that he has.
    static std::int64_t CalculateCompensationCashNewVersion76();
};

}  // namespace Orvale
