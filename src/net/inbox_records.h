#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/data/date_time.h"

// What the cloud functions answer, by the names that they give.
namespace Orvale::DataObject {

struct RequestError {
    DESCRIBED_RECORD()
    std::string error, reason;
};

// Seconds since 1970, of the local clock where the game makes one.
struct Timestamp {
    DESCRIBED_RECORD()
    std::int64_t _seconds = 0, _nanoseconds = 0;

    static Timestamp Now();
    engine::DateTime GetDate() const;
    std::string GetString() const;  // "3/5/2025 - 12:00 PM"; empty without a date
};

struct DbItemData {
    DESCRIBED_RECORD()
    std::string name, code;
    std::int32_t value = 0;
};

struct DbItemDataFilter {
    DESCRIBED_RECORD()
    std::string name, code, value;
};

struct DbInboxData {
    DESCRIBED_RECORD()
    std::string content;
    std::vector<DbItemData> rewards;
    Timestamp timestamp;
    std::string title, from, status, db_id;
    std::vector<DbItemDataFilter> user_filters;
    Timestamp date_begin, date_end;
};

struct DbInboxCount {
    DESCRIBED_RECORD()
    std::int32_t inbox_count = 0, unread_count = 0;
};

}  // namespace Orvale::DataObject
