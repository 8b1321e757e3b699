// The strip of floors on the tower's screen. It has room for a fixed number of floors. If that is 30, the
// strip shows the floors 1 to 30 until the player has passed them, then 31 to 60, and so on.
#include "meta/tower/tower_info_view.h"

#include "meta/tower/tower_map_bg.h"

namespace Orvale {

using engine::Vec3;

namespace {

// From 1 to `floorsOnStrip`.
int PlaceOnStrip(int floor, int floorsOnStrip) { return (floor - 1) % floorsOnStrip + 1; }

}  // namespace

int TowerInfoView::FloorsOnStrip() const {
    return static_cast<int>(mapHolder.size() * mapHolder.front()->btnTowers.size());
}

void TowerInfoView::SetCurMap(int towerIndex) {
    int first = towerIndex - PlaceOnStrip(towerIndex, FloorsOnStrip()) + 1;
    for (const auto& piece : mapHolder) {
        piece->FillButton(first, towerIndex);
        first += static_cast<int>(piece->btnTowers.size());
    }
}

// Scrolls to the current floor, and moves the vertical line there.
engine::Routine<> TowerInfoView::MoveContentToTower(int towerIndex) {
    // Tuned by eye. With a larger value, the list shows more of the floors before this one.
    constexpr float kPassedFloorsInView = 0.18f;
    co_await engine::NextFrame();  // until the screen has its size
    const auto place = static_cast<float>(PlaceOnStrip(towerIndex, FloorsOnStrip()));
    const float scroll = place / static_cast<float>(FloorsOnStrip()) - kPassedFloorsInView / place;
    infiniteScroll->SetScroll({engine::Clamp01(scroll), 0});
    engine::Canvas::LayoutNow();
    Vec3 line = VerticalLine->Position();
    // SetCurMap has selected the current floor.
    line.x = selectedNode->divisionPos->Position().x;
    VerticalLine->SetPosition(line);
}

void TowerInfoView::SelectNode(TowerNode& node, int floor) {
    if (selectedNode.Get() == &node) return;
    ShowTowerInfo(floor);
    selectedNode->imgSelected->SetActive(false);
    selectedNode = &node;
    engine::SceneObject& mark = *node.imgSelected;
    mark.SetActive(true);
    engine::Tween::KillAllOf(mark);
    mark.SetLocalScale(Vec3::One());
    constexpr float kMarkScale = 0.7f, kSeconds = 0.2f;
    engine::Tween::Scale(mark, Vec3::One() * kMarkScale, kSeconds).Ease(engine::Ease::Linear);
}

}  // namespace Orvale
