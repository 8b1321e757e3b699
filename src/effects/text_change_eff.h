#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "terms/raid_boss_gacha_box.h"

namespace Orvale {

class ParNumControler;

// A notice that waits in the queue.
struct TextChangeEffInfo {
    std::string info;          // the text
    std::int64_t value = 0;    // the amount; below 0 the player has spent something
    int pricetype = 0;         // what has changed, a NoticeKind from the source file; this chooses the icon
    bool isShowAtPos = false;  // begins at `posShow` in the top bar, and not in the middle of the screen
    engine::Vec3 posShow;
    float destroyTime = 0;  // seconds until the notice is gone
};

// A notice such as "+150" that floats away when the player has spent or gained something. To show one, the
// game writes the amount into a slot and raises the event of that thing, for example
// DSystem::GamemoneyChange. If the slot is 0, the event shows nothing.
//
// This class has two tasks. The component with a `goCen` belongs to the GuiManager: it listens to the events
// and keeps the queue. Each notice on the screen is a copy of a template with another TextChangeEff, which
// has no `goCen` and only shows this notice.
class TextChangeEff : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `gamemoney` is cash, `paymoney` is gold, and `tokenamount` counts tokens of the older events. `est`
    // stands for the Outbreak (EventShortTime), and `elo` for other live events. Nothing fills
    // `droneBoxAmount`.
    struct ChangeSlots {
        std::int64_t gamemoney = 0, paymoney = 0;
        int tokenamount = 0, estWheelTicket = 0, estCoin = 0, estToken = 0;
        int eloWheelOfFortuneTicket = 0, eloExchangeSpinCrystal = 0;
        int hijackTicket = 0, raidBossTicket = 0, luckySpinnerTicket = 0;
        int skinpartamount = 0, gunid = 0, skinid = 0;
        int boostId = 0, boostAmount = 0, boxId = 0, boxAmout = 0, droneBoxAmount = 0;
        int moduletokenamount = 0, techtokenamount = 0, questPassEXP = 0, energy = 0;
        int expAmout = 0, techamount = 0, techid = 0, techrare = 0, techlevel = 0;
        RaidBossGachaBox raidBossGachaBox = RaidBossGachaBox::None;
        bool isShowAtPos = false;  // the next notice begins at `posShow`; each new notice resets this
        engine::Vec3 posShow;      // a place in the top bar
    };
    static ChangeSlots& Slots() {
        static engine::PerRun<ChangeSlots> slots;
        return *slots;
    }

    void ShowEff(const TextChangeEffInfo& entry);  // makes a notice, for the component with a `goCen`
    // Fills this notice and lets it move, for the component without a `goCen`.
    void ShowOneEff(const std::string& info, int kind, bool isShowAtPos, engine::Vec3 posShow);

    // Handlers like those below, but no event calls them.
    void EXPAmountChange();
    void TechChange();

    std::deque<TextChangeEffInfo> listEff;  // the queue
    engine::Ref<engine::Label> textlb;

private:
    static constexpr int kUsualGate = 1;       // frames that the queue waits after a new notice
    static constexpr float kUsualSeconds = 2;  // how long a notice is visible

    void OnSceneStart() override;
    void OnFrame() override;
    // Queues the amount in `slot`, if there is one. For `gate` and `seconds`, see kUsualGate and
    // kUsualSeconds.
    template <class Amount>
    void Take(Amount& slot, int kind, int gate = kUsualGate, float seconds = kUsualSeconds);
    void Queue(std::string text, std::int64_t value, int kind, int gate, float seconds);
    void MakeRoomAt(engine::Vec3 start, bool isInTopBar);
    void ShowInBattle(const TextChangeEffInfo& entry);

    // ---- The handlers of the events. Each one moves the amount from its slot to the queue. `destroyTime` is
    // how many seconds the notice is visible.
    void GamemoneyChange();
    void PaymoneyChange();
    void ESTWheelTicketChange();
    void ELOWheelOfFortuneTicketChange();
    void ELOExchangeSpinCrystalChange();
    void ESTCoinChange();
    void ESTTokenChange();
    void LuckySpinnerTicketChange();
    void LazyTokenChange();
    void GunModuleTokenChange();
    void TechTokenChange();
    void AddQuestPassEXP();
    void HijackTicketChange(float destroyTime);
    void RaidBossTicketChange(float destroyTime);
    void EnergyChange(float destroyTime);
    void BoostItemChange();
    void BattlePassBoxChange();  // in spite of the name, for the boxes of the older events
    void SkinPartChange();
    void OnRaidbossBoxChange();                   // the boxes of the raid; nothing raises this event
    void ChallangeNoti(const std::string& text);  // queues a text without an amount

    engine::Ref<engine::SceneObject> goCen;  // all notices are below this object, in the middle of the screen
    engine::Ref<engine::SceneObject> GOEff;  // the part of a notice that moves
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::CanvasGroup> tweenAlphaShow;
    engine::Ref<ParNumControler> parNumControler;
    engine::Tween tween, rising;       // the usual way of a notice, and the way up that MakeRoomAt adds
    engine::Vec3 start;                // where this notice began
    int line = 0;                      // how many later notices have pushed this one up
    float lenghtMove = 150;            // pixels that a notice rises
    float DELAY_PER_EFF = 0.25f;       // real seconds from one notice to the next
    float delayCounter = 0;            // real seconds until the next notice may appear
    std::int64_t timeDelayUpdate = 0;  // the queue waits until this frame is over
};

}  // namespace Orvale
