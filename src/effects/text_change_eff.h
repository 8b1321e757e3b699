#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "terms/raid_boss_gacha_box.h"

namespace Orvale {

class ParNumControler;

struct TextChangeEffInfo {
    std::string info;
    std::int64_t value = 0;
    int pricetype = 0;  // what has changed: it picks the icon
    bool isShowAtPos = false;
    engine::Vec3 posShow;
    float destroyTime = 0;
};

// The number that floats away when something is spent or gained. The game fills a slot and then raises the
// change list of that thing; a slot that stays at 0 shows nothing. The one with a `goCen` listens, queues and
// holds the notices, which are pooled copies of one without.
class TextChangeEff : public engine::Component {
    DESCRIBED(engine::Component)
public:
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
        bool isShowAtPos = false;
        engine::Vec3 posShow;  // among the top bar's counters
    };
    static ChangeSlots& Slots() {
        static engine::PerRun<ChangeSlots> slots;
        return *slots;
    }

    void ShowEff(const TextChangeEffInfo& entry);
    void ShowOneEff(const std::string& info, int kind, bool isShowAtPos, engine::Vec3 posShow);

    // No list raises these two.
    void EXPAmountChange();
    void TechChange();

    std::deque<TextChangeEffInfo> listEff;
    engine::Ref<engine::Label> textlb;

private:
    void OnSceneStart() override;
    void OnFrame() override;
    template <class Amount>
    void Take(Amount& slot, int kind, int gate = 1, float seconds = 2);
    void Queue(std::string text, std::int64_t value, int kind, int gate, float seconds);
    void MakeRoomAt(engine::Vec3 start, bool isPrice);
    void ShowInBattle(const TextChangeEffInfo& entry);

    // ---- Each empties its slot into the queue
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
    void BattlePassBoxChange();
    void SkinPartChange();
    void OnRaidbossBoxChange();
    void ChallangeNoti(const std::string& text);

    engine::Ref<engine::SceneObject> goCen, GOEff;
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::CanvasGroup> tweenAlphaShow;
    engine::Ref<ParNumControler> parNumControler;
    engine::Tween tween, rising;
    engine::Vec3 start;
    int line = 0;  // how many have come below it
    float lenghtMove = 150, DELAY_PER_EFF = 0.25f;
    float delayCounter = 0;
    std::int64_t timeDelayUpdate = 0;  // the frame after which the queue goes on
};

}  // namespace Orvale
