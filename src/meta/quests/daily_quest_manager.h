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
struct NewQuestData;  // a quest of a pass in older versions; only src/unused shows such quests

// Where the "Go" button of an unfinished quest leads. A quest with the action NONE has no such button.
// SKIP_ACCEPT means that the button also opens the card of a mission, and not only the map.
DESCRIBED_ENUM(DailyQuestAction, int, NONE = 0, ENTER_ANY_MISSION_SKIP_ACCEPT = 1, ENTER_ANY_MISSION = 2,
               ENTER_EASY_MISSION = 3, ENTER_MEDIUM_MISSION = 4, ENTER_HARD_MISSION = 5,
               ENTER_BOSS_MISSION = 6, OPEN_FREE_BOX = 7, OPEN_WEAPON = 8, OPEN_STORE = 9,
               OPEN_ACHIEVEMENT = 10, OPEN_QUEST = 11, OPEN_LUCKY_SPINNER = 12, INVITE_FRIEND = 13,
               USE_FREE_GOLD = 14, OPEN_HIJACK = 15, OPEN_RAIDBOSS = 16, LOGIN = 17)

// The rules of the daily quests. The quests themselves are in the player's save, in two lists: one for the
// normal game, and one for the short-time event (the Outbreak). "The list" is the one of the game that the
// player is in. The daily gift creates a new list. docs/quests.md shows how to add a quest.
class DailyQuestManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // When Init last ran in the normal game, in seconds since the start of the process. The quest to play for
    // some minutes (DailyQuestType::PlayGame) counts from here.
    static inline engine::PerRun<float> StartGameTime;
    // Whether the player has fired outside of a rage, and during a rage (in which enemies almost stand
    // still). Both are reset when a battle begins.
    static inline engine::PerRun<bool> ShootBeforeRage, ShootWhileRage;
    static inline engine::PerRun<bool> BuyBullet;    // only for code in src/unused
    static inline engine::PerRun<int> SuggestGunID;  // only for code in src/unused

    // ---- The list. There are two versions:
    // - Version 2 contains all quests of one table. Each new list takes the next table.
    // - Version 1 contains a few random quests from each table. The game starts with this version, and soon
    //   calls EnableNewDailyQuest. Only CheckValidDailyQuest, which runs before, can still create such a
    //   list.
    static constexpr const char* key_save_data_version = "dailyquest_dataversion";  // for `dataVersion`
    static constexpr std::array DailyQuestPerDifficulty{3, 2, 2, 1};  // version 1: how many from each table
    void Init(bool force);        // creates a new list if `force` is true, or if there is none
    void CheckValidDailyQuest();  // creates a new list if the tables no longer offer one of the quests
    void EnableNewDailyQuest() { LOGIC_VERSION = 2; }
    static int SelectedDailyQuest();  // the table from which the last list of version 2 was made
    static void SetSelectedDailyQuest(int table);
    static int UpdateAndGetValidDailyQuestIndex();  // chooses the table for the next list of version 2

    // Identifies a quest of the list, even after the list has been sorted. Once a new list has replaced the
    // old one, Find gives null for the keys of the old quests.
    struct Key {
        int list = 0;
        DailyQuestType type{};
        int objective = 0;
    };
    Key KeyOf(const DailyQuestData& quest) const;
    DailyQuestData* Find(const Key& key) const;
    int ListNumber() const { return listNumber; }  // each new list has another number

    // ---- Progress
    // Reports that the player has done something `counter` times. For a few types `counter` is the new total
    // (see ProgressAfter in the source file).
    void Counter(DailyQuestType type, int counter = 1);
    void CheckStreak();              // after a loss, the quest to win several battles in a row begins again
    int CountFinishedQuest() const;  // also counts the claimed quests
    int CountFinishedQuestButNotClaimed() const;
    int GetIndexQuestCompleteButNotClaimed() const;  // of the first such quest; -1 for none
    std::vector<DailyQuestData> GetIncompleteQuest() const;
    // Announce a finished quest in a banner, which is switched off at present.
    static void ShowNotifySuccess(const DailyQuestData& quest);
    static void ShowNotifySuccess(const NewQuestData& quest);

    // ---- Claims. Each claim is one trade (game/trade.h), and returns false if the player had nothing to
    // claim. A reward can be claimed a second time for an ad. Only the first claim also gives experience for
    // the quest pass, the extra rewards for quests ("daily pass" in the code).
    bool Claim(int index);
    bool Claim(DailyQuestData& quest);  // pays a finished quest, and pays a claimed quest once more
    // Claims the quest until it has `status`: once for CLAIMED, twice for CLAIMED_X2.
    bool ClaimUpTo(DailyQuestStatus status, const Key& key);
    static void Claim(NewQuestData& quest);  // pays nothing, and only marks the quest as claimed

    // The big reward is for finishing most quests of the list.
    int NUM_QUEST_TO_CLAIM_GOLD() const;  // how many quests it needs
    static int GOLD_FINISH_ALL_QUEST();   // how much it pays
    // In the Outbreak all quests pay something else in place of gold: coins if this is true, or else wheel
    // tickets.
    static bool PaysEventCoins();
    bool CanClaimBigReward() const;
    bool ClaimBigReward();
    bool ClaimBigRewardX2();  // pays twice, or once if the player already has the big reward

    static bool IsPassRunning();  // whether quests give experience for the quest pass
    static int PassExperienceOf(const DailyQuestData& quest);
    static bool FeedsPass(const DailyQuestData& quest);  // whether the quest's next claim gives experience

    // ---- Where a quest's button leads: daily_quest_manager_actions.cpp
    struct QuestAction {
        DailyQuestAction action = DailyQuestAction::NONE;
        bool skipAccept = false;  // for missions: opens the card of a mission, and not only the map
    };
    static QuestAction GetQuestAction(DailyQuestType type);
    static bool CanExecuteQuest(DailyQuestAction action);  // whether the button leads anywhere now
    // Goes to the place where the player can do what the quest asks for.
    static void ExecuteQuest(const DailyQuestData& quest);
    static void ExecuteQuest(const NewQuestData& quest);
    static void Open_Mission(bool skipAccept);          // see QuestAction::skipAccept
    static void Open_Free_Box();                        // the boxes in the bank
    static void Open_Weapon();                          // the gun shop
    static void Open_Store();                           // the bank, which sells things for real money
    static void Open_Achievement() { HideGuiQuest(); }  // opens nothing: achievements are switched off
    static void Open_Quest();                           // the daily quests
    static void Open_Lucky_Spinner();
    static void Open_FreeGold();  // opens nothing: the game no longer has free gold
    // These two open nothing until everything for the hijack or the raid is downloaded.
    static void Open_Hijack();
    static void Open_Raidboss();
    // Hides nothing. After a screen has closed, the map ignores clicks for some frames, and with them the
    // calls that open a screen from the map. This function ends that pause.
    static void HideGuiQuest();

    // Nothing in the game calls this.
    static constexpr std::array<std::string_view, 1> sceneNeedDownload{"BGSceneBiolab"};
    static bool IsSceneNeedDownload(std::string_view scene);

private:
    void BuildList();
    bool PayBigReward(bool doubled);
    static void GoToPlaceOf(DailyQuestType type);
    static bool IsRaidBossCached();  // whether everything for raids is downloaded
    static bool IsFarmModeCached();  // the same for hijacks, which are called farm mode in the code

    int LOGIC_VERSION = 1;  // the version of the next new list
    int dataVersion = 1;    // the version of the present list
    int listNumber = 0;     // how many lists were created since the start of the process
};

}  // namespace Orvale
