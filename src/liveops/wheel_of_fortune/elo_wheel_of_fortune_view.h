#pragma once

#include <vector>

#include "engine/animation/curve.h"
#include "liveops/event_screen.h"

namespace Orvale {

class EventOdds;
class MoneyButton;
class NotificationDot;
struct ConfigELOEventTicketPackRecord;
struct ConfigELOQuestRecord;
struct ConfigELOWheelOfFortuneDetailRecord;
struct Prize;

// A slot of the wheel. It shows a prize, and how often the player can still win it.
class ELO_WheelOfFortuneSlot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetReward(const ConfigELOWheelOfFortuneDetailRecord& row);

    engine::Ref<engine::SceneObject> border;  // marks the slot at which the wheel has stopped
    engine::Ref<engine::Image> imgReward;

private:
    void OnTouchIconReward();

    engine::Ref<engine::Image> imgFrame;
    // These mark a very rare prize, a slot without any prizes left, and a skin that the player owns.
    engine::Ref<engine::SceneObject> imgHighlight, imgFrameDisable, ownedSkin;
    // `txtRemainTurns` shows how often the player can still win the prize ("x3").
    engine::Ref<engine::Label> txtAmount, txtRemainTurns;
    std::shared_ptr<const Prize> prize;
};

// The screen of the wheel of fortune, a live event ("ELO" in names). Its rules are in
// ELOWheelOfFortuneController.
class ELO_WheelOfFortuneView : public EventScreen {
    DESCRIBED(EventScreen)
public:
    ELO_WheelOfFortuneView();

private:
    void PreRender() override;
    void Refresh() override;
    void SetSpinning(bool spins) override;
    void OnDisable() override;
    void OnCreate() override;
    void OnButtonSpin();
    engine::Routine<> Turn(int slot);  // turns the wheel until it stops at the slot
    void OnSpinCompleted(int slot);
    void OnButtonTicketPack();
    void OnButtonQuest();
    void OnToggleSkip(bool skips);

    std::vector<engine::Ref<ELO_WheelOfFortuneSlot>> slots;
    engine::Ref<engine::SceneObject> wheel;
    engine::Ref<engine::SceneObject> groupFinish;  // shows when no prize is left
    engine::Ref<EventOdds> groupRate;              // the probability of each rarity
    engine::Ref<engine::Toggle> toggleSkipAnim;
    engine::Ref<engine::Button> btnSpin, btnShopTicket, btnQuest;
    engine::Ref<NotificationDot> questNoti;
    std::vector<engine::Curve> curves;  // ways in which the wheel slows down; each spin takes one at random
    engine::Vec2 rotateTime{3, 4};      // the shortest and the longest time of a spin, in seconds
    int minRotation = 5;                // whole turns of the wheel before it stops
};

// ---- Tickets

// A quest in the popup below, with the button that claims its tickets.
class ELO_WheelOfFortuneQuestComponent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetQuestInfo(const ConfigELOQuestRecord& row);

private:
    void OnButtonClaimReward();

    engine::Ref<engine::Image> iconQuest;
    engine::Ref<engine::Label> txtDesc, txtTicket, txtProgress;
    engine::Ref<engine::Button> btnClaim;
    const ConfigELOQuestRecord* quest = nullptr;
};

// The popup with the event's quests.
class ELO_WheelOfFortuneQuestView : public View {
    DESCRIBED(View)
    void Render(UIState* state) override;
    void OnButtonClose();

    engine::ListOf<ELO_WheelOfFortuneQuestComponent> quests;
};

// A pack of tickets in the popup below, with its price.
class ELO_WheelOfFortuneTicketPack : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitPackData(const ConfigELOEventTicketPackRecord& row);

private:
    void OnButtonBuy();

    engine::Ref<engine::Label> txtPackName, txtValue;
    engine::Ref<MoneyButton> btnBuy;
    const ConfigELOEventTicketPackRecord* pack = nullptr;
};

// The popup that sells tickets.
class ELO_WheelOfFortuneShopTicketView : public View {
    DESCRIBED(View)
    void Render(UIState* state) override;
    void OnButtonClose();

    engine::ListOf<ELO_WheelOfFortuneTicketPack> packs;
};

// The number of tickets in the top bar. It shows while the event's screen is open. A tap on it opens the
// popup that sells tickets.
class ELOWheelOfFortuneTicketPanel : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;
    void OnClickBuy();

    engine::Ref<engine::Label> txtRemainTicket;
    engine::Ref<engine::SceneObject> Dummy;  // what is visible of the panel
};

}  // namespace Orvale
