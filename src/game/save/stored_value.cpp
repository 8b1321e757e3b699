#include "game/save/stored_value.h"

#include <map>

#include "engine/core/contain.h"
#include "engine/core/newer_records.h"
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

using namespace engine;

namespace {

// After a failed load, new values are kept here instead of in the settings store.
PerRun<std::map<std::string, Value>> valuesAfterFailedLoad;

bool HasLoadFailed() { return DSystem::instance() && !DSystem::instance()->isDataLoadOK; }

}  // namespace

bool MeansEvent(Space space) {
    return space == Space::Current ? EventShortTimeController::IsInSpecialSpace() : space == Space::Event;
}

std::string StoredKey::In(Space space) const {
    const Space used = only == Space::Current ? space : only;
    return (MeansEvent(used) ? "EST_" : "") + std::string(name);
}

Value StoredKey::Read(Space space) const {
    const std::string key = In(space);
    const auto held = valuesAfterFailedLoad->find(key);
    const bool isHeld = HasLoadFailed() && held != valuesAfterFailedLoad->end();
    return isHeld ? held->second : SettingsStore::Find(key);
}

void StoredKey::Write(const Value& value, Space space) const {
    if (Read(space) == value) return;
    if (HasLoadFailed())
        (*valuesAfterFailedLoad)[In(space)] = value;
    else if (value.IsText())
        SettingsStore::SetText(In(space), value.AsText());
    else
        SettingsStore::SetInt(In(space), static_cast<int>(value.AsInteger()));
}

int StoredInt::Get(Space space) const {
    const Value value = key.Read(space);
    return value.IsInteger() && value.AsInteger() <= most ? static_cast<int>(value.AsInteger()) : missing;
}

std::string StoredText::Get(Space space) const {
    const Value value = key.Read(space);
    return value.IsText() ? value.AsText() : "";
}

bool StoredText::ReadJson(const std::function<void(const Value&)>& read, Space space) const {
    const std::string text = Get(space);
    if (text.empty() || text == "null") return true;
    // Contain logs an error instead of passing it on. Its first argument is the object whose code runs, if
    // any.
    const bool isRead = Contain(/*where=*/nullptr, [&] {
        const NewerRecords skipUnknown;  // while this exists, unknown fields are skipped and are no error
        try {
            read(Value::ParseJson(text));
        } catch (const Error& error) {
            throw Error(key.In(space) + " is damaged: " + error.what());
        }
    });
    if (isRead) return true;
    // Unlike other new values, this copy is stored even after a failed load.
    SettingsStore::SetText(key.In(space) + "_damaged", text);
    Set("", space);
    return false;
}

std::optional<DateTime> StoredDate::Get(Space space) const {
    const std::string stored = text.Get(space);
    if (stored.empty()) return std::nullopt;
    if (const auto ticks = ParseInt<std::int64_t>(stored))
        return *ticks > 0 && *ticks <= DateTime::kMaxTicks ? std::optional(DateTime(*ticks)) : std::nullopt;
    return DateTime::Parse(Replace(stored, "\"", ""));
}

void StoredDate::Set(const std::optional<DateTime>& date, Space space) const {
    if (!date)
        text.Set("", space);
    else if (form == Form::Ticks)
        text.Set(std::to_string(date->Ticks()), space);
    else
        text.Set('"' + date->ToText("o") + '"', space);  // "o" is the ISO 8601 form with all digits
}

}  // namespace Orvale
