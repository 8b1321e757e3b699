#pragma once

namespace Orvale {

// Asks the world map and its top bar to do something, without holding them.
class ControlMapHelper {
public:
    // The top bar has no notice at its settings button, so there is nothing to refresh.
    static void UpdateNotifySettings() {}
};

}  // namespace Orvale
