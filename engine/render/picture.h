#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/math/colour.h"
#include "engine/scene/asset.h"

namespace engine {

class ModelPicture;

// An icon that a Painter can show. Its file lists plain shapes, or names a model to show ("An icon" in
// docs/rendering.md). Icons are stored as shapes, not as pixels, so they can be drawn sharply at any size.
class Picture : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<Picture> Named(std::string_view path) { return Assets::Load<Picture>(path); }

    virtual Vec2 Size() const { return size; }  // the natural size, in units of the UI (see canvas.h)
    // The widths of the left, lower, right and upper edge. These edges keep their width when the picture is
    // stretched. All are 0 for a picture that is stretched as a whole.
    const Vec4& Border() const { return border; }

    // Whether the picture has only white and grey shapes. A button paints such an icon in the colour of its
    // text.
    bool IsWhite() const;

    std::vector<std::uint32_t> Draw(int width, int height) const;  // premultiplied RGBA, rows from the top

protected:
    bool Load() override;

private:
    struct Shape {
        // Closed polygons. The middle of the picture is at 0, its lower edge at y = -100 and its upper edge
        // at y = 100.
        std::vector<std::vector<Vec2>> outline;
        Colour top, bottom;
        bool isRadial = false;  // `top` is in the middle of the picture, and `bottom` 100 units away from it
    };
    // Reads one entry of "shapes" in the icon's file.
    void Add(const Value& shape);

    Vec2 size{64, 64};
    Vec4 border;
    std::shared_ptr<const ModelPicture> model;  // the models among the shapes, or null
    std::vector<Shape> shapes;
};

}  // namespace engine
