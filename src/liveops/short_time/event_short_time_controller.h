#pragma once

#include <functional>
#include <optional>

#include "engine/core/event.h"
#include "engine/core/per_run.h"
#include "game/save/stored_value.h"
#include "liveops/event_on_map.h"
#include "liveops/short_time/config_event_short_time_first_record.h"
#include "ui/framework/view_types.h"

namespace engine {
class Picture;
class PictureAtlas;
class Template;
}  // namespace engine

class QueryEventResponse;

namespace Orvale {

class EventShortTimeUIIntroduceController;

// The event that takes the player to a space of its own for a few days: he begins again at gun level 1,
// without cash, with battles, quests and prices that come in the event's config bundle. What he reaches there
// is paid into his normal game at the end. docs/events.md tells how one is made.
//
// `_checks.cpp` finds the event and its bundles, `_space.cpp` is the way into its space and out of it, and
// `_economy.cpp` its tables and data.
class EventShortTimeController : public EventOnMap {
    DESCRIBED(EventOnMap)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, DownloadFirstBundle = 1, CheckingEvent = 2,
                          WaitingDownloadBundle = 3, InNormalSpaceEvent = 4, ShowIntroduce = 5,
                          InSpecialSpaceEvent = 6, CollectReward = 7, EndEvent = 8, WatingToNextEvent = 9,
                          WaitingEventLocal = 10)

    // Missions won before the icon comes up, and before the player may enter.
    static constexpr int EST_MissionUnlockIcon = 7, EST_MissionUnlockEvent = 30;
    static constexpr int EST_NumberMissionDownload = 50, EST_numberGunUpgradeAvailablePerGun = 30;

    EventShortTimeController() : EventOnMap("17", EST_MissionUnlockIcon) {}

    static inline engine::Ref<EventShortTimeController> Instance;
    static inline engine::PerRun<bool> ForceNormalSpace;  // rewards being shown go to the normal game
    static void InNormalSpace(const std::function<void()>& grant);  // and are given to it, wherever he is
    static engine::Event<>& OnStateChanged();  // the player has entered or left its space

    // ---- Where the player is. In that space everything that the event has a copy of uses the copy.
    static bool IsInSpecialSpace();
    static int FormInSpace();  // 1 has free spins, 2 a wheel, 3 a slot machine; 0 in the normal game
    static bool HasTokens() { return FormInSpace() == 3; }  // and coins for its machine
    static bool IsHaveBackkey();
    static void OnBackUGUI(ViewLayerType layer);  // the back key, while it has it
    bool IsUnlocked() const;                      // he has won enough to enter
    void BackToWorldMap();                        // closes what lies over the map

    // ---- The event
    ConfigEventShortTimeFirstRecord CurEvent;  // without a name: none
    MyState CurMyState = MyState::None;
    void SetMyState(MyState state);
    // When it ends, or when it starts if it has not begun, in seconds of the clock.
    std::optional<std::int64_t> NextMoment() const;
    std::int64_t Remainingtime() const;  // seconds until then
    bool IsEventOfNewUser() const;       // built in, and without a leaderboard
    void FetchEvent();                   // looks anew when the last look led to none
    void OnEndCollectRewards() { SetMyState(MyState::EndEvent); }

    // The event that he is in.
    static constexpr StoredJson<ConfigEventShortTimeFirstRecord> EventData{
        {{"EST_event_name", Space::Normal}}};
    // Milestones that have paid.
    static constexpr StoredInt EventCollected{{"EST_event_collected", Space::Normal}};
    static constexpr StoredInt CollectRewardLeaderboard{{"EST_event_leaderboard_collected", Space::Normal}};
    static constexpr StoredInt StartEventPlayerGachaLevel{{"start_est_player_gacha_level", Space::Normal}, 1};
    static constexpr StoredInt StartEventPlayerGachaLevelInited{
        {"start_est_player_gacha_level_inited", Space::Normal}};

    // ---- What follows from its form
    static int GetMilestoneCount();
    std::string GetMilestoneText(int needed) const;  // "500+", "Win battle 12"
    int GetMissionCompleteText() const;              // these two are texts' ids
    int GetMilestoneViewDes() const;
    static bool HaveFreeSpinFeature() { return FormInSpace() == 1; }
    static bool SpinAvailable();  // he can pay for a spin of its wheel or machine
    static std::string GetTokenBoosterDesString();

    // Rewards in cards grow with the level of the boxes.
    static int GetSpinnerMultipliedCardCount(int cardCount);
    static int GetMilestoneRewardMultipliedCardCount(int cardCount);

    // ---- Its pictures and things; absent when it has none of that name
    static constexpr const char* EST_COIN_SPRITE_NAME = "EST_Coin";
    std::string EST_TOKEN_SPRITE_NAME_THEME() const { return Themed("EST_Token"); }
    std::string EST_HIDDEN_OBJECT_NAME_THEME() const { return Themed("EST_Hidden_Object"); }
    std::string Themed(const std::string& name) const;
    static engine::Ref<engine::Picture> GetEventSpecialSprite(const std::string& name);
    static engine::Ref<engine::Template> GetEventSpecialObject(const std::string& name);
    static engine::Ref<engine::Picture> GetSpriteRGB(std::string_view name);
    static engine::Ref<engine::Picture> GetSpriteRGBA(std::string_view name);
    engine::Ref<engine::PictureAtlas> AtlasRGBA, AtlasRGB;  // shared by all its runs

    engine::Ref<EventShortTimeUIIntroduceController> UIIntroduce;  // the panel that leads into its space

    void OnEventIconClick() override;
    void OnBtnExploreClick() { LeaveIntroduction(MyState::InSpecialSpaceEvent); }
    void OnBtnCloseIntroduceClick() { LeaveIntroduction(MyState::InNormalSpaceEvent); }
    void OnCloseEventFirstShow();
    void ClearDataEvent();  // nothing of its space is left

private:
    void OnCreate() override;
    engine::Routine<> Begin() override;
    bool IsAwake() const override { return CurMyState != MyState::None; }
    void OnSecond() override;
    void RefreshIcon() override;
    std::string StateText() const override;

    // ---- checks
    static std::vector<ConfigEventShortTimeFirstRecord> LocalEventNewUser();
    static bool HasLocalEvent();
    static void InitLocalEvent();
    engine::Routine<> CheckEvent();
    engine::Routine<> SyncEvent();
    engine::Routine<> FindEvent();
    void OnNextEvent(int code, const QueryEventResponse& answer);
    void Adopt(const ConfigEventShortTimeFirstRecord& event);
    bool HasEnded() const;
    MyState StateByTime() const;

    engine::Routine<bool> LoadConfigs();
    engine::Routine<> LoadBundle();
    engine::Routine<> DownloadAndGoOn();
    void NeedBundlesOfMissions();

    // ---- space
    void EnterSpace();
    void LeaveSpace();
    void RefreshScreens() const;
    void BeginCollecting();
    void End();
    void LeaveIntroduction(MyState state);
    engine::Routine<> CloseScreens();
    void ShowLocked() const;

    // ---- economy
    void LoadSpecialTables();
    static void DropSpecialTables();
    static void LoadSomeUserData();
    static void GiveDefaultGuns();

    bool isPastGates = false;
    bool newEvent = false;  // the schedule names another event than the stored one, which has thereby ended
    engine::RoutineHandle check;
    Bundle assetBundleConfig;                         // of the current event
    std::string theme;                                // of its pictures; empty for the plain ones
    engine::Ref<engine::SceneObject> EventFirstShow;  // greets him on his first visit
};

}  // namespace Orvale
