#pragma once

#include "engine/ui/image.h"

namespace ZURExtensions {

struct GraphicExtensions {
    static void SetOpacity(engine::ColouredWidget& graphic, float a) { graphic.SetAlpha(a); }

    // As large as its picture in one direction, in the picture's own shape.
    static void SetNativeSizeScaleByWidth(engine::Image& image, float width) {
        const engine::Vec2 native = image.ShownPicture()->Size();
        image.Box().SetSize({width, width / native.x * native.y});
    }
    static void SetNativeSizeScaleByHeight(engine::Image& image, float height) {
        const engine::Vec2 native = image.ShownPicture()->Size();
        image.Box().SetSize({native.x * height / native.y, height});
    }
};

}  // namespace ZURExtensions

namespace Orvale {
using ZURExtensions::GraphicExtensions;
}
