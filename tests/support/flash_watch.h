#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/render/png.h"

namespace Orvale::test {

// Counts flashes as published games are tested for them. A flash is a change by a tenth of the full light, or
// to or from saturated red, and back, over a quarter of a part that is a third of the picture wide and high.
// What only moves is none, as it makes as many places brighter as darker. There may be three in any second.
class FlashWatch {
public:
    static constexpr float kMost = 3;

    FlashWatch();
    void Look();  // once a frame, at the whole picture
    void Add(const engine::Pixels& picture, double time);

    float Most() const { return most; }             // in the worst second
    std::string Worst() const;                      // "9.5 flashes of light around (0.5, 0.3) until second 12.3"
    void SaveWorst(const std::string& path) const;  // that second's pictures, as PATH-TIME.png

private:
    struct Picture {
        double time = 0;
        engine::Pixels whole;
        std::vector<float> light, red;  // of each cell
        std::vector<bool> isSaturatedRed;
    };
    // What one part of the picture has done. Two turns, to brighter and back, are a flash.
    struct Part {
        int x = 0, y = 0;
        bool isBrighter = false;  // since the last turn
        std::deque<double> turns;
    };

    static Picture Reduce(const engine::Pixels& picture, double time);
    void Follow(std::vector<Part>& parts, const Picture& now, bool isRed);

    std::deque<Picture> lastSecond, worst;
    std::vector<Part> ofLight, ofRed;
    float most = 0;
    bool isMostRed = false;
    const Part* mostIn = nullptr;
};

}  // namespace Orvale::test
