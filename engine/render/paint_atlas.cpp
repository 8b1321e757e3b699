#include "engine/render/paint_atlas.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/core/error.h"
#include "engine/math/numbers.h"
#include "engine/render/picture.h"

// Patches stand on shelves: side by side in rows as high as their highest patch. The texture is a ring of
// shelves, so each new one takes the place of the oldest. What is used while that comes near moves to the
// newest shelf, and only what nobody has wanted for long is lost.
namespace engine {
namespace {

constexpr int kLeastHeight = 1024, kMaxHeight = 16384;
constexpr float kScreens = 8;  // as many times the screen's pixels have room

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
    const int wanted = std::clamp((ToInt(rows) + 1023) / 1024 * 1024, kLeastHeight, kMaxHeight);
    if (wanted <= height) return;
    height = wanted;
    pixels.assign(static_cast<std::size_t>(kWidth) * height, 0);
    firstKept = shelfRow += height - shelfRow % height;  // begins anew at the top
    shelfX = shelfHeight = 0;
    changed.clear();
}

// Whether it still stands there. Moves it when it would soon be overwritten.
bool PaintAtlas::Has(Patch& patch) {
    if (patch.row < firstKept) return false;
    if (patch.row < shelfRow - height * 3 / 4) {
        std::vector<std::uint32_t> kept;
        const int w = ToInt(patch.width), h = ToInt(patch.height);
        for (int y = 0; y < h; ++y) kept.insert(kept.end(), Row(patch, y), Row(patch, y) + w);
        patch = Reserve(w, h);
        for (int y = 0; y < h; ++y) std::copy_n(&kept[static_cast<std::size_t>(y) * w], w, Row(patch, y));
    }
    firstUsed = std::min(firstUsed, patch.row);
    return true;
}

// With an empty edge of one texel, which neighbours share.
PaintAtlas::Patch PaintAtlas::Reserve(int w, int h) {
    if (shelfX + w + 2 > kWidth) {
        shelfRow += shelfHeight + 1;
        shelfX = shelfHeight = 0;
    }
    if (shelfRow % height + h + 2 > height) {
        shelfRow += height - shelfRow % height;
        shelfX = shelfHeight = 0;
    }
    const std::int64_t kept = std::max(firstKept, shelfRow + h + 2 - height);
    if (w + 2 > kWidth || h + 2 > height || kept > firstUsed)
        throw Error("Too many letters and icons at once");
    firstKept = kept;
    firstUsed = std::min(firstUsed, shelfRow);

    const Area area{shelfX, static_cast<int>(shelfRow % height), w + 2, h + 2};
    for (int y = 0; y < area.height; ++y) {
        std::uint32_t* row = &pixels[static_cast<std::size_t>(area.y + y) * kWidth + area.x];
        std::fill_n(row, area.width, 0);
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
    return {static_cast<float>(area.x + 1), static_cast<float>(area.y + 1), static_cast<float>(w),
            static_cast<float>(h), shelfRow};
}

std::uint32_t* PaintAtlas::Row(const Patch& patch, int y) {
    return &pixels[(static_cast<std::size_t>(patch.y) + y) * kWidth + static_cast<std::size_t>(patch.x)];
}

std::vector<PaintAtlas::Area> PaintAtlas::TakeChanged() { return std::exchange(changed, {}); }

Vec2 PaintAtlas::White() {
    if (!Has(white)) {
        white = Reserve(3, 3);
        for (int y = 0; y < 3; ++y) std::fill_n(Row(white, y), 3, ~0u);
    }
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
    if (!Has(letter.patch)) {
        const font::Bitmap drawn = font::Draw(sign, face, size, edge, shift);
        letter.patch = Reserve(drawn.width, drawn.height);
        letter.left = static_cast<float>(drawn.left);
        letter.top = static_cast<float>(drawn.top);
        for (int y = 0; y < drawn.height; ++y)
            for (int x = 0; x < drawn.width; ++x)
                Row(letter.patch, y)[x] = Grey(drawn.cover[static_cast<std::size_t>(y) * drawn.width + x]);
    }
    return letter;
}

const PaintAtlas::Patch& PaintAtlas::GetCorner(const CornerShape& shape) {
    const auto part = [](float value) { return ToInt<std::uint64_t>(std::round(value * 4)); };
    const std::uint64_t key = part(shape.radius) | part(shape.width) << 20 | part(shape.softness) << 40;
    Patch& corner = corners[key];
    if (!Has(corner)) {
        // The box's edges run half a soft edge inside the patch, its middle is the lower left texel.
        const float soft = std::max(shape.softness, 0.5f);
        const int size =
            ToInt(std::ceil(shape.radius + std::max(soft, shape.width))) + 2 + ToInt(std::ceil(soft));
        corner = Reserve(size, size);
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
                Row(corner, y)[x] = Grey(ToInt(filled * 255 + 0.5f));
            }
        }
    }
    return corner;
}

const PaintAtlas::Patch& PaintAtlas::GetIcon(const Picture& picture, int width, int height, bool isGrey) {
    Patch& icon = icons[{picture.Id(), width, height, isGrey}];
    if (!Has(icon)) {
        std::vector<std::uint32_t> drawn = picture.Draw(width, height);
        if (isGrey) std::ranges::transform(drawn, drawn.begin(), WithoutColour);
        icon = Reserve(width, height);
        for (int y = 0; y < height; ++y)
            std::copy_n(&drawn[static_cast<std::size_t>(y) * width], width, Row(icon, y));
    }
    return icon;
}

}  // namespace engine
