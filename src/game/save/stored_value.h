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

// Single values that a feature keeps in the settings store, outside of the player's record:
//
//     constexpr StoredInt kLevel{"player_gacha_level", /*missing=*/1};
//     kLevel.Set(kLevel.Get() + 1);
//
// A new value reaches the disk with the next flush. If the player's save could not be loaded, nothing is
// stored, and new values are lost when the game ends.

// A space is one of the player's two games: the usual one (`Normal`), or the short-time event (`Event`, also
// called the Outbreak). The event has values of its own, whose keys begin with "EST_". `Current` stands for
// the game that the player is in.
enum class Space { Current, Normal, Event };
bool MeansEvent(Space space);  // whether `space` is the Outbreak, or is Current while the player is in it

struct StoredKey {
    constexpr StoredKey(const char* name, Space only = Space::Current) : name(name), only(only) {}

    std::string In(Space space) const;      // the whole key
    engine::Value Read(Space space) const;  // null if there is no value
    void Write(const engine::Value& value, Space space) const;

    std::string_view name;
    // Normal or Event for a value that exists only in that game. Current for a value that exists in both.
    Space only;
};

struct StoredInt {
    int Get(Space space = Space::Current) const;
    void Set(int value, Space space = Space::Current) const { key.Write(value, space); }
    void Add(int more) const { Set(engine::AddClamped(Get(), more)); }

    StoredKey key;
    int missing = 0;                             // what Get gives if there is no value
    int most = std::numeric_limits<int>::max();  // a larger value is damaged, and treated as missing
};

struct StoredText {
    std::string Get(Space space = Space::Current) const;
    void Set(std::string_view text, Space space = Space::Current) const { key.Write(text, space); }
    // Calls `read` with the stored JSON, if there is any. When `read` fails, this function logs an error,
    // moves the text to a key that ends with "_damaged", and returns false.
    bool ReadJson(const std::function<void(const engine::Value&)>& read, Space space = Space::Current) const;

    StoredKey key;
};

// A list, or a map whose keys are texts. It is stored as JSON. If the JSON is damaged, Get gives an empty
// collection.
template <class Collection>
struct StoredJson {
    Collection Get(Space space = Space::Current) const {
        Collection collection;
        const auto read = [&](const engine::Value& json) {
            engine::detail::Read(collection, json, /*finder=*/nullptr);  // only references need a finder
        };
        return text.ReadJson(read, space) ? collection : Collection();
    }
    void Set(const Collection& collection, Space space = Space::Current) const {
        text.Set(engine::detail::Write(collection).ToJson(), space);
    }

    StoredText text;
};

// A date, or none. It is stored as text.
struct StoredDate {
    enum class Form { Ticks, Json };  // how Set writes the date; Get reads both forms

    std::optional<engine::DateTime> Get(Space space = Space::Current) const;
    void Set(const std::optional<engine::DateTime>& date, Space space = Space::Current) const;

    StoredText text;
    Form form = Form::Ticks;
};

}  // namespace Orvale
