#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace engine {
class ModelView;
}

namespace Orvale {

struct BattleConfig;

// The place of the chosen battle behind the screens of the load and after it, as "use": "UI/PlaceBackdrop".
// Mostly its card has drawn it already, so that it costs the load nothing.
class PlaceBackdrop : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void Remember(const engine::ModelView& photo, const std::string& weather);
    static void ComeTo(const BattleConfig& battle);  // its load begins
    static void ShowWeather(engine::ModelView& picture, const std::string& weather);

private:
    void OnEnable() override;
    void OnFrame() override;

    engine::Ref<engine::Image> photo;
    engine::Ref<engine::ModelView> own;                      // of a battle without a card
    engine::Ref<engine::SceneObject> skyline;                // while no place has been seen
    std::vector<engine::Ref<engine::SceneObject>> weathers;  // named like those of battles
};

}  // namespace Orvale
