#pragma once

#include <string_view>
#include <vector>

#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// A text with an icon that rises from a point of the world and fades within a second.
class Text3D : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `iconIndex` is -1 for none.
    void Init(std::string_view text, engine::Vec3 position, const engine::Colour& colour, int iconIndex);
    void SetSprite(const engine::Ref<engine::Picture>& sprite) { icon->SetPicture(sprite); }

private:
    void OnFrame() override;

    engine::Ref<engine::Label> label;
    engine::Ref<engine::Image> icon;
    std::vector<engine::Ref<engine::Picture>> icons;
    engine::Vec3 posWorld;
    float timeUp = 0;
};

}  // namespace Orvale
