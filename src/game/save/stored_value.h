#pragma once

#include <functional>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/describe.h"
#include "engine/data/date_time.h"
#include "engine/data/value.h"
#include "engine/math/numbers.h"

namespace Orvale {

// Single values that a feature keeps in the settings store, beside the save record:
//
//     constexpr StoredInt kLevel{"player_gacha_level", 1};     kLevel.Set(kLevel.Get() + 1);
//
// A write lasts from the next flush on. After a failed load it only holds for the run, like the record.

// The short-time event's space has its own of most values, under "EST_" and the key.
enum class Space { Current, Normal, Event };
bool MeansEvent(Space space);

struct StoredKey {
    constexpr StoredKey(const char* name, Space only = Space::Current) : name(name), only(only) {}

    std::string In(Space space) const;
    engine::Value Read(Space space) const;  // null when it is missing
    void Write(const engine::Value& value, Space space) const;

    std::string_view name;
    Space only;  // Normal or Event for a value without a twin
};

struct StoredInt {
    int Get(Space space = Space::Current) const;
    void Set(int value, Space space = Space::Current) const { key.Write(value, space); }
    void Add(int more) const { Set(engine::AddClamped(Get(), more)); }

    StoredKey key;
    int missing = 0;
    int most = std::numeric_limits<int>::max();  // what is beyond is damage, and counts as missing
};

struct StoredText {
    std::string Get(Space space = Space::Current) const;
    void Set(std::string_view text, Space space = Space::Current) const { key.Write(text, space); }
    // Gives `read` the JSON, unless there is none. One that it can't read is logged, moved to the key with
    // "_damaged" after it, and gives false.
    bool ReadJson(const std::function<void(const engine::Value&)>& read, Space space = Space::Current) const;

    StoredKey key;
};

// A list or a map by texts, as JSON. A damaged one reads as empty.
template <class Collection>
struct StoredJson {
    Collection Get(Space space = Space::Current) const {
        Collection all;
        const auto read = [&](const engine::Value& stored) { engine::detail::Read(all, stored, nullptr); };
        return text.ReadJson(read, space) ? all : Collection();
    }
    void Set(const Collection& all, Space space = Space::Current) const {
        text.Set(engine::detail::Write(all).ToJson(), space);
    }

    StoredText text;
};

struct StoredDate {
    enum class Form { Ticks, Json };

    std::optional<engine::DateTime> Get(Space space = Space::Current) const;
    void Set(const std::optional<engine::DateTime>& date, Space space = Space::Current) const;

    StoredText text;
    Form form = Form::Ticks;
};

}  // namespace Orvale
