#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"

namespace engine {
class ModelView;
}

namespace Orvale {

// The place of the chosen battle, as its card has shown it, behind the screens of the load and after it:
// `{ "use": "UI/PlaceBackdrop" }`. The picture is there already, so it costs no load anything.
class PlaceBackdrop : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void Remember(const engine::ModelView& photo, const std::string& weather);

private:
    void OnEnable() override;
    void OnFrame() override;

    engine::Ref<engine::Image> photo;
    engine::Ref<engine::SceneObject> skyline;                // while no place has been seen
    std::vector<engine::Ref<engine::SceneObject>> weathers;  // named like those of battles
};

}  // namespace Orvale
