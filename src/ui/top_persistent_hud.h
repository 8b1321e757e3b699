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

// The bar over all screens outside battles: back, the screen's title, the balances, mail and settings.
class TopPersistentHUD : public View {
    DESCRIBED(View)
public:
    using Sprite = engine::Ref<engine::Picture>;

    static const engine::Ref<TopPersistentHUD>& Instance();  // absent until it is shown for the first time

    void Show() override;
    void Hide() override;
    void SetActiveDelay(float t, bool isActive);  // called off when another screen comes first
    void SetButtonsInteractable(bool interactable);
    void SetTitle(int localizeTitleId);  // -1: none; 0: as it is
    void SetTitle(const std::string& text);
    void UpdateGoldAndCash();
    void TriggerTutorialBackWM();

    // ---- Rewards. A fake value keeps the old balance up; the effect flies icons in from a point of the
    // screen and counts up to the true one.
    void SetFakeCash(std::int64_t value);
    void SetFakeGold(std::int64_t value);
    void SetFakeEnergy(int value);  // -1: the true one again
    void ShowCashEffect(engine::Vec2 start, std::int64_t cashValue, Sprite sprite);
    void ShowGoldEffect(engine::Vec2 start, std::int64_t goldValue, Sprite sprite);
    void ShowEnergyEffect(engine::Vec2 start, int energyValue, Sprite sprite);

    engine::Ref<engine::SceneObject> CashPos, GoldPos, EnergyPos, CashIconPos, GoldIconPos, EnergyIconPos;
    engine::Ref<engine::SceneObject> backUGUI;

private:
    // What moves while a reward comes in.
    struct Arrival {
        bool isOn = false;
        std::vector<engine::Tween> flights;
        engine::Tween count, punch;

        bool HasJustEnded();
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
    std::pair<std::uint64_t, std::uint64_t> CurrentViews() const;

    void AddMoreClickCash();
    void AddMoreClickGold();
    void OptionBtnClick();
    void OpenMailBox();
    void OnBackClick();
    engine::Routine<> GoBack();

    void FillIconPool();
    void Fly(Arrival& arrival, engine::Vec2 start, const engine::SceneObject& goal, int count,
             const Sprite& sprite, float scale);
    void CountUp(Arrival& arrival, engine::Label& label, engine::SceneObject& icon, std::int64_t balance,
                 std::int64_t gain);
    void EndArrivals();

    engine::Ref<engine::Button> backBtn, addCashBtn, addGoldBtn, settingBtn, mailBtn, addEnergyBtn,
        addWheelOfFortuneTicketBtn;
    engine::Ref<engine::Canvas> CashCanvas, GoldCanvas, EnergyCanvas, PoolEffectContainer;
    engine::Ref<engine::Image> _effectPrefab;
    engine::Ref<EventShortTimeEnergyView> Energy;
    engine::Ref<engine::Label> lbgold, lbcash, viewTitle;
    engine::Ref<engine::SceneObject> notifierSettings, topBarBlockObj, eventTitleDefaultGO;
    engine::Ref<MailBoxIconStatus> mailboxIconStatus;
    engine::Ref<TutorialHand> tutorialHand;
    engine::Ref<TutorialNode> tutorialNode;  // the hint on the back button

    std::deque<FlyingIcon> _poolEffect;
    Arrival cashArrival, goldArrival, energyArrival;
    engine::Tween tweenShowHide;
    std::pair<std::uint64_t, std::uint64_t> viewsWhenArmed;
};

}  // namespace Orvale
