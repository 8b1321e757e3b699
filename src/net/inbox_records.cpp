#include "net/inbox_records.h"

#include <algorithm>

#include "core/date_time_extensions.h"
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

Timestamp Timestamp::Now() {
    return {._seconds = DateTimeExtensions::ToUnixTimeStamp(engine::WallClock::Now())};
}

engine::DateTime Timestamp::GetDate() const {
    // The last second of the year 9999. A server can send any number, but a DateTime ends there.
    constexpr std::int64_t kLastSecond = 253402300799;
    return engine::DateTime(1970, 1, 1) +
           engine::TimeSpan(std::clamp<std::int64_t>(_seconds, 0, kLastSecond) * engine::TimeSpan::kSecond);
}

std::string Timestamp::GetString() const {
    constexpr int kShortDateText = 31091;  // says how the language writes a date and a time
    return _seconds > 0 ? GetDate().ToText(Orvale::ResourceStringController::GetLocalizedString(
                              kShortDateText, "M/d/yyyy - h:mm tt"))
                        : "";
}

}  // namespace Orvale::DataObject
