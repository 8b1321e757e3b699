#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/value.h"
#include "engine/math/colour.h"
#include "engine/render/picture.h"

namespace engine {

// A picture made of plain shapes, described in data (docs/rendering.md). It is drawn anew for every size it
// is shown at, so it is always sharp.
class Icon : public Picture {
public:
    explicit Icon(const Value& description);

    Vec2 Size() const override { return size; }
    Vec4 Border() const override { return border; }

    int Id() const { return id; }                                  // never used again by another icon
    std::vector<std::uint32_t> Draw(int width, int height) const;  // premultiplied RGBA, rows from the top

private:
    struct Shape {
        std::vector<std::vector<Vec2>> outline;  // closed; y runs from -100 to 100 over the picture
        Colour top, bottom;
    };

    void Add(const Value& shape);

    int id;
    Vec2 size;
    Vec4 border;
    std::vector<Shape> shapes;
};

}  // namespace engine
