#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "ui/gift_reward_data.h"

namespace Orvale {

// One cell of the list below.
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

// Shows several rewards, and grants them all in one trade on OK. A list that comes meanwhile waits its turn.
class DMessageBoxRewardList : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    static engine::Ref<DMessageBoxRewardList> instance();  // made by its first use

    void Show(std::string title, std::string caption, std::vector<GiftRewardData> giftRewards);
    void Hide();  // the OK button

    // Set after Show, for that list. It is complete when the last of its boxes has been closed.
    Action OnStartClaim, OnCompleteClaim;

private:
    struct List {
        std::string title, caption;
        std::vector<GiftRewardData> rewards;
        Action onStart = {}, onComplete = {};
    };

    void KeepCallbacks();
    void CreateGiftRewardList();
    void ClaimRewards(const std::vector<GiftRewardData>& rewards);
    engine::Routine<> WaitOpenBox();

    engine::Ref<engine::Label> txtTitle, txtCaption;
    engine::ListOf<DMessageRewardItem> container;
    std::deque<List> lists;  // the first is shown, or its boxes are being opened
    std::vector<engine::Ref<DMessageRewardItem>> cells;
    std::deque<Action> unopened;  // each opens one box
};

}  // namespace Orvale
