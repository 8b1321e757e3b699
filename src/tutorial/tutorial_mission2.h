#pragma once

namespace Orvale {

// The lesson in the second battle. Until it exists it counts as done.
class TutorialMission2 {
public:
    static bool IsRunning() { return false; }
};

}  // namespace Orvale
