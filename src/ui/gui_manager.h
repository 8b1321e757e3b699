#pragma once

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
    // Shows a picture of one of the content's atlases.
    void GetCDNImage(engine::Image& image, std::string_view atlas, std::string_view sprite);
};

}  // namespace Orvale
