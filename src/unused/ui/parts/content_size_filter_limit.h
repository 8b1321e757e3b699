#pragma once

#include <string>

#include "engine/ui/text_widget.h"

namespace Orvale {

// Lets the label on its object grow with its text, but not beyond a size.
class ContentSizeFilterLimit : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
    void OnLateFrame() override;
    void AdaptSize();

    engine::Ref<engine::TextWidget> txt;
    engine::Vec2 maxSize{engine::kInfinity, engine::kInfinity};
    std::string adaptedTo;
};

}  // namespace Orvale
