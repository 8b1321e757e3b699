#include "loading/kinds/first_loading.h"

#include "config/config_manager.h"
#include "core/event_manager.h"
#include "debug/cheats/cheat_manager.h"
#include "debug/harness/firebase_test_lab_controller.h"
#include "effects/effect_pool_manager.h"
#include "effects/object_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/net/bundle_cache.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "loading/bundle_util.h"
#include "loading/download_manager.h"
#include "loading/kinds/battle_loading.h"
#include "loading/loading_manager.h"
#include "meta/quests/daily_quest_manager.h"
#include "meta/quests/quest_manager.h"
#include "meta/skins/skin_collection_controller.h"
#include "services/account/gpgs_manager.h"
#include "services/ads/native_ads_manager.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/analytics/facebook_event_manager.h"
#include "services/local_notification_manager.h"
#include "ui/actions/map_actions.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/resource_string_controller.h"
#include "ui/screens/hud/overlays/show_damage_controller.h"
#include "ui/screens/wrappers/screens.h"
#include "zombies/body/zombie_model_data.h"

namespace Orvale {

namespace {

// Players who began with an older version of the game may have outdated bundles in the cache. The cache is
// cleared once; `clearCache` then says that this is done.
void ClearCacheOfOlderVersion() {
    auto& data = *DSystem::instance()->userData;
    if (data.newUserVersion >= DataPlayerDefault::CUR_NEW_USER_VERSION) return;
    const bool wasCleared = std::exchange(data.clearCache, true);
    if (!wasCleared) engine::BundleCache::Clear();
}

void PrepareEffectsAndSounds() {
    ClearCacheOfOlderVersion();
    GuiManager::instance()->showDamageController->Preload();
    QZ2TutorialController::TimeStartLoading = engine::Time::UnscaledNow();
    FacebookEventManager::instance()->Init();
    if (NativeAdsManager::Instance) NativeAdsManager::Instance->Init();
    EffectPoolManager::instance()->InitAllResource();
    SoundManager::instance()->InitAllResource();
}

void EnterGame() {
    if (SkinCollectionController::Instance) SkinCollectionController::Instance->Load();
    GunSystem::instance()->ReCalculatePower();
    ConfigManager::instance()->Init();            // loads nothing: each table is loaded when it is first read
    DSystem::instance()->CallEnterGameTrigger();  // checks the quests, the mails and the subscriptions
    DSystem::instance()->RequestDownloadEquipedGun();
    ObjectPoolManager::RequestLoadXrayBundle();  // the bones and wounds of enemies
}

void PrepareFirstBattle() {
    constexpr int kFirstMission = 1;
    BattleLoading::CollectZombieTypes(kFirstMission);
    BundleUtil::LoadDefaultConfig();  // does nothing: see the header
    // SetLanguage also loads the texts.
    if (!ResourceStringController::Instance()->Loaded) DSystem::instance()->SetLanguage();
}

// The first use of a template reads its file. PrepareMapScreens and ShowFirstMap do this for some screens, so
// that the game doesn't stop for a moment when the player first opens them.
void PrepareMapScreens() {
    DMessageBox::instance();  // the first call creates the message box
    engine::Template::Named(Screen_WorldMapView::TemplatePath());
    GameDirector::Events().HandleEvent(ControlMapEvent(ControlMapAction::Init));
}

void ShowFirstMap() {
    DSystem& system = *DSystem::instance();
    system.SwitchState(GameState::GAME_STATE_MAP);
    system.questManager->Init();
    system.dailyQuestManager->Init(/*force=*/false);  // today's quests stay, if there are any
    engine::Template::Named(Screen_ShopBankView::TemplatePath());
    engine::Template::Named(Screen_MailBoxView::TemplatePath());
}

}  // namespace

int FirstLoading::StepAfter(int step) {
    const bool isLoadingMap = step == 98 && mapScene && mapScene->Progress() < 1;
    if (isLoadingMap) return step;
    // Step 1 waits until the list of content bundles is loaded.
    if (step == 1) return DownloadManager::Instance()->IsLoadingList() ? step : 10;
    if (step < 90) return step + 10;
    if (step == 90) return 97;
    return step + 1;
}

void FirstLoading::Update(int step) {
    Loading::Update(step);
    switch (step) {
        case 1:
            return PrepareEffectsAndSounds();
        case 10:
            return EnterGame();
        case 20:
            return PrepareFirstBattle();
        case 40:  // only loads an older material, which no code uses at present
            ZombieModelData::instance()->Init();
            return ZombieModelData::instance()->InitMaterial();
        case 50:
            return LocalNotificationManager::InitAllNotifications();
        case 60:  // the first call of each function loads the table
            ConfigManager::instance()->configMission();
            ConfigManager::instance()->configMissionV2();
            return;
        case 70:  // signs in again if the player had signed in before
            if (DSystem::instance()->userData->isLoginGoogle && !GPGSManager::instance()->isSignedIn() &&
                !FirebaseTestLabController::IsRunning())
                GPGSManager::instance()->SignIn([](GPGSResult) {});
            return;
        case 80:  // from now on, two early kinds of enemies can lose limbs
            ZombiePartModelData::instance()->InitHomeless();
            return ZombiePartModelData::instance()->InitMachinist();
        case 90:
            return PrepareMapScreens();
        case 98:
            // LoadSoon takes the number from assets/Scenes/BuildOrder.json, which is the SceneID.
            mapScene = engine::Scenes::LoadSoon(static_cast<int>(SceneID::Map));
            return;
        case 99:
            return ShowFirstMap();
        case 100:
            // In automatic tests on devices, a bot plays the game.
            if (FirebaseTestLabController::IsRunning()) CheatManager::Instance()->SetAuto(true);
            AppsflyerEventTracking::TrackEventFirstLoadingTime(manager.ts_EndLoading.TotalSeconds());
            return manager.SetEnvironmentLighting(/*isUseCache=*/false);  // switches ambient light off
    }
}

}  // namespace Orvale
