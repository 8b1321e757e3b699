#include "meta/tower/tower_map_bg.h"

#include "meta/tower/tower_info_view.h"

namespace Orvale {

DESCRIBE(TowerMapBG, btnTowers)

void TowerMapBG::FillButton(int from, int reached) {
    int nextFloor = from;
    for (const auto& node : btnTowers) {
        const int floor = nextFloor;
        ++nextFloor;
        node->FillButton(floor, reached);
        node->Get<engine::Button>()->SetClick(
            [&node = *node, floor] { TowerInfoView::Instance->SelectNode(node, floor); });
    }
}

}  // namespace Orvale
