#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Sends a new player from the map straight into the first battle. In spite of its name, this component has
// nothing to do with cutscenes. It is part of the map's scene, and acts as soon as the map has loaded.
//
// First it marks the older hints (the rows of ConfigTutorial) as passed. Nothing in the game starts these
// hints any more, and the game doesn't save while one of them is still to come.
class DCutsceneManager : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
    void OnDestroy() override;
    void LoadingSceneEnd();  // called when the map has loaded
};

}  // namespace Orvale
