#pragma once

#include <string>
#include <vector>

#include "engine/data/value.h"
#include "engine/render/png.h"

// The tool ./look, which draws a picture of an asset, or one with all assets of a folder. `./look --help`
// lists its options, and look.cpp has the same list.
namespace Orvale::Look {

struct Request {
    std::string asset;   // the path below assets/, for example "UI/Gallery/Card"
    engine::Value data;  // the parsed file
    std::string language = "EN";
    std::string with;        // the asset that --with names, for example the figure that plays a clip
    bool colliders = false;  // shows the edges of a model's colliders
    bool fall = false;       // shows how a figure goes limp and falls
    bool onlyOne = false;    // draws only the first picture, because of --one or for a whole folder
};

struct Picture {
    std::string caption;
    engine::Pixels pixels;
};

// A way to show assets. `fits` tells for which assets it is meant. `draw` makes the pictures; before each
// call, the engine has been started anew, without a scene.
struct Mode {
    bool (*fits)(const Request& request);
    std::vector<Picture> (*draw)(const Request& request);
};
extern const Mode kScreens, kIcons, kEffects, kGuns, kClips, kThings;

void RunFor(float seconds);         // runs the engine for this time, at 60 frames a second
Picture Snap(std::string caption);  // takes a picture of the screen

// Puts the pictures side by side in rows, with their captions above them. A single picture stays as it is.
engine::Pixels MakeSheet(const std::vector<Picture>& pictures);
engine::Pixels Shrunk(const engine::Pixels& pixels, int height);  // the result is at most as high as `height`

int Main(int count, const char* const* arguments);

}  // namespace Orvale::Look
