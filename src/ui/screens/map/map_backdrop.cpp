#include "ui/screens/map/map_backdrop.h"

#include "engine/ui/model_view.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

DESCRIBE(MapBackdrop)

void MapBackdrop::OnEnable() {
    const auto& view = ControlMapView::instance();
    if (!view) return;
    engine::ModelView& island = *Get<engine::ModelView>();
    island.ShowAs(*view->Island());
    island.Box().SetSize(view->map->Size());
    island.Box().SetOffset(view->root->Offset());
    Object().SetLocalScale(view->map->Object().LocalScale());
}

}  // namespace Orvale
