/*
 * Declares the row that AchievementView lends to the places of its list and takes back into a
 * pool. One row can serve many places in turn, so each use has to begin with Show or ShowHidden,
 * which set the place and the look anew.
 */
#pragma once

#include <functional>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

struct AchievementV2ItemData;
struct AchievementV2Record;

// A row of the achievements: one of them, or a number of hidden ones.
class AchievementElementUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Click = std::function<void(AchievementElementUI&)>;

    void Show(engine::SceneObject& slot, const AchievementV2ItemData* data, const AchievementV2Record* record,
              Click onClick);
    void ShowHidden(engine::SceneObject& slot, int count);
    // Changes only which parts are seen and the margin; the texts stay as they are.
    void ToggleHidden(bool isHidden);
    void AnchorParent();
    void Refresh() {}

    // Set by Show alone. It is a plain pointer, so the record must outlive its use by the row.
    const AchievementV2Record* Record = nullptr;

private:
    void OnClaimClick();

    engine::Ref<engine::Label> nameLb, descLb, percentLb, rewardLb, completedTimeLb, completedCountLb,
        hiddenCountLb;
    engine::Ref<engine::SceneObject> extraRoot, inProgress, completedRoot, skullRoot, container;
    std::vector<engine::Ref<engine::SceneObject>> skulls;
    engine::Ref<engine::Button> claimBtn;
    engine::Ref<engine::Box> nameAndDesc;
    Click onClickAction;
};

}  // namespace Orvale
