#pragma once

#include "engine/ui/widgets.h"
#include "meta/afk/afk_rewards.h"
#include "meta/afk/game_item_display.h"
#include "ui/parts/notification_dot.h"
#include "ui/view.h"

namespace engine {
class GridLayout;
}

namespace Orvale {

// The popup of the AFK rewards (afk_rewards.h). It lists how much each reward brings in how many minutes, and
// what has piled up. A claim pays everything at once. Then the popup shows box after box, and the money at
// the end. It can't be closed before that.
class PopupAFKRewards : public View {
    DESCRIBED(View)
public:
    void Show() override;
    std::string GetBackWarning() const override;  // forbids closing the popup while it shows a claim
    // The cell of a reward that has piled up, or null.
    engine::Ref<GameItemDisplay> FindItemByType(SpinnerRewardType type) const;

private:
    void OnFrame() override;
    void InitItemsPerMin();
    void UpdateRewards();  // shows what has piled up by now
    void OnClaimRewards();
    void PresentNext();  // shows the next box, or at last the money
    void OnExitBtnClick();
    // Where the first reward from `first` to `last` is on the screen. Without such a reward, the place of the
    // grid.
    engine::Vec3 PlaceOfCell(SpinnerRewardType first, SpinnerRewardType last) const;

    engine::Ref<engine::Button> _btnClaim;
    // `_goNone` is shown if nothing has piled up, `_goFull` if no more rewards can pile up, and `_goLight` if
    // there is something to claim.
    engine::Ref<engine::SceneObject> _goNone, _goFull, _goLight;
    engine::Ref<engine::GridLayout> _gridRewards;
    engine::Ref<NotificationDot> _noti;
    engine::ListOf<GameItemDisplay> _items;        // what has piled up
    engine::ListOf<GameItemDisplay> _itemsPerMin;  // the rates, such as "1 /60 mins"

    float timeupdate = 0;        // when the rewards are counted again
    float timeOfNextStep = 0;    // when the next box is shown
    bool isPresenting = false;   // whether the popup shows what a claim has paid
    bool isLeaving = false;      // whether the popup shrinks into its icon
    int framesBeforeNotice = 0;  // frames until the money is shown; counts down after the last box
    std::vector<AFKRewards::Opening> unseen;  // boxes that are still to be shown
};

}  // namespace Orvale
