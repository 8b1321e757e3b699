#pragma once

#include <functional>

#include "engine/ui/widgets.h"
#include "ui/gift_reward_data.h"

namespace Orvale {

class BackHWMine;
struct ItemConfig;

DESCRIBED_ENUM(DMessageType, int, Information = 1, Question = 2, OKBtnOnly = 3, Blank = 4,
               QuestionBuyWithPrice = 5, CustomOfferWall = 6, ExitGame = 7, CustomRateApp = 8,
               QuestionBuyWithPrice_Simple = 9, GetReward = 10, GDPRQuestion = 11, GDPROKOnly = 12,
               BuyGun = 13, FinishQuest = 14, AskPermission_Notification = 15, IncreasePower = 16,
               OKBtnOnlyNoExit = 17, OKBtnOnlyNoBackkey = 18, SpendGoldWithRemind = 19, SpendGold = 20)

// The one box for questions and notices; a new message takes the place of the one that is shown. It stays
// until an action hides it, or the close button.
class DMessageBox : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    // All that a message can say.
    struct Message {
        DMessageType type = DMessageType::Information;
        std::string title, caption;
        Action yesAction, noAction, triAction;
        const ItemConfig* itemConfig = nullptr;   // the gun of BuyGun
        std::vector<GiftRewardData> giftRewards;  // the gold of SpendGold
        engine::Align textAnchor = engine::Align::Centre;
        bool showItem = false;
        std::function<void(bool)> remind;
        bool showCloseBtn = false;
    };

    static engine::Ref<DMessageBox> instance();

    // What most of them are: a notice called "Notice", with OK.
    static void Tell(std::string_view caption, bool showCloseBtn = false);
    static void Tell(int captionText, bool showCloseBtn = false);
    static std::string NoticeTitle();

    void Show(const Message& message);
    void Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction = {},
              Action noAction = {}, engine::Align textAnchor = engine::Align::Centre, bool showItem = false,
              bool showCloseBtn = false);
    void Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
              Action noAction, Action triAction, engine::Align textAnchor, bool showItem, bool showCloseBtn);
    // OK only, which hides it.
    void ShowNotice(std::string_view title, std::string_view caption, bool showCloseBtn = false);
    // A question; either answer hides it first.
    void Ask(std::string_view title, std::string_view caption, Action yesAction, Action noAction = {});
    void ShowCustom(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
                    Action noAction, bool showCloseBtn);
    void ShowGDPR(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
                  Action noAction, Action triAction);
    void ShowBuyGun(std::string_view title, std::string_view caption, Action yesAction, Action noAction,
                    const ItemConfig* itemConfig);
    void ShowMultiRewards(std::string_view title, std::string_view caption, Action yesAction,
                          std::vector<GiftRewardData> giftRewards);
    void ShowSpeedGoldWithRemain(std::string_view title, std::string_view caption, Action yesAction,
                                 Action noAction, std::function<void(bool)> remind,
                                 std::vector<GiftRewardData> giftRewards);
    void ShowSpeedGold(std::string_view title, std::string_view caption, Action yesAction, Action noAction,
                       std::vector<GiftRewardData> giftRewards);
    void ShowItem(std::string_view strValue, engine::Ref<engine::Picture> spr);  // for the next Show

    void Init() { Hide(); }
    void Hide();
    bool IsMessageBoxShowing() const { return isShowing; }  // no longer while it shrinks away
    bool IsWaitingTutorial() const { return false; }

    engine::Event<> YesAction, NoAction, TriAction;
    engine::Event<bool> Remind;
    Action CloseAction;  // of the close button, until the box hides
    DMessageType messageType = DMessageType::Information;

private:
    void OnBtnBack();
    void OnBtnBackOnly() { Hide(); }
    void OnBtnOK() { OnBtnYes(); }
    void OnBtnYes();
    void OnBtnNo();
    void OnBtnTri();

    void Open();
    void LayOut(const Message& message);
    void ShowGun(const Message& message);
    void ShowGold(const std::vector<GiftRewardData>& rewards);
    void FitCaption();

    engine::Ref<engine::Button> btnExit;
    engine::Ref<engine::Label> txtTitle, txtCaption, txtItem, buyGunCaption;
    engine::Ref<engine::Box> groupCaption;
    engine::Ref<engine::SceneObject> groupItem, GroupYesNo, GroupOK, GroupExitGame, GroupBuyGun, panel;
    engine::Ref<engine::Image> imgItem, mainUI, gunPic;
    engine::Ref<engine::Button> cashButton, goldButton;  // their texts are the prices
    engine::Ref<BackHWMine> OKBackkey;
    engine::Ref<engine::Toggle> ToggleRemind;
    bool isShowing = false;
};

}  // namespace Orvale
