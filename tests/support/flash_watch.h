#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/render/png.h"

namespace Orvale::test {

// Counts flashes, because fast flashes can cause epileptic seizures. The rules are those by which published
// games are tested:
// - A flash is a change of the brightness by a tenth of the full light, or a change to or from saturated red,
//   and the change back.
// - The picture is divided into overlapping parts, each a third as wide and high as the picture. A change
//   counts if it covers a quarter of such a part.
// - Something that only moves is no flash, because it makes as many places brighter as darker.
// - Three flashes in any second are allowed.
class FlashWatch {
public:
    static constexpr float kMost = 3;  // flashes that are allowed in a second

    FlashWatch();
    void Look();                                           // takes a screenshot; to be called once a frame
    void Add(const engine::Pixels& picture, double time);  // does the same with a given picture

    float Most() const { return most; }  // the flashes in the worst second
    std::string Worst() const;           // "9.5 flashes of light around (0.5, 0.3) until second 12.3"
    void SaveWorst(const std::string& path) const;  // saves the pictures of the worst second as PATH-TIME.png

private:
    struct Picture {
        double time = 0;
        engine::Pixels whole;
        // The picture is reduced to cells. These lists have an entry for each cell.
        std::vector<float> light, red;
        std::vector<bool> isSaturatedRed;
    };
    // One part of the picture. A turn is a moment at which the part becomes brighter after it became darker,
    // or the other way round. Two turns are a flash.
    struct Part {
        int x = 0, y = 0;          // the first cell
        bool isBrighter = false;   // the direction of the last turn
        std::deque<double> turns;  // the times of the turns in the last second
    };

    static Picture Reduce(const engine::Pixels& picture, double time);  // calculates the cells
    // Looks for turns in the new picture. With `isRed` it compares the red, otherwise the brightness.
    void Follow(std::vector<Part>& parts, const Picture& now, bool isRed);

    std::deque<Picture> lastSecond, worst;  // the pictures of the last second, and of the worst second
    std::vector<Part> ofLight, ofRed;       // the same parts, for flashes of light and for red flashes

    // The worst second so far: its flashes, whether they were red, and in which part of the picture.
    float most = 0;
    bool isMostRed = false;
    const Part* mostIn = nullptr;  // null as long as there was no flash
};

}  // namespace Orvale::test
