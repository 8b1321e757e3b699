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

// The texture that holds all letters, rounded corners and icons of the UI. Each of them is drawn into it when
// it is first used, at the size that it has on the screen. The pixels are in ordinary memory, so the atlas
// works without a window. PaintPass copies what changes to the graphics card.
class PaintAtlas {
public:
    static constexpr int kWidth = 2048;

    // A rectangle of the texture, in texels. y counts downwards from the texture's first row.
    struct Patch {
        float x = 0, y = 0, width = 0, height = 0;
        // The first row of the patch's shelf (see the source file). The count goes on when the full texture
        // is used from the top again. -1 for a patch that is not in the texture.
        std::int64_t row = -1;
    };
    struct Letter {
        Patch patch;
        // How far the patch's upper left corner lies to the right of the pen, and above the baseline.
        float left = 0, top = 0;
    };

    // Has to be called before anything is asked for in a frame. Patches stay valid until the next frame
    // begins. The larger the screen, the higher the texture.
    void BeginFrame(Vec2 screen);

    Vec2 White();  // the place of a white texel, for shapes of a plain colour
    // `size` is in pixels. `edge` makes the letter fatter by so many pixels on each side, and `shift` moves
    // it to the right by a part of a pixel.
    const Letter& GetLetter(char32_t sign, font::Face face, float size, float edge, float shift);

    // The upper right corner of a rounded box, in pixels. Its first column can be stretched to make the box's
    // upper edge, and its last row to make the right edge.
    // - `width` is the width of the border; 0 fills the box.
    // - `softness` blurs the edge by this many pixels to both sides.
    struct CornerShape {
        float radius = 0, width = 0, softness = 0;
    };
    const Patch& GetCorner(const CornerShape& shape);
    // The whole picture at this size in pixels. `isGrey` takes its colours away.
    const Patch& GetIcon(const Picture& picture, int width, int height, bool isGrey);

    int Height() const { return height; }
    const std::uint32_t* Pixels() const { return pixels.data(); }  // premultiplied RGBA
    struct Area {
        int x, y, width, height;
    };
    std::vector<Area> TakeChanged();  // the areas that were drawn since the last call

private:
    // The source file explains these functions.
    bool KeepAlive(Patch& patch);
    bool Grow(int rows);
    Patch Add(int width, int height, const std::vector<std::uint32_t>& drawn);
    std::uint32_t* Row(const Patch& patch, int y);

    std::vector<std::uint32_t> pixels;
    int height = 0;
    // All rows here are counted as in Patch::row.
    std::int64_t shelfRow = 0;   // the first row of the newest shelf
    int shelfX = 0;              // where the next patch on this shelf begins
    int shelfHeight = 0;         // the height of the highest patch on this shelf
    std::int64_t firstKept = 0;  // the patches in rows before this one are lost
    std::int64_t firstUsed = 0;  // the first row that this frame uses, which must not be overwritten
    std::int64_t forgetAt = 0;   // when `firstKept` gets here, lost patches are removed from the maps below
    std::vector<Area> changed;

    Patch white;
    // The keys contain the arguments of GetLetter and the values of a CornerShape.
    std::unordered_map<std::uint64_t, Letter> letters;
    std::unordered_map<std::uint64_t, Patch> corners;
    std::map<std::tuple<std::uint64_t, int, int, bool>, Patch> icons;  // by picture, size and `isGrey`
};

}  // namespace engine
