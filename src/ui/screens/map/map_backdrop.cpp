#include "ui/screens/map/map_backdrop.h"

#include "engine/ui/image.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

DESCRIBE(MapBackdrop)

void MapBackdrop::OnEnable() {
    const auto& view = ControlMapView::instance();
    const engine::Ref<engine::Picture> island = view ? view->IslandPicture() : nullptr;
    engine::Image& image = *Get<engine::Image>();
    image.SetEnabled(island != nullptr);
    if (!island) return;
    image.SetPicture(island);
    image.Box().SetSize(view->map->Size() * view->map->Object().LocalScale().x);
    image.Box().SetOffset(view->root->Offset());
}

}  // namespace Orvale
