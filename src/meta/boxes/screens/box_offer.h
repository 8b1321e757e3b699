#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "meta/boxes/box_item_data.h"
#include "meta/boxes/screens/box_level_views.h"
#include "shop/bank/shop_bank_item.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

// The boxes in the store.

enum class BoxOffer { Gold, Free, Ad, None };
BoxOffer OfferOf(const BoxItemData& box);
void ShowOffer(engine::Button& button, const BoxItemData& box);  // its price, or what is left of its stock

// A free box waits.
class FreeBoxNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

private:
    static inline engine::PerRun<bool> isGachaBoxUnlocked;  // once so, it is not asked again
};

// The cell of the smallest box is also where the free ones and those for ads are.
class ShopBankItemBox : public ShopBankItem {
    DESCRIBED(ShopBankItem)
public:
    void CheckItemBox() override;

    BoxItemData boxData;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnClickBuy() override;

    engine::Ref<engine::Label> txt_TotalCardValue, txt_CountDownFree, txt_CountDownAds;
    engine::Ref<engine::SceneObject> go_NoServerTime, img_IconItem_withEffect;
    engine::Ref<NotificationDot> RedNoti;
    float nextCheck = 0;
};

// The store's block of boxes, under their level.
class ShopBankBoxContent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void SetupInfo();

    engine::ListOf<ShopBankItemBox> boxes;

private:
    void OnClickShowBoxLevelInfo();

    engine::Ref<BoxLevelBar> levelBar;
};

}  // namespace Orvale
