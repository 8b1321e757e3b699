#pragma once

namespace Orvale {

// The account of another platform, which this one does not have.
struct GameCenterMng {
    static bool isInitialized() { return false; }
};

}  // namespace Orvale
