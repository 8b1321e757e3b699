#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "meta/boxes/box_item_data.h"
#include "meta/boxes/screens/box_level_views.h"
#include "shop/bank/shop_bank_item.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

// How the player can get a box now. `None` means that he has to wait, because no free box and no ad is left.
enum class BoxOffer { Gold, Free, Ad, None };
BoxOffer OfferOf(const BoxItemData& box);
// Writes the price on the button, or how many boxes for ads are left.
void ShowOffer(engine::Button& button, const BoxItemData& box);

// Lights a dot while a free box is waiting.
class FreeBoxNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

private:
    // Whether the shop sells boxes already. Once this is true, it is not checked again.
    static inline engine::PerRun<bool> isGachaBoxUnlocked;
};

// The cell of one box in the shop. The first cell never costs gold: it offers the free boxes and the boxes
// for ads. "Bank" in names means the shop.
class ShopBankItemBox : public ShopBankItem {
    DESCRIBED(ShopBankItem)
public:
    void CheckItemBox() override;  // draws the cell anew

    BoxItemData boxData;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnClickBuy() override;

    engine::Ref<engine::Label> txt_TotalCardValue, txt_CountDownFree, txt_CountDownAds;
    engine::Ref<engine::SceneObject> go_NoServerTime, img_IconItem_withEffect;
    engine::Ref<NotificationDot> RedNoti;
    float nextCheck = 0;  // when the cell is drawn again
};

// The section of the shop that sells boxes: the level of the player's boxes, and a cell for each box.
class ShopBankBoxContent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void SetupInfo();  // draws the level anew

    engine::ListOf<ShopBankItemBox> boxes;

private:
    void OnClickShowBoxLevelInfo();

    engine::Ref<BoxLevelBar> levelBar;
};

}  // namespace Orvale
