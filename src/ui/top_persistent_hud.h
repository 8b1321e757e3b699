#pragma once

#include <deque>

#include "engine/ui/widgets.h"
#include "ui/actions/map_actions.h"
#include "ui/view.h"

namespace Orvale {

class EventShortTimeEnergyView;
class MailBoxIconStatus;
class TutorialHand;
class TutorialNode;

// The top bar that lies over all screens outside battles. It shows the back button, the screen's title, the
// player's cash and gold, his energy for the Outbreak (an event), and the buttons for mail and settings.
class TopPersistentHUD : public View {
    DESCRIBED(View)
public:
    using Sprite = engine::Ref<engine::Picture>;

    static const engine::Ref<TopPersistentHUD>& Instance();  // null until the bar is shown for the first time

    void Show() override;
    void Hide() override;
    // Shows or hides the bar in `t` seconds, unless another screen opens or closes before.
    void SetActiveDelay(float t, bool isActive);
    void SetButtonsInteractable(bool interactable);  // switches the device's back key, too
    void SetTitle(int localizeTitleId);  // the id of a text; -1: no title; 0: the title stays as it is
    void SetTitle(const std::string& text);
    void UpdateGoldAndCash();      // shows the player's true balances
    void TriggerTutorialBackWM();  // shows a hand that points to the back button

    // ---- Rewards (top_persistent_hud_rewards.cpp). A reward is granted before it is shown. Until it is
    // shown, the SetFake functions keep the old balance on the bar. The Show functions let icons fly to the
    // bar from the point `start` of the screen, and count up to the new balance.
    static constexpr int kTrueEnergy = -1;
    void SetFakeCash(std::int64_t value);
    void SetFakeGold(std::int64_t value);
    void SetFakeEnergy(int value);  // kTrueEnergy: the bar shows the player's energy again
    void ShowCashEffect(engine::Vec2 start, std::int64_t cashValue, Sprite sprite);
    void ShowGoldEffect(engine::Vec2 start, std::int64_t goldValue, Sprite sprite);
    void ShowEnergyEffect(engine::Vec2 start, int energyValue, Sprite sprite);

    // When a balance changes, the amount floats up beside CashPos, GoldPos or EnergyPos. The icons of rewards
    // fly to the other three.
    engine::Ref<engine::SceneObject> CashPos, GoldPos, EnergyPos, CashIconPos, GoldIconPos, EnergyIconPos;
    engine::Ref<engine::SceneObject> backUGUI;  // the back button with everything around it

private:
    // The movements of one reward that flies in.
    struct Arrival {
        bool isOn = false;                   // whether the reward is flying in
        std::vector<engine::Tween> flights;  // the icons fly
        engine::Tween count;                 // the number on the bar counts up
        engine::Tween punch;                 // the icon on the bar grows and shrinks

        bool HasJustEnded();  // true only once for each reward
    };
    struct FlyingIcon {
        engine::Ref<engine::Image> image;
        engine::Tween flight;
    };

    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;
    void Dispatch(const TopHubActionEvent& event);
    void ShowCash();
    void ShowGold();
    void OnLevelChange();
    void UpdateMailButton();
    std::pair<std::uint64_t, std::uint64_t> CurrentViews() const;  // the ids of the open screen and popup

    void AddMoreClickCash();  // opens the shop where it sells cash
    void AddMoreClickGold();  // opens the shop where it sells gold
    void OptionBtnClick();    // opens the settings
    void OpenMailBox();
    void OnBackClick();
    engine::Routine<> GoBack();

    void FillIconPool();  // creates the icons that can fly
    // Fly lets `count` icons fly to `goal`. CountUp lets the number on `label` rise by `gain`, to `balance`.
    void Fly(Arrival& arrival, engine::Vec2 start, const engine::SceneObject& goal, int count,
             const Sprite& sprite, float scale);
    void CountUp(Arrival& arrival, engine::Label& label, engine::SceneObject& icon, std::int64_t balance,
                 std::int64_t gain);
    void EndArrivals();  // tidies up after each reward that has arrived

    engine::Ref<engine::Button> backBtn, addCashBtn, addGoldBtn, settingBtn, mailBtn, addEnergyBtn,
        addWheelOfFortuneTicketBtn;
    // The first three canvases contain the counters, and PoolEffectContainer the icons that fly. While a
    // reward flies in, its canvases are in front of all screens.
    engine::Ref<engine::Canvas> CashCanvas, GoldCanvas, EnergyCanvas, PoolEffectContainer;
    engine::Ref<engine::Image> _effectPrefab;      // the icon of which FillIconPool makes copies
    engine::Ref<EventShortTimeEnergyView> Energy;  // the counter for the energy
    engine::Ref<engine::Label> lbgold, lbcash, viewTitle;
    // `notifierSettings` is a red dot that is always hidden. `topBarBlockObj` catches all touches on the bar
    // while it is active. `eventTitleDefaultGO` is a picture that shows if there is no title.
    engine::Ref<engine::SceneObject> notifierSettings, topBarBlockObj, eventTitleDefaultGO;
    engine::Ref<MailBoxIconStatus> mailboxIconStatus;
    engine::Ref<TutorialHand> tutorialHand;
    engine::Ref<TutorialNode> tutorialNode;  // the hint on the back button

    std::deque<FlyingIcon> _poolEffect;  // the icon that was used last is at the end
    Arrival cashArrival, goldArrival, energyArrival;
    engine::Tween tweenShowHide;  // the time until SetActiveDelay shows or hides the bar
    std::pair<std::uint64_t, std::uint64_t> viewsWhenArmed;  // CurrentViews at the call of SetActiveDelay
};

}  // namespace Orvale
