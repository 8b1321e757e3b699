#pragma once

#include <string>

#include "engine/render/picture_atlas.h"
#include "engine/ui/image.h"

namespace Orvale {

// Gives the image on its object a picture out of an atlas, by its name.
class DImage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    const engine::Ref<engine::PictureAtlas>& atlas() const { return mAtlas; }
    const std::string& spriteName() const { return mSpriteName; }
    void SetAtlas(const engine::Ref<engine::PictureAtlas>& next);
    void SetSpriteName(const std::string& next);

private:
    void OnSceneStart() override;
    void Apply();

    engine::Ref<engine::PictureAtlas> mAtlas;
    std::string mSpriteName;
};

}  // namespace Orvale
