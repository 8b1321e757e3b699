#pragma once

namespace Orvale {

// Two saved lists for main quests: the missions that the player has lost at least once, and the guns with
// which he has killed an enemy by a headshot. Main quests are switched off, but battles still fill these
// lists.
class MainQuestHelper {
public:
    static void LoadTriggerLocal();  // reads both lists from the settings store
    static void SaveTriggerLocal();
    static bool IsAlreadyFailBefore(int missionId);  // whether the player has lost the mission at least once
    static void PushMissionFail(int missionId);
    static void PushGunHeadKill(int gunId);  // adds the gun, and reports it to the main quest about such guns
    static void ResetListGunHeadKill();      // so that the quest can count the same guns again
};

}  // namespace Orvale
