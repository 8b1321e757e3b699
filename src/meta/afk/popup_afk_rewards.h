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

// The rates of the rewards for time away, and what has piled up. After a claim it only shows what is paid.
class PopupAFKRewards : public View {
    DESCRIBED(View)
public:
    void Show() override;
    std::string GetBackWarning() const override;
    engine::Ref<GameItemDisplay> FindItemByType(SpinnerRewardType type) const;  // of what has piled up

private:
    void OnFrame() override;
    void InitItemsPerMin();
    void UpdateRewards();
    void OnClaimRewards();
    void PresentNext();
    void OnExitBtnClick();
    engine::Vec3 PlaceOfCell(SpinnerRewardType first, SpinnerRewardType last) const;  // of one of these kinds

    engine::Ref<engine::Button> _btnClaim;
    engine::Ref<engine::SceneObject> _goNone, _goFull, _goLight;
    engine::Ref<engine::GridLayout> _gridRewards;
    engine::Ref<NotificationDot> _noti;
    engine::ListOf<GameItemDisplay> _items, _itemsPerMin;

    float timeupdate = 0, timeOfNextStep = 0;
    bool isPresenting = false, isLeaving = false;
    int framesBeforeNotice = 0;
    std::vector<AFKRewards::Opening> unseen;
};

}  // namespace Orvale
