#pragma once

#include <vector>

#include "engine/ui/widget.h"

namespace Orvale {

// Gives a widget the average colour of others.
class ColorConstraint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct ColorSource {
        DESCRIBED_RECORD()
        engine::Ref<engine::ColouredWidget> graphic;
        float weight = 1;
    };

private:
    void OnFrame() override;

    engine::Ref<engine::ColouredWidget> targetGraphic;
    std::vector<ColorSource> sources;
};

}  // namespace Orvale
