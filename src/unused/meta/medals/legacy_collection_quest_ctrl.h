#pragma once

#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

// A quest of the older collection of skins.
class LegacyCollectionQuestCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetData(int questId, int counter, int current, int rewardId, int rewardAmount);
    void UpdateReward() {}
    void Claim() {}

private:
    engine::Ref<engine::Label> _lbQuest;
    std::vector<engine::Ref<engine::SceneObject>> _activeObjs, _disabledObjs;
    engine::Ref<engine::Button> _claimBtn;
    engine::Ref<engine::SceneObject> _claimed;
};

}  // namespace Orvale
