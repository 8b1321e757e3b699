#include "ui/screens/loading/place_backdrop.h"

#include "battle/weather/weather_manager.h"
#include "engine/core/per_run.h"
#include "engine/ui/model_view.h"

namespace Orvale {

DESCRIBE(PlaceBackdrop, photo, skyline, weathers)

namespace {

struct LastPlace {
    engine::Ref<engine::Picture> view;
    std::string weather;
};
engine::PerRun<LastPlace> lastPlace;

}  // namespace

void PlaceBackdrop::Remember(const engine::ModelView& photo, const std::string& weather) {
    const auto falling = weather.empty() ? std::nullopt : WeatherManager::Parse(weather).prefabData;
    *lastPlace = {photo.ShownPicture(), falling ? falling->Name : ""};
}

void PlaceBackdrop::OnEnable() {
    photo->SetPicture(lastPlace->view);
    photo->SetActive(lastPlace->view != nullptr);
    skyline->SetActive(!lastPlace->view);
    for (const auto& weather : weathers)
        weather->SetActive(lastPlace->view != nullptr && weather->Name() == lastPlace->weather);
}

// As large as covers the screen.
void PlaceBackdrop::OnFrame() {
    if (!lastPlace->view) return;
    const engine::Vec2 room = Get<engine::Box>()->Size(), shape = lastPlace->view->Size();
    photo->Box().SetSize(shape * std::max(room.x / shape.x, room.y / shape.y));
}

}  // namespace Orvale
