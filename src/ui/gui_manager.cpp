#include "ui/gui_manager.h"

#include "engine/render/picture_atlas.h"
#include "engine/ui/image.h"

namespace Orvale {

DESCRIBE(GUIManager)

void GUIManager::GetCDNImage(engine::Image& image, std::string_view atlas, std::string_view sprite,
                             bool clearCurrent, const std::function<void()>& onShown) {
    image.SetActive(true);
    const auto pictures = engine::PictureAtlas::Named("UAtlas/" + std::string(atlas));
    const auto picture = pictures ? pictures->Find(sprite) : engine::Ref<engine::Picture>();
    if (picture || clearCurrent) image.SetPicture(picture);
    if (picture && onShown) onShown();
}

}  // namespace Orvale
