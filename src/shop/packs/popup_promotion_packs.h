#pragma once

#include <functional>
#include <vector>

#include "shop/packs/icon_offer_promotion_packs.h"
#include "shop/packs/promotion_packs_content_item.h"
#include "ui/view.h"

namespace Orvale {

// A pack that greets the player, and beside it the others of its `layer` in the table that the store has.
// UIState says which comes first. With its last page it closes.
class PopupPromotionPacks : public View {
    DESCRIBED(View)
public:
    static inline engine::Ref<PopupPromotionPacks> Instance;
    // It flies into the store's icon. When that would cost him a full piggy bank, he is asked first.
    static void Leave(const std::function<void()>& onNext);
    static void GoOnAfterPurchase(const engine::Ref<engine::SceneObject>& boughtPage);

private:
    using Page = engine::Ref<PromotionPacksContentItem>;

    void OnCreate() override;
    void OnFrame() override;
    void PreRender() override;

    std::vector<Page> Pages() const;  // those that are left
    bool WouldLosePiggyBank() const;
    void LeaveNow(const std::function<void()>& onNext);
    void CloseAtOnce();
    void SetSideIcon();
    void ScalePages();
    void OnClickLeftIcon() { scrollSnap->ShowPage(scrollSnap->Page() - 1); }
    void OnClickRightIcon() { scrollSnap->ShowPage(scrollSnap->Page() + 1); }
    void OnCloseClick();

    engine::Ref<engine::SceneObject> overlay, mainUI;
    engine::Ref<engine::ScrollView> scrollSnap;
    engine::ListOf<PromotionPacksContentItem> lstPromotionContentItems;
    engine::ListOf<engine::Image> toggleTemplate;  // a dot for each page
    engine::Ref<engine::CanvasGroup> sides;
    engine::Ref<IconOfferPromotionPacks> iconLeft, iconRight;
    std::pair<int, int> shownPlace;  // the page, and of how many
    bool isLeaving = false;
};

}  // namespace Orvale
