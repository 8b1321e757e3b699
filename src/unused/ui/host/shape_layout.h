#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// Where parts of an older screen stand on a screen of another shape (ManualScale tells which), and how large:
//
//     "ShapeLayout": { "isScale": { "Tabs": { "x": 422, "height": 46, "scale": 0.82 } } }
//
// "." is the object itself.
class ShapeLayout : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Part {
        DESCRIBED_RECORD()
        std::optional<float> x, y, width, height;
        std::optional<engine::Vec2> scale;
        engine::Vec2 by;  // from where it is
    };

    void Apply() const;

private:
    void OnSceneStart() override;
    void Place(const std::map<std::string, Part>& parts) const;

    std::map<std::string, Part> isScale, is8x5, isIphoneX;
    std::map<std::string, Part> usual;  // on a screen of no such shape
    bool atStart = true;                // else its screen says when
};

}  // namespace Orvale
