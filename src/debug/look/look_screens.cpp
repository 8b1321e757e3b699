#include <cstdio>

#include "debug/look/look.h"
#include "debug/look/screen_samples.h"
#include "engine/input/screen.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "engine/ui/screen_flaws.h"

namespace Orvale::Look {

namespace {

// Creates the objects that the text describes, which is written like a template's file.
void ShowTree(const std::string& json) {
    const auto tree = engine::SceneObject::CreateInert("Backdrop");
    engine::ReadTree(*tree, engine::Value::ParseJson(json), "look");
    engine::SceneObject::Clone(*tree);
}

// Shows the screen with each of its samples in each shape of device, and prints the flaws. There are pictures
// of the first sample in all shapes, and of the other samples in the first shape.
std::vector<Picture> DrawScreen(const Request& request) {
    constexpr float kSecondsToOpen = 1.5f;  // after this time the screen's animations have ended
    // A background in place of the game's scene.
    ShowTree(R"({"order": -9, "Image": {"colour": "Dusk", "foot": "Plain", "isSolid": false}})");
    std::vector<Picture> pictures;
    int number = 0;
    for (const engine::Value& sample : SamplesOf(request.asset)) {
        const auto screen = ShowSample(request.asset, sample);
        ++number;
        for (const ScreenShape& shape : kScreenShapes) {
            TakeShape(shape);
            RunFor(kSecondsToOpen);
            const std::string name = engine::Format("sample {0}, {1}", number, shape.name);
            for (const std::string& flaw : engine::FindScreenFlaws(*screen))
                std::fprintf(stderr, "flaw (%s): %s\n", name.c_str(), flaw.c_str());
            const bool isFirstShape = &shape == &kScreenShapes.front();
            if (number == 1 || isFirstShape) pictures.push_back(Snap(name));
            if (request.onlyOne) return pictures;
        }
        screen->DestroyNow();
    }
    return pictures;
}

// An icon is either drawn with shapes, or a picture of a model (`of`), which needs twice the width.
std::vector<Picture> DrawIcon(const Request& request) {
    const bool isOfModel = request.data.Find("of") != nullptr;
    engine::Screen::SetSize({isOfModel ? 400.0f : 200.0f, 200});
    ShowTree(R"({"Canvas": {"referenceSize": 200}, "Image": "PanelTop", "children": [{"size": )" +
             std::string(isOfModel ? "[360, 180]" : "160") + R"(, "Image": {}, "picture": )" +
             engine::Value(request.asset).ToJson() + "}]}");
    return {Snap(request.asset)};
}

}  // namespace

// Pieces that several screens use (`parameters`), and files that show such a piece (`use`), are shown like
// screens.
const Mode kScreens{[](const Request& request) {
                        return IsScreen(request.data) || request.data.Find("use") ||
                               request.data.Find("parameters");
                    },
                    &DrawScreen};
const Mode kIcons{[](const Request& request) {
                      return request.data.Find("shapes") || request.data.Find("of") ||
                             request.data.Find("model");
                  },
                  &DrawIcon};

}  // namespace Orvale::Look
