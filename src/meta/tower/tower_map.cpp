#include "meta/tower/tower_map.h"

#include "config/tables/battles/config_battle.h"
#include "meta/tower/tower_gift.h"
#include "meta/tower/tower_info_view.h"
#include "ui/gui_manager.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(TowerNode, txtLevel, imgLock, imgTick, imgSelected, imgPassed, imgReward, divisionPos, sprGold,
         sprCash)
DESCRIBE(TowerMapBG, btnTowers)
DESCRIBE(TowerInfoViewTest, target, towerIndex, MoveToTower, FillMap, FillAndMove)

namespace {

constexpr float kMoneyWidth = 60, kGiftWidth = 135, kCurrentFloorScale = 1.5f;

int PlaceOnStrip(int floor, int floors) { return (floor - 1) % floors + 1; }

}  // namespace

void TowerNode::FillButton(int level, int reached) {
    Object().SetName("Floor " + std::to_string(level));
    txtLevel->SetText(level);
    imgLock->SetActive(level > reached);
    imgTick->SetActive(level < reached);
    imgPassed->SetActive(level < reached);
    imgSelected->SetActive(level == reached);
    imgSelected->SetLocalScale(Vec3::One());
    Object().SetLocalScale(Vec3::One() * (level == reached ? kCurrentFloorScale : 1));
    if (level == reached) TowerInfoView::Instance->selectedNode = this;

    const BattleConfig* floor = TowerInfoView::Floor(level);
    imgReward->SetActive(floor != nullptr);
    if (!floor) return;
    const auto gift = TowerGift::Named(floor->gift);
    imgReward->Box().SetWidth(gift ? kGiftWidth : kMoneyWidth);
    gift ? GUIManager::instance()->LoadSpriteGunOrSkin(*imgReward, gift->sprite)
         : imgReward->SetPicture(floor->paymoney < 1 ? sprCash : sprGold);
}

void TowerMapBG::FillButton(int from, int reached) {
    for (const auto& node : btnTowers) {
        const int floor = from++;
        node->FillButton(floor, reached);
        node->Get<engine::Button>()->SetClick(
            [&node = *node, floor] { TowerInfoView::Instance->SelectNode(node, floor); });
    }
}

// ---- The screen's part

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

// ---- For developers

TowerInfoView& TowerInfoViewTest::Target() { return target ? *target : *Get<TowerInfoView>(); }
void TowerInfoViewTest::MoveToTower() { Target().StartRoutine(Target().MoveContentToTower(towerIndex)); }
void TowerInfoViewTest::FillMap() { Target().SetCurMap(towerIndex); }

void TowerInfoViewTest::FillAndMove() {
    FillMap();
    MoveToTower();
}

}  // namespace Orvale
