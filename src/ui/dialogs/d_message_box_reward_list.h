#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/scene/template.h"
#include "engine/ui/widgets.h"
#include "ui/gift_reward_data.h"

namespace Orvale {

class DMessageRewardItem;

// Shows several rewards, and grants them all in one trade on OK. A list that comes meanwhile waits its turn.
class DMessageBoxRewardList : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    static engine::Ref<DMessageBoxRewardList> instance();  // made by its first use

    // `withGrant` runs together with the grant, and strikes off what has earned it, like a gift code.
    void Show(std::string title, std::string caption, std::vector<GiftRewardData> giftRewards,
              Action withGrant = {});
    void Hide();  // the OK button

    // Set after Show, for that list. It is complete when the last of its boxes has been closed.
    Action OnStartClaim, OnCompleteClaim;

private:
    struct List {
        std::string title, caption;
        std::vector<GiftRewardData> rewards;
        Action withGrant = {}, onStart = {}, onComplete = {};
    };

    void KeepCallbacks();
    void SetupGetReward();
    void CreateGiftRewardList(const std::vector<GiftRewardData>& giftRewards);
    void ClaimRewardAction(const std::vector<GiftRewardData>& rewards);
    engine::Routine<> WaitOpenBox();

    engine::Ref<engine::Label> txtTitle, txtCaption;
    engine::Ref<engine::SceneObject> container;
    engine::Ref<engine::Box> window;  // onto the cells; no wider than they, so that a few stand in the middle
    engine::TemplateRef templateRwItem;
    std::deque<List> lists;  // the first is shown, or its boxes are being opened
    std::vector<engine::Ref<DMessageRewardItem>> cells;
    std::deque<Action> unopened;  // each opens one box
};

}  // namespace Orvale
