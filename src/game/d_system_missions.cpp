#include <algorithm>

#include "battle/boss_traits.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_loop_mission.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/liveops/config_raidboss.h"
#include "config/tables/loading/config_load_scene.h"
#include "core/is_one_of.h"
#include "debug/cheats/fast_play.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/tower/tower_info_view.h"
#include "terms/zombie_model.h"

namespace Orvale {

namespace {

// The map shows one mission at each of its places ("slots"). Further missions of the same slot wait in a
// queue, and the first of them moves up when the shown mission is won.

// During these missions the map shows several missions at once.
constexpr int kFirstWithSeveralShown = 12, kLastWithSeveralShown = 22;

bool IsRaid(MissionType type) { return type == MissionType::RaidBoss || type == MissionType::RaidBoss_QZ2; }

// The missions that the map shows, then those that wait in the queues.
std::vector<int> OpenMissions(DataNetworkTransfer::UserData& user) {
    std::vector<int> battles;
    for (const auto& [slot, mission] : user.DicMission()) battles.push_back(mission.battleInfoID);
    for (const auto& [slot, queue] : user.BackupList())
        for (const MisssionInfo& mission : queue) battles.push_back(mission.battleInfoID);
    return battles;
}

}  // namespace

// ---- Which battle

MisssionInfo DSystem::GetCurMissionSelect() const {
    // The hijack (FarmMode) and the tower (Extreme) have no missions on the map. For the hijack,
    // GetConfigByID ignores the number.
    if (missiontype() == MissionType::FarmMode || missiontype() == MissionType::Extreme) {
        const BattleConfig* battle = GetConfigByID(TowerInfoView::CurTower());
        return battle ? MisssionInfo(battle->battleInfoID, /*iconID=*/0, battle->idPosition) : MisssionInfo();
    }
    const int missionOfCheat = FastPlay::missionID();  // 0 unless a developer has chosen one
    if (missionOfCheat && GetConfigByID(missionOfCheat)) return MisssionInfo(missionOfCheat);
    return userData->GetDicByBattleId(curBattleIDSelect);
}

BattleConfig* DSystem::GetCurBattleSelect() const {
    return GetConfigByID(GetCurMissionSelect().battleInfoID);
}
BattleConfig* DSystem::GetConfigByID(int battle) const { return GetConfigByID(battle, missiontype()); }

BattleConfig* DSystem::GetConfigByID(int battle, MissionType type) const {
    if (type == MissionType::None) type = missiontype();
    ConfigManager& tables = *ConfigManager::instance();
    if (IsRaid(type) && raidbossInfo)
        return tables.configBattleRaidBoss()->GetConfigByID(raidbossInfo->battleId, type);
    if (type == MissionType::Extreme) return tables.configTowerMode()->GetConfigByID(battle, type);
    if (type == MissionType::FarmMode) return FarmModeManager::Instance()->GetCurBattleConfig();
    return GetMainMissionBattleConfigById(battle);
}

BattleConfig* DSystem::GetMainMissionBattleConfigById(int battle) const {
    ConfigBattle* battles = ConfigManager::instance()->configBattle();
    return battles ? battles->GetConfigByID(battle, MissionType::Normal) : nullptr;
}

ConfigZombie* DSystem::GetConfigZombie() const {
    return IsRaid(missiontype()) ? ConfigManager::instance()->configZombieRaidBoss()
                                 : ConfigManager::instance()->configZombie();
}

int DSystem::MaxNonLoopMission() const {
    return ConfigManager::instance()->configBattle()->MaxNonLoopMission();
}

// ---- What is open

int DSystem::GetLowestMissionID() const {
    const std::vector<int> open = OpenMissions(*userData);
    return open.empty() ? std::numeric_limits<int>::max() : std::ranges::min(open);
}

int DSystem::GetHighestMissionID() const {
    constexpr int kFirstMission = 1;
    std::vector<int> open = OpenMissions(*userData);
    open.insert(open.end(), {backupLastOneMissionId, kFirstMission});  // so a win never lowers the result
    return std::ranges::max(open);
}

// Tells analytics how far the player is. While the map shows several missions at once, the second of them
// says that best, or the next mission in the first queue.
int DSystem::GetHighestMissionId_ForTracking() const {
    const int lowest = GetLowestMissionID();
    if (lowest < kFirstWithSeveralShown) return lowest;
    if (lowest > kLastWithSeveralShown) return GetHighestMissionID();
    const auto& shown = userData->DicMission();
    const auto queue =
        userData->BackupList().empty() ? std::vector<MisssionInfo>() : userData->BackupList().begin()->second;
    if (queue.size() > 1) return queue.front().battleInfoID;
    if (shown.size() < 2) return GetHighestMissionID();
    const int second = std::next(shown.begin())->second.battleInfoID;
    return queue.empty() ? second : std::min(second, queue.front().battleInfoID);
}

std::string DSystem::GetDisplayMissions() const {
    std::string text;
    for (const auto& [slot, mission] : userData->DicMission())
        text += std::to_string(mission.battleInfoID) + ";";
    return text;
}

void DSystem::RemoveMissionById(int battle) {
    const auto& shown = userData->DicMission();
    const auto found =
        std::ranges::find_if(shown, [&](const auto& entry) { return entry.second.battleInfoID == battle; });
    const std::optional<int> slot = found == shown.end() ? std::nullopt : std::optional(found->first);
    if (slot) RemoveMission(*slot);
    CheckRemoveMission(battle, slot);
    // A daily raid is no mission of the campaign, so its number must not count as a won mission.
    if (missiontype() != MissionType::RaidBoss_QZ2) userData->BattleCompletedVal().Add(battle);
}

// The mission at this place of the map was won. The texts `dataPreviewZombie` note which new enemies were
// introduced to the player: now they count as known.
void DSystem::RemoveMission(int slot) {
    const MisssionInfo* mission = userData->DicMission().Find(slot);
    if (!mission) return;
    userData->dataPreviewZombie += userData->dataPreviewZombieTemp;
    if (IsBossMission(mission->battleInfoID)) ++userData->curLevelBossMission;
    if (const auto place = std::ranges::find(listCurPosMission, mission->idPosition);
        place != listCurPosMission.end())
        listCurPosMission.erase(place);
    backupLastOneMissionId = GetHighestMissionID();
    userData->DicMission().erase(slot);
}

// In spite of its name this removes nothing. It marks the mission as ended.
void DSystem::RemoveAfterEndMission(int slot) {
    if (MisssionInfo* mission = userData->DicMission().Find(slot)) mission->iconID = MisssionInfo::kEnded;
}

// Removes the battle from its queue, if it waits there. Then the first mission of that queue, or of the queue
// at `slot`, moves up if nothing is shown in its place.
void DSystem::CheckRemoveMission(int battle, std::optional<int> slot) {
    auto& queues = userData->BackupList();
    for (const auto& [key, queue] : queues)
        if (IsOneOf(battle, queue, &MisssionInfo::battleInfoID)) slot = key;
    std::vector<MisssionInfo>* queue = slot ? queues.Find(*slot) : nullptr;
    if (!queue || queue->empty()) return;
    if (const auto queued = std::ranges::find(*queue, battle, &MisssionInfo::battleInfoID);
        queued != queue->end())
        queue->erase(queued);
    if (!queue->empty() && !userData->DicMission().contains(*slot)) {
        userData->DicMission()[*slot] = queue->front();
        queue->erase(queue->begin());
    }
    if (queue->empty()) queues.erase(*slot);
}

// Sorts each shown mission into the slot of its own place on the map.
void DSystem::ReloadConfigMissions() {
    for (const auto& [slot, mission] : std::exchange(userData->DicMission(), {}))
        userData->DicMission()[mission.idPosition] = mission;
}

// Nothing reads what SetInfoFCP and UpdateBattleResultForPromoTrigger note.

void DSystem::SetInfoFCP(MissionType type, int mission, bool won) {
    const bool isMain = type == MissionType::Normal || type == MissionType::EventShortTime;
    lastMissionId = isMain ? mission : -1;
    if (isMain) isLastMissionWin = won;
}

void DSystem::UpdateBattleResultForPromoTrigger(int /*mission*/, bool won) {
    constexpr int kWinsForTrigger = 2;  // a single loss triggers, too
    if (won) ++_winInRow;
    if (won && _winInRow < kWinsForTrigger) return;
    _winInRow = 0;
    _triggered = true;
}

// ---- What kind of battle

// A boss comes either as the battle's own boss (`bossID`, "central"), or as one of the enemies in its waves.

bool DSystem::IsBossMission(int id) const {
    const BattleConfig* battle = GetMainMissionBattleConfigById(id);
    return battle && (battle->type == "B" || battle->bossID != 0);  // "B" stands for boss
}

bool DSystem::IsCentralBossMission(const BattleConfig* battle) { return battle && battle->bossID != 0; }

// The column SpawnV2 says which of the three tables has the battle's waves: 0, 1 (V2) or 2 (V3).
bool DSystem::IsUseZombieSpawnV2(const BattleConfig* battle) { return battle && battle->SpawnV2 == 1; }
bool DSystem::IsUseZombieSpawnV3(const BattleConfig* battle) { return battle && battle->SpawnV2 == 2; }

// In spite of its name this is also true for a battle with a boss of its own, outside of the waves.
bool DSystem::IsWaveBasedBossMission(const BattleConfig* battle) const {
    return IsCentralBossMission(battle) || GetFirstBossFromWaveBasedBossMission(battle);
}

ZombieRecord* DSystem::GetFirstBossFromWaveBasedBossMission(const BattleConfig* battle) const {
    const ConfigMission* waves =
        battle ? ConfigManager::instance()->GetConfigMission(battle->SpawnV2, battle->missionID) : nullptr;
    if (!waves) return nullptr;
    for (const int zombie : waves->GetAllZombieId(battle->missionID))
        if (GetConfigZombie()->GetIsBoss(zombie)) return GetConfigZombie()->GetZombieRecord(zombie);
    return nullptr;
}

// The bosses of the squad raid and of the hijack don't count.
bool DSystem::IsBossType(ZombieModel type) {
    const BossTraits& boss = BossTraits::Of(type);
    return boss.IsBoss() && boss.isOfMissions;
}

bool DSystem::IsScene(std::string_view bundleName) {
    return ConfigManager::instance()->ConfigLoadScene()->FindFirst(
        [&](const ConfigLoadSceneRecord& scene) { return scene.BundleName == bundleName; });
}

double DSystem::GetCurrentPowerSuggest() const { return GetPowerSuggest(GetCurBattleSelect()); }

// The power that the game recommends for a battle. After the last mission the game repeats earlier ones with
// more health and money ("loop missions"). For those, the table calculates `SuggestPower`. In the Outbreak
// the result is the power of a gun of the recommended level.
double DSystem::GetPowerSuggest(const BattleConfig* battle) const {
    if (!battle) return 0;
    const auto& loops = ConfigManager::instance()->ConfigLoopMission()->records;
    const bool isLoopMission = !loops.empty() && battle->battleInfoID >= loops.front()->CheckpointMission;
    if (isLoopMission) return battle->SuggestPower;
    return EventShortTimeController::IsInSpecialSpace()
               ? GunSystem::instance()->GetGunPower(battle->suggestGunLevel)
               : battle->suggestGunPower;
}

// The health of a boss's weak points is a multiple of this number: the player's own power in a daily raid,
// else the power that the battle recommends.
double DSystem::GetBossWeapointHpRate() const {
    return missiontype() == MissionType::RaidBoss_QZ2 ? GunSystem::instance()->GetFirePowerUI()
                                                      : GetCurrentPowerSuggest();
}

}  // namespace Orvale
