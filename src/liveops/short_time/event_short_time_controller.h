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

// The Outbreak, which the code calls the short-time event, or EST. For a few days the player has a second
// game, which is called the event's space. He begins there at gun level 1 and without cash. The battles,
// quests and prices come from the event's bundle. At the end he gets rewards in his normal game.
// docs/events.md explains how to make such an event.
//
// The class has three more source files: event_short_time_controller_checks.cpp finds the event and its
// bundles, …_space.cpp takes the player into the event's space and back, and …_economy.cpp has the tables and
// the player's data.
class EventShortTimeController : public EventOnMap {
    DESCRIBED(EventOnMap)
public:
    // - None: there is no event, or its content is missing.
    // - DownloadFirstBundle, CheckingEvent: the game is looking for an event.
    // - WaitingEventLocal: a built-in event for new players waits until the player has won enough missions.
    // - WatingToNextEvent: the next event is known, but hasn't begun.
    // - WaitingDownloadBundle: the event's bundles must be downloaded. A tap on the icon starts that.
    // - InNormalSpaceEvent: an event runs, and the player is in his normal game.
    // - ShowIntroduce: the panel is open that leads into the event's space.
    // - InSpecialSpaceEvent: the player is in the event's space.
    // - CollectReward: the event is over, and the player can collect his rewards.
    // - EndEvent: he has collected them, or there are none. The event's data are deleted now.
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, DownloadFirstBundle = 1, CheckingEvent = 2,
                          WaitingDownloadBundle = 3, InNormalSpaceEvent = 4, ShowIntroduce = 5,
                          InSpecialSpaceEvent = 6, CollectReward = 7, EndEvent = 8, WatingToNextEvent = 9,
                          WaitingEventLocal = 10)

    // The missions that the player must have won before the icon shows, and before he can enter the event.
    static constexpr int EST_MissionUnlockIcon = 7, EST_MissionUnlockEvent = 30;
    static constexpr int EST_NumberMissionDownload = 50;  // the number of battles in the event
    // How many levels each gun that the player owns adds to the highest gun level in the event.
    static constexpr int EST_numberGunUpgradeAvailablePerGun = 30;

    // "17" is the name of the place on the map where the icon stands.
    EventShortTimeController() : EventOnMap("17", EST_MissionUnlockIcon) {}

    static inline engine::Ref<EventShortTimeController> Instance;
    // While this is true, IsInSpecialSpace is false, so the game uses the values of the normal game.
    static inline engine::PerRun<bool> ForceNormalSpace;
    // Calls `grant` with ForceNormalSpace set. Rewards that it gives go to the normal game, even if the
    // player is in the event's space.
    static void InNormalSpace(const std::function<void()>& grant);
    static engine::Event<>& OnStateChanged();  // raised when the player enters or leaves the event's space

    // ---- Where the player is. In the event's space, the game uses the event's own tables and saved values.
    static bool IsInSpecialSpace();
    // The form of the event: 1 has free spins, 2 a wheel, 3 a slot machine. 0 if the player is in his normal
    // game.
    static int FormInSpace();
    static bool HasTokens() { return FormInSpace() == 3; }  // form 3 also has coins for the slot machine
    static bool IsHaveBackkey();                            // whether the back key calls OnBackUGUI
    static void OnBackUGUI(ViewLayerType layer);
    bool IsUnlocked() const;  // whether the player has won enough missions to enter
    void BackToWorldMap();    // closes all screens over the map

    // ---- The event
    ConfigEventShortTimeFirstRecord CurEvent;  // the event's name is empty if there is no event
    MyState CurMyState = MyState::None;
    void SetMyState(MyState state);  // also does what belongs to the change, such as entering the space
    // When the event ends, or when it begins if it hasn't begun yet. In seconds since 1970.
    std::optional<std::int64_t> NextMoment() const;
    std::int64_t Remainingtime() const;  // seconds until NextMoment; 0 without an event
    bool IsEventOfNewUser() const;  // whether it is a built-in event for new players, without a leaderboard
    void FetchEvent();              // looks for an event again if the last search has found none
    void OnEndCollectRewards() { SetMyState(MyState::EndEvent); }

    // The saved record of the event that the player takes part in. Space::Normal in these values means that
    // their keys are the same inside and outside of the event's space.
    static constexpr StoredJson<ConfigEventShortTimeFirstRecord> EventData{
        {{"EST_event_name", Space::Normal}}};
    // The number of milestones whose rewards the player has collected.
    static constexpr StoredInt EventCollected{{"EST_event_collected", Space::Normal}};
    // 1 when the player has collected the reward for his rank.
    static constexpr StoredInt CollectRewardLeaderboard{{"EST_event_leaderboard_collected", Space::Normal}};
    // The level of the normal game's card boxes when the player entered the event for the first time. The
    // second value is 1 if this level has been noted.
    static constexpr StoredInt StartEventPlayerGachaLevel{{"start_est_player_gacha_level", Space::Normal}, 1};
    static constexpr StoredInt StartEventPlayerGachaLevelInited{
        {"start_est_player_gacha_level_inited", Space::Normal}};

    // ---- What depends on the event's form
    // How far the player has come on the way to the milestones: his highest won battle, beaten bosses or
    // tokens.
    static int GetMilestoneCount();
    std::string GetMilestoneText(int needed) const;  // "500+", "Win mission 12"
    int GetMissionCompleteText() const;              // this function and the next return the ids of texts
    int GetMilestoneViewDes() const;
    static bool HaveFreeSpinFeature() { return FormInSpace() == 1; }
    static bool SpinAvailable();  // whether the icon of the wheel or slot machine has a red dot
    static std::string GetTokenBoosterDesString();  // describes the booster that brings more tokens

    // The number of cards in a reward. It grows with the level of the card boxes: the spinner uses the
    // present level, the milestones use the level of the normal game when the event began.
    static int GetSpinnerMultipliedCardCount(int cardCount);
    static int GetMilestoneRewardMultipliedCardCount(int cardCount);

    // ---- Pictures and templates of the event. The functions return null if the event has none of that name.
    static constexpr const char* EST_COIN_SPRITE_NAME = "EST_Coin";
    std::string EST_TOKEN_SPRITE_NAME_THEME() const { return Themed("EST_Token"); }
    std::string EST_HIDDEN_OBJECT_NAME_THEME() const { return Themed("EST_Hidden_Object"); }
    std::string Themed(const std::string& name) const;  // adds the event's theme: "EST_Token_Frost"
    // These two functions look in the event's own bundle.
    static engine::Ref<engine::Picture> GetEventSpecialSprite(const std::string& name);
    static engine::Ref<engine::Template> GetEventSpecialObject(const std::string& name);
    static engine::Ref<engine::Picture> GetSpriteRGB(std::string_view name);   // from AtlasRGB
    static engine::Ref<engine::Picture> GetSpriteRGBA(std::string_view name);  // from AtlasRGBA
    engine::Ref<engine::PictureAtlas> AtlasRGBA, AtlasRGB;  // the pictures that all events share

    // The panel that leads into the event's space.
    engine::Ref<EventShortTimeUIIntroduceController> UIIntroduce;

    void OnEventIconClick() override;
    // The two buttons of the introduction: the first leads into the event's space, the second closes the
    // panel.
    void OnBtnExploreClick() { LeaveIntroduction(MyState::InSpecialSpaceEvent); }
    void OnBtnCloseIntroduceClick() { LeaveIntroduction(MyState::InNormalSpaceEvent); }
    void OnCloseEventFirstShow();  // the player closes the greeting of his first visit
    void ClearDataEvent();         // deletes all of the player's data of the event's space

private:
    void OnCreate() override;
    engine::Routine<> Begin() override;
    bool IsAwake() const override { return CurMyState != MyState::None; }
    void OnSecond() override;
    void RefreshIcon() override;
    std::string StateText() const override;

    // ---- The search for an event, in event_short_time_controller_checks.cpp
    static std::vector<ConfigEventShortTimeFirstRecord> LocalEventNewUser();  // the built-in events
    static bool HasLocalEvent();     // whether InitLocalEvent has to create the built-in events
    static void InitLocalEvent();    // the days of the built-in events are counted from this call
    engine::Routine<> CheckEvent();  // the whole search; calls the next two functions
    engine::Routine<> SyncEvent();   // goes on with the stored event
    engine::Routine<> FindEvent();   // looks for a new event
    void OnNextEvent(int code, const QueryEventResponse& answer);  // gets the answer to the request of End
    void Adopt(const ConfigEventShortTimeFirstRecord& event);      // makes this event the current one
    MyState StateByTime() const;  // the state that follows from the event's dates

    engine::Routine<bool> LoadConfigs();  // false if the event's bundle can't be loaded
    engine::Routine<> LoadBundle();       // loads the pictures that all events share
    engine::Routine<> DownloadAndGoOn();  // runs when the player has tapped the icon
    void NeedBundlesOfMissions();         // lists the bundles that the event's battles need, for the download

    // ---- In event_short_time_controller_space.cpp. The last three are in event_short_time_controller.cpp.
    void EnterSpace();
    static void GiveDefaultGuns();  // the guns with which everybody begins
    void LeaveSpace();
    void RefreshScreens() const;  // shows the values of the other space
    void BeginCollecting();       // also ends the event at once if the player gets no reward
    void End();                   // deletes the event's data, and asks the server for the next event
    void LeaveIntroduction(MyState state);
    engine::Routine<> CloseScreens();
    void ShowLocked() const;  // tells how many missions the player must win first

    // ---- In event_short_time_controller_economy.cpp
    void LoadSpecialTables();         // puts the event's tables in the place of the normal ones
    static void DropSpecialTables();  // brings the normal tables back
    static void LoadSomeUserData();   // loads the event's quests

    bool isPastGates = false;  // whether all conditions for the first search are met
    // Whether the server's calendar has another event than the stored one. The stored event has then ended.
    bool newEvent = false;
    engine::RoutineHandle check;  // the search for an event, or the download of its bundles
    Bundle assetBundleConfig;     // the event's bundle, with its tables and pictures
    std::string theme;            // the suffix of the pictures; empty for the plain ones
    engine::Ref<engine::SceneObject> EventFirstShow;  // the greeting on the player's first visit
};

}  // namespace Orvale
