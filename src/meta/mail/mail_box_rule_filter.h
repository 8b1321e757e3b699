#pragma once

#include <string>
#include <vector>

#include "net/inbox_records.h"

namespace Orvale {

// Checks whether a mail from the inbox is meant for this player. The inbox attaches rules to a mail, such as
// "MAX_MISSION_HIGHER" with the value "20". If this version doesn't know a rule or can't read its value, the
// player doesn't get the mail.
struct MailBoxRuleFilter {
    static bool IsMatchFilters(const std::vector<DataObject::DbItemDataFilter>& rules);  // all must fit
    static bool IsMatchFilter(const std::string& code, const std::string& value);
};

}  // namespace Orvale
