#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "engine/data/value.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "services/analytics/apps_flyer_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/guide/qz2_tutorial_controller.h"

namespace Orvale {

namespace {

// A button of the map.
struct MapElement {
    std::string_view function;  // the button's name in the game
    std::string_view name;      // the button's name in events
    bool hasScreen = false;     // what the player does on the button's screen is reported, too
};
constexpr MapElement kMapElements[] = {
    {"Battle", "Mission", true}, {"Shop", "Gun", true},  {"Payment", "Bank", true}, {"RaidBoss", "RaidBoss"},
    {"CardSystem", "Card"},      {"TimingGift", "Spin"}, {"Quest", "Quest"},        {"Buff", "Box"},
    {"TowerMode", "Tower"},      {"Pylon", "Tower"},     {"Event", "Event"}};
// Both variables contain a `name` from kMapElements, or nothing.
engine::PerRun<std::string> lastElement;     // the button that the next event names
engine::PerRun<std::string> followedScreen;  // the open screen whose actions are reported

// Says whether a tap or an action is reported, and updates the two variables above. While a screen is
// followed, only actions on this screen are reported, and every change of the gun.
bool FollowScreen(std::string_view element, std::string_view subAction) {
    const auto found = std::ranges::find(kMapElements, element, &MapElement::function);
    const MapElement touched = found == std::end(kMapElements) ? MapElement{} : *found;
    const bool isActionOnScreen =
        !subAction.empty() && (touched.name == *followedScreen || subAction == "CHANGE_GUN");
    if (!followedScreen->empty() && !isActionOnScreen) return false;
    if (touched.hasScreen) *followedScreen = touched.name;
    // If the gun changes under a button that isn't in the list, `lastElement` stays as it is.
    if (!touched.name.empty() || followedScreen->empty()) *lastElement = touched.name;
    return true;
}

}  // namespace

// ---- Tutorials

void AppsflyerEventTracking::TrackEventFinishMainTutorial(int step, std::optional<float> seconds,
                                                          std::string_view description) {
    // The descriptions of the steps 1 to 19.
    constexpr std::string_view kDescriptions[] = {
        "First Loading Begin",  "First Loading End",  "Load Mission 1 Begin",
        "Load Mission 1 End",   "Touch To Continue",  "Swipe To Aim",
        "Tap To Shoot",         "Finish Main 1",      "Back To Gun Store",
        "Upgrade Gun 10 Times", "Click AK47",         "Buy Gun",
        "Yes Buy Gun",          "Equip Gun",          "Start Main 2",
        "Change Gun",           "Activate ironsight", "Finish Main 2",
        "Start Main 3"};
    *QZ2TutorialController::TutorialTotalStep = step;  // the tutorial itself waits for some of these steps
    if (description.empty() && step >= 1 && step <= std::ssize(kDescriptions))
        description = kDescriptions[step - 1];
    TrackedEvent event("af_finish_main_tutorial");
    if (seconds) event.With("af_playing_time", static_cast<int>(*seconds));
    event.With("af_main_tutorial_step", step).With("af_main_tutorial_desc", description).Send();
}

// Finds the steps in which the player buys and equips a gun by the button that the tutorial points at (the
// node) and the event that begins the step (the trigger). The other steps are reported where they happen.
void AppsflyerEventTracking::TrackEventFinishMainTutorial(const QZ2TutorialConfig& step) {
    using Node = TutorialNodeType;
    using Trigger = TutorialTriggerType;
    constexpr int kFirstInShop = 9;  // the number of the first step below
    constexpr std::pair<Node, Trigger> kInShop[] = {
        {Node::GunShop, Trigger::WorldMap},   {Node::Upgrade, Trigger::GunShop},
        {Node::TabGun2, Trigger::GunShop},    {Node::BuyGun, Trigger::GunShop},
        {Node::YesBuy, Trigger::ClickBuyGun}, {Node::EquipGun, Trigger::PopupReceiveWeapon}};
    for (int i = 0; i < std::ssize(kInShop); ++i)
        if (kInShop[i] == std::pair(step.nodeType, step.triggerType))
            TrackEventFinishMainTutorial(kFirstInShop + i);
}

void AppsflyerEventTracking::TrackEventFinishQuickTutorial(std::string_view feature, int step) {
    TrackedEvent("af_finish_quick_tutorial")
        .With("af_feature_location", feature)
        .With("af_quick_tutorial_step", step)
        .Send();
}

// ---- The map

int AppsflyerEventTracking::LobbyMission() {
    constexpr int kFirstMission = 1, kNoMission = -1;
    const int mission = DSystem::instance()->curBattleIDSelect;
    return mission == kFirstMission ? kNoMission : mission;
}

void AppsflyerEventTracking::TrackEventLobbyInteract(std::string_view element, int mission,
                                                     std::string_view subAction) {
    if (EventShortTimeController::IsInSpecialSpace()) return;
    if (!FollowScreen(element, subAction)) return;
    const DSystem& game = *DSystem::instance();
    TrackedEvent("af_lobby_int")
        .With("af_max_mission_id", game.GetHighestMissionID())
        .With("af_session_count", game.userData->sessionPerday)  // today's; other events send all sessions
        .With("af_map_int", *lastElement)
        .With("af_mission_id", mission)
        .With("af_last_mission_id", game.userData->lastPlayedMissionId)
        .With("af_last_mission_result", game.userData->lastPlayedMissionResult)
        .With("af_map_int_action", subAction.empty() ? "NONE" : subAction)
        .Send();
}

void AppsflyerEventTracking::EndSubActions() { followedScreen->clear(); }

// ---- The player

void AppsflyerEventTracking::TrackEventRatingGame(int mission, int stars, int times) {
    const std::string player = DSystem::instance()->GetUserId();
    TrackedEvent("af_rating")
        .With("af_user_id", player)
        .With("af_mission_id", mission)
        .With("af_stars", stars)
        .With("af_appear_times", times)
        .WithIds({player})
        .Send();
}

void AppsflyerEventTracking::TrackEventSessionResult(int sessions, float seconds) {
    const DSystem& game = *DSystem::instance();
    const std::pair<const char*, std::string> ids[] = {
        {"user_appsflyer_id", AppsFlyerManager::instance()->GetAppsFlyerId()},
        {"user_game_id", game.userData->udid},
        {"user_google_id", game.userData->ggid},
        {"user_adsvertising_id", game.advertisingId}};
    engine::Value player;
    std::vector<std::string> secretIds;
    for (const auto& [key, id] : ids) {
        player[key] = id;
        secretIds.push_back(id);
    }
    const ConfigIconOnMapUI& icons = *ConfigManager::instance()->configIconOnMapUI();
    std::vector<std::string> features;
    for (const char* feature : {"RaidBoss", "TowerMode"}) {
        const int unlockingMission = icons.GetMissionUnlockByFunctionName(feature);
        const bool isUnlocked = game.userData->HighestMissionWonId() >= unlockingMission;
        features.push_back(engine::ToJson(FeatureUnlockTracking{feature, isUnlocked}));
    }
    TrackedEvent("af_session_result")
        .With("af_user_id", player.ToJson())
        .With("af_session_count", sessions)
        .With("af_session_duration", static_cast<int>(seconds))
        .With("af_feature_unlock", "[" + engine::Join(features, ",") + "]")
        .WithIds(std::move(secretIds))
        .Send();
}

void AppsflyerEventTracking::TrackEventNotAllowNotification(std::string_view localTime, int mission,
                                                            int sessionsToday, int session) {
    TrackedEvent("af_noti_not_allowed")
        .With("af_local_time", localTime)
        .With("af_mission_id", mission)
        .With("af_session_count", sessionsToday)
        .With("af_session_total", session)
        .Send();
}

}  // namespace Orvale
