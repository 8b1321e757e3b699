#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "battle/weather/weather_data.h"
#include "core/singleton_mono.h"
#include "engine/core/tween.h"
#include "engine/render/environment.h"
#include "engine/scene/template.h"

namespace Orvale {

class IWeatherItem;
struct LoadingEvent;

// The weather of a battle. The load has it read the battle's text, and the load's end lets it begin. "0"
// keeps the place's own air, an empty text takes its fog away.
class WeatherManager : public SingletonMono<WeatherManager> {
    DESCRIBED(SingletonMono)
public:
    void Init();
    void HandleConfig(const std::string& text);  // a malformed one is logged, and is no weather
    void StartWeather();
    void StartFog();
    void ResetWeather(bool useDefaultSceneFog);
    // `share` is how far it is on the way to its second state.
    static void ShowFog(engine::Air& air, const FogData& fog, float share = 0);
    static engine::TemplateRef LoadPrefab(const std::string& name);
    static void FixCdnShader();

    bool ActiveEnvironmentFx() const;

    // These raise an error for what is malformed.
    static WeatherData Parse(std::string_view text);
    static FogData HandleFog(std::string_view item);
    static PrefabData HandlePrefab(std::string_view item);
    static std::string RemoveUnuseChar(std::string_view item);  // its letter and its brackets

    static std::vector<std::string> configStrings();  // presets

    bool IsCrtFog = false;  // the scene is used again, and still has the last battle's air
    bool isWeatherActive = false, isFogActive = false;

private:
    using FogSetting = engine::Air;

    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnLoading(const LoadingEvent&);
    void RestoreSceneFog();
    void PlaceSky();
    void ReadPreviewKeys();

    WeatherData weather;
    std::optional<FogSetting> CrtFog;  // the scene's own
    engine::Ref<engine::SceneObject> weatherObj;
    engine::Ref<IWeatherItem> curWeatherItem;
    engine::Tween fogTween;  // of its colour, start and end
    int nextConfig = -1;     // the preset that was written last
};

}  // namespace Orvale
