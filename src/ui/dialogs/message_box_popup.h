#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "terms/price_type.h"
#include "ui/d_message_box.h"
#include "ui/screen_wrapper.h"
#include "ui/view.h"

namespace Orvale {

class TongleButton;
struct MessageBoxPopupOpenEvent;

SCREEN_WRAPPER(Popup_MessageBoxView, Popup_MessageBoxController, Topmost)

DESCRIBED_ENUM(MessageBoxOpen, int, Type1, Type2, Type3, ShowMultiRewards, ShowFreeGold, ShowPrice)

// The item that a message is about.
struct ItemInfoShow {
    bool isShow = false;
    std::string nameIcon = {}, nameItem = {};
    int amount = 0;
    std::string strX = {};  // stands beside the amount
    int price = 0;
    PriceType priceType = PriceType::Unknown;
    bool isShowAmount = true;
    int itemType = 0;  // 1: the caption is two lines, with a ':' between them
};

struct MessageBoxPopupData {
    MessageBoxOpen OpenType = MessageBoxOpen::Type1;
    DMessageType MsgType = DMessageType::Information;
    std::string Title = {}, Caption = {};
    std::function<void()> YesAction = {}, NoAction = {}, TriAction = {};
    bool IsShowLoading = false;
    std::string WarningText = {}, SubCaption = {};
    Orvale::ItemInfoShow ItemInfoShow = {};
    bool HideOnYesAction = false, HideOnNoAction = false;  // else the action has to close the popup
    int price = 0;
    PriceType priceType = PriceType::Unknown;
};

// The message box as one of the newer popups. A MessageBoxPopupOpenEvent on GameDirector::Events() opens it.
class MessageBoxPopup : public View {
    DESCRIBED(View)
public:
    using Data = MessageBoxPopupData;

    // What only some layouts show.
    struct Details {
        int idGun = 0;
        std::string txtYes = {}, txtNo = {}, txtOk = {};
        std::string spriteNameItem = {};
        const ItemConfig* itemConfig = nullptr;
    };

    static void OnOpenEvent(const MessageBoxPopupOpenEvent& event);

    using View::Show;
    void Show(const Data& message, const Details& details);
    void PreRender() override;
    void Hide() override;
    void Back();
    void SetOneTimeContentAligment(engine::Align align) { txtCaption->SetAlign(align); }

    void OnBtnBack();
    void OnBtnBackOnly() { Back(); }
    void OnBtnYes();
    void OnBtnOK() { OnBtnYes(); }
    void OnBtnNo();
    void OnBtnTri();

    void RateStarBoxHandle(int starID);
    int CountHilightStar() const;
    void OnCloseRatingPopup();

    bool isMessageBoxShowing = false;

private:
    using Part = engine::Ref<engine::SceneObject>;
    using Text = engine::Ref<engine::Label>;

    void ShowGroupOf(DMessageType type);
    std::string LayOut(const Details& details);  // gives what is left for the main caption
    void SetupBuyGun(const ItemConfig& gun);
    void SetupCustomRateApp();
    void ShowItem(const std::string& caption);
    void ResetHighLightStars();
    engine::Routine<> AutoShowHighLightStar();

    Text txtTitle, txtCaption, txtChildCaption, txtGDPRPolicy, lbSubCaption, lbWarningText;
    engine::Ref<engine::Button> btnBack, btnRatingYes, cashButton, goldButton;
    Part mainUI, goLoading, GroupYesNo, GroupOK, GroupExitGame, GroupCustomRateApp, GroupGetReward,
        GroupGDPRQuestion, GroupGDPROKOnly, GroupBuyGun;
    Part GroupPrice, iconPayMoney, iconGameMoney, GroupPrice_Simple, iconPayMoney_Simple,
        iconGameMoney_Simple;
    Text lbNameWithThe, lbOHCaption, priceLBQuestion, lbOHCaption_Simple, priceLBQuestion_Simple;
    Part goItemShow, handGObj, lockObj;
    engine::Ref<engine::Image> Icon, iconMoney, skinItem, gunPic;
    Text lbInfo, lbInfo2, lbInfo3, lbNameItem, lbAmount, lbAmountX, lbX, lbPrice;
    Text customRateThankyou, skinCaption, buyGunCaption, lockInfo;
    std::vector<Text> yesLabels, noLabels, okLabels;
    std::vector<engine::Ref<TongleButton>> starList;
    float timeTransition = 0.2f, timeResetTransition = 0.5f;
    engine::RoutineHandle starShow;
    Data data;
};

}  // namespace Orvale
