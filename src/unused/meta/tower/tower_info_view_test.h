#pragma once

#include "meta/tower/tower_info_view.h"

namespace Orvale {

// For developers, beside the screen: shows the strip at any floor.
class TowerInfoViewTest : public engine::Component {
    DESCRIBED(engine::Component)
    TowerInfoView& Target();
    void MoveToTower();
    void FillMap();
    void FillAndMove();

    engine::Ref<TowerInfoView> target;
    int towerIndex = 1;
};

}  // namespace Orvale
