#include "liveops/event_live_ops_single_data.h"

#include "engine/core/log.h"
#include "engine/text/format.h"
#include "liveops/event_kind.h"
#include "meta/boxes/owed_prizes.h"

namespace Orvale {

using engine::Value;

DESCRIBE(EventLiveOpsSingleData, EventName, IsShowed, IsRemind, EventLiveOpsType, EventEndTimeStamp,
         LastDayPlayed, MaxBattleCompleted)

std::vector<Prize> EventLiveOpsSingleData::TakeUnclaimed() { return {}; }

namespace {

const Value& MemberOf(const Value& element, std::string_view name) {
    if (const Value* const member = element.Find(name)) return *member;
    throw engine::Error("there is no " + std::string(name));
}

// Returns nullptr if no kind of event has this id.
EventProgress::Record ReadElement(EventID id, const Value& element) {
    const auto record = EventProgress::New(id);
    if (!record) return nullptr;
    engine::ReadFields(record.get(), EventKind::Of(id)->progress(),
                       Value::ParseJson(MemberOf(element, "Item2").AsText()));
    record->EventLiveOpsType = id;  // again, because ReadFields can have changed the field
    return record;
}

}  // namespace

EventProgress::Record EventProgress::New(EventID id) {
    const EventKind* const kind = EventKind::Of(id);
    if (!kind) return nullptr;
    const Record record(static_cast<EventLiveOpsSingleData*>(kind->progress().create()));
    record->EventLiveOpsType = id;
    return record;
}

std::vector<EventProgress::Record> EventProgress::Read(const std::string& text, bool& isWhole) {
    const engine::ForeignRecords skipsUnknownMembers;  // has this effect until the function ends
    std::vector<Record> records;
    const Value elements = Value::ParseJson(text);
    for (const Value& element : elements.AsList()) {
        EventID id{};
        try {
            id = EventID{static_cast<int>(MemberOf(element, "Item1").AsInteger())};
            if (const Record record = ReadElement(id, element)) records.push_back(record);
        } catch (const engine::Error& error) {
            isWhole = false;
            engine::log::Error(engine::Format("Error load data {0}: {1}", id, error.what()));
            engine::log::Error("Data: " + element.ToJson());
        }
    }
    return records;
}

std::string EventProgress::Write(const std::vector<Record>& records) {
    const engine::ForeignRecords writesNumbersForKinds;  // has this effect until the function ends
    Value::List elements;
    for (const Record& record : records) {
        const engine::TypeInfo& type = EventKind::Of(record->EventLiveOpsType)->progress();
        elements.push_back(Value::Members{{"Item1", static_cast<std::int64_t>(record->EventLiveOpsType)},
                                          {"Item2", engine::WriteFields(record.get(), type).ToJson()}});
    }
    return Value(std::move(elements)).ToJson();
}

}  // namespace Orvale
