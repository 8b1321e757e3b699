#pragma once

#include <optional>

#include "engine/scene/scene.h"
#include "loading/loading.h"

namespace Orvale {

// From the splash to the world map, once in a run: it sets up what the whole game needs.
class FirstLoading : public Loading {
public:
    using Loading::Loading;
    void Update(int step) override;
    int StepAfter(int step) override;
    bool WaitsForTouch() const override { return false; }

private:
    std::optional<engine::SceneLoad> mapScene;
};

}  // namespace Orvale
