#include "engine/render/paint_atlas.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/math/numbers.h"
#include "engine/render/gl.h"
#include "engine/render/picture.h"

// Patches stand on shelves: side by side in rows as high as their highest patch. The texture is a ring of
// shelves, so each new one takes the place of the oldest. What is used while that comes near moves to the
// newest shelf, and only what nobody has wanted for long is lost. When one frame shows more than there is
// room for, the texture grows.
namespace engine {
namespace {

constexpr int kLeastHeight = 1024;
constexpr float kScreens = 6;  // as many times the screen's pixels have room at first

int MostRows() {
    int most = 16384;
    if (gl::Context()) gl::GetIntegerv(GL_MAX_TEXTURE_SIZE, &most);
    return std::min(most, 16384);
}

std::uint32_t Grey(int cover) { return static_cast<std::uint32_t>(cover) * 0x01010101u; }

std::uint32_t WithoutColour(std::uint32_t pixel) {
    const std::uint32_t light =
        ((pixel & 255) * 77 + (pixel >> 8 & 255) * 151 + (pixel >> 16 & 255) * 28) >> 8;
    return (pixel & 0xFF000000) | light * 0x010101;
}

}  // namespace

void PaintAtlas::BeginFrame(Vec2 screen) {
    firstUsed = std::numeric_limits<std::int64_t>::max();
    if (firstKept >= forgetAt) {
        const auto isLost = [this](const Patch& patch) { return patch.row < firstKept; };
        std::erase_if(letters, [&](const auto& entry) { return isLost(entry.second.patch); });
        std::erase_if(corners, [&](const auto& entry) { return isLost(entry.second); });
        std::erase_if(icons, [&](const auto& entry) { return isLost(entry.second); });
        forgetAt = firstKept + height;
    }
    const float rows = screen.x * screen.y * kScreens / kWidth;
    const int wanted = std::max((ToInt(rows) + 1023) / 1024 * 1024, kLeastHeight);
    if (wanted > height) Grow(wanted);
}

// Whether it still stands there. Moves it when it would soon be overwritten.
bool PaintAtlas::KeepAlive(Patch& patch) {
    if (patch.row < firstKept) return false;
    if (patch.row < shelfRow - height * 3 / 4) {
        std::vector<std::uint32_t> kept;
        const int w = ToInt(patch.width), h = ToInt(patch.height);
        for (int y = 0; y < h; ++y) kept.insert(kept.end(), Row(patch, y), Row(patch, y) + w);
        if (const Patch moved = Add(w, h, kept); moved.row >= 0) patch = moved;
    }
    firstUsed = std::min(firstUsed, patch.row);
    return true;
}

// What stands there keeps its place, and new shelves begin below it. False when the texture can't be larger.
bool PaintAtlas::Grow(int rows) {
    rows = std::min(rows, MostRows());
    if (rows <= height) return false;
    const auto countAnew = [this](Patch& patch) {
        patch.row = patch.row < firstKept ? -1 : ToInt<std::int64_t>(patch.y) - 1;
    };
    countAnew(white);
    for (auto& [key, letter] : letters) countAnew(letter.patch);
    for (auto& [key, corner] : corners) countAnew(corner);
    for (auto& [key, icon] : icons) countAnew(icon);
    changed.assign(1, {0, 0, kWidth, height});
    firstKept = firstUsed = 0;
    shelfRow = height;
    shelfX = shelfHeight = 0;
    forgetAt = height = rows;
    pixels.resize(static_cast<std::size_t>(kWidth) * height);
    return true;
}

// With an empty edge of one texel, which neighbours share. An empty patch when there is no room at all.
PaintAtlas::Patch PaintAtlas::Add(int w, int h, const std::vector<std::uint32_t>& drawn) {
    if (w + 2 > kWidth) return {};
    const auto beginShelf = [this](std::int64_t row) {
        shelfRow = row;
        shelfX = shelfHeight = 0;
    };
    std::int64_t kept;
    for (;;) {
        if (shelfX + w + 2 > kWidth) beginShelf(shelfRow + shelfHeight + 1);
        if (shelfRow % height + h + 2 > height) beginShelf(shelfRow + height - shelfRow % height);
        kept = std::max(firstKept, shelfRow + h + 2 - height);
        if (kept <= firstUsed && h + 2 <= height) break;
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
    if (!changed.empty() && changed.back().y == area.y &&
        changed.back().x + changed.back().width == area.x + 1) {
        changed.back().width += w + 1;
        changed.back().height = std::max(changed.back().height, area.height);
    } else {
        changed.push_back(area);
    }
    shelfX += w + 1;
    shelfHeight = std::max(shelfHeight, h);
    return patch;
}

std::uint32_t* PaintAtlas::Row(const Patch& patch, int y) {
    return &pixels[static_cast<std::size_t>(ToInt(patch.y) + y) * kWidth + static_cast<std::size_t>(patch.x)];
}

std::vector<PaintAtlas::Area> PaintAtlas::TakeChanged() { return std::exchange(changed, {}); }

Vec2 PaintAtlas::White() {
    if (!KeepAlive(white)) white = Add(3, 3, std::vector<std::uint32_t>(9, ~0u));
    return {white.x + 1.5f, white.y + 1.5f};
}

const PaintAtlas::Letter& PaintAtlas::GetLetter(char32_t sign, font::Face face, float size, float edge,
                                                float shift) {
    // Sizes in quarters of a pixel, edges in halves, and four places within a pixel.
    const auto part = [](float value, float steps) {
        return ToInt<std::uint64_t>(std::round(value * steps));
    };
    const std::uint64_t key = sign | std::uint64_t{face.bold} << 21 | std::uint64_t{face.slanted} << 22 |
                              part(shift, 4) << 23 | part(edge, 2) << 26 | part(size, 4) << 40;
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
    const auto part = [](float value) { return ToInt<std::uint64_t>(std::round(value * 4)); };
    const std::uint64_t key = part(shape.radius) | part(shape.width) << 20 | part(shape.softness) << 40;
    Patch& corner = corners[key];
    if (!KeepAlive(corner)) {
        // The box's edges run half a soft edge inside the patch, its middle is the lower left texel.
        const float soft = std::max(shape.softness, 0.5f);
        const int size =
            ToInt(std::ceil(shape.radius + std::max(soft, shape.width))) + 2 + ToInt(std::ceil(soft));
        std::vector<std::uint32_t> drawn;
        const float edge = static_cast<float>(size) - std::ceil(soft);
        const float bend = edge - shape.radius;
        const auto cover = [&](float distance) {
            const float t = Clamp01(0.5f - distance / (2 * soft));
            return shape.softness > 0 ? SmoothStep(t) : t;
        };
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                const Vec2 p{static_cast<float>(x) + 0.5f - bend, static_cast<float>(size - y) - 0.5f - bend};
                const float outside = p.x > 0 && p.y > 0 ? p.Length() : std::max(p.x, p.y);
                const float distance = outside - shape.radius;
                const float filled = cover(distance) - (shape.width > 0 ? cover(distance + shape.width) : 0);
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
