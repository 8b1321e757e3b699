#include "net/inbox_records.h"

#include <algorithm>

#include "engine/data/wall_clock.h"
#include "ui/resource_string_controller.h"

namespace Orvale::DataObject {

DESCRIBE(RequestError, error, reason)
DESCRIBE(Timestamp, _seconds, _nanoseconds)
DESCRIBE(DbItemData, name, code, value)
DESCRIBE(DbItemDataFilter, name, code, value)
DESCRIBE(DbInboxData, content, rewards, timestamp, title, from, status, db_id, user_filters, date_begin,
         date_end)
DESCRIBE(DbInboxCount, inbox_count, unread_count)

namespace {
const engine::DateTime kUnixEpoch(1970, 1, 1);
}

Timestamp Timestamp::Now() {
    return {._seconds = (engine::WallClock::Now() - kUnixEpoch).ticks / engine::TimeSpan::kSecond};
}

engine::DateTime Timestamp::GetDate() const {
    constexpr std::int64_t kLastYear = 253402300799;  // a mail may hold any number
    return kUnixEpoch +
           engine::TimeSpan(std::clamp<std::int64_t>(_seconds, 0, kLastYear) * engine::TimeSpan::kSecond);
}

std::string Timestamp::GetString() const {
    constexpr int kShortDateText = 31091;  // a pattern, as the language writes a date and a time
    return _seconds > 0 ? GetDate().ToText(Orvale::ResourceStringController::GetLocalizedString(
                              kShortDateText, "M/d/yyyy - h:mm tt"))
                        : "";
}

}  // namespace Orvale::DataObject
