#include <algorithm>

#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/real_time_controller.h"

// How far the player is in each event, for ever: a later event of the same name goes on from there.
namespace Orvale {

namespace {

constexpr StoredText kProgress{{"ELO_Data", Space::Normal}};
constexpr StoredJson<std::vector<std::string>> kExclusiveSkins{{{"ELO_ExclusiveSkins", Space::Normal}}};
constexpr StoredJson<std::map<std::string, std::int64_t, std::less<>>> kNextExclusiveSkins{
    {{"ELO_NextExclusiveSkins", Space::Normal}}};

// A damaged text stays beside the one that takes its place.
std::vector<EventProgress::Record> ReadProgress() {
    const std::string text = kProgress.Get();
    if (text.empty()) return {};
    std::vector<EventProgress::Record> records;
    bool isWhole = true;
    try {
        records = EventProgress::Read(text, isWhole);
    } catch (const engine::Error& error) {
        isWhole = false;
        engine::log::Error(std::string("Error load data event: ") + error.what());
    }
    if (!isWhole) engine::SettingsStore::SetText("ELO_Data_damaged", text);
    return records;
}

}  // namespace

void EventLiveOpsController::ReadExclusiveSkins() {
    const auto skins = kExclusiveSkins.Get();
    exclusiveSkins = {skins.begin(), skins.end()};
    NextExclusiveSkins = kNextExclusiveSkins.Get();
}

std::vector<EventProgress::Record>& EventLiveOpsController::AllProgress() {
    if (!eventLiveOpsData) eventLiveOpsData = ReadProgress();
    return *eventLiveOpsData;
}

void EventLiveOpsController::LoadData() {
    bool isNew = false;
    for (const Record& event : ListEventLiveOpsActivated) {
        if (auto* const known = GetEventLiveOpsSingleData(event.EventName)) {
            isNew |=
                std::exchange(known->EventEndTimeStamp, event.EventEndTimeStamp) != event.EventEndTimeStamp;
            continue;
        }
        const auto data = EventProgress::New(event.EventLiveOpsType);
        if (!data) continue;
        data->EventName = event.EventName;
        data->EventEndTimeStamp = event.EventEndTimeStamp;
        data->LastDayPlayed = static_cast<int>(RealTimeController::Seconds() / DUtil::kSecondsInDay) - 1;
        data->MaxBattleCompleted = DSystem::instance()->userData->battleCompleted.Max();
        AllProgress().push_back(data);
        isNew = true;
    }
    if (isNew) Save();
}

void EventLiveOpsController::Save() {
    const engine::SettingsStore::OneFlush oneFlush;
    SaveData();
    engine::SettingsStore::Flush();
    DSystem::instance()->SaveGameLocal();
}

void EventLiveOpsController::SaveData() {
    if (!Instance || !Instance->eventLiveOpsData) return;
    kProgress.Set(EventProgress::Write(*Instance->eventLiveOpsData));
    kExclusiveSkins.Set({Instance->exclusiveSkins.begin(), Instance->exclusiveSkins.end()});
    kNextExclusiveSkins.Set(Instance->NextExclusiveSkins);
}

void EventLiveOpsController::ReadAnew() {
    if (!Instance) return;
    Instance->eventLiveOpsData.reset();
    Instance->ReadExclusiveSkins();
}

EventLiveOpsSingleData* EventLiveOpsController::GetEventLiveOpsSingleData(std::string_view eventName) {
    for (const auto& data : AllProgress())
        if (data->EventName == eventName) return data.get();
    return nullptr;
}

}  // namespace Orvale
