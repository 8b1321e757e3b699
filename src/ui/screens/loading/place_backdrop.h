#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace engine {
class ModelView;
}

namespace Orvale {

struct BattleConfig;

// The picture behind the loading screens: the place of the chosen battle. A template adds it with
// "use": "UI/PlaceBackdrop". The mission card has usually drawn this picture already, so the load needn't
// spend time on it.
class PlaceBackdrop : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The mission card calls this when the player starts the battle. `photo` is the card's picture of the
    // place.
    static void Remember(const engine::ModelView& photo, const std::string& weather);
    // Called when the battle begins to load. Without a picture from a card, this class draws the place
    // itself.
    static void ComeTo(const BattleConfig& battle);
    // Adds the fog of this weather to a picture of a place. `weather` is written as in the table of battles.
    static void ShowWeather(engine::ModelView& picture, const std::string& weather);

private:
    void OnEnable() override;
    void OnFrame() override;

    // One of these three is shown:
    engine::Ref<engine::Image> photo;          // the finished picture of the place
    engine::Ref<engine::ModelView> own;        // draws the place, if no card has done so
    engine::Ref<engine::SceneObject> skyline;  // a picture for all cases in which no place is known

    // Rain, snow and so on, which fall in front of the photo. Each object has the name that battles use.
    std::vector<engine::Ref<engine::SceneObject>> weathers;
};

}  // namespace Orvale
