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

// A slot of the wheel: what it gives, and how often it still does.
class ELO_WheelOfFortuneSlot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetReward(const ConfigELOWheelOfFortuneDetailRecord& row);

    engine::Ref<engine::SceneObject> border;  // shows where it stopped
    engine::Ref<engine::Image> imgReward;

private:
    void OnTouchIconReward();

    engine::Ref<engine::Image> imgFrame;
    engine::Ref<engine::SceneObject> imgHighlight, imgFrameDisable, ownedSkin;
    engine::Ref<engine::Label> txtAmount, txtRemainTurns;
    std::shared_ptr<const Prize> prize;
};

// The wheel of fortune event. A spin costs a ticket, and its prize is owed before the wheel turns.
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
    engine::Routine<> Turn(int slot);
    void OnSpinCompleted(int slot);
    void OnButtonTicketPack();
    void OnButtonQuest();
    void OnToggleSkip(bool skips);

    std::vector<engine::Ref<ELO_WheelOfFortuneSlot>> slots;
    engine::Ref<engine::SceneObject> wheel, groupFinish;
    engine::Ref<EventOdds> groupRate;
    engine::Ref<engine::Toggle> toggleSkipAnim;
    engine::Ref<engine::Button> btnSpin, btnShopTicket, btnQuest;
    engine::Ref<NotificationDot> questNoti;
    std::vector<engine::Curve> curves;
    engine::Vec2 rotateTime{3, 4};  // seconds
    int minRotation = 5;            // whole turns
};

// ---- Tickets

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

class ELO_WheelOfFortuneQuestView : public View {
    DESCRIBED(View)
    void Render(UIState* state) override;
    void OnButtonClose();

    engine::ListOf<ELO_WheelOfFortuneQuestComponent> quests;
};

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

class ELO_WheelOfFortuneShopTicketView : public View {
    DESCRIBED(View)
    void Render(UIState* state) override;
    void OnButtonClose();

    engine::ListOf<ELO_WheelOfFortuneTicketPack> packs;
};

// The tickets in the top bar, while the wheel is open. A tap sells more.
class ELOWheelOfFortuneTicketPanel : public engine::Component {
    DESCRIBED(engine::Component)
    void OnFrame() override;
    void OnClickBuy();

    engine::Ref<engine::Label> txtRemainTicket;
    engine::Ref<engine::SceneObject> Dummy;
};

}  // namespace Orvale
