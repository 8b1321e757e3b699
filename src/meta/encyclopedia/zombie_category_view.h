#pragma once

#include <optional>

#include "engine/ui/layout_group.h"
#include "engine/ui/list_of.h"
#include "engine/ui/scroll_view.h"
#include "meta/encyclopedia/zombie_category_detail.h"
#include "ui/view.h"

namespace Orvale {

class IntroductoryScroll;

// The encyclopedia: a grid of all enemies in the order in which they are met. It has the whole screen; the
// top bar only comes for a moment, to take the gold.
class ZombieCategoryView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Hide() override;
    void ShowDetailZombie(ZombieCategoryCell& cell);
    void HideDetailZombie();
    bool IsLastRow(int index);
    void OnButtonBack();

    engine::Ref<engine::ScrollView> scrollRect;
    engine::ListOf<ZombieCategoryCell> allZombies;
    engine::Ref<ZombieCategoryDetail> zombieDetail;
    engine::Ref<IntroductoryScroll> scrollTutorial;
    engine::Ref<ZombieCategoryCell> SelectedCell;

private:
    void OnFrame() override;
    void ResizeContentToFitWidth();
    engine::Routine<> DelayBack();
    void FillGrid();
    void CheckHideTittle();
    void LeaveRoomBelow(float height);

    engine::Ref<engine::Label> txtTittle;
    engine::Ref<engine::CanvasGroup> btnBack;
    engine::Ref<engine::GridLayout> content;
    engine::Ref<NotificationDot> redNotiScrollUp, redNotiScrollDown;
    std::optional<bool> isHUBShowing;  // when it opened
    float fitWidth = 0;                // of a cell, when its height was last fitted to it
};

}  // namespace Orvale
