#include "meta/quests/main_quest_helper.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

namespace {
constexpr auto kFailedMissionsKey = "mqlistmissionfail";
engine::PerRun<std::vector<int>> listMissionFail;
}  // namespace

void MainQuestHelper::LoadTriggerLocal() {
    listMissionFail->clear();
    for (const std::string& part : engine::Split(engine::SettingsStore::GetText(kFailedMissionsKey), ";"))
        if (const auto mission = engine::ParseInt(part)) listMissionFail->push_back(*mission);
}

bool MainQuestHelper::IsAlreadyFailBefore(int missionId) {
    return std::ranges::count(*listMissionFail, missionId);
}

void MainQuestHelper::PushMissionFail(int missionId) {
    if (IsAlreadyFailBefore(missionId)) return;
    listMissionFail->push_back(missionId);
    std::string text;
    for (const int mission : *listMissionFail) text += engine::Format("{0};", mission);
    engine::SettingsStore::SetText(kFailedMissionsKey, text);
}

}  // namespace Orvale
