/*
 * Declares a tab that shows a group's name, its progress, whether it is selected and whether a
 * reward waits. Init sets all of these through the same small setters that can later change one of
 * them alone.
 */
#pragma once

#include <functional>

#include "engine/ui/widgets.h"

namespace Orvale {

struct AchievementGroupV2Record;

// The tab of a group.
class AchievementTypeUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Click = std::function<void(AchievementTypeUI&)>;

    void Init(const AchievementGroupV2Record& record, float share, bool isActive, bool hasReward,
              Click onClick);
    // `share` is a fraction, with 1 for the whole, not a percentage.
    void UpdateProgress(float share);
    void SetSelected(bool isSelected) { selected->SetActive(isSelected); }
    void UpdateReward(bool hasReward) { notice->SetActive(hasReward); }

    // Init takes the address of the caller's record, so that record must outlive the tab. Null
    // until Init.
    const AchievementGroupV2Record* Record = nullptr;
    engine::Ref<engine::Label> titleLb, progressLb;

private:
    void OnTabClick();

    engine::Ref<engine::SceneObject> notice, selected;
    engine::Ref<engine::Button> tabBtn;
    Click onClickAction;
};

}  // namespace Orvale
