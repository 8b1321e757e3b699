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

// Makes the weather of a battle. While the battle loads, Init reads its text (see weather_data.h). When the
// battle has loaded, the weather begins. The text "0" keeps the fog of the map, and an empty text removes it.
class WeatherManager : public SingletonMono<WeatherManager> {
    DESCRIBED(SingletonMono)
public:
    void Init();  // takes the weather of the chosen battle, but doesn't show it yet
    void HandleConfig(const std::string& text);  // a malformed text is logged, and gives no weather
    void StartWeather();                         // shows the template with rain, snow or the like
    void StartFog();                             // shows the fog
    // Ends the weather. With `useDefaultSceneFog` its fog stays until the next Init, which restores that of
    // the map. Otherwise the scene then has no fog at all.
    void ResetWeather(bool useDefaultSceneFog);
    // `share` goes from 0 for the first state of the fog to 1 for the second.
    static void ShowFog(engine::Air& air, const FogData& fog, float share = 0);
    static engine::TemplateRef LoadPrefab(const std::string& name);  // `name` is in small letters
    static void FixCdnShader();  // gives the weather's templates the particle shaders for weather

    // False while there is a fog whose ninth field (FogActiveCutScene) isn't 1. Only tests call this.
    bool ActiveEnvironmentFx() const;

    // These three throw engine::Error if the text is malformed. Parse reads a whole text, the others an item.
    static WeatherData Parse(std::string_view text);
    static FogData HandleFog(std::string_view item);
    static PrefabData HandlePrefab(std::string_view item);
    static std::string RemoveUnuseChar(std::string_view item);  // removes the letter and the brackets

    static std::vector<std::string> configStrings();  // weathers to choose from, as texts

    bool IsCrtFog = false;  // the scene is used again, and still has the fog of the last battle
    // Whether StartWeather and StartFog have shown something.
    bool isWeatherActive = false, isFogActive = false;

private:
    using FogSetting = engine::Air;

    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnLoading(const LoadingEvent&);  // the battle has loaded: shows the weather
    void RestoreSceneFog();
    void PlaceSky();         // adapts the sky of some maps, see SkyObject
    void ReadPreviewKeys();  // for people who write a mission: writes presets to the log

    WeatherData weather;
    std::optional<FogSetting> CrtFog;  // the fog with which the scene was loaded
    engine::Ref<engine::SceneObject> weatherObj;
    engine::Ref<IWeatherItem> curWeatherItem;
    engine::Tween fogTween;  // changes the fog's colour, start and end
    int nextConfig = -1;     // despite its name, the preset that was logged last; -1 before the first
};

}  // namespace Orvale
