#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lies in the map's scene. When that has loaded, it counts the table's hints as passed, without which nothing
// is saved, and sends a player who has won nothing straight on into the first battle.
class DCutsceneManager : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    void OnDestroy() override;
    void LoadingSceneEnd();
};

}  // namespace Orvale
