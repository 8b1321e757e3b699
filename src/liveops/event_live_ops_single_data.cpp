#include "liveops/event_live_ops_single_data.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/text/format.h"

namespace Orvale {

using engine::Value;

DESCRIBE(EventLiveOpsSingleData, EventName, IsShowed, IsRemind, EventLiveOpsType, LastDayPlayed,
         MaxBattleCompleted)
DESCRIBE(EventLiveOpsLuckyWheelData, ListIDCollected, NextPopupTimer)
DESCRIBE(EventLiveOpsStepUpPurchaseData, ListIDCollected, IDRewardAds)
DESCRIBE(EventLiveOpsWheelOfFortuneData, SpinHistory, RemainTicket, QuestProgress, QuestMilestone)
DESCRIBE(EventLiveOpsGachaBoxData, Level, LevelProgress, CountOpenBox)
DESCRIBE(EventLiveOpsExchangeSpinData, Crystal, SpinCount, LastSpinRewards, LastSpinClaimedRewards,
         ClaimedMilestones, RewardReceivedCount, RewardExchangeCount)

namespace {

struct KindOfProgress {
    EventID kind;
    EventProgress::Record (*make)();
    void (*read)(EventLiveOpsSingleData& record, const std::string& json);
    std::string (*write)(const EventLiveOpsSingleData& record);
};

template <class Data>
constexpr KindOfProgress ProgressOf() {
    return {Data::kKind, [] { return EventProgress::Record(std::make_shared<Data>()); },
            [](EventLiveOpsSingleData& record, const std::string& json) {
                engine::FromJson(static_cast<Data&>(record), json);
            },
            [](const EventLiveOpsSingleData& record) {
                return engine::ToJson(static_cast<const Data&>(record));
            }};
}

constexpr KindOfProgress kKindsOfProgress[] = {
    ProgressOf<EventLiveOpsLuckyWheelData>(), ProgressOf<EventLiveOpsStepUpPurchaseData>(),
    ProgressOf<EventLiveOpsWheelOfFortuneData>(), ProgressOf<EventLiveOpsGachaBoxData>(),
    ProgressOf<EventLiveOpsExchangeSpinData>()};

const KindOfProgress* KindOf(EventID kind) {
    const auto* const found = std::ranges::find(kKindsOfProgress, kind, &KindOfProgress::kind);
    return found == std::end(kKindsOfProgress) ? nullptr : found;
}

const Value& MemberOf(const Value& element, std::string_view name) {
    if (const Value* const member = element.Find(name)) return *member;
    throw engine::Error("there is no " + std::string(name));
}

EventProgress::Record ReadElement(EventID id, const Value& element) {
    const KindOfProgress* const kind = KindOf(id);
    if (!kind) return nullptr;
    const auto record = kind->make();
    kind->read(*record, MemberOf(element, "Item2").AsText());
    record->EventLiveOpsType = id;
    return record;
}

}  // namespace

EventProgress::Record EventProgress::New(EventID kind) {
    const KindOfProgress* const known = KindOf(kind);
    const Record record = known ? known->make() : nullptr;
    if (record) record->EventLiveOpsType = kind;
    return record;
}

std::vector<EventProgress::Record> EventProgress::Read(const std::string& text, bool& isWhole) {
    const engine::ForeignRecords foreign;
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
    const engine::ForeignRecords foreign;
    Value::List elements;
    for (const Record& record : records)
        elements.push_back(Value::Members{{"Item1", static_cast<std::int64_t>(record->EventLiveOpsType)},
                                          {"Item2", KindOf(record->EventLiveOpsType)->write(*record)}});
    return Value(std::move(elements)).ToJson();
}

}  // namespace Orvale
