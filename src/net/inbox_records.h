#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/data/date_time.h"

// The JSON records in the answers of the cloud functions. The fields must have the names that the JSON has.
namespace Orvale::DataObject {

struct RequestError {  // why a request was refused
    DESCRIBED_RECORD()
    std::string error, reason;
};

// A date as the number of seconds since 1970. Now() takes the local time of the device, not UTC.
struct Timestamp {
    DESCRIBED_RECORD()
    std::int64_t _seconds = 0, _nanoseconds = 0;

    static Timestamp Now();
    engine::DateTime GetDate() const;
    std::string GetString() const;  // "3/5/2025 - 12:00 PM"; empty without a date
};

// A reward of a mail, such as 5 (`value`) pieces of "gold" (`code`).
struct DbItemData {
    DESCRIBED_RECORD()
    std::string name, code;
    std::int32_t value = 0;
};

// A condition for the players who get a mail. MailBoxRuleFilter knows the codes.
struct DbItemDataFilter {
    DESCRIBED_RECORD()
    std::string name, code, value;
};

struct DbInboxData {  // a mail
    DESCRIBED_RECORD()
    std::string content;
    std::vector<DbItemData> rewards;
    Timestamp timestamp;
    std::string title, from;
    std::string status;  // "Collected" when the player has claimed the rewards
    std::string db_id;   // the id of the mail
    std::vector<DbItemDataFilter> user_filters;
    Timestamp date_begin, date_end;  // the date of the mail; the game ignores `date_end`
};

struct DbInboxCount {  // how many mails a player has
    DESCRIBED_RECORD()
    std::int32_t inbox_count = 0, unread_count = 0;
};

}  // namespace Orvale::DataObject
