#pragma once

#include <string_view>

namespace Orvale {

// What the service that counts installs is told. None is connected yet.
class AppsflyerEventTracking {
public:
    // Whether the table of graphics chips has this one, and how the device was rated.
    static void TrackGPURanking(bool, std::string_view, std::string_view) {}
};

}  // namespace Orvale
