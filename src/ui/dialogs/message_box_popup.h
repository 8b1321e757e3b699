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

// A message box with more layouts than DMessageBox, such as a rating with stars. At present the game uses it
// only to ask whether the player accepts the privacy policy. Other messages are in a DMessageBox. To open
// this box, send a MessageBoxPopupOpenEvent through GameDirector::Events().
class MessageBoxPopup : public View {
    DESCRIBED(View)
public:
    using Data = MessageBoxPopupData;
    using Action = std::function<void()>;
    using Words = const std::string&;

    struct Message {
        DMessageType type = DMessageType::Information;  // chooses the layout
        std::string title = {}, caption = {};
        Action yes = {};         // runs after "Yes" or "OK"; in a BuyGun message, after "buy with cash"
        Action no = {};          // runs after "No"; in a BuyGun message, after "buy with gold"
        Action third = {};       // runs after the third button, which is hidden without an action
        ItemInfoShow item = {};  // an item beside the caption; not shown unless its `isShow` is set
        int priceQuestion = 0;   // the price in a question of the types QuestionBuyWithPrice…
        PriceType priceTypeQuestion = PriceType::Unknown;
        int idGun = 0;               // the gun that `priceQuestion` is for
        bool isShowLoading = false;  // shows a sign that something is being loaded
        std::string warningLabel = {}, subCaption = {};
        std::string txtYes = {}, txtNo = {}, txtOk = {};  // empty: the buttons say "Yes", "No" and "OK"
        std::string spriteNameItem = {};                  // the picture of a reward
        std::string itemtype = {};                        // "glove" if the reward is a glove
        const ItemConfig* itemConfig = nullptr;           // the gun of a BuyGun message
        std::optional<std::vector<GiftRewardData>> giftRewards = {};
    };

    static void OnOpenEvent(const MessageBoxPopupOpenEvent& event);  // opens the popup

    // ---- Showing. All the other functions call Show(message).
    using View::Show;
    void Show(const Message& message);
    void Show(DMessageType type, Words title, Words caption, Action yes, Action no, bool isShowLoading,
              Words warningText, Words subCaption);
    void Show(DMessageType type, Words title, Words caption, Action yes, Action no, Action third,
              const ItemInfoShow& item, bool isShowLoading, Words warningText, Words subCaption);
    void ShowPrice(Words title, Words caption, Action yes, Action no, int price, PriceType priceType);
    // A message with a third button. In spite of the name, the caller has to say what the button does.
    void ShowFreeGold(DMessageType type, Words title, Words caption, Action yes, Action no, Action third,
                      bool isShowLoading, Words warningText);
    // The buttons say `yesLabel` and `noLabel`.
    void ShowCustom(DMessageType type, Words title, Words caption, Action yes, Action no, Words yesLabel,
                    Words noLabel);
    // The question about the privacy policy. `third` opens the policy's page.
    void ShowGDPR(DMessageType type, Words title, Words caption, Action yes, Action no, Action third);
    void ShowBuyGun(Words title, Words caption, Action yes, Action no, const ItemConfig& gun);
    void ShowMultiRewards(Words title, Words caption, Action yes, std::vector<GiftRewardData> giftRewards,
                          Words txtOK);
    void PreRender() override;  // shows the message that OnOpenEvent has stored in the UIState
    // Aligns the caption of this message. Hide restores the usual alignment.
    void SetOneTimeContentAligment(engine::Align align) { txtCaption->SetAlign(align); }

    // ---- Closing, and the buttons
    void Hide() override;
    void Back();  // closes the popup, unless the player has to answer first
    std::string GetBackWarning() const override;
    // The only button of an Information message. It runs YesAction, or closes the popup if there is none.
    void OnBtnBack();
    void OnBtnBackOnly() { Back(); }  // never runs an action
    void OnBtnYes();
    void OnBtnOK() { OnBtnYes(); }
    void OnBtnNo();
    void OnBtnTri();

    // ---- Layouts (message_box_popup_layouts.cpp). Layouts with a parameter `caption` have a label of their
    // own for the caption. In all other layouts, the caption is on the usual label.
    void SetupInformation();
    void SetupOKBtnOnly() { ShowOnly(GroupOK); }
    void SetupQuestion() { ShowOnly(GroupYesNo); }
    void SetupQuestionWithCost() { SetupQuestion(); }  // in spite of its name, this shows no price
    void SetupBlank() { ShowOnly(nullptr); }
    void SetupExitGame() { ShowOnly(GroupExitGame); }
    void SetupQuestionBuyWithPrice(int priceQuestion, int idGun, PriceType priceType, Words caption);
    void SetupQuestionBuyWithPrice_Simple(int priceQuestion, PriceType priceType, Words caption);
    void SetupGetReward(Words caption, Words spriteNameItem, bool hasGiftRewards, Words itemtype);
    void SetupGDPROKOnly(Words caption) { ShowPolicy(GroupGDPROKOnly, caption); }
    void SetupGDPRQuestion(Words caption) { ShowPolicy(GroupGDPRQuestion, caption); }
    // A FinishQuest message has nothing to do with the privacy policy, but looks the same.
    void SetupFinishQuestion(Words caption) { SetupGDPRQuestion(caption); }
    void SetupBuyGun(Words caption, const ItemConfig* gun);
    void EnableButtonFreeGold();            // shows the button for gold that the player gets for an ad
    void ActiveGiftContainer(bool active);  // shows a row of gifts, or else the picture of a single reward
    // In spite of its name, this changes no alpha: it moves the row of gifts back to the middle.
    engine::Routine<> DelayUpdateAlpha();

    // ---- Rating (message_box_popup_rating.cpp). The stars light up one after the other, again and again,
    // until the player chooses one.
    void SetupCustomRateApp(Words caption);
    void RateStarBoxHandle(int starID);  // chooses this star (from 0) and all before it; -1: none
    int CountHilightStar() const;
    void OnUpdateBtnRatingYes();                  // "Yes" can only be pressed after a star has been chosen
    void OnShowHighLightStar();                   // lights up the stars one after the other
    void OnHideHighLightStar();                   // ends a round: all stars go out, and the next round begins
    void OnResetHighLightStar(bool startsAgain);  // lets all stars go out
    void OnCloseRatingPopup();                    // the stars never light up by themselves again
    void OnShowhandGObj(bool isShown) { handGObj->SetActive(isShown); }  // the hand that points to a star
    void SethandGObjPosition(engine::Vec3 position) { handGObj->SetPosition(position); }

    bool isMessageBoxShowing = false;
    Action YesAction, NoAction, TriAction;  // the actions of the message that is shown

private:
    using Part = engine::Ref<engine::SceneObject>;
    using Text = engine::Ref<engine::Label>;
    using Buttons = std::vector<engine::Ref<engine::Button>>;

    void OnSceneStart() override;
    // Answer runs the action, and closes the popup if `thenCloses` is set. Choose does the same, but first
    // ends `mustAnswer`, so that the popup can close.
    void Answer(Action action, bool thenCloses);
    void Choose(Action action, bool thenCloses);

    bool LayOut(const Message& message);  // true if the caption still has to be shown on the usual label
    void ShowOnly(const Part& group);     // hides the buttons of all other groups
    void ShowPolicy(const Part& group, Words caption);
    bool ShowRewardPicture(bool isGlove);  // false if the picture has to be downloaded first
    void ShowItem(const ItemInfoShow& item, Words caption);

    void BindStars();
    // Lights up one star after `delay` seconds. `isReset` marks the last star, which ends the round.
    engine::Routine<> AutoShowHighLightStar(engine::Ref<TongleButton> star, float delay, bool isReset);
    // Calls `step` after this time.
    void ScheduleStars(float seconds, void (MessageBoxPopup::*step)());
    void StopStars();  // stops the animation

    Text txtTitle, txtCaption, txtChildCaption, txtGDPRPolicy, lbSubCaption, lbWarningText;
    Part mainUI, goLoading, GroupYesNo, GroupOK, GroupCustomOfferWall, GroupExitGame, GroupCustomRateApp,
        GroupGetReward, GroupGDPRQuestion, GroupGDPROKOnly, GroupBuyGun;
    engine::Ref<engine::Button> btnBack;
    Buttons yesBtns, noBtns, okBtns, backBtns, triBtns;
    Buttons yesLabels, noLabels, okLabels;  // the buttons whose words a message can change

    // The two questions with a price. `lbNameWithThe` names the gun, and the labels with "OH" show the
    // caption.
    Part GroupPrice, iconPayMoney, iconGameMoney, GroupPrice_Simple, iconPayMoney_Simple,
        iconGameMoney_Simple;
    Text lbNameWithThe, lbOHCaption, priceLBQuestion, lbOHCaption_Simple, priceLBQuestion_Simple;

    // The item of ItemInfoShow
    Part goItemShow;
    engine::Ref<engine::Image> Icon, iconMoney;
    // `lbInfo` shows the caption in one line; `lbInfo2` and `lbInfo3` show it in two. `lbAmountX` shows the
    // amount if `lbX` stands beside it, and otherwise `lbAmount` does.
    Text lbInfo, lbInfo2, lbInfo3, lbNameItem, lbAmount, lbAmountX, lbX, lbPrice;

    // Free gold
    engine::Ref<engine::Button> btnTri;
    engine::Ref<engine::Image> iconGoldAds;
    Text lbNoVideo, lbVideoAvailble;

    // A reward
    engine::Ref<engine::Image> skinItem;
    engine::Ref<engine::Box> ListGiftContainer;
    Text skinCaption;
    std::string rewardSprite;  // the name of the picture

    // A gun on offer
    engine::Ref<engine::Image> gunPic;
    engine::Ref<engine::Button> cashButton, goldButton;  // the buttons' texts are the prices
    Part lockObj;                  // shows that the player's rank is too low to pay with cash
    Text buyGunCaption, lockInfo;  // `lockInfo` tells the rank that he needs

    // Rating
    std::vector<engine::Ref<TongleButton>> starList;
    engine::Ref<engine::Button> btnRatingYes;
    Part handGObj;
    Text customRateThankyou;
    float timeTransition = 0.2f;       // seconds from one star to the next
    float timeResetTransition = 0.5f;  // seconds before the stars begin again
    engine::Tween nextStarStep;
    std::vector<engine::RoutineHandle> starRoutines;

    // Whether the popup can't be closed without an answer. This is so for the question about the privacy
    // policy, because the game doesn't go on before the player has answered.
    bool mustAnswer = false;

    Data data;                                           // the message that is shown
    engine::Align defaultAlign = engine::Align::Centre;  // how the caption is aligned in the template
};

}  // namespace Orvale
