#pragma once

#include <string>
#include <vector>

#include "engine/data/value.h"
#include "engine/render/png.h"

// ./look: one picture of an asset, or of all in a folder.
namespace Orvale::Look {

struct Request {
    std::string asset;   // "UI/Gallery/Card"
    engine::Value data;  // what its file says
    std::string language = "EN";
    std::string with;  // a second asset: the figure for a clip
    bool colliders = false;
    bool fall = false;
    bool onlyOne = false;  // one picture is enough: for a contact sheet, or on request
};

struct Picture {
    std::string caption;
    engine::Pixels pixels;
};

// A kind of asset, and how it is shown. `draw` is called in a fresh run of the game, without a scene.
struct Mode {
    bool (*fits)(const Request& request);
    std::vector<Picture> (*draw)(const Request& request);
};
extern const Mode kScreens, kIcons, kEffects, kGuns, kClips, kThings;

void RunFor(float seconds);
Picture Snap(std::string caption);  // the screen as it is

// Side by side with their captions, in as many rows as it takes.
engine::Pixels MakeSheet(const std::vector<Picture>& pictures);
engine::Pixels Shrunk(const engine::Pixels& pixels, int height);

int Main(int count, const char* const* arguments);

}  // namespace Orvale::Look
