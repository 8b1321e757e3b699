/*
 * Fills the tab of one group and hands its clicks, together with the tab itself, to the callback
 * given to Init.
 */
#include "unused/meta/achievements/achievement_type_ui.h"

#include <algorithm>

#include "unused/config/tables/progress/config_achievement_v2.h"

namespace Orvale {

DESCRIBE(AchievementTypeUI, titleLb, progressLb, notice, selected, tabBtn, OnTabClick)

void AchievementTypeUI::Init(const AchievementGroupV2Record& record, float share, bool isActive,
                             bool hasReward, Click onClick) {
    Record = &record;
    onClickAction = std::move(onClick);
    titleLb->SetTextId(record.nameId);
    UpdateProgress(share);
    SetSelected(isActive);
    UpdateReward(hasReward);
}

void AchievementTypeUI::UpdateProgress(float share) {
    // A group that has been started shows at least 1%: a share of 0.002 would be 0.2 and is raised
    // to 1, while 0.5 gives 50. Only a share of zero or less shows 0%.
    progressLb->SetText("{0:0}%", share > 0 ? std::max(share * 100, 1.f) : 0.f);
}

void AchievementTypeUI::OnTabClick() {
    if (onClickAction) onClickAction(*this);
}

}  // namespace Orvale
