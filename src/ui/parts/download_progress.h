#pragma once

#include <string>

#include "engine/ui/image.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// Shows the progress of a download as a bar and in megabytes.
class DownloadProgress : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(float value, const std::string& text);  // a value from 0 to 1

private:
    engine::Ref<engine::Image> Slider;
    engine::Ref<engine::Label> Text;
};

}  // namespace Orvale
