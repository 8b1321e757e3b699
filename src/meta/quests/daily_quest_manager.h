#pragma once

#include <array>
#include <string_view>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/scene/component.h"

namespace Orvale {

enum class DailyQuestStatus : int;
enum class DailyQuestType : int;
struct DailyQuestData;
struct NewQuestData;

DESCRIBED_ENUM(DailyQuestAction, int, NONE = 0, ENTER_ANY_MISSION_SKIP_ACCEPT = 1, ENTER_ANY_MISSION = 2,
               ENTER_EASY_MISSION = 3, ENTER_MEDIUM_MISSION = 4, ENTER_HARD_MISSION = 5,
               ENTER_BOSS_MISSION = 6, OPEN_FREE_BOX = 7, OPEN_WEAPON = 8, OPEN_STORE = 9,
               OPEN_ACHIEVEMENT = 10, OPEN_QUEST = 11, OPEN_LUCKY_SPINNER = 12, INVITE_FRIEND = 13,
               USE_FREE_GOLD = 14, OPEN_HIJACK = 15, OPEN_RAIDBOSS = 16, LOGIN = 17)

// The rules of the day's quests, which lie in the save record. The day's gift starts a new list.
// docs/quests.md tells how to add one.
class DailyQuestManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<float> StartGameTime;  // real seconds; play time counts from here
    static inline engine::PerRun<bool> ShootBeforeRage, ShootWhileRage, BuyBullet;
    static inline engine::PerRun<int> SuggestGunID;

    // ---- The list: one whole table (version 2), or a few quests by chance from each (version 1)
    static constexpr const char* key_save_data_version = "dailyquest_dataversion";
    static constexpr std::array DailyQuestPerDifficulty{3, 2, 2, 1};
    void Init(bool force);  // without force only when there is none
    void CheckValidDailyQuest();
    void EnableNewDailyQuest() { LOGIC_VERSION = 2; }
    static int SelectedDailyQuest();  // the table of today's quests
    static void SetSelectedDailyQuest(int table);
    static int UpdateAndGetValidDailyQuestIndex();

    // Names a quest while the list is sorted anew, and none once it is replaced.
    struct Key {
        int list = 0;
        DailyQuestType type{};
        int objective = 0;
    };
    Key KeyOf(const DailyQuestData& quest) const;
    DailyQuestData* Find(const Key& key) const;
    int ListNumber() const { return listNumber; }

    // ---- Progress
    void Counter(DailyQuestType type, int counter = 1);
    void CheckStreak();  // what was won in a row counts only as long as the streak lasts
    int CountFinishedQuest() const;
    int CountFinishedQuestButNotClaimed() const;
    int GetIndexQuestCompleteButNotClaimed() const;  // -1 for none
    std::vector<DailyQuestData> GetIncompleteQuest() const;
    static void ShowNotifySuccess(const DailyQuestData& quest);
    static void ShowNotifySuccess(const NewQuestData& quest);

    // ---- Claims. Each is one trade; false when nothing was due. Whatever is paid for the first time also
    // feeds the quest pass.
    bool Claim(int index);
    bool Claim(DailyQuestData& quest);  // pays a finished quest, and a claimed one a second time
    bool ClaimUpTo(DailyQuestStatus status, const Key& key);
    static void Claim(NewQuestData& quest);
    int NUM_QUEST_TO_CLAIM_GOLD() const;
    static int GOLD_FINISH_ALL_QUEST();
    // The event's currency in place of gold; events without one pay wheel tickets.
    static bool PaysEventCoins();
    bool CanClaimBigReward() const;
    bool ClaimBigReward();
    bool ClaimBigRewardX2();  // with the plain one, if that is still to be had
    static bool IsPassRunning();
    static int PassExperienceOf(const DailyQuestData& quest);
    static bool FeedsPass(const DailyQuestData& quest);  // with its next claim

    // ---- Where a quest's button leads: daily_quest_manager_actions.cpp
    struct QuestAction {
        DailyQuestAction action = DailyQuestAction::NONE;
        bool skipAccept = false;  // straight to the mission's card, not only to the map
    };
    static QuestAction GetQuestAction(DailyQuestType type);
    static bool CanExecuteQuest(DailyQuestAction action);
    static void ExecuteQuest(const DailyQuestData& quest);
    static void ExecuteQuest(const NewQuestData& quest);
    static void Open_Mission(bool skipAccept);
    static void Open_Free_Box();
    static void Open_Weapon();
    static void Open_Store();
    static void Open_Achievement() { HideGuiQuest(); }  // they are switched off
    static void Open_Quest();
    static void Open_Lucky_Spinner();
    static void Open_FreeGold();
    static void Open_Hijack();
    static void Open_Raidboss();
    static void HideGuiQuest();  // the map below doesn't take the same tap

    static constexpr std::array<std::string_view, 1> sceneNeedDownload{"BGSceneBiolab"};
    static bool IsSceneNeedDownload(std::string_view scene);

private:
    void BuildList();
    bool PayBigReward(bool doubled);
    static void GoToPlaceOf(DailyQuestType type);
    static bool IsRaidBossCached();
    static bool IsFarmModeCached();

    int LOGIC_VERSION = 1;  // of the next list
    int dataVersion = 1;    // of this one
    int listNumber = 0;     // how often it was replaced in this run
};

}  // namespace Orvale
