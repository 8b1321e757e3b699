#include "loading/kinds/map_loading.h"

#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/audio/sound_listener.h"
#include "engine/audio/sound_source.h"
#include "engine/scene/scene.h"
#include "engine/scene/spawn_pool.h"
#include "game/d_system.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/loading_manager.h"
#include "meta/cards/card_system_controller.h"
#include "player/player_controller.h"
#include "services/ads/ad_video_manager.h"
#include "services/ads/native_ads_manager.h"
#include "services/analytics/firebase_crashlytics.h"
#include "zombies/classic/animation/animation_loader.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

namespace {

bool IsAfterMainMission() {
    const MissionType type = DSystem::instance()->missiontype();
    return type == MissionType::Normal || type == MissionType::EventShortTime;
}

void ClearBattle() {
    DSystem& system = *DSystem::instance();
    if (CardSystemController::Instance()) CardSystemController::Instance()->DespawnAll();
    EffectPoolManager::instance()->DeSpawnAllArrow();
    if (!system.zombilePool) system.zombilePool = engine::FindFirst<ZombiePoolManager>();
    if (system.zombilePool) system.zombilePool->ClearPool();
    AnimationLoader::instance()->UnLoad();
    DSystem::ClearColliderMapCache();
}

void FreeWhatCanBeMadeAgain() {
    engine::SpawnPool::Named("TrailEffect").Clear();
    EffectPoolManager& effects = *EffectPoolManager::instance();
    effects.pool().ClearExcept(effects.prefabDontDestroy);
    DSystem::instance()->CheckUnloadCDNSceneInRam("");
}

void PutSniperBulletAway() {
    const auto bullet = std::exchange(DSystem::instance()->sniperBullet, nullptr);
    if (!bullet) return;
    if (const auto camera = bullet->Find("Camera")) camera->Destroy();
    EffectPoolManager::instance()->DeSpawnEff(bullet);
}

void FinishMapLoad() {
    DSystem& system = *DSystem::instance();
    system.RestoreSoundSwitches();
    system.TriggerLowMemory = false;
    system.SwitchState(GameState::GAME_STATE_MAP);
    if (system.player)
        for (const auto& listener : system.player->Object().GetAllBelow<engine::SoundListener>())
            listener->SetEnabled(false);
    FirebaseCrashlytics::Log("load map 100%");
}

}  // namespace

void MapLoading::Update(int step) {
    Loading::Update(step);
    switch (step) {
        case 1:
            NativeAdsManager::HandleGlobalEvent(NativeAdsEvent::WorldMapLoading);
            return FirebaseCrashlytics::Log("load map 1%");
        case 2:
            return ClearBattle();
        case 3:
            return DSystem::meshPool().Clear();
        case 4:
            return DSystem::explorerPool().Clear();
        case 5:
            if (DSystem::instance()->TriggerLowMemory) FreeWhatCanBeMadeAgain();
            return;
        case 7:
            return PutSniperBulletAway();
        case 13:
            return BringMapScene();
        case 98:
            if (const auto& event = EventShortTimeController::Instance) event->FetchEvent();
            return EventLiveOpsController::FetchEvent();
        case 100:
            if (!IsAfterMainMission() || !AdVideoManager::Instance()) return FinishMapLoad();
            return AdVideoManager::Instance()->ShowInterstitialAd([](ShowAdResult) { FinishMapLoad(); });
    }
}

void MapLoading::PauseSoundsOf(const engine::Scene& scene, bool paused) {
    for (engine::SceneObject* root : scene.Roots())
        for (const auto& sound : root->GetAllBelow<engine::SoundSource>())
            if (sound->IsLooping()) paused ? sound->Pause() : sound->Resume();
}

void MapLoading::BringMapScene() const {
    using engine::Scenes;
    constexpr int kMapScene = static_cast<int>(SceneID::Map);
    const int battle = DSystem::instance()->curBattleIDSelect;
    const bool isReused = IsOneOf(Scenes::Active()->Name(), kReusedScenes);
    if (!mayKeepBattleScene || !isReused || battle < 1 || battle > kLastKeptBattle || !IsAfterMainMission()) {
        Scenes::LoadSoon(kMapScene);
        return;
    }
    if (Gameplay::IsInstanceValid()) Gameplay::instance()->DestroySomeObject();
    PauseSoundsOf(*Scenes::Active(), true);
    if (const auto map = Scenes::Find(engine::ToText(SceneID::Map)))
        Scenes::SetActive(*map);
    else
        Scenes::LoadSoon(kMapScene, Scenes::Mode::Additive);
}

}  // namespace Orvale
