#include "engine/render/paint_atlas.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/math/numbers.h"
#include "engine/render/gl.h"
#include "engine/render/picture.h"

// Patches stand side by side on shelves. A shelf is as high as its highest patch. The texture is used as a
// ring: when it is full, a new shelf overwrites the oldest one.
// - A patch that is used shortly before it would be overwritten moves to the newest shelf. So a patch is only
//   lost if nobody has used it for long.
// - If one frame uses more patches than the texture can hold, the texture grows.
namespace engine {
namespace {

constexpr int kLeastHeight = 1024;  // texels; greater heights are multiples of it
constexpr float kScreens = 6;       // at first the texture has room for this many times the screen's pixels

// The greatest height that the texture may have.
int MostRows() {
    constexpr int kMost = 16384;
    int most = kMost;
    if (gl::Context()) gl::GetIntegerv(GL_MAX_TEXTURE_SIZE, &most);
    return std::min(most, kMost);
}

// Premultiplied white with an alpha of `cover`, from 0 to 255.
std::uint32_t Grey(int cover) { return static_cast<std::uint32_t>(cover) * 0x01010101u; }

// The factors say how bright red, green and blue look, in parts of 256.
std::uint32_t WithoutColour(std::uint32_t pixel) {
    const std::uint32_t light =
        ((pixel & 255) * 77 + (pixel >> 8 & 255) * 151 + (pixel >> 16 & 255) * 28) >> 8;
    return (pixel & 0xFF000000) | light * 0x010101;
}

}  // namespace

void PaintAtlas::BeginFrame(Vec2 screen) {
    firstUsed = std::numeric_limits<std::int64_t>::max();  // this frame uses no patches yet
    if (firstKept >= forgetAt) {
        const auto isLost = [this](const Patch& patch) { return patch.row < firstKept; };
        std::erase_if(letters, [&](const auto& entry) { return isLost(entry.second.patch); });
        std::erase_if(corners, [&](const auto& entry) { return isLost(entry.second); });
        std::erase_if(icons, [&](const auto& entry) { return isLost(entry.second); });
        forgetAt = firstKept + height;
    }
    const float rows = screen.x * screen.y * kScreens / kWidth;
    const int steps = (ToInt(rows) + kLeastHeight - 1) / kLeastHeight;
    const int wanted = std::max(steps * kLeastHeight, kLeastHeight);
    if (wanted > height) Grow(wanted);
}

// Whether the patch is still in the texture. If it would soon be overwritten, it moves to the newest shelf.
bool PaintAtlas::KeepAlive(Patch& patch) {
    if (patch.row < firstKept) return false;
    const bool isSoonOverwritten = patch.row < shelfRow - height * 3 / 4;
    if (isSoonOverwritten) {
        std::vector<std::uint32_t> copy;
        const int w = ToInt(patch.width), h = ToInt(patch.height);
        for (int y = 0; y < h; ++y) copy.insert(copy.end(), Row(patch, y), Row(patch, y) + w);
        const Patch moved = Add(w, h, copy);
        if (moved.row >= 0) patch = moved;  // without room, the patch stays where it is
    }
    firstUsed = std::min(firstUsed, patch.row);
    return true;
}

// Makes the texture higher. Patches keep their places in it, and new shelves begin below them. False if the
// texture can't be larger.
bool PaintAtlas::Grow(int rows) {
    rows = std::min(rows, MostRows());
    if (rows <= height) return false;
    // The rows are counted from 0 again. A patch lies one texel below the first row of its shelf.
    const auto countAnew = [this](Patch& patch) {
        patch.row = patch.row < firstKept ? -1 : ToInt<std::int64_t>(patch.y) - 1;
    };
    countAnew(white);
    for (auto& [key, letter] : letters) countAnew(letter.patch);
    for (auto& [key, corner] : corners) countAnew(corner);
    for (auto& [key, icon] : icons) countAnew(icon);
    changed.assign(1, {0, 0, kWidth, height});  // the larger copy on the graphics card begins empty
    firstKept = 0;
    firstUsed = 0;  // until the next frame, no patch is overwritten
    shelfRow = height;
    shelfX = 0;
    shelfHeight = 0;
    height = rows;
    forgetAt = rows;
    pixels.resize(static_cast<std::size_t>(kWidth) * height);
    return true;
}

// Copies `drawn` to the newest shelf. Around each patch one texel stays empty, and neighbours share it.
// Without this gap, a patch's edge would take on colour of its neighbour. Gives an empty patch if there is no
// room.
PaintAtlas::Patch PaintAtlas::Add(int w, int h, const std::vector<std::uint32_t>& drawn) {
    if (w + 2 > kWidth) return {};
    const auto beginShelf = [this](std::int64_t row) {
        shelfRow = row;
        shelfX = 0;
        shelfHeight = 0;
    };
    std::int64_t kept;  // the new value of `firstKept`: rows before it are overwritten
    for (;;) {
        const bool isShelfFull = shelfX + w + 2 > kWidth;
        if (isShelfFull) beginShelf(shelfRow + shelfHeight + 1);
        const bool isBelowTexture = shelfRow % height + h + 2 > height;
        if (isBelowTexture) beginShelf(shelfRow + height - shelfRow % height);  // at the top again
        kept = std::max(firstKept, shelfRow + h + 2 - height);
        const bool sparesThisFrame = kept <= firstUsed;
        if (sparesThisFrame && h + 2 <= height) break;
        if (!Grow(2 * height)) return {};
    }
    firstKept = kept;
    firstUsed = std::min(firstUsed, shelfRow);

    const Area area{shelfX, static_cast<int>(shelfRow % height), w + 2, h + 2};
    const Patch patch{static_cast<float>(area.x + 1), static_cast<float>(area.y + 1), static_cast<float>(w),
                      static_cast<float>(h), shelfRow};
    for (int y = -1; y <= h; ++y) {
        std::uint32_t* row = Row(patch, y);
        std::fill_n(row - 1, w + 2, 0);
        if (y >= 0 && y < h) std::copy_n(&drawn[static_cast<std::size_t>(y) * w], w, row);
    }
    // Patches that are added side by side are copied to the graphics card as one area.
    const bool isBesideLastChange = !changed.empty() && changed.back().y == area.y &&
                                    changed.back().x + changed.back().width == area.x + 1;
    if (isBesideLastChange) {
        changed.back().width += w + 1;
        changed.back().height = std::max(changed.back().height, area.height);
    } else {
        changed.push_back(area);
    }
    shelfX += w + 1;
    shelfHeight = std::max(shelfHeight, h);
    return patch;
}

// The texels of row `y` of a patch, from its left edge on.
std::uint32_t* PaintAtlas::Row(const Patch& patch, int y) {
    return &pixels[static_cast<std::size_t>(ToInt(patch.y) + y) * kWidth + static_cast<std::size_t>(patch.x)];
}

std::vector<PaintAtlas::Area> PaintAtlas::TakeChanged() { return std::exchange(changed, {}); }

Vec2 PaintAtlas::White() {
    constexpr std::uint32_t kOpaqueWhite = ~0u;
    if (!KeepAlive(white)) white = Add(3, 3, std::vector<std::uint32_t>(3 * 3, kOpaqueWhite));
    return {white.x + 1.5f, white.y + 1.5f};  // the middle, where no neighbour's colour gets in
}

const PaintAtlas::Letter& PaintAtlas::GetLetter(char32_t sign, font::Face face, float size, float edge,
                                                float shift) {
    // Letters share a patch if they differ by less than a step: a quarter of a pixel in size and shift, half
    // a pixel in the edge.
    const auto inSteps = [](float value, float stepsPerPixel) {
        return ToInt<std::uint64_t>(std::round(value * stepsPerPixel));
    };
    // Each value has bits of its own in the key.
    const std::uint64_t key = sign | std::uint64_t{face.bold} << 21 | std::uint64_t{face.slanted} << 22 |
                              inSteps(shift, 4) << 23 | inSteps(edge, 2) << 26 | inSteps(size, 4) << 40;
    Letter& letter = letters[key];
    if (!KeepAlive(letter.patch)) {
        const font::Bitmap drawn = font::Draw(sign, face, size, edge, shift);
        std::vector<std::uint32_t> grey(drawn.cover.size());
        std::ranges::transform(drawn.cover, grey.begin(), Grey);
        letter = {Add(drawn.width, drawn.height, grey), static_cast<float>(drawn.left),
                  static_cast<float>(drawn.top)};
    }
    return letter;
}

const PaintAtlas::Patch& PaintAtlas::GetCorner(const CornerShape& shape) {
    const auto inQuarters = [](float pixels) { return ToInt<std::uint64_t>(std::round(pixels * 4)); };
    const std::uint64_t key =
        inQuarters(shape.radius) | inQuarters(shape.width) << 20 | inQuarters(shape.softness) << 40;
    Patch& corner = corners[key];
    if (!KeepAlive(corner)) {
        // The box's upper and right edges run `soft` pixels inside the patch, so that their blurred outer
        // half has room. The lower left texel lies towards the middle of the box.
        const float soft = std::max(shape.softness, 0.5f);
        // The round corner, a little of the straight edges, and room for the soft edge.
        const int size =
            ToInt(std::ceil(shape.radius + std::max(soft, shape.width))) + 2 + ToInt(std::ceil(soft));
        std::vector<std::uint32_t> drawn;
        const float edge = static_cast<float>(size) - std::ceil(soft);
        const float bend = edge - shape.radius;  // where the straight edges end and the round corner begins
        // How much of a pixel is covered. `distance` is that from the edge, and below 0 inside the box.
        const auto cover = [&](float distance) {
            const float t = Clamp01(0.5f - distance / (2 * soft));
            return shape.softness > 0 ? SmoothStep(t) : t;
        };
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                // The pixel, seen from the centre of the round corner, with y up.
                const Vec2 p{static_cast<float>(x) + 0.5f - bend, static_cast<float>(size - y) - 0.5f - bend};
                // The distance from that centre. Beside the straight edges, only the direction towards the
                // edge counts.
                const float outside = p.x > 0 && p.y > 0 ? p.Length() : std::max(p.x, p.y);
                const float distance = outside - shape.radius;
                // A border leaves the middle of the box free.
                const float cutOut = shape.width > 0 ? cover(distance + shape.width) : 0;
                const float filled = cover(distance) - cutOut;
                drawn.push_back(Grey(ToInt(filled * 255 + 0.5f)));
            }
        }
        corner = Add(size, size, drawn);
    }
    return corner;
}

const PaintAtlas::Patch& PaintAtlas::GetIcon(const Picture& picture, int width, int height, bool isGrey) {
    Patch& icon = icons[{picture.Id(), width, height, isGrey}];
    if (!KeepAlive(icon)) {
        std::vector<std::uint32_t> drawn = picture.Draw(width, height);
        if (isGrey) std::ranges::transform(drawn, drawn.begin(), WithoutColour);
        icon = Add(width, height, drawn);
    }
    return icon;
}

}  // namespace engine
