#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/math/colour.h"
#include "engine/scene/asset.h"

namespace engine {

class ModelPicture;

// Something flat to paint: an icon made of plain shapes, or the picture of a model (docs/rendering.md tells
// how). It is drawn anew for the sizes at which it rests, so it is sharp there; in between it is scaled.
class Picture : public Asset {
    DESCRIBED(Asset)
public:
    static Ref<Picture> Named(std::string_view path) { return Assets::Load<Picture>(path); }

    virtual Vec2 Size() const { return size; }  // its natural size in reference pixels
    // Left, bottom, right, top: edges that keep their size when the picture is stretched.
    const Vec4& Border() const { return border; }

    bool IsWhite() const;  // without colours of its own: it takes that of its text

    std::vector<std::uint32_t> Draw(int width, int height) const;  // premultiplied RGBA, rows from the top

protected:
    bool Load() override;

private:
    struct Shape {
        std::vector<std::vector<Vec2>> outline;  // closed; y runs from -100 to 100 over the picture
        Colour top, bottom;
        bool isRadial = false;  // the colours go from the middle of the picture outward
    };
    void Add(const Value& shape);

    Vec2 size{64, 64};
    Vec4 border;
    std::shared_ptr<const ModelPicture> model;  // below the shapes
    std::vector<Shape> shapes;
};

}  // namespace engine
