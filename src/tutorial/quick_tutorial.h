#pragma once

namespace Orvale {

// The short lessons that introduce one feature each. There are none yet.
class QuickTutorial {
public:
    static bool IsPlaying() { return false; }
};

}  // namespace Orvale
