#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "net/inbox_records.h"

namespace Orvale {

// What a mail brings: cash ("0" or "cash"), gold ("1" or "gold") or a product of the store ("com. …").
struct MailReward {
    std::string id;
    std::int64_t amount = 0;

    bool IsCash() const { return id == "0" || id == "cash"; }
    bool IsGold() const { return id == "1" || id == "gold"; }
    bool IsProduct() const { return id.find("com.") != std::string::npos; }
};

// One mail. Those that the game writes itself have an id of their own and no `db_id`.
struct MailBoxData {
    int id = 0;  // 0 is the welcome mail: MailFlow leads to its reward
    std::string db_id;
    DataObject::Timestamp date;
    std::string tittle, content, urlLink;
    bool isRead = false, isclaimreward = false;
    bool isOpenTheLink = false;  // since the game started
    std::vector<MailReward> rewards;
    std::function<void()> OnClaimReward;  // of a promotion; none has any yet

    bool HasOpenReward() const { return !rewards.empty() && !isclaimreward; }
};

}  // namespace Orvale
