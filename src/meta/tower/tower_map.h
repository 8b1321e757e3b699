#pragma once

#include <vector>

#include "engine/ui/widgets.h"

// The strip of floors on the tower's screen.
namespace Orvale {

class TowerInfoView;

// A floor's button.
class TowerNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void FillButton(int level, int reached);

    engine::Ref<engine::SceneObject> imgSelected, divisionPos;

private:
    engine::Ref<engine::Label> txtLevel;
    engine::Ref<engine::SceneObject> imgLock, imgTick, imgPassed;
    engine::Ref<engine::Image> imgReward;
    engine::Ref<engine::Picture> sprGold, sprCash;
};

// A piece of the strip.
class TowerMapBG : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void FillButton(int from, int reached);

    std::vector<engine::Ref<TowerNode>> btnTowers;
};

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
