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
    engine::Ref<engine::RenderTexture> view;  // absent until the place has been drawn
    std::string weather;
    engine::TemplateRef postcard;  // the model of the place, from which `view` is drawn
    bool isFromCard = false;       // a card has drawn `view`, and the load of its battle has not begun yet
};
engine::PerRun<Place> place;

}  // namespace

void PlaceBackdrop::Remember(const engine::ModelView& photo, const std::string& weather) {
    *place = {.view = photo.ShownPicture(),
              .weather = weather,
              .postcard = photo.ShownTemplate(),
              .isFromCard = photo.ShownPicture() != nullptr};
}

void PlaceBackdrop::ComeTo(const BattleConfig& battle) {
    if (std::exchange(place->isFromCard, false)) return;  // the card has drawn the place of this battle
    // If the battle has no place in the table, the picture of the last battle stays.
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
    const bool hasPhoto = place->view != nullptr;
    photo->SetPicture(place->view);
    photo->SetActive(hasPhoto);
    own->SetActive(!hasPhoto && place->postcard);
    skyline->SetActive(!hasPhoto && !place->postcard);
    if (own->IsActive()) {
        own->SetTemplate(place->postcard);
        ShowWeather(*own, place->weather);
    }
    const auto falling =
        place->weather.empty() ? std::nullopt : WeatherManager::Parse(place->weather).prefabData;
    for (const auto& weather : weathers)
        weather->SetActive(hasPhoto && falling && weather->Name() == falling->Name);
}

void PlaceBackdrop::OnFrame() {
    // As soon as `own` has drawn the place, its picture becomes the photo.
    if (!place->view || !place->view->IsDrawn()) place->view = own->ShownPicture();
    if (photo->ShownPicture() != place->view) OnEnable();
    if (!place->view) return;
    // The photo keeps its shape, and is just large enough to cover the whole screen.
    const engine::Vec2 screen = Get<engine::Box>()->Size(), picture = place->view->Size();
    photo->Box().SetSize(picture * std::max(screen.x / picture.x, screen.y / picture.y));
}

}  // namespace Orvale
