#pragma once

namespace Orvale {

// What main quests remember besides their counters: the missions that were lost at least once.
class MainQuestHelper {
public:
    static void LoadTriggerLocal();
    static bool IsAlreadyFailBefore(int missionId);
    static void PushMissionFail(int missionId);
    static void PushGunHeadKill(int /*gunId*/) {}  // no main quest asks for them
};

}  // namespace Orvale
