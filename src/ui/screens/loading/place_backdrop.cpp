#include "ui/screens/loading/place_backdrop.h"

#include "battle/weather/weather_manager.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_position.h"
#include "engine/core/per_run.h"
#include "engine/ui/model_view.h"

namespace Orvale {

DESCRIBE(PlaceBackdrop, photo, own, skyline, weathers)

namespace {

struct Place {
    engine::Ref<engine::RenderTexture> view;
    std::string weather;
    engine::TemplateRef postcard;  // what `view` shows, or will when it is drawn
    bool isAhead = false;          // seen on its card, and not yet come to
};
engine::PerRun<Place> place;

}  // namespace

void PlaceBackdrop::Remember(const engine::ModelView& photo, const std::string& weather) {
    *place = {photo.ShownPicture(), weather, photo.ShownTemplate(), photo.ShownPicture() != nullptr};
}

void PlaceBackdrop::ComeTo(const BattleConfig& battle) {
    if (std::exchange(place->isAhead, false)) return;
    if (const auto* position = ConfigManager::instance()->configPosition()->GetConfigByID(battle.idPosition))
        *place = {.weather = battle.strSetWeather,
                  .postcard = engine::Template::Named("Prefab/Postcard/" + position->picAtPos)};
}

void PlaceBackdrop::ShowWeather(engine::ModelView& picture, const std::string& weather) {
    const auto fog = weather.empty() ? std::nullopt : WeatherManager::Parse(weather).fogData;
    picture.SetWeather([fog](engine::Air& air) {
        if (fog) WeatherManager::ShowFog(air, *fog);
    });
}

void PlaceBackdrop::OnEnable() {
    const bool isSeen = place->view != nullptr;
    photo->SetPicture(place->view);
    photo->SetActive(isSeen);
    own->SetActive(!isSeen && place->postcard);
    skyline->SetActive(!isSeen && !place->postcard);
    if (own->IsActive()) {
        own->SetTemplate(place->postcard);
        ShowWeather(*own, place->weather);
    }
    const auto falling =
        place->weather.empty() ? std::nullopt : WeatherManager::Parse(place->weather).prefabData;
    for (const auto& weather : weathers)
        weather->SetActive(isSeen && falling && weather->Name() == falling->Name);
}

void PlaceBackdrop::OnFrame() {
    if (!place->view || !place->view->IsDrawn()) place->view = own->ShownPicture();
    if (photo->ShownPicture() != place->view) OnEnable();
    if (!place->view) return;
    // As large as covers the screen.
    const engine::Vec2 room = Get<engine::Box>()->Size(), shape = place->view->Size();
    photo->Box().SetSize(shape * std::max(room.x / shape.x, room.y / shape.y));
}

}  // namespace Orvale
