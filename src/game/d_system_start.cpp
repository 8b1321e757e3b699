#include <cstdlib>

#include "config/config_manager.h"
#include "core/build_info.h"
#include "core/event_manager.h"
#include "core/lazy_thread.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/host/application.h"
#include "engine/input/screen.h"
#include "engine/services/analytics.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/events/battle_events.h"
#include "game/save/refused_save.h"
#include "game/server_config_manager.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "loading/device_info.h"
#include "loading/download_manager.h"
#include "loading/loading_manager.h"
#include "meta/mail/mail_box_controller.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/quest_manager.h"
#include "net/network_infos.h"
#include "services/account/gpgs_manager.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/apps_flyer_manager.h"
#include "services/analytics/firebase_analytics.h"
#include "services/analytics/firebase_crashlytics.h"
#include "services/analytics/firebase_manager.h"
#include "services/analytics/tik_tok_event_manager.h"
#include "services/auto_detect_country.h"
#include "services/local_notification_manager.h"
#include "shop/iap_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

namespace {

// Seconds after the start.
constexpr float kAnalyticsDelay = 0.75f, kAdsDelay = 1.25f, kLoginDelay = 2;

bool HasNeverPlayed() { return engine::SettingsStore::GetInt("SessionId", -1) < 0; }

}  // namespace

// The start has these steps:
// 1. OnCreate reads the save and starts the clock, and a moment later analytics and ads.
// 2. OnSceneStart begins the login.
// 3. InitSystem runs in the first frame, and reads the tables.
// 4. InitSDK runs just before the logos show, and starts the downloads.
// 5. SuperMenuPlay runs when the player presses Play, and CallEnterGameTrigger in the load that follows.
void DSystem::OnCreate() {
    dailyQuestManager = Object().GetOrAdd<DailyQuestManager>();
    questManager = Object().GetOrAdd<QuestManager>();
    if (!startsGame) return;

    Object().Root().Persist();  // the object stays when the scene changes
    const char* const cheats = std::getenv("ORVALE_CHEATS");
    SetUseCheat(cheats && std::string_view(cheats) == "1");
    FirebaseCrashlytics::Log("DSystem created");
    QZ2TutorialController::TimeStartGame = engine::Time::RealNow();
    NetworkInfos::CdnEventBundleOutputFolder() = LoadVersion();
    if (BuildInfo::BuildFlavor == "live" || BuildInfo::BuildFlavor == "uat")
        engine::log::SetLeast(engine::log::Level::Error);
    isNewUser = HasNeverPlayed();
    CheckSystemInfo();
    gameCurState = gameNextState = GameState::GAME_STATE_SPLASH;

    InitDataPlayerDefault();
    // Tells the player when the save can't be written.
    engine::SettingsStore::Refused->Add([this] { StartRoutine(RefusedSave::Tell()); });
    isDataLoadOK = LoadGameLocal();
    NoteFirstStart();
    realTimeStartPlayingGame = engine::Time::RealNow();
    ++userData->sessionPerday;
    ++playingSession;

    TimeScaleManager::instance()->Init();
    LocalNotificationManager::Init();
    engine::Timer::After(
        kAnalyticsDelay,
        [] {
            if (FirebaseManager::Instance) FirebaseManager::Instance->Init();
        },
        this);
    engine::Timer::After(
        kAdsDelay,
        [] {
            if (AdVideoManager::Instance()) AdVideoManager::Instance()->FirstInit();
        },
        this);
    LazyThread::InitMainThreadExecuter();  // other threads can then run actions on the main thread

    LoadingManager::LoadingSceneStart().Add(this, &DSystem::StartSceneLoading);
    LoadingManager::LoadingSceneEnd().Add(this, &DSystem::EndSceneLoading);
    Events().AddEventHandler<&DSystem::OnBattleEvent>(this);
    engine::Application::Ending->Add(this, &DSystem::OnQuit);
}

void DSystem::OnDestroy() { Events().RemoveEventHandler<&DSystem::OnBattleEvent>(this); }

// Notes when the player first started the game, and with which version. If a save lacks the time although the
// player has played before, a few days ago is taken.
void DSystem::NoteFirstStart() {
    DataNetworkTransfer::UserData& user = *userData;
    if (user.sessionId == 0 && user.newUserVersion == 0) {
        user.newUserVersion = DataPlayerDefault::CUR_NEW_USER_VERSION;
        engine::SettingsStore::SetInt("NewUserVersion", user.newUserVersion);
    }
    if (user.firstStartTime == 0) {
        const int daysAgo = user.sessionId == 0 ? 0 : DataPlayerDefault::CHALLENGEMODE_UNLOCK_NUMOFDAY;
        user.firstStartTime = (engine::WallClock::Now() - engine::TimeSpan::FromDays(daysAgo)).Ticks();
        engine::SettingsStore::SetText("FirstStartTime", std::to_string(user.firstStartTime));
    }
}

void DSystem::OnSceneStart() {
    if (!startsGame) return;
    FirebaseCrashlytics::Log("DSystem started");
    hadInitSystem = false;
    gameNextState = GameState::GAME_STATE_CHECK_REQUIREMENT;
    IsNewRegisterUser = HasNeverPlayed();
    orginalAspect = engine::Screen::Size().x / engine::Screen::Size().y;
    AutoDetectCountry::StartGetCountryCode();
    // If no server is configured, the login only sets the day. It then runs at once, as the map needs the
    // day.
    const bool hasServer = NetworkInfos::HasCdnServer() || NetworkInfos::HasGameServer();
    engine::Timer::AfterReal(
        hasServer ? kLoginDelay : 0, [this] { AskServerAtBeginning(); }, this);
    engine::Application::LowMemory->Add(this, &DSystem::OnLowMemory);
    LoadCBD();
    // 0 seconds stand for the next frame.
    engine::Timer::AfterReal(
        0, [] { GPGSManager::instance()->Init(); }, this);
}

void DSystem::InitSystem() {
    ConfigManager::instance()->Init();
    advertisingId = GetAndroidAdvertiserId();
    hadInitSystem = true;
}

std::string DSystem::GetAndroidAdvertiserId() {
    return engine::Attribution::Current().AdvertisingId().value_or("GGGGG");
}

void DSystem::OnLowMemory() {
    FirebaseCrashlytics::Log("low memory");
    engine::log::Warning("Low memory!");
    // Until the player has won more missions than that, low memory has no effect.
    constexpr int kLastMissionWithoutTrigger = 10;
    if (userData->battleCompleted.Max() > kLastMissionWithoutTrigger) TriggerLowMemory = true;
}

// In spite of its name this chooses the levels of detail of models, by the device's performance.
void DSystem::CheckSystemInfo() {
    using Level = DeviceInfo::PerformanceLevel;
    using enum ModelLOD;
    const Level level = DeviceInfo::instance()->performanceLevel;
    // The levels of detail of models that this device may show.
    supportedLODs = level == Level::High     ? std::vector{Hi, Med}
                    : level == Level::Medium ? std::vector{Med, Lo}
                                             : std::vector{Lo};
}

// The version of the game's data; "dump" if the game has no file with it.
std::string DSystem::LoadVersion() {
    const auto text = engine::Resources::Text("Utils/version");
    return text ? engine::Value::ParseJson(*text)["dataVersion"].AsText() : "dump";
}

// The player's id at the mail service, or the id of this install if he has none.
std::string DSystem::Get3rdId() const {
    return userData->fbid.empty() ? engine::Attribution::Current().InstallId() : userData->fbid;
}

// Runs just before the logos show.
void DSystem::InitSDK() {
    ConfigManager::instance()->Init();
    AppsFlyerManager::instance()->Init();
    TikTokEventManager::Init();
    DownloadManager::Instance()->Init();
    StartRoutine(DownloadAndProcessFirstBundle());
}

// Runs in the load that follows when the player has pressed Play.
void DSystem::CallEnterGameTrigger() {
    isClickPlay = true;
    ++userData->enterGameCounter;
    FirebaseAnalytics::SetPropertiesAdvance();
    FixedWrongEquipWeapon();
    dailyQuestManager->CheckValidDailyQuest();
    CheckStatusSubscriptionAdsOffer();
    dailyQuestManager->EnableNewDailyQuest();
    ServerConfigManager::instance()->IsEnableMailBox = isNetworkAvailable();
    if (ServerConfigManager::instance()->IsEnableMailBox) {
        MailBoxController::instance()->FirstInitMailData();
        StartRoutine(MailBoxController::FetchInboxAsync());
    }
    IAPManager::InitSDKPurchase();
}

// The Play button of the title screen.
void DSystem::SuperMenuPlay() {
    // Stops the check whether the player has to update the game.
    if (const auto& map = ControlMapView::instance()) std::exchange(map->CheckUpdateGameCoroutine, {}).Stop();
    if (goLangChoose) goLangChoose->DestroyNow();
    SwitchState(GameState::GAME_STATE_LOADING_MAP);
    isClickPlay = true;
}

}  // namespace Orvale
