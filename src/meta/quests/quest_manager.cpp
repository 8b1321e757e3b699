#include "meta/quests/quest_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/progress/config_quest.h"
#include "core/is_one_of.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(QuestManager)

namespace {

// The player's record. In it, `mainQuestList` has all main quests, and `mainQuestDisplay` the ids of the
// three that the player has.
DataNetworkTransfer::UserData& PoolOwner() { return *DSystem::instance()->userData; }

// The ids of the mission's enemies. With `onlyBoss`, only the id of its boss: 0 or less if there is no boss.
std::vector<int> EnemiesOf(int mission, bool onlyBoss) {
    if (onlyBoss) return {DUtil::GetBossInBattle(mission)};
    const BattleConfig* battle = DSystem::instance()->GetConfigByID(mission);
    if (!battle) return {};
    // SpawnV2 says in which table the waves of the mission are.
    return ConfigManager::instance()
        ->GetConfigMission(battle->SpawnV2, battle->missionID)
        ->GetAllZombieId(battle->missionID);
}

}  // namespace

void QuestManager::Init() {
    auto& user = PoolOwner();
    if (!user.mainQuestList.empty()) return;
    InitVariables();
    MigrateOldSystem();
    for (const QuestRecord* record : *ConfigManager::instance()->configQuest())
        user.mainQuestList[record->questId] = MainQuestData::LoadQuestFromConfig(record->questId);
    // A quest has several rounds ("loops"), each with a higher objective. If there is only one quest, it
    // begins with its second round, which has the number 1.
    if (user.mainQuestList.size() == 1)
        for (auto& [id, quest] : user.mainQuestList) quest.SetQuestLoop(1);
    while (std::ssize(user.mainQuestDisplay) < MAIN_QUEST_MAX_QUEST) {
        const int id = GetNextQuest();
        if (id == 0) break;
        user.mainQuestDisplay.push_back(id);
    }
}

void QuestManager::InitVariables() {
    PoolOwner().mainQuestDisplay.clear();
    PoolOwner().mainQuestList.clear();
}

void QuestManager::MigrateOldSystem() { PoolOwner().mainQuestIdRunning = 1; }

int QuestManager::GenQuestId() {
    auto& user = PoolOwner();
    const int ids = static_cast<int>(user.mainQuestList.size()) + 1;
    const auto next = [&] {
        const int id = user.mainQuestIdRunning % ids;
        ++user.mainQuestIdRunning;
        return id;
    };
    const int id = next();
    return id != 0 ? id : next();  // no quest has the id 0
}

int QuestManager::GetNextQuest() {
    for (std::size_t tries = 0; tries < PoolOwner().mainQuestList.size(); ++tries) {
        const int id = GenQuestId();
        if (IsGoodQuestToAdd(id)) return id;
    }
    return 0;
}

bool QuestManager::IsGoodQuestToAdd(int id) {
    const MainQuestData* quest = GetQuestData(id);
    return quest && !IsOneOf(id, PoolOwner().mainQuestDisplay) && quest->IsValidQuest() &&
           CanGenerateThisQuest(quest->questType, quest->questObjType);
}

bool QuestManager::CanGenerateThisQuest(QuestType type, int objType) {
    const bool isAboutBoss = type == QuestType::BossKiller;
    if (type != QuestType::KillingZombie_Type && !isAboutBoss) return true;
    for (const auto& [offer, mission] : PoolOwner().DicMission())
        for (const int enemy : EnemiesOf(mission.battleInfoID, isAboutBoss))
            if (enemy > 0 && DSystem::instance()->GetConfigZombie()->GetZombieType(enemy) == objType)
                return true;
    return false;
}

void QuestManager::CheckResetIfNotCompleted(QuestType type) {
    for (auto& [id, quest] : PoolOwner().mainQuestList)
        if (quest.questType == type && !quest.IsCompleted()) quest.questCounter = 0;
}

MainQuestData* QuestManager::GetQuestData(int questId) { return PoolOwner().mainQuestList.Find(questId); }

bool QuestManager::IsQuestTypeCompleted(QuestType type) {
    const MainQuestData* first = nullptr;
    for (const auto& [id, quest] : PoolOwner().mainQuestList)
        if (quest.questType == type && (!first || id < first->questId)) first = &quest;
    return first && first->IsCompleted();
}

int QuestManager::CounterQuestDone() const {
    return static_cast<int>(std::ranges::count_if(PoolOwner().mainQuestDisplay, [](int id) {
        const MainQuestData* quest = GetQuestData(id);
        return quest && quest->IsCompleted() && !quest->isReceiveReward;
    }));
}

}  // namespace Orvale
