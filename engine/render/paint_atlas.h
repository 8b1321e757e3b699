#pragma once

#include <cstdint>
#include <map>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "engine/math/rect.h"
#include "engine/render/font.h"

namespace engine {

class Picture;

// The one texture that all flat things are drawn from: letters, rounded corners and icons, each drawn at the
// size it has on the screen the first time it is used. Lives without a window; the renderer copies it over.
class PaintAtlas {
public:
    static constexpr int kWidth = 2048;

    // A piece of the texture, in texels from its first row.
    struct Patch {
        float x = 0, y = 0, width = 0, height = 0;
    };
    struct Letter {
        Patch patch;
        float left = 0, top = 0;  // from the pen, right and up
    };

    PaintAtlas();

    Patch White() const { return {1.5f, 1.5f, 0, 0}; }
    const Letter& GetLetter(char32_t sign, font::Face face, float size, float edge, float shift);

    // The upper right corner of a rounded box. Its first column and last row are as the box's edges go on.
    // `width` cuts the inside away and leaves a border, `softness` blurs the edge by so much to both sides.
    struct CornerShape {
        float radius = 0, width = 0, softness = 0;
    };
    const Patch& GetCorner(const CornerShape& shape);
    const Patch& GetIcon(const Picture& picture, int width, int height, bool isGrey);

    // When a screen of this size has taken most of it, forgets everything. Never within a frame.
    void MakeRoom(Vec2 screen);

    struct Pixels {
        int height = 0;
        int firstRow = 0, endRow = 0;  // changed since the last look
        const std::uint32_t* data = nullptr;
    };
    Pixels Take();  // premultiplied RGBA

private:
    void Clear();
    Patch Reserve(int width, int height);
    std::uint32_t* Row(const Patch& patch, int y);

    std::vector<std::uint32_t> pixels;
    int height = 0;
    int shelfX = 0, shelfY = 0, shelfHeight = 0;
    int firstChanged = 0, endChanged = 0;

    std::unordered_map<std::uint64_t, Letter> letters;
    std::unordered_map<std::uint64_t, Patch> corners;
    std::map<std::tuple<std::uint64_t, int, int, bool>, Patch> icons;
};

}  // namespace engine
