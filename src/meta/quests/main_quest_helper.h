#pragma once

namespace Orvale {

// What main quests remember besides their counters: the missions that were lost at least once, and the guns
// that have killed by a headshot.
class MainQuestHelper {
public:
    static void LoadTriggerLocal();
    static void SaveTriggerLocal();
    static bool IsAlreadyFailBefore(int missionId);
    static void PushMissionFail(int missionId);
    static void PushGunHeadKill(int gunId);
    static void ResetListGunHeadKill();
};

}  // namespace Orvale
