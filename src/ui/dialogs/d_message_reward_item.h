#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "terms/gift_reward_type.h"

namespace Orvale {

// One reward in a DMessageBoxRewardList.
class DMessageRewardItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Pixels on a screen of 1280 x 720. The second width is for guns, skins and cards.
    static constexpr float NORMAL_CELL_WIDTH = 160, SKIN_CELL_WIDTH = 300;

    // GiftRewardData describes the parameters.
    void SetReward(GiftRewardType rewardType, int amount, int value, const std::string& strValue);
    // Whether the player gets gold instead of this gun or skin, because he already owns it.
    bool IsConverted() const { return Converter->IsActiveSelf(); }

private:
    void ShowGunOrSkin(const std::string& picName, int skin);

    engine::Ref<engine::Label> txtRewardName, txtAmount;
    engine::Ref<engine::Image> imgIcon;
    engine::Ref<engine::SceneObject> Converter;  // the sign that the player gets gold instead
};

}  // namespace Orvale
