#pragma once

#include <functional>
#include <vector>

#include "engine/ui/widgets.h"
#include "unused/ui/screens/hud/endless/boost_endless_item.h"

namespace Orvale {

// A strip of boosts that spins, and stops on its last cell: the prize.
class BoostEndlessElement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitReward(BoostEndlessType type);
    void StartSpin(bool isAdsAvailable);
    void UpdateButtonStatus(bool isAdsAvailable);
    void OnBtnGet() {}  // its owner handles the claim

    std::function<void(BoostEndlessType, engine::Box&)> OnClickItem;  // only while the prize can be claimed
    BoostEndlessType model = BoostEndlessType::Undefined;
    engine::Ref<engine::Button> _btnGet, _btnItem;
    std::vector<engine::Ref<BoostEndlessItem>> _spinBoosts;

private:
    void OnSceneStart() override;

    engine::Ref<engine::Box> _rtfSpin;
    std::vector<BoostEndlessType> _randomBoosts;  // every kind, as last shuffled
};

}  // namespace Orvale
