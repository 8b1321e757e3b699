#pragma once

#include <optional>

#include "engine/scene/scene.h"
#include "loading/loading.h"

namespace Orvale {

// The load from the title screen to the world map. It runs once after the start of the game, and prepares
// what the whole game needs. Its steps are 1, 10, 20 and so on up to 90, and then 97 to 100.
class FirstLoading : public Loading {
public:
    using Loading::Loading;
    void Update(int step) override;
    int StepAfter(int step) override;
    bool WaitsForTouch() const override { return false; }

private:
    std::optional<engine::SceneLoad> mapScene;  // absent until the scene of the map begins to load
};

}  // namespace Orvale
