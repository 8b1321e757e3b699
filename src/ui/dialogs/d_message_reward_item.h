#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/gift_reward_type.h"

namespace Orvale {

// One cell of a DMessageBoxRewardList.
class DMessageRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float NORMAL_CELL_WIDTH = 160, SKIN_CELL_WIDTH = 300;

    void SetReward(GiftRewardType rewardType, int amount, int value, const std::string& strValue);
    bool IsConverted() const { return Converter->IsActiveSelf(); }

private:
    void ShowGunOrSkin(const std::string& picName, int skin);

    engine::Ref<engine::Label> txtRewardName, txtAmount;
    engine::Ref<engine::Image> imgIcon;
    engine::Ref<engine::SceneObject> Converter;  // marks a gun or skin that he has, and gets gold for
};

}  // namespace Orvale
