#pragma once

#include <string>
#include <vector>

#include "net/inbox_records.h"

namespace Orvale {

// Whom a mail is meant for. A rule that nobody knows, or whose value can't be read, hides it.
struct MailBoxRuleFilter {
    static bool IsMatchFilters(const std::vector<DataObject::DbItemDataFilter>& rules);  // all of them
    static bool IsMatchFilter(const std::string& code, const std::string& value);
};

}  // namespace Orvale
