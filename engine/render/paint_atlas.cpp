#include "engine/render/paint_atlas.h"

#include <algorithm>
#include <cstring>

#include "engine/core/error.h"
#include "engine/math/numbers.h"
#include "engine/render/picture.h"

// Patches stand on shelves: side by side in rows as high as their highest patch. The texture grows downward,
// so what is in it keeps its place; positions are in texels for the same reason.
namespace engine {
namespace {

constexpr int kFirstHeight = 512, kUsualHeight = 4096, kMaxHeight = 16384;
constexpr float kUsualPixels = 1920 * 1080;

std::uint32_t Grey(int cover) { return static_cast<std::uint32_t>(cover) * 0x01010101u; }

std::uint32_t WithoutColour(std::uint32_t pixel) {
    const std::uint32_t light =
        ((pixel & 255) * 77 + (pixel >> 8 & 255) * 151 + (pixel >> 16 & 255) * 28) >> 8;
    return (pixel & 0xFF000000) | light * 0x010101;
}

}  // namespace

PaintAtlas::PaintAtlas() { Clear(); }

void PaintAtlas::Clear() {
    letters.clear();
    corners.clear();
    icons.clear();
    height = kFirstHeight;
    pixels.assign(static_cast<std::size_t>(kWidth) * height, 0);
    shelfX = shelfY = shelfHeight = 0;
    const Patch white = Reserve(3, 3);
    for (int y = 0; y < 3; ++y) std::fill_n(Row(white, y), 3, ~0u);
    firstChanged = 0;
    endChanged = height;
}

// What a screen shows takes as many times the place as it has pixels.
void PaintAtlas::MakeRoom(Vec2 screen) {
    const float room = kUsualHeight * std::max(screen.x * screen.y / kUsualPixels, 1.0f);
    if (static_cast<float>(shelfY) > std::min<float>(room, kMaxHeight) * 3 / 4) Clear();
}

PaintAtlas::Patch PaintAtlas::Reserve(int w, int h) {
    if (shelfX + w + 1 > kWidth) {
        shelfY += shelfHeight + 1;
        shelfX = shelfHeight = 0;
    }
    if (w + 1 > kWidth || shelfY + h > kMaxHeight) throw Error("Too many letters and icons at once");
    if (shelfY + h > height) {
        while (shelfY + h > height) height *= 2;
        pixels.resize(static_cast<std::size_t>(kWidth) * height, 0);
        firstChanged = 0;
        endChanged = height;
    }
    const Patch patch{static_cast<float>(shelfX), static_cast<float>(shelfY), static_cast<float>(w),
                      static_cast<float>(h)};
    shelfX += w + 1;
    shelfHeight = std::max(shelfHeight, h);
    firstChanged = std::min(firstChanged, shelfY);
    endChanged = std::max(endChanged, shelfY + h);
    return patch;
}

std::uint32_t* PaintAtlas::Row(const Patch& patch, int y) {
    return &pixels[(static_cast<std::size_t>(patch.y) + y) * kWidth + static_cast<std::size_t>(patch.x)];
}

PaintAtlas::Pixels PaintAtlas::Take() {
    const Pixels result{height, firstChanged, endChanged, pixels.data()};
    firstChanged = height;
    endChanged = 0;
    return result;
}

const PaintAtlas::Letter& PaintAtlas::GetLetter(char32_t sign, font::Face face, float size, float edge,
                                                float shift) {
    // Sizes in quarters of a pixel, edges in halves, and four places within a pixel.
    const auto part = [](float value, float steps) {
        return ToInt<std::uint64_t>(std::round(value * steps));
    };
    const std::uint64_t key = sign | std::uint64_t{face.bold} << 21 | std::uint64_t{face.slanted} << 22 |
                              part(shift, 4) << 23 | part(edge, 2) << 26 | part(size, 4) << 40;
    const auto [entry, isNew] = letters.try_emplace(key);
    if (isNew) {
        const font::Bitmap drawn = font::Draw(sign, face, size, edge, shift);
        Letter& letter = entry->second;
        letter.patch = Reserve(drawn.width, drawn.height);
        letter.left = static_cast<float>(drawn.left);
        letter.top = static_cast<float>(drawn.top);
        for (int y = 0; y < drawn.height; ++y)
            for (int x = 0; x < drawn.width; ++x)
                Row(letter.patch, y)[x] = Grey(drawn.cover[static_cast<std::size_t>(y) * drawn.width + x]);
    }
    return entry->second;
}

const PaintAtlas::Patch& PaintAtlas::GetCorner(const CornerShape& shape) {
    const auto part = [](float value) { return ToInt<std::uint64_t>(std::round(value * 4)); };
    const std::uint64_t key = part(shape.radius) | part(shape.width) << 20 | part(shape.softness) << 40;
    const auto [entry, isNew] = corners.try_emplace(key);
    if (isNew) {
        // The box's edges run half a soft edge inside the patch, its middle is the lower left texel.
        const float soft = std::max(shape.softness, 0.5f);
        const int size =
            ToInt(std::ceil(shape.radius + std::max(soft, shape.width))) + 2 + ToInt(std::ceil(soft));
        entry->second = Reserve(size, size);
        const float edge = static_cast<float>(size) - std::ceil(soft);
        const float bend = edge - shape.radius;
        const auto cover = [&](float distance) {
            const float t = Clamp01(0.5f - distance / (2 * soft));
            return shape.softness > 0 ? t * t * (3 - 2 * t) : t;
        };
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                const Vec2 p{static_cast<float>(x) + 0.5f - bend, static_cast<float>(size - y) - 0.5f - bend};
                const float outside = p.x > 0 && p.y > 0 ? p.Length() : std::max(p.x, p.y);
                const float distance = outside - shape.radius;
                const float filled = cover(distance) - (shape.width > 0 ? cover(distance + shape.width) : 0);
                Row(entry->second, y)[x] = Grey(ToInt(filled * 255 + 0.5f));
            }
        }
    }
    return entry->second;
}

const PaintAtlas::Patch& PaintAtlas::GetIcon(const Picture& picture, int width, int height, bool isGrey) {
    const auto [entry, isNew] = icons.try_emplace({picture.Id(), width, height, isGrey});
    if (isNew) {
        std::vector<std::uint32_t> drawn = picture.Draw(width, height);
        if (isGrey) std::ranges::transform(drawn, drawn.begin(), WithoutColour);
        entry->second = Reserve(width, height);
        for (int y = 0; y < height; ++y)
            std::copy_n(&drawn[static_cast<std::size_t>(y) * width], width, Row(entry->second, y));
    }
    return entry->second;
}

}  // namespace engine
