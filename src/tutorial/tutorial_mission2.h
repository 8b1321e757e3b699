#pragma once

namespace Orvale {

// The lesson in the second battle. Until it exists it counts as done.
class TutorialMission2 {
public:
    static bool IsRunning() { return false; }
    static int CurStep() { return -1; }  // none
};

}  // namespace Orvale
