#include <algorithm>

#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/save/stored_value.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/real_time_controller.h"

// Saves how far the player is in each event. The progress is never deleted: if an event of the same name
// comes later, the player goes on from there.
namespace Orvale {

namespace {

// `Space::Normal`: these values belong to the normal game, not to the campaign of the Outbreak event.
constexpr StoredText kProgress{{"ELO_Data", Space::Normal}};
constexpr StoredJson<std::vector<std::string>> kExclusiveSkins{{{"ELO_ExclusiveSkins", Space::Normal}}};
constexpr StoredJson<std::map<std::string, std::int64_t, std::less<>>> kNextExclusiveSkins{
    {{"ELO_NextExclusiveSkins", Space::Normal}}};

// If a part of the saved text can't be read, the next save would lose this part. So the whole text is then
// also kept under a second key.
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

// Doesn't load anything, in spite of its name. It creates the progress in events that are new to the player,
// and updates the end of the other events, which can have come again or been prolonged.
void EventLiveOpsController::LoadData() {
    bool hasChanged = false;
    for (const Record& event : ListEventLiveOpsActivated) {
        if (auto* const known = GetEventLiveOpsSingleData(event.EventName)) {
            hasChanged |= known->EventEndTimeStamp != event.EventEndTimeStamp;
            known->EventEndTimeStamp = event.EventEndTimeStamp;
            continue;
        }
        const auto data = EventProgress::New(event.EventLiveOpsType);
        if (!data) continue;
        data->EventName = event.EventName;
        data->EventEndTimeStamp = event.EventEndTimeStamp;
        const auto today = static_cast<int>(RealTimeController::Seconds() / DUtil::kSecondsInDay);
        data->LastDayPlayed = today - 1;  // nothing reads this value
        data->MaxBattleCompleted = DSystem::instance()->userData->battleCompleted.Max();
        AllProgress().push_back(data);
        hasChanged = true;
    }
    if (hasChanged) Save();
}

// Saves the progress and the rest of the game with a single write to the disk.
void EventLiveOpsController::Save() {
    const engine::SettingsStore::OneFlush oneFlush;  // delays all flushes until the function ends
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

// The progress is read again when it is next needed.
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
