/*
 * Lets the tower screen be filled and moved by hand to the floor in towerIndex, using target or,
 * without one, the view on the same object.
 */
#include "unused/meta/tower/tower_info_view_test.h"

namespace Orvale {

DESCRIBE(TowerInfoViewTest, target, towerIndex, MoveToTower, FillMap, FillAndMove)

TowerInfoView& TowerInfoViewTest::Target() { return target ? *target : *Get<TowerInfoView>(); }

void TowerInfoViewTest::MoveToTower() { Target().StartRoutine(Target().MoveContentToTower(towerIndex)); }

void TowerInfoViewTest::FillMap() { Target().SetCurMap(towerIndex); }

void TowerInfoViewTest::FillAndMove() {
    FillMap();
    MoveToTower();
}

}  // namespace Orvale
