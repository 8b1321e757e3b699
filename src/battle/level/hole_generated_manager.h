#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"

namespace Orvale {

// Holds the holes that LevelBuilder has made for a mission. They are removed when the battle is over.
class HoleGeneratedManager : public ManualSingletonMono<HoleGeneratedManager> {
    DESCRIBED(engine::Component)
public:
    void Add(engine::SceneObject& hole);
    void Clear();

private:
    std::vector<engine::Ref<engine::SceneObject>> Holes;
};

}  // namespace Orvale
