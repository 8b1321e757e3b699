#pragma once

#include <functional>

#include "engine/ui/widgets.h"
#include "ui/gift_reward_data.h"

namespace Orvale {

class BackHWMine;
struct ItemConfig;

// The kinds of messages, each with buttons of its own. Some of them are only for MessageBoxPopup, a similar
// box with more layouts. OKBtnOnlyNoBackkey ignores the device's back key, and OKBtnOnlyNoExit has no close
// button either. Information has only the close button, and Blank has no button at all. The GDPR types ask
// about the privacy policy.
DESCRIBED_ENUM(DMessageType, int, Information = 1, Question = 2, OKBtnOnly = 3, Blank = 4,
               QuestionBuyWithPrice = 5, CustomOfferWall = 6, ExitGame = 7, CustomRateApp = 8,
               QuestionBuyWithPrice_Simple = 9, GetReward = 10, GDPRQuestion = 11, GDPROKOnly = 12,
               BuyGun = 13, FinishQuest = 14, AskPermission_Notification = 15, IncreasePower = 16,
               OKBtnOnlyNoExit = 17, OKBtnOnlyNoBackkey = 18, SpendGoldWithRemind = 19, SpendGold = 20)

// The box in which the game shows nearly all its questions and notices. There is only one: a new message
// replaces the one that is shown. The type of a message chooses the buttons (see d_message_box.cpp).
//
// The box doesn't close when the player presses a button. The button's action has to call Hide. There are two
// exceptions: the close button hides the box by itself, and the functions Tell, ShowNotice and Ask add the
// call.
//     DMessageBox::instance()->Ask(title, question, [] { Delete(); });
class DMessageBox : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    struct Message {
        DMessageType type = DMessageType::Information;  // chooses the buttons
        std::string title, caption;
        Action yesAction;  // runs after "Yes" or "OK"; in a BuyGun message, after "buy with cash"
        Action noAction;   // runs after "No"; in a BuyGun message, after "buy with gold"
        Action triAction;  // for a third button, which no layout has at present
        const ItemConfig* itemConfig = nullptr;   // the gun that a BuyGun message offers
        std::vector<GiftRewardData> giftRewards;  // the price of a SpendGold message
        engine::Align textAnchor = engine::Align::Centre;
        bool showItem = false;  // shows the row with an icon and an amount, which ShowItem fills
        // If this is set, the box has a toggle "Don't ask again during this event". After "Yes", `remind`
        // gets the toggle's state. In spite of the name, true means "don't ask again".
        std::function<void(bool)> remind;
        bool showCloseBtn = false;
    };

    static engine::Ref<DMessageBox> instance();

    // The usual message: a notice with the title "Notice" and an OK button that closes it.
    static void Tell(std::string_view caption, bool showCloseBtn = false);
    static void Tell(int captionText, bool showCloseBtn = false);  // `captionText` is the id of a text
    static std::string NoticeTitle();

    void Show(const Message& message);
    // The next two functions are short forms of the first. Without `triAction`, the third button does the
    // same as "No".
    void Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction = {},
              Action noAction = {}, engine::Align textAnchor = engine::Align::Centre, bool showItem = false,
              bool showCloseBtn = false);
    void Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
              Action noAction, Action triAction, engine::Align textAnchor, bool showItem, bool showCloseBtn);
    // A notice like that of Tell, but with another title.
    void ShowNotice(std::string_view title, std::string_view caption, bool showCloseBtn = false);
    // Asks a question with "Yes" and "No". Both answers close the box before their action runs.
    void Ask(std::string_view title, std::string_view caption, Action yesAction, Action noAction = {});
    // The same as Show, but never with an item. In spite of the name, the caller can't customise anything.
    void ShowCustom(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
                    Action noAction, bool showCloseBtn);
    // Nothing calls this at present. The question about the privacy policy is in a MessageBoxPopup.
    void ShowGDPR(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
                  Action noAction, Action triAction);
    // Offers a gun for cash (`yesAction`) or for gold (`noAction`).
    void ShowBuyGun(std::string_view title, std::string_view caption, Action yesAction, Action noAction,
                    const ItemConfig* itemConfig);
    // Nothing calls this at present. DMessageBoxRewardList shows rewards.
    void ShowMultiRewards(std::string_view title, std::string_view caption, Action yesAction,
                          std::vector<GiftRewardData> giftRewards);
    // Both functions ask whether the player wants to spend gold. `giftRewards` contains the price. "Speed"
    // means "spend" here, and "remain" means "remind": the first box has the toggle of Message::remind.
    void ShowSpeedGoldWithRemain(std::string_view title, std::string_view caption, Action yesAction,
                                 Action noAction, std::function<void(bool)> remind,
                                 std::vector<GiftRewardData> giftRewards);
    void ShowSpeedGold(std::string_view title, std::string_view caption, Action yesAction, Action noAction,
                       std::vector<GiftRewardData> giftRewards);
    // In spite of its name, this shows nothing yet. It fills the row with an icon and an amount, which the
    // next message with `showItem` then shows.
    void ShowItem(std::string_view strValue, engine::Ref<engine::Picture> spr);

    void Init() { Hide(); }
    void Hide();
    bool IsMessageBoxShowing() const { return isShowing; }  // false as soon as the box begins to close
    bool IsWaitingTutorial() const { return false; }        // the tutorial never waits for this box

    engine::Event<> YesAction, NoAction, TriAction;  // the actions of the message that is shown
    engine::Event<bool> Remind;                      // raised after "Yes", with the state of the toggle
    Action CloseAction;  // runs when the close button is pressed. Set it after Show; Hide clears it.
    DMessageType messageType = DMessageType::Information;

private:
    // ---- The buttons in the template call these.
    void OnBtnBack();                 // the close button, and "No" in a BuyGun message
    void OnBtnBackOnly() { Hide(); }  // doesn't run CloseAction; no button uses this at present
    void OnBtnOK() { OnBtnYes(); }
    void OnBtnYes();
    void OnBtnNo();
    void OnBtnTri();

    void Open();                          // makes the box appear, with the old message still on it
    void LayOut(const Message& message);  // shows the buttons and parts that the message's type needs
    void ShowGun(const Message& message);
    void ShowGold(const std::vector<GiftRewardData>& rewards);  // shows how much gold the player would spend
    void FitCaption();                                          // makes a long caption smaller

    engine::Ref<engine::Button> btnExit;
    engine::Ref<engine::Label> txtTitle, txtCaption, txtItem, buyGunCaption;
    engine::Ref<engine::Box> groupCaption;
    engine::Ref<engine::SceneObject> groupItem, GroupYesNo, GroupOK, GroupExitGame, GroupBuyGun, panel;
    engine::Ref<engine::Image> imgItem, mainUI, gunPic;  // `mainUI` is the dark layer with the box on it
    engine::Ref<engine::Button> cashButton, goldButton;  // the buttons' texts are the prices
    engine::Ref<BackHWMine> OKBackkey;                   // lets the device's back key press "OK"
    engine::Ref<engine::Toggle> ToggleRemind;
    bool isShowing = false;
};

}  // namespace Orvale
