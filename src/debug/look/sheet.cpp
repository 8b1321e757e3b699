#include <algorithm>

#include "debug/look/look.h"
#include "engine/math/numbers.h"
#include "engine/render/font.h"
#include "engine/text/text.h"

namespace Orvale::Look {

namespace {

// All in pixels.
constexpr int kSheetWidth = 2290, kSheetGap = 12, kCaptionHeight = 30;
constexpr int kBelowCaption = 7;    // between the caption's baseline and its picture
constexpr float kCaptionSize = 18;  // the size of the font
constexpr std::uint32_t kBlack = 0xFF000000;

std::uint32_t& PixelAt(engine::Pixels& pixels, int x, int y) {
    return pixels.data[static_cast<std::size_t>(y) * pixels.width + x];
}

void WriteCaption(engine::Pixels& sheet, std::string_view caption, int left, int baseline) {
    constexpr std::uint32_t kGrey = 0x010101;  // times 0 to 255, this is a grey from black to white
    float pen = static_cast<float>(left);      // where the next letter begins
    for (const char32_t sign : engine::ToCodePoints(caption)) {
        const auto letter = engine::font::Draw(sign, /*face=*/{}, kCaptionSize, /*edge=*/0, /*shift=*/0);
        for (int y = 0; y < letter.height; ++y)
            for (int x = 0; x < letter.width; ++x) {
                const int atX = engine::ToInt(pen) + letter.left + x;
                const int atY = baseline - letter.top + y;
                if (atX < sheet.width) PixelAt(sheet, atX, atY) |= letter.cover[y * letter.width + x] * kGrey;
            }
        pen += engine::font::Advance(sign, /*face=*/{}) * kCaptionSize;
    }
}

}  // namespace

// First finds a place for each picture, which also gives the sheet's size, and then
// copies the pictures there.
engine::Pixels MakeSheet(const std::vector<Picture>& pictures) {
    if (pictures.size() == 1) return pictures.front().pixels;
    engine::Pixels sheet;
    std::vector<std::pair<int, int>> corners;  // the left and upper edge of each picture
    int left = kSheetGap, top = 0;
    for (const Picture& picture : pictures) {
        const bool beginsRow = left > kSheetGap && left + picture.pixels.width > kSheetWidth;
        if (beginsRow) {
            left = kSheetGap;
            top = sheet.height;
        }
        corners.emplace_back(left, top + kCaptionHeight);
        left += picture.pixels.width + kSheetGap;
        sheet.width = std::max(sheet.width, left);
        sheet.height = std::max(sheet.height, top + kCaptionHeight + picture.pixels.height);
    }
    sheet.height += kSheetGap;
    sheet.data.assign(static_cast<std::size_t>(sheet.width) * sheet.height, kBlack);
    for (std::size_t i = 0; i < pictures.size(); ++i) {
        const auto [x, y] = corners[i];
        const engine::Pixels& pixels = pictures[i].pixels;
        WriteCaption(sheet, pictures[i].caption, x, y - kBelowCaption);
        for (int row = 0; row < pixels.height; ++row)
            std::copy_n(pixels.data.begin() + row * pixels.width, pixels.width, &PixelAt(sheet, x, y + row));
    }
    return sheet;
}

// Each pixel of the small picture is the average colour of a square of `step` times `step` pixels.
engine::Pixels Shrunk(const engine::Pixels& pixels, int height) {
    const int step = (pixels.height + height - 1) / height;  // rounded up, so that the height isn't exceeded
    engine::Pixels small{pixels.width / step, pixels.height / step, {}};
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < small.width; ++x) {
            std::uint32_t mean = kBlack;
            for (const int shift : {0, 8, 16}) {  // the bits at which red, green and blue begin
                std::uint32_t sum = 0;
                for (int i = 0; i < step * step; ++i) {
                    const int fromX = x * step + i % step, fromY = y * step + i / step;
                    sum += pixels.data[fromY * pixels.width + fromX] >> shift & 255;
                }
                mean |= sum / (step * step) << shift;
            }
            small.data.push_back(mean);
        }
    return small;
}

}  // namespace Orvale::Look
