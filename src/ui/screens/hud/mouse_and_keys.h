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

// Decides when the mouse aims instead of pointing, and turns the player's view with the mouse. In a fight the
// mouse aims as long as no other screen lies over the middle of the HUD. This component also lists the keys
// for the HUD's buttons; MainUIEvent reads them.
class MouseAndKeys : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int kFrameOrder = 15;  // before the HUD

    std::map<std::string, engine::Ref<engine::Button>> keys;  // the buttons by names of keys, such as "R"

private:
    void OnFrame() override;
    void OnDisable() override;
    std::optional<engine::Vec2> AimPlace() const;  // empty while the mouse has to point
    bool IsFilm() const;

    // The letters on the buttons. They only show while the mouse aims, so that players with a touch screen
    // don't see them.
    std::vector<engine::Ref<engine::SceneObject>> keyCaps;
    // The HUD and its controls, as in the fields of the same names in MainUIEvent.
    engine::Ref<engine::CanvasGroup> shown;
    engine::Ref<engine::SceneObject> controllUI;
};

}  // namespace Orvale
