#pragma once

#include <optional>
#include <string>

#include "battle/weather/weather_data.h"
#include "core/singleton_mono.h"
#include "engine/core/tween.h"
#include "engine/render/environment.h"
#include "engine/scene/template.h"

namespace Orvale {

class BaseWeatherItem;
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
    static engine::TemplateRef LoadPrefab(const std::string& name);
    static void FixCdnShader();

    bool ActiveEnvironmentFx() const;

    bool IsCrtFog = false;  // the scene is used again, and still has the last battle's air
    bool isWeatherActive = false, isFogActive = false;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnLoading(const LoadingEvent&);
    void RestoreSceneFog();
    void PlaceSky();

    WeatherData weather;
    std::optional<engine::Air> CrtFog;  // the scene's own
    engine::Ref<BaseWeatherItem> curWeatherItem;
    engine::Tween fogTween;
    int nextConfig = -1;  // of the presets that keys write to the log
};

}  // namespace Orvale
