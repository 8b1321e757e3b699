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
        std::int64_t row = -1;  // the same as y, but of all rows ever
    };
    struct Letter {
        Patch patch;
        float left = 0, top = 0;  // from the pen, right and up
    };

    // First of all. Patches hold until the next frame begins. The larger the screen, the higher the texture.
    void BeginFrame(Vec2 screen);

    Vec2 White();  // a place in a white patch
    const Letter& GetLetter(char32_t sign, font::Face face, float size, float edge, float shift);

    // The upper right corner of a rounded box. Its first column and last row are as the box's edges go on.
    // `width` cuts the inside away and leaves a border, `softness` blurs the edge by so much to both sides.
    struct CornerShape {
        float radius = 0, width = 0, softness = 0;
    };
    const Patch& GetCorner(const CornerShape& shape);
    const Patch& GetIcon(const Picture& picture, int width, int height, bool isGrey);

    int Height() const { return height; }
    const std::uint32_t* Pixels() const { return pixels.data(); }  // premultiplied RGBA
    struct Area {
        int x, y, width, height;
    };
    std::vector<Area> TakeChanged();  // since the last look

private:
    bool KeepAlive(Patch& patch);
    bool Grow(int rows);
    Patch Add(int width, int height, const std::vector<std::uint32_t>& drawn);
    std::uint32_t* Row(const Patch& patch, int y);

    std::vector<std::uint32_t> pixels;
    int height = 0;
    std::int64_t shelfRow = 0;  // of the newest shelf, among all rows ever
    int shelfX = 0, shelfHeight = 0;
    std::int64_t firstKept = 0;  // rows before it are overwritten
    std::int64_t firstUsed = 0;  // in this frame
    std::int64_t forgetAt = 0;   // as firstKept gets there, what is lost leaves the lists below
    std::vector<Area> changed;

    Patch white;
    std::unordered_map<std::uint64_t, Letter> letters;
    std::unordered_map<std::uint64_t, Patch> corners;
    std::map<std::tuple<std::uint64_t, int, int, bool>, Patch> icons;
};

}  // namespace engine
