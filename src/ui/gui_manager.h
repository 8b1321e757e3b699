#pragma once

#include <functional>
#include <string_view>

#include "core/singleton_mono.h"

namespace engine {
class Image;
}

namespace Orvale {

// Opens and closes the game's screens.
class GUIManager : public SingletonMono<GUIManager> {
    DESCRIBED(SingletonMono)
public:
    // Shows a picture out of an atlas, and tells when it is there. Until then the image can be cleared.
    void GetCDNImage(engine::Image& image, std::string_view atlas, std::string_view sprite, bool clearCurrent,
                     const std::function<void()>& onShown = {});
};

}  // namespace Orvale
