#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// A look of a gun, large, with the particles that its bundle may bring.
class SkinPicture : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const std::string& picName, int skin, bool withParticles = true);

private:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::SceneObject> particleUI;
    std::string shown;
};

}  // namespace Orvale
