#include <algorithm>

#include "debug/look/look.h"
#include "engine/math/numbers.h"
#include "engine/render/font.h"
#include "engine/text/text.h"

namespace Orvale::Look {

namespace {

constexpr int kSheetWidth = 2290, kSheetGap = 12, kCaptionHeight = 30;
constexpr float kCaptionSize = 18;  // pixels

std::uint32_t& PixelAt(engine::Pixels& pixels, int x, int y) {
    return pixels.data[static_cast<std::size_t>(y) * pixels.width + x];
}

void WriteCaption(engine::Pixels& sheet, std::string_view caption, int left, int baseline) {
    float pen = static_cast<float>(left);
    for (const char32_t sign : engine::ToCodePoints(caption)) {
        const auto letter = engine::font::Draw(sign, {}, kCaptionSize, 0, 0);
        for (int y = 0; y < letter.height; ++y)
            for (int x = 0; x < letter.width; ++x) {
                const int atX = engine::ToInt(pen) + letter.left + x, atY = baseline - letter.top + y;
                if (atX < sheet.width)
                    PixelAt(sheet, atX, atY) |= letter.cover[y * letter.width + x] * 0x010101u;
            }
        pen += engine::font::Advance(sign, {}) * kCaptionSize;
    }
}

}  // namespace

engine::Pixels MakeSheet(const std::vector<Picture>& pictures) {
    if (pictures.size() == 1) return pictures.front().pixels;
    engine::Pixels sheet;
    std::vector<std::pair<int, int>> corners;
    int left = kSheetGap, top = 0;
    for (const Picture& picture : pictures) {
        if (left > kSheetGap && left + picture.pixels.width > kSheetWidth)
            left = kSheetGap, top = sheet.height;
        corners.emplace_back(left, top + kCaptionHeight);
        left += picture.pixels.width + kSheetGap;
        sheet.width = std::max(sheet.width, left);
        sheet.height = std::max(sheet.height, top + kCaptionHeight + picture.pixels.height);
    }
    sheet.height += kSheetGap;
    sheet.data.assign(static_cast<std::size_t>(sheet.width) * sheet.height, 0xFF000000);
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const auto [x, y] = corners[i];
        const engine::Pixels& pixels = pictures[i].pixels;
        WriteCaption(sheet, pictures[i].caption, x, y - 7);
        for (int row = 0; row < pixels.height; ++row)
            std::copy_n(pixels.data.begin() + row * pixels.width, pixels.width, &PixelAt(sheet, x, y + row));
    }
    return sheet;
}

engine::Pixels Shrunk(const engine::Pixels& pixels, int height) {
    const int step = (pixels.height + height - 1) / height;
    engine::Pixels small{pixels.width / step, pixels.height / step, {}};
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x) {
            std::uint32_t mean = 0xFF000000;
            for (const int shift : {0, 8, 16}) {
                std::uint32_t sum = 0;
                for (int i = 0; i < step * step; ++i)
                    sum += pixels.data[(y * step + i / step) * pixels.width + x * step + i % step] >> shift &
                           255;
                mean |= sum / (step * step) << shift;
            }
            small.data.push_back(mean);
        }
    return small;
}

}  // namespace Orvale::Look
