#pragma once

#include <string>

#include "engine/ui/image.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// How far a download is, as a bar and in megabytes.
class DownloadProgress : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(float value, const std::string& text);

private:
    engine::Ref<engine::Image> Slider;
    engine::Ref<engine::Label> Text;
};

}  // namespace Orvale
