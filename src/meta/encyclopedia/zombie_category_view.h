#pragma once

#include <optional>

#include "engine/ui/layout_group.h"
#include "engine/ui/list_of.h"
#include "engine/ui/scroll_view.h"
#include "meta/encyclopedia/zombie_category_detail.h"
#include "ui/view.h"

namespace Orvale {

class IntroductoryScroll;

// The bestiary. It shows a grid of all enemies, in the order in which the player meets them. It hides the top
// bar, which only appears for a moment when the player claims gold.
class ZombieCategoryView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Hide() override;
    void ShowDetailZombie(ZombieCategoryCell& cell);
    void HideDetailZombie();
    bool IsLastRow(int index);  // whether this cell is in the last row
    void OnButtonBack();

    engine::Ref<engine::ScrollView> scrollRect;
    engine::ListOf<ZombieCategoryCell> allZombies;
    engine::Ref<ZombieCategoryDetail> zombieDetail;
    engine::Ref<IntroductoryScroll> scrollTutorial;
    engine::Ref<ZombieCategoryCell> SelectedCell;

private:
    void OnFrame() override;
    void ResizeContentToFitWidth();  // makes the cells higher when they have become wider
    engine::Routine<> DelayBack();
    void FillGrid();
    void CheckHideTittle();             // fades the title while cells are behind it
    void LeaveRoomBelow(float height);  // between the grid and the end of the list

    engine::Ref<engine::Label> txtTittle;
    engine::Ref<engine::CanvasGroup> btnBack;
    engine::Ref<engine::GridLayout> content;
    engine::Ref<NotificationDot> redNotiScrollUp, redNotiScrollDown;  // for gold outside the visible part
    // Whether the top bar was visible before this screen hid it. Empty while the screen is closed.
    std::optional<bool> isHUBShowing;
    float fitWidth = 0;  // the width of a cell for which ResizeContentToFitWidth has set the height
};

}  // namespace Orvale
