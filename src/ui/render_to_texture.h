#pragma once

#include <functional>

#include "engine/render/picture.h"

namespace Orvale {

// Takes pictures of the screen. It can't yet: whoever asks is told at once, and there is no picture.
struct RenderToTexture {
    static void TakeScreenshot(const std::function<void()>& onTaken) { onTaken(); }
    static engine::Ref<engine::Picture> renderTexture() { return nullptr; }
    static void Release() {}
};

}  // namespace Orvale
