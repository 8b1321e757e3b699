#pragma once

namespace engine {
class SceneObject;
}

namespace Orvale {

// The short lessons that introduce one feature each. There are none yet.
class QuickTutorial {
public:
    static bool IsPlaying() { return false; }
    static bool CheckPlayExtraTutorial(const engine::SceneObject& /*hand*/) { return false; }
};

}  // namespace Orvale
