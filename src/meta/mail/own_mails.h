#pragma once

#include <vector>

#include "meta/mail/mail_box_data.h"

namespace Orvale {

// The mails that the game writes itself: a welcome, and what players of older versions are owed. Each stays
// until it is claimed, and a claimed one goes three days after its date.
struct OwnMails {
    static constexpr int kLastId = 3;  // mails of the inbox have higher ids

    static std::vector<MailBoxData> Due();
    static void Write(MailBoxData& mail);  // its words, in the language of now
    static void MarkRead(const MailBoxData& mail);
    static void MarkClaimed(const MailBoxData& mail);  // in the record too

    // What the player lacks for the power that his next mission asks for, beyond the cash he has.
    static std::int64_t CalculateCompensationCashNewVersion76();
};

}  // namespace Orvale
