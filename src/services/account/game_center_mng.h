#pragma once

namespace Orvale {

// The games service of another platform. This platform doesn't have it, so it never starts.
struct GameCenterMng {
    static bool isInitialized() { return false; }
};

}  // namespace Orvale
