#include "ui/gui_manager.h"

#include "engine/ui/image.h"

namespace Orvale {

DESCRIBE(GUIManager)

void GUIManager::GetCDNImage(engine::Image& image, std::string_view, std::string_view sprite) {
    image.SetActive(true);
    image.SetPicture("Icons/" + std::string(sprite));
}

}  // namespace Orvale
