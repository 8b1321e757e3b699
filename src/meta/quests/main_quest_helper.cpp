#include "meta/quests/main_quest_helper.h"

#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "meta/quests/quest_manager.h"
#include "terms/quest_type.h"

namespace Orvale {

namespace {

// A list of ids in the settings store, such as "3;7;".
struct TriggerList {
    const char* key;
    std::vector<int> ids = {};

    bool Has(int id) const { return IsOneOf(id, ids); }
    void Load() {
        ids.clear();
        for (const std::string& part : engine::Split(engine::SettingsStore::GetText(key), ";"))
            if (const auto id = engine::ParseInt(part)) ids.push_back(*id);
    }
    void Save() const {
        std::string text;
        for (const int id : ids) text += engine::Format("{0};", id);
        engine::SettingsStore::SetText(key, text);
    }
};

engine::PerRun<TriggerList> listMissionFail{{"mqlistmissionfail"}},
    listGunIdHeadKillZombies{{"mqlistgunheadkill"}};

}  // namespace

void MainQuestHelper::LoadTriggerLocal() {
    listMissionFail->Load();
    listGunIdHeadKillZombies->Load();
}

void MainQuestHelper::SaveTriggerLocal() {
    listMissionFail->Save();
    listGunIdHeadKillZombies->Save();
}

bool MainQuestHelper::IsAlreadyFailBefore(int missionId) { return listMissionFail->Has(missionId); }

void MainQuestHelper::PushMissionFail(int missionId) {
    if (IsAlreadyFailBefore(missionId)) return;
    listMissionFail->ids.push_back(missionId);
    SaveTriggerLocal();
}

void MainQuestHelper::PushGunHeadKill(int gunId) {
    if (listGunIdHeadKillZombies->Has(gunId)) return;
    GameHub::instance()->questManager->Counter(QuestType::GunHeadkill);
    listGunIdHeadKillZombies->ids.push_back(gunId);
    if (QuestManager::IsQuestTypeCompleted(QuestType::GunHeadkill)) ResetListGunHeadKill();
    SaveTriggerLocal();
}

void MainQuestHelper::ResetListGunHeadKill() { listGunIdHeadKillZombies->ids.clear(); }

}  // namespace Orvale
