#pragma once

namespace Orvale {

// The lesson in the first battle. Until it exists it counts as done.
class TutorialMission1 {
public:
    static bool IsRunning() { return false; }
};

}  // namespace Orvale
