#pragma once

#include <cstdint>

#include "engine/ui/widgets.h"
#include "terms/trade_feature.h"
#include "ui/actions/shop_actions.h"
#include "ui/gui_controller.h"
#include "unused/shop/older_packs.h"

// Older dialogs with offers. Nothing opens them.
namespace Orvale {

// An offer of technology, with the time that it has left; its packs go once one is bought.
class DialogTechOffer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::int64_t endEventTime = 0;  // ticks of the device's clock; below 1: it has no end
    engine::Ref<engine::Label> countDownTimeLbl;
    engine::Ref<engine::SceneObject> packsPos;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Dispatch(const IAPActionEvent& event);
};

// What somebody who is short of money or tickets could buy.
class DialogNotEnough : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void MyScale(engine::Vec3 from, engine::Vec3 to);  // shows it; it is gone at the size 0
    void HideMe();
    void showTicketBuyPromo(int type);
    void BtnGameMoneyBuyMore();
    void BtnPayMoneyBuyMore();
    void BtnPayMoneyFreeGold();

    engine::ListOf<PromoPackObjectNewCtrl> PromoPackTemplate;

private:
    engine::Ref<engine::SceneObject> baseDialog, baseDialog_Big;  // the frames
    std::vector<engine::Ref<engine::SceneObject>> sections;       // gold, diamonds, cash, pumpkins, tickets
};

class FreeGoldController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetDisplay();  // only one of the three ways still pays
    void BtnFacebook();
    void BtnGooglePlay();
    void BtnTapjoy();

private:
    engine::Ref<engine::Button> facebook, tapjoy, googlePlay;
};

// The frame of a recommended pack.
class GuiRecommendPackEvent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
    void Hide();
};

class GuiRecommendPackController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;

    engine::Ref<GuiRecommendPackEvent> guiRecommendPackEvent;
};

}  // namespace Orvale
