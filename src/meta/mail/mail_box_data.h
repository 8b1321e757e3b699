#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "net/inbox_records.h"

namespace Orvale {

// A reward in a mail. Its id is "0" or "cash" for cash, "1" or "gold" for gold, or the name of a product that
// is sold for real money, which contains "com.".
struct MailReward {
    std::string id;
    std::int64_t amount = 0;

    bool IsCash() const { return id == "0" || id == "cash"; }
    bool IsGold() const { return id == "1" || id == "gold"; }
    bool IsProduct() const { return id.find("com.") != std::string::npos; }
};

// One mail. There are two kinds: mails from the inbox on the web have a `db_id`, and mails that the game
// writes itself have none.
struct MailBoxData {
    // 0 is the welcome mail. MailFlow looks for this id, and shows the player how to claim the reward.
    int id = 0;
    std::string db_id;  // the id of the mail in the inbox on the web, or empty
    DataObject::Timestamp date;
    std::string tittle, content;
    std::string urlLink;  // the first address in `content`, or empty
    bool isRead = false, isclaimreward = false;
    bool isOpenTheLink = false;  // whether the player has opened the link since the game started
    std::vector<MailReward> rewards;
    std::function<void()> OnClaimReward;  // runs when the rewards are claimed; no mail uses it yet

    bool HasOpenReward() const { return !rewards.empty() && !isclaimreward; }
};

}  // namespace Orvale
