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

// A box that shows several rewards, for example those of a gift code. The player gets all of them when he
// presses OK. If Show is called while a list is open, the new list waits until the player has got everything
// of the first.
class DMessageBoxRewardList : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    static engine::Ref<DMessageBoxRewardList> instance();  // the first call creates the box

    // `withGrant` marks the gift code, or whatever the rewards are for, as used. This happens in the same
    // trade as the grant of the rewards, so the game never saves one without the other.
    void Show(std::string title, std::string caption, std::vector<GiftRewardData> giftRewards,
              Action withGrant = {});
    void Hide();  // the OK button calls this; in spite of its name, it also grants the rewards

    // Set these after Show. They belong to the list that was passed to Show last. OnStartClaim runs when the
    // player has got the rewards. OnCompleteClaim runs later, when he has also opened all boxes and cards
    // among them.
    Action OnStartClaim, OnCompleteClaim;

private:
    struct List {
        std::string title, caption;
        std::vector<GiftRewardData> rewards;
        Action withGrant = {}, onStart = {}, onComplete = {};
    };

    void KeepCallbacks();   // moves OnStartClaim and OnCompleteClaim into the newest list
    void SetupGetReward();  // shows the first list
    void CreateGiftRewardList(const std::vector<GiftRewardData>& giftRewards);  // creates the cells
    void ClaimRewardAction(const std::vector<GiftRewardData>& rewards);         // grants the rewards
    engine::Routine<> WaitOpenBox();  // opens boxes and cards one by one, and then shows the next list

    engine::Ref<engine::Label> txtTitle, txtCaption;
    engine::Ref<engine::SceneObject> container;
    // The visible part of `container`, which the player can scroll. With only a few rewards, the window is
    // just as wide as they are, so that they stand in the middle of the box.
    engine::Ref<engine::Box> window;
    engine::TemplateRef templateRwItem;
    std::deque<List> lists;  // the first list is shown, or its boxes are being opened
    std::vector<engine::Ref<DMessageRewardItem>> cells;  // the cells of the first list, one for each reward
    std::deque<Action> unopened;                         // each action opens one box, or shows new cards
};

}  // namespace Orvale
