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

void PrepareEffectsAndSounds() {
    auto& data = *DSystem::instance()->userData;
    if (data.newUserVersion < DataPlayerDefault::CUR_NEW_USER_VERSION &&
        !std::exchange(data.clearCache, true))
        engine::BundleCache::Clear();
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
    ConfigManager::instance()->Init();
    DSystem::instance()->CallEnterGameTrigger();
    DSystem::instance()->RequestDownloadEquipedGun();
    ObjectPoolManager::RequestLoadXrayBundle();
}

void PrepareFirstBattle() {
    BattleLoading::CollectZombieTypes(1);
    BundleUtil::LoadDefaultConfig();
    if (!ResourceStringController::Instance()->Loaded) DSystem::instance()->SetLanguage();
}

void PrepareMapScreens() {
    DMessageBox::instance();
    engine::Template::Named(Screen_WorldMapView::TemplatePath());
    GameDirector::Events().HandleEvent(ControlMapEvent(ControlMapAction::Init));
}

void ShowFirstMap() {
    DSystem& system = *DSystem::instance();
    system.SwitchState(GameState::GAME_STATE_MAP);
    system.questManager->Init();
    system.dailyQuestManager->Init(false);
    engine::Template::Named(Screen_ShopBankView::TemplatePath());
    engine::Template::Named(Screen_MailBoxView::TemplatePath());
}

}  // namespace

int FirstLoading::StepAfter(int step) {
    if (step == 1) return DownloadManager::Instance()->IsLoadingList() ? step : 10;
    if (step < 90) return step + 10;
    if (step == 90) return 97;
    return step == 98 && mapScene && mapScene->Progress() < 1 ? step : step + 1;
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
        case 40:
            ZombieModelData::instance()->Init();
            return ZombieModelData::instance()->InitMaterial();
        case 50:
            return LocalNotificationManager::InitAllNotifications();
        case 60:
            ConfigManager::instance()->configMission();
            ConfigManager::instance()->configMissionV2();
            return;
        case 70:
            if (DSystem::instance()->userData->isLoginGoogle && !GPGSManager::instance()->isSignedIn() &&
                !FirebaseTestLabController::IsRunning())
                GPGSManager::instance()->SignIn([](GPGSResult) {});
            return;
        case 80:
            ZombiePartModelData::instance()->InitHomeless();
            return ZombiePartModelData::instance()->InitMachinist();
        case 90:
            return PrepareMapScreens();
        case 98:
            mapScene = engine::Scenes::LoadSoon(static_cast<int>(SceneID::Map));
            return;
        case 99:
            return ShowFirstMap();
        case 100:
            if (FirebaseTestLabController::IsRunning()) CheatManager::Instance()->SetAuto(true);
            AppsflyerEventTracking::TrackEventFirstLoadingTime(manager.ts_EndLoading.TotalSeconds());
            return manager.SetEnvironmentLighting(false);
    }
}

}  // namespace Orvale
