#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// A large picture of a gun, with or without a skin. Some skins have particles in their bundle, which play on
// the picture.
class SkinPicture : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const std::string& picName, int skin, bool withParticles = true);  // skin 0: the gun's own look

private:
    engine::Ref<engine::Image> picture;
    engine::Ref<engine::SceneObject> particleUI;
    std::string shown;  // the picture that was requested last, such as "AK47_2"
};

}  // namespace Orvale
