#pragma once

#include <vector>

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "terms/booster_type.h"

namespace Orvale {

// A booster's cell in the supply box.
class BoosterUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void UpdateData();
    void OnButtonWatchAdsClick();
    engine::Routine<> PlayUpgradeAnim(bool wasAtLastLevel);

    BoosterType boosterType = BoosterType::None;
    engine::Ref<engine::Button> btnWatchAds;

private:
    void OnFrame() override { ShowTimeLeft(); }
    void ShowTimeLeft();
    void ShowButton();

    engine::Ref<engine::Image> imgBG, imgBooster, imgProgress;
    engine::Ref<engine::Label> txtLevel, txtDesc, txtValue, txtUpgradeProgress, txtStatus, txtRemainTime,
        txtRemainAds;
    engine::Ref<engine::SceneObject> remainTime, goNoServerTime, btnOutOfBooster, rays;
    engine::Ref<engine::CanvasParticles> particle;
};

// Tells of a booster's new level.
class BoosterLevelUp : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(BoosterType type, int level, const std::function<void()>& onShow = {},
              std::function<void()> onHide = {});

private:
    void OnDisable() override;

    engine::Ref<engine::Label> txtHeader;
    std::vector<engine::Ref<engine::Image>> imgBooster;  // before and after, as the next two
    std::vector<engine::Ref<engine::Label>> txtLv, txtBoosterValue;
    std::function<void()> _onHide;
};

// A badge with a booster's value, while it has charges or works in this battle.
class BuffDependedUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    bool IsActive() const { return container->IsActiveSelf(); }

private:
    void OnFrame() override;

    BoosterType boosterType = BoosterType::None;
    engine::Ref<engine::SceneObject> container;
    engine::Ref<engine::Image> imgBuff;
    engine::Ref<engine::Label> txtValue;
};

// Badges in a row or column, where only those that show take room.
class BoosterGroup : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnLateFrame() override;

    std::vector<engine::Ref<BuffDependedUI>> displayedBoosters;
};

}  // namespace Orvale
