#pragma once

#include <functional>
#include <vector>

#include "shop/packs/icon_offer_promotion_packs.h"
#include "shop/packs/promotion_packs_content_item.h"
#include "ui/view.h"

namespace Orvale {

// A popup that offers packs, each on a page of its own. `popupPromotionPacksData` in UIState names the pack
// on the first page. The other pages are for all packs that the shop sells now and that have the same `layer`
// in ConfigPromotionPacks, a number that groups packs. The popup closes when no page is left.
class PopupPromotionPacks : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<PopupPromotionPacks> Instance;
    // Closes the popup, which shrinks into the shop's icon on the map, and then calls `onNext`. If the player
    // would lose the gold of a full piggy bank, he is asked first.
    static void Leave(const std::function<void()>& onNext);
    // Removes the page of a pack that was just bought, and shows the goods. If this was the last page, the
    // popup closes.
    static void GoOnAfterPurchase(const engine::Ref<engine::SceneObject>& boughtPage);

private:
    using Page = engine::Ref<PromotionPacksContentItem>;

    void OnCreate() override;
    void OnFrame() override;
    void PreRender() override;

    // Only the visible pages. A page hides when its pack is no longer on offer.
    std::vector<Page> Pages() const;
    bool WouldLosePiggyBank() const;  // closing the popup now would cost the player the bank's gold
    void LeaveNow(const std::function<void()>& onNext);  // does what Leave does, but doesn't ask
    void CloseAtOnce();                                  // closes the popup without shrinking it
    void SetSideIcon();                                  // also shows the dots
    void ScalePages();                                   // makes pages smaller towards the sides
    void OnClickLeftIcon() { scrollSnap->ShowPage(scrollSnap->Page() - 1); }
    void OnClickRightIcon() { scrollSnap->ShowPage(scrollSnap->Page() + 1); }
    void OnCloseClick();

    engine::Ref<engine::SceneObject> overlay, mainUI;  // the dimmed background, and all other widgets
    engine::Ref<engine::ScrollView> scrollSnap;        // contains the pages, and stops only at a page
    engine::ListOf<PromotionPacksContentItem> lstPromotionContentItems;
    engine::ListOf<engine::Image> toggleTemplate;  // a dot for each page
    engine::Ref<engine::CanvasGroup> sides;        // the icons of the neighbouring pages
    engine::Ref<IconOfferPromotionPacks> iconLeft, iconRight;
    std::pair<int, int> shownPlace;  // the page that the dots and icons show, and the number of pages
    bool isLeaving = false;  // whether the popup is closing; never reset, as a closed popup is destroyed
};

}  // namespace Orvale
