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

// The missions of the Outbreak (EventShortTime) count as main missions, too.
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

// Destroys effects and frees downloaded scenes. They are made or loaded again when the game needs them.
void FreeWhatCanBeMadeAgain() {
    engine::SpawnPool::Named("TrailEffect").Clear();
    EffectPoolManager& effects = *EffectPoolManager::instance();
    effects.pool().ClearExcept(effects.prefabDontDestroy);
    DSystem::instance()->CheckUnloadCDNSceneInRam(/*keep=*/"");  // keeps no scene
}

// If the battle has ended while a sniper's bullet was in the air, the bullet is still there, with a camera
// that follows it.
void PutSniperBulletAway() {
    const auto bullet = std::exchange(DSystem::instance()->sniperBullet, nullptr);
    if (!bullet) return;
    if (const auto camera = bullet->Find("Camera")) camera->Destroy();
    EffectPoolManager::instance()->DeSpawnEff(bullet);
}

void FinishMapLoad() {
    DSystem& system = *DSystem::instance();
    system.RestoreSoundSwitches();  // a player who left a paused battle has heard nothing since then
    system.TriggerLowMemory = false;
    system.SwitchState(GameState::GAME_STATE_MAP);
    // If the player of the battle still exists, he must not hear the sounds of the map.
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
            NativeAdsManager::HandleGlobalEvent(NativeAdsEvent::WorldMapLoading);  // has no effect
            return FirebaseCrashlytics::Log("load map 1%");
        case 2:
            return ClearBattle();
        case 3:  // removes the models of walkers; step 4 removes the invisible agents that the models follow
            return DSystem::meshPool().Clear();
        case 4:
            return DSystem::explorerPool().Clear();
        case 5:
            // The system has warned that memory is short.
            if (DSystem::instance()->TriggerLowMemory) FreeWhatCanBeMadeAgain();
            return;
        case 7:
            return PutSniperBulletAway();
        case 13:
            return BringMapScene();
        case 98:  // finds out which events run now
            if (const auto& event = EventShortTimeController::Instance) event->FetchEvent();
            return EventLiveOpsController::FetchEvent();
        case 100:  // after a main mission, an ad may show before the map
            if (!IsAfterMainMission() || !AdVideoManager::Instance()) return FinishMapLoad();
            return AdVideoManager::Instance()->ShowInterstitialAd([](ShowAdResult) { FinishMapLoad(); });
    }
}

void MapLoading::SetSoundsPaused(const engine::Scene& scene, bool paused) {
    for (engine::SceneObject* root : scene.Roots())
        for (const auto& sound : root->GetAllBelow<engine::SoundSource>()) {
            if (!sound->IsLooping()) continue;
            if (paused)
                sound->Pause();
            else
                sound->Resume();
        }
}

void MapLoading::BringMapScene() const {
    using engine::Scenes;
    constexpr int kMapScene = static_cast<int>(SceneID::Map);  // also its number in BuildOrder.json
    const int battle = DSystem::instance()->curBattleIDSelect;
    const bool isReusedScene = IsOneOf(Scenes::Active()->Name(), kReusedScenes);
    const bool isEarlyBattle = battle >= 1 && battle <= kLastKeptBattle && IsAfterMainMission();
    const bool keepsScene = mayKeepBattleScene && isReusedScene && isEarlyBattle;
    if (!keepsScene) {
        Scenes::LoadSoon(kMapScene);  // replaces the scene of the battle
        return;
    }
    // Removes the player and the object of Gameplay from the scene that stays in memory.
    if (Gameplay::IsInstanceValid()) Gameplay::instance()->DestroySomeObject();
    SetSoundsPaused(*Scenes::Active(), /*paused=*/true);
    if (const auto map = Scenes::Find(engine::ToText(SceneID::Map)))
        Scenes::SetActive(*map);
    else
        Scenes::LoadSoon(kMapScene, Scenes::Mode::Additive);
}

}  // namespace Orvale
