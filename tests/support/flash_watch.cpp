#include "tests/support/flash_watch.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/time.h"
#include "engine/render/display.h"
#include "engine/text/format.h"

namespace Orvale::test {

namespace {

// The picture and its parts, in cells.
constexpr int kWide = 48, kHigh = 27, kPartWide = kWide / 3, kPartHigh = kHigh / 3;
constexpr int kQuarter = kPartWide * kPartHigh / 4;

constexpr float kChange = 0.1f;  // the smallest change of the light that counts
constexpr float kBright = 0.8f;  // a change doesn't count if the light is above this before and after
// The smallest change of the red that counts: the rule gives 20, for red values from 0 to 320.
constexpr float kRedChange = 20 / 320.0f;
constexpr float kSaturated = 0.8f;  // a colour counts as saturated red from this share of red on

// The light that a screen gives for each value of a colour, from 0 to 1 (the sRGB curve).
const std::array<float, 256>& LightOfValue() {
    static const auto table = [] {
        std::array<float, 256> light{};
        for (std::size_t i = 0; i < light.size(); ++i) {
            const float value = static_cast<float>(i) / 255;
            light[i] = value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f);
        }
        return light;
    }();
    return table;
}

// A table with the sum of all cells above and to the left of each cell. With it, the sum of a part of the
// picture takes four look-ups, however large the part is. `change` gives the value of a cell by its number.
class Sums {
public:
    template <class ChangeOf>
    explicit Sums(const ChangeOf& change) {
        for (int y = 0; y < kHigh; ++y)
            for (int x = 0, row = 0; x < kWide; ++x) {
                row += change(static_cast<std::size_t>(y * kWide + x));
                At(x + 1, y + 1) = At(x + 1, y) + row;
            }
    }
    int OfPart(int x, int y) {
        return At(x + kPartWide, y + kPartHigh) - At(x, y + kPartHigh) - At(x + kPartWide, y) + At(x, y);
    }

private:
    int& At(int x, int y) { return sums[static_cast<std::size_t>(y * (kWide + 1) + x)]; }
    std::array<int, (kWide + 1) * (kHigh + 1)> sums{};
};

}  // namespace

FlashWatch::FlashWatch() {
    for (int y = 0; y + kPartHigh <= kHigh; ++y)
        for (int x = 0; x + kPartWide <= kWide; ++x) ofLight.push_back({x, y});
    ofRed = ofLight;
}

void FlashWatch::Look() { Add(engine::Display::TakeScreenshot(), engine::Time::ExactUnscaledNow()); }

void FlashWatch::Add(const engine::Pixels& picture, double time) {
    while (!lastSecond.empty() && lastSecond.front().time <= time - 1) lastSecond.pop_front();
    const Picture now = Reduce(picture, time);
    const float before = most;
    Follow(ofLight, now, /*isRed=*/false);
    Follow(ofRed, now, /*isRed=*/true);
    lastSecond.push_back(now);
    if (most > before) worst = lastSecond;
}

std::string FlashWatch::Worst() const {
    if (!mostIn) return "no flashes";
    return engine::Format("{0:0.0} flashes of {1} around ({2:0.0}, {3:0.0}) until second {4:0.0}", most,
                          isMostRed ? "red" : "light", (mostIn->x + kPartWide / 2.0f) / kWide,
                          (mostIn->y + kPartHigh / 2.0f) / kHigh, worst.back().time);
}

void FlashWatch::SaveWorst(const std::string& path) const {
    for (const Picture& picture : worst)
        engine::WritePng(engine::Format("{0}-{1:0.000}.png", path, picture.time), picture.whole);
}

FlashWatch::Picture FlashWatch::Reduce(const engine::Pixels& picture, double time) {
    constexpr std::size_t kCells = kWide * kHigh;
    std::array<std::array<float, 3>, kCells> colours{};
    std::array<float, kCells> counts{};
    const auto& light = LightOfValue();
    for (int y = 0; y < picture.height; ++y)
        for (int x = 0; x < picture.width; ++x) {
            const auto cell =
                static_cast<std::size_t>(y * kHigh / picture.height * kWide + x * kWide / picture.width);
            const std::uint32_t pixel = picture.data[static_cast<std::size_t>(y * picture.width + x)];
            // A pixel has eight bits each for red, green and blue. Red has the lowest.
            for (std::size_t i = 0; i < 3; ++i) colours[cell][i] += light[pixel >> 8 * i & 255];
            ++counts[cell];
        }
    Picture reduced{time, picture, {}, {}, {}};
    for (std::size_t i = 0; i < kCells; ++i) {
        const auto [r, g, b] = colours[i];
        // The eye sees green light as the brightest, and blue as the darkest.
        reduced.light.push_back((0.2126f * r + 0.7152f * g + 0.0722f * b) / counts[i]);
        reduced.red.push_back(std::max(r - g - b, 0.0f) / counts[i]);
        reduced.isSaturatedRed.push_back(r > kSaturated * (r + g + b));
    }
    return reduced;
}

// Compares the new picture with each picture of the last second, and notes the turns of all parts.
void FlashWatch::Follow(std::vector<Part>& parts, const Picture& now, bool isRed) {
    for (Part& part : parts)
        while (!part.turns.empty() && part.turns.front() <= now.time - 1) part.turns.pop_front();
    for (const Picture& before : lastSecond) {
        // 1 for each cell that has become brighter, -1 for each that has become darker.
        Sums brighter([&](std::size_t i) {
            const float change = isRed ? now.red[i] - before.red[i] : now.light[i] - before.light[i];
            const bool counts =
                isRed ? std::abs(change) > kRedChange && (now.isSaturatedRed[i] || before.isSaturatedRed[i])
                      : std::abs(change) >= kChange && std::min(now.light[i], before.light[i]) < kBright;
            if (!counts) return 0;
            return change > 0 ? 1 : -1;
        });
        for (Part& part : parts) {
            const bool isFirstTurn = part.turns.empty();
            // Only changes since the last turn count.
            if (!isFirstTurn && before.time < part.turns.back()) continue;
            const int sum = brighter.OfPart(part.x, part.y);
            const bool isBrighter = sum > 0;
            const bool isOtherWay = isFirstTurn || part.isBrighter != isBrighter;
            if (std::abs(sum) < kQuarter || !isOtherWay) continue;
            part.isBrighter = isBrighter;
            part.turns.push_back(now.time);
            const float flashes = static_cast<float>(part.turns.size()) / 2;
            if (flashes > most) {
                most = flashes;
                isMostRed = isRed;
                mostIn = &part;
            }
        }
    }
}

}  // namespace Orvale::test
