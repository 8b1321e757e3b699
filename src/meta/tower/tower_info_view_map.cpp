#include "meta/tower/tower_info_view.h"

#include "meta/tower/tower_map_bg.h"

// The strip of floors: it shows the block in which the current one lies.
namespace Orvale {

using engine::Vec3;

namespace {

int PlaceOnStrip(int floor, int floors) { return (floor - 1) % floors + 1; }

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

engine::Routine<> TowerInfoView::MoveContentToTower(int towerIndex) {
    co_await engine::NextFrame();
    const auto place = static_cast<float>(PlaceOnStrip(towerIndex, FloorsOnStrip()));
    infiniteScroll->SetScroll(
        {engine::Clamp01(place / static_cast<float>(FloorsOnStrip()) - 0.18f / place), 0});
    engine::Canvas::LayoutNow();
    Vec3 line = VerticalLine->Position();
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
    engine::Tween::Scale(mark, Vec3::One() * 0.7f, 0.2f).Ease(engine::Ease::Linear);
}

}  // namespace Orvale
