#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/math/vector.h"
#include "engine/scene/component.h"

namespace engine {
class Button;
class CanvasGroup;
}  // namespace engine

namespace Orvale {

// Lets the mouse aim while the HUD alone lies before the battle, and hands its way to the view. Which keys
// stand for which buttons is written here, too; MainUIEvent reads them.
class MouseAndKeys : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = 15;  // before the HUD

    std::map<std::string, engine::Ref<engine::Button>> keys;

private:
    void OnFrame() override;
    void OnDisable() override;
    std::optional<engine::Vec2> AimPlace() const;
    bool IsFilm() const;

    std::vector<engine::Ref<engine::SceneObject>> keyCaps;  // what the buttons are with a mouse that aims
    engine::Ref<engine::CanvasGroup> shown;
    engine::Ref<engine::SceneObject> controllUI;
};

}  // namespace Orvale
