#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "ui/dialogs/message_box_popup_data.h"
#include "ui/screen_wrapper.h"
#include "ui/view.h"

namespace Orvale {

class TongleButton;
struct MessageBoxPopupOpenEvent;

SCREEN_WRAPPER(Popup_MessageBoxView, Popup_MessageBoxController, Topmost)

// The message box as one of the newer popups. A MessageBoxPopupOpenEvent on GameDirector::Events() opens it.
class MessageBoxPopup : public View {
    DESCRIBED(View)
public:
    using Data = MessageBoxPopupData;
    using Action = std::function<void()>;
    using Words = const std::string&;

    // All that a message can say.
    struct Message {
        DMessageType type = DMessageType::Information;
        std::string title = {}, caption = {};
        Action yes = {}, no = {}, third = {};
        ItemInfoShow item = {};
        int priceQuestion = 0;
        PriceType priceTypeQuestion = PriceType::Unknown;
        int idGun = 0;
        bool isShowLoading = false;
        std::string warningLabel = {}, subCaption = {};
        std::string txtYes = {}, txtNo = {}, txtOk = {};  // empty: the usual word
        std::string spriteNameItem = {}, itemtype = {};   // a reward's picture, and "glove" for a glove
        const ItemConfig* itemConfig = nullptr;
        std::optional<std::vector<GiftRewardData>> giftRewards = {};
    };

    static void OnOpenEvent(const MessageBoxPopupOpenEvent& event);

    // ---- Showing. The forms all end in the first.
    using View::Show;
    void Show(const Message& message);
    void Show(DMessageType type, Words title, Words caption, Action yes, Action no, bool isShowLoading,
              Words warningText, Words subCaption);
    void Show(DMessageType type, Words title, Words caption, Action yes, Action no, Action third,
              const ItemInfoShow& item, bool isShowLoading, Words warningText, Words subCaption);
    void ShowPrice(Words title, Words caption, Action yes, Action no, int price, PriceType priceType);
    void ShowFreeGold(DMessageType type, Words title, Words caption, Action yes, Action no, Action third,
                      bool isShowLoading, Words warningText);
    void ShowCustom(DMessageType type, Words title, Words caption, Action yes, Action no, Words yesLabel,
                    Words noLabel);
    void ShowGDPR(DMessageType type, Words title, Words caption, Action yes, Action no, Action third);
    void ShowBuyGun(Words title, Words caption, Action yes, Action no, const ItemConfig& gun);
    void ShowMultiRewards(Words title, Words caption, Action yes, std::vector<GiftRewardData> giftRewards,
                          Words txtOK);
    void PreRender() override;
    void SetOneTimeContentAligment(engine::Align align) { txtCaption->SetAlign(align); }

    // ---- Closing, and the buttons
    void Hide() override;
    void Back();
    std::string GetBackWarning() const override;
    void OnBtnBack();  // a yes action takes the place of going back
    void OnBtnBackOnly() { Back(); }
    void OnBtnYes();
    void OnBtnOK() { OnBtnYes(); }
    void OnBtnNo();
    void OnBtnTri();

    // ---- Layouts (message_box_popup_layouts.cpp). One that takes the caption shows it in a place of its
    // own.
    void SetupInformation();
    void SetupOKBtnOnly() { ShowOnly(GroupOK); }
    void SetupQuestion() { ShowOnly(GroupYesNo); }
    void SetupQuestionWithCost() { SetupQuestion(); }
    void SetupBlank() { ShowOnly(nullptr); }
    void SetupExitGame() { ShowOnly(GroupExitGame); }
    void SetupQuestionBuyWithPrice(int priceQuestion, int idGun, PriceType priceType, Words caption);
    void SetupQuestionBuyWithPrice_Simple(int priceQuestion, PriceType priceType, Words caption);
    void SetupGetReward(Words caption, Words spriteNameItem, bool hasGiftRewards, Words itemtype);
    void SetupGDPROKOnly(Words caption) { ShowPolicy(GroupGDPROKOnly, caption); }
    void SetupGDPRQuestion(Words caption) { ShowPolicy(GroupGDPRQuestion, caption); }
    void SetupFinishQuestion(Words caption) { SetupGDPRQuestion(caption); }
    void SetupBuyGun(Words caption, const ItemConfig* gun);
    void EnableButtonFreeGold();
    void ActiveGiftContainer(bool active);  // in place of the reward's picture
    engine::Routine<> DelayUpdateAlpha();   // puts the row of gifts back in the middle

    // ---- Rating (message_box_popup_rating.cpp). The stars light up in turn until the player chooses.
    void SetupCustomRateApp(Words caption);
    void RateStarBoxHandle(int starID);
    int CountHilightStar() const;
    void OnUpdateBtnRatingYes();
    void OnShowHighLightStar();
    void OnHideHighLightStar();
    void OnResetHighLightStar(bool startsAgain);
    void OnCloseRatingPopup();
    void OnShowhandGObj(bool isShown) { handGObj->SetActive(isShown); }
    void SethandGObjPosition(engine::Vec3 position) { handGObj->SetPosition(position); }

    bool isMessageBoxShowing = false;
    Action YesAction, NoAction, TriAction;

private:
    using Part = engine::Ref<engine::SceneObject>;
    using Text = engine::Ref<engine::Label>;
    using Buttons = std::vector<engine::Ref<engine::Button>>;

    void OnSceneStart() override;
    void Answer(Action action, bool thenCloses);
    void Choose(Action action, bool thenCloses);

    bool LayOut(const Message& message);  // false when the layout has shown the caption
    void ShowOnly(const Part& group);
    void ShowPolicy(const Part& group, Words caption);
    bool ShowRewardPicture(bool isGlove);  // false when it is not at hand
    void ShowItem(const ItemInfoShow& item, Words caption);

    void BindStars();
    engine::Routine<> AutoShowHighLightStar(engine::Ref<TongleButton> star, float delay, bool isReset);
    void ScheduleStars(float seconds, void (MessageBoxPopup::*step)());
    void StopStars();

    Text txtTitle, txtCaption, txtChildCaption, txtGDPRPolicy, lbSubCaption, lbWarningText;
    Part mainUI, goLoading, GroupYesNo, GroupOK, GroupCustomOfferWall, GroupExitGame, GroupCustomRateApp,
        GroupGetReward, GroupGDPRQuestion, GroupGDPROKOnly, GroupBuyGun;
    engine::Ref<engine::Button> btnBack;
    Buttons yesBtns, noBtns, okBtns, backBtns, triBtns;
    Buttons yesLabels, noLabels, okLabels;  // those of them that carry the message's words

    // The two questions with a price
    Part GroupPrice, iconPayMoney, iconGameMoney, GroupPrice_Simple, iconPayMoney_Simple,
        iconGameMoney_Simple;
    Text lbNameWithThe, lbOHCaption, priceLBQuestion, lbOHCaption_Simple, priceLBQuestion_Simple;

    // The item
    Part goItemShow;
    engine::Ref<engine::Image> Icon, iconMoney;
    Text lbInfo, lbInfo2, lbInfo3, lbNameItem, lbAmount, lbAmountX, lbX, lbPrice;

    // Free gold
    engine::Ref<engine::Button> btnTri;
    engine::Ref<engine::Image> iconGoldAds;
    Text lbNoVideo, lbVideoAvailble;

    // A reward
    engine::Ref<engine::Image> skinItem;
    engine::Ref<engine::Box> ListGiftContainer;
    Text skinCaption;
    std::string rewardSprite;

    // A gun on offer
    engine::Ref<engine::Image> gunPic;
    engine::Ref<engine::Button> cashButton, goldButton;  // their texts are the prices
    Part lockObj;
    Text buyGunCaption, lockInfo;

    // Rating
    std::vector<engine::Ref<TongleButton>> starList;
    engine::Ref<engine::Button> btnRatingYes;
    Part handGObj;
    Text customRateThankyou;
    float timeTransition = 0.2f, timeResetTransition = 0.5f;
    engine::Tween nextStarStep;
    std::vector<engine::RoutineHandle> starRoutines;

    bool mustAnswer = false;  // the policy's question; whoever asked it waits

    Data data;  // the record that it drew last
    engine::Align defaultAlign = engine::Align::Centre;
};

}  // namespace Orvale
