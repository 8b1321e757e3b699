#pragma once

#include <functional>
#include <string>
#include "engine/scene/component.h"

namespace engine {
class SceneObject;
}

namespace Orvale {

class QZ2TutorialNode;

enum class TutorialPriority { None = 0, Default = 255 };

// The short lessons that introduce one feature each. There are none yet.
class QuickTutorial {
public:
    using Ticket = std::function<engine::Routine<>()>;  // makes the lesson's steps when its turn comes

    static void Push(Ticket, TutorialPriority) {}
    static engine::Routine<> ShowNPC(std::string /*message*/) { co_return; }
    static engine::Routine<> ShowNode(engine::Ref<QZ2TutorialNode>, bool /*onWorldMap*/) { co_return; }
    static bool IsPlaying() { return false; }
    static bool CheckPlayExtraTutorial(const engine::SceneObject& /*hand*/) { return false; }
};

}  // namespace Orvale
