#include "battle/weather/weather_manager.h"

#include <utility>

#include "battle/weather/base_weather_item.h"
#include "config/tables/battles/config_battle.h"
#include "core/event_manager.h"
#include "engine/core/log.h"
#include "engine/data/content_bundle.h"
#include "engine/render/camera.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/events/state_events.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/scene_tools.h"
#include "game/performance/optimize_controller.h"
#include "loading/bundle_util.h"
#include "loading/device_info.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Air, engine::Vec3;

DESCRIBE(WeatherManager, isWeatherActive, isFogActive, HandleConfig, StartWeather, StartFog, ResetWeather)

namespace {

constexpr float kClearView = 1100;  // metres that the camera sees without fog
// How bright the fog is, and how bright towards the moon.
constexpr float kFogLight = 0.62f, kFogLightAtMoon = 1.1f;

// The sky of some maps is an object of the scene. With a weather, it is scaled and moved to a place near the
// player. `fromPlayer` is the way from him to that place.
struct SkyObject {
    SceneID scene;
    std::string_view name;
    Vec3 scale, fromPlayer;
};

constexpr SkyObject kSkyObjects[] = {
    {SceneID::Bridge, "Bridge_Skies_Test", {1.3f, 1.4f, 1}, {0, 0, 65}},
    {SceneID::City_Corner, "EVR_City Corner_Sky", {1.7f, 1.5f, 1}, {220, 0, 285}},
    {SceneID::Slum, "BG/BG_sky", {5.8f, 5.8f, 1}, {0, 0, 30}},
    {SceneID::Harbour, "Sky_Harbour", {1.8f, 1.8f, 1}, {}},
    {SceneID::RailRoad, "BG/Sky", {0.95f, 0.62f, 0.56f}, {-680, 0, 60}},
    {SceneID::ChinaTown, "Sky_ChinaTown", {1.8f, 1.8f, 1}, {}},
};

Air& SceneAir() { return engine::FindFirst<engine::Environment>()->air; }

}  // namespace

void WeatherManager::OnCreate() {
    if (!DeviceInfo::isLowDeviceAndroid())  // weak devices show no weather
        DSystem::Events().AddEventHandler<&WeatherManager::OnLoading>(this);
}

void WeatherManager::OnDestroy() {
    if (weatherObj) weatherObj->Destroy();
    DSystem::Events().RemoveEventHandler<&WeatherManager::OnLoading>(this);
}

void WeatherManager::Init() {
    if (DeviceInfo::isLowDeviceAndroid()) return;
    // A scene that is used again has the fog of the last battle. Then the fog that was noted first still
    // counts.
    if (!IsCrtFog || !CrtFog) CrtFog = SceneAir();
    ResetWeather(/*useDefaultSceneFog=*/true);
    RestoreSceneFog();
    const std::string& text = DSystem::instance()->GetCurBattleSelect()->strSetWeather;
    // "0" keeps the fog of the map, and an empty text removes it.
    if (text == "0") {
        CDebug::Log("scene has fog ok");
        return CDebug::Log(std::string("scene has fog? ") + (SceneAir().hasFog ? "True" : "False"));
    }
    FixCdnShader();
    engine::log::Info("Weather Config String: " + engine::ToLower(text));
    if (text.empty()) SceneAir().hasFog = false;
    HandleConfig(text);
}

void WeatherManager::HandleConfig(const std::string& text) {
    weather = {};
    try {
        if (!text.empty()) weather = Parse(text);
    } catch (const engine::Error& error) {
        engine::log::Error(engine::Format("the weather \"{0}\" is malformed: {1}", text, error.what()));
    }
}

void WeatherManager::RestoreSceneFog() {
    Air& air = SceneAir();
    air.hasFog = CrtFog->hasFog;
    air.fog = CrtFog->fog;
    air.fogAtMoon = CrtFog->fogAtMoon;
    air.fogStart = CrtFog->fogStart;
    air.fogEnd = CrtFog->fogEnd;
    air.fogFill = CrtFog->fogFill;
}

void WeatherManager::OnLoading(const LoadingEvent&) {
    StartWeather();
    StartFog();
}

engine::TemplateRef WeatherManager::LoadPrefab(const std::string& name) {
    const BundleUtil::Bundle& bundle = BundleUtil::WeatherBundle();
    return bundle ? bundle->Load<engine::Template>("weather" + name) : nullptr;
}

void WeatherManager::FixCdnShader() {
    if (const BundleUtil::Bundle& bundle = BundleUtil::WeatherBundle())
        DUtil::ReplaceShaderForWeather(*bundle);
}

void WeatherManager::StartWeather() {
    isWeatherActive = isFogActive = false;
    if (!weather.prefabData) return;
    // With LOW, the template isn't shown, but the sky still changes.
    if (OptimizeController::GetCurPerformance() != PerformanceType::LOW) {
        const engine::TemplateRef original = LoadPrefab(weather.prefabData->Name);
        if (!original || !original->Content().Get<IWeatherItem>()) return;
        weatherObj = original->Clone();
        curWeatherItem = weatherObj->Get<IWeatherItem>();
        curWeatherItem->Init(*weather.prefabData);
        isWeatherActive = true;
    }
    PlaceSky();
}

void WeatherManager::PlaceSky() {
    const DSystem& system = *DSystem::instance();
    for (const auto& [scene, name, scale, fromPlayer] : kSkyObjects) {
        const auto sky = scene == system.curSceneID ? engine::FindObject(name) : nullptr;
        if (!sky) continue;
        sky->SetLocalScale(scale);
        sky->SetPosition(system.player->Position().Flat() + fromPlayer + Vec3::Up() * sky->Position().y);
    }
}

void WeatherManager::ShowFog(Air& air, const FogData& fog, float share) {
    const engine::Colour colour = Lerp(fog.FogColor, fog.FogColorLerp, share);
    air.hasFog = true;
    air.fog = {colour, kFogLight};
    air.fogAtMoon = {colour, kFogLightAtMoon};
    air.fogStart = engine::Lerp(fog.FogStart, fog.FogStartLerp, share);
    air.fogEnd = engine::Lerp(fog.FogEnd, fog.FogEndLerp, share);
}

void WeatherManager::StartFog() {
    const DSystem& system = *DSystem::instance();
    engine::Camera& camera = *system.player->mainCamera;
    const engine::Ref<engine::Environment> scene = engine::FindFirst<engine::Environment>();
    scene->air.fogFill = 0;
    if (!weather.fogData) {
        if (!scene->air.hasFog) camera.SetFar(kClearView);
        return;
    }

    const FogData fog = *weather.fogData;
    const auto showAt = [scene, fog](float share) { ShowFog(scene->air, fog, share); };
    isFogActive = true;
    showAt(0);
    fogTween.Kill();
    // 1 stands for a single change, -1 for an endless change to and fro.
    const bool changes = fog.FogLerpDuration != 0 && std::abs(fog.FogLoopCount) == 1;
    if (changes)
        fogTween = engine::Tween::Run(*this, fog.FogLerpDuration, showAt)
                       .Ease(engine::Ease::InOutSine)
                       .Loops(fog.FogLoopCount, engine::Tween::Loop::BackAndForth);

    // The camera need not draw what the fog hides. It sees twice as far as the fog's end, or exactly as far
    // when a developer has set `camFogDepend`.
    const bool clips = isWeatherActive && weather.prefabData->ClippingPlane;
    const float farInFogEnds = system.camFogDepend ? 1.0f : 2.0f;
    if (clips || system.camFogDepend) camera.SetFar(fog.FogEnd * farInFogEnds);
    if (clips) scene->air.fogFill = 1;  // the fog also covers the sky
}

bool WeatherManager::ActiveEnvironmentFx() const {
    return !isFogActive || weather.fogData->FogActiveCutScene == 1;
}

void WeatherManager::ResetWeather(bool useDefaultSceneFog) {
    if (const auto item = std::exchange(curWeatherItem, nullptr)) item->Dispose();
    if (const auto object = std::exchange(weatherObj, nullptr)) object->Destroy();
    fogTween.Kill();
    weather = {};
    isWeatherActive = isFogActive = false;
    if (useDefaultSceneFog) return;
    if (const auto& player = DSystem::instance()->player) player->mainCamera->SetFar(kClearView);
    SceneAir().hasFog = false;
}

void WeatherManager::OnFrame() {
    const DSystem& system = *DSystem::instance();
    if (system.gameCurState != GameState::GAME_STATE_ACTION_PHRASE) return;
    ReadPreviewKeys();
    if (system.player) system.player->mainCamera->SetBackground(engine::Environment::Current().fog.colour);
}

void WeatherManager::OnLateFrame() {
    if (curWeatherItem) curWeatherItem->Update();
}

}  // namespace Orvale
