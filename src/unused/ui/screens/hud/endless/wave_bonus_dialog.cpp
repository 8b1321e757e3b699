/*
 * Shows the bonus of a wave and moves the strip of random rewards. ShowWaveBonus either pays gold
 * and cash or brings up the strip, but it doesn't start the spin. Once CurState is set to Start
 * from outside, OnFrame takes the spin through Running and End to Stop. By the time it is Running,
 * curReward must point to a record, as the stop depends on the height of its item.
 */
#include "unused/ui/screens/hud/endless/wave_bonus_dialog.h"

#include "battle/gameplay.h"
#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "terms/effect_id.h"
#include "unused/config/tables/rewards/config_endless_reward.h"

namespace Orvale {

DESCRIBE(WaveBonusDialog, lbWave, RewardFirstItems, goRewardRandom, RewardRandomItems, curveStart, curveEnd,
         RunningSpeed, StartSpeed, EndSpeed, ShowWaveBonus)

namespace {

constexpr int kBonusCash = 0, kBonusGold = 1, kFirstBonusBoost = 7, kLastBonusBoost = 9;
constexpr float kSlotHeight = 110;

void Lift(engine::SceneObject& item, float by) {
    item.SetLocalPosition(item.LocalPosition() + engine::Vec3::Up() * by);
}

}  // namespace

void WaveBonusDialog::ShowWaveBonus(int, bool firsttime, int gold, int cash) {
    Object().SetLocalScale(engine::Vec3::One());
    goRewardRandom->SetActive(!firsttime);
    // A cell with an amount of zero or less stays hidden and pays nothing; after the first time
    // both cells are hidden.
    const auto give = [&](engine::SceneObject& cell, int type, int amount) {
        cell.SetActive(firsttime && amount > 0);
        cell.Find<engine::Label>("lbNumber")->SetText(amount);
        if (firsttime && amount > 0) AddToResultReward(type, amount);
    };
    give(*RewardFirstItems.at(0), kBonusGold, gold);
    give(*RewardFirstItems.at(1), kBonusCash, cash);
    // AlphaPopup clamps the alpha, so aiming at 3.5 reaches full at about t = 0.29 instead of at
    // the end.
    AlphaPopup(0, firsttime ? 1 : 3.5f);
}

void WaveBonusDialog::AddToResultReward(int type, int number) {
    const bool isBoost = type >= kFirstBonusBoost && type <= kLastBonusBoost;
    if (!isBoost && type != kBonusCash && type != kBonusGold) return;
    ConfigLuckyMissionGiftRecord line;
    line.typeGift = isBoost              ? eTypeLuckyGift::Boost
                    : type == kBonusGold ? eTypeLuckyGift::PayMoney
                                         : eTypeLuckyGift::GameMoney;
    line.Type = static_cast<std::uint8_t>(line.typeGift);
    // Boost types 7 to 9 become values 0 to 2, so 8 gives 1; money has the value 0.
    line.value = static_cast<std::uint8_t>(isBoost ? type - kFirstBonusBoost : 0);
    line.number = number;
    Gameplay::instance()->AddTotalReward(line);
    Gameplay::instance()->AddWaveReward(line);
}

void WaveBonusDialog::OnFrame() {
    const float dt = engine::Time::Delta();
    if (CurState == SlotState::Start) {
        if ((moveDistance += Sink(curveStart, StartSpeed, dt)) < 30) return;
        // CurTime goes back to 0 so that End reads its curve from the beginning.
        moveTime = moveDistance = CurTime = 0;
        CurState = SlotState::Running;
    } else if (CurState == SlotState::Running) {
        Run(dt);
    } else if (CurState == SlotState::End) {
        Sink(curveEnd, EndSpeed, dt);
        // The strip sinks until the reward's item has passed below 0, which ends the spin.
        if (TargetHeight() >= 0) return;
        CurTime = 0;
        CurState = SlotState::Stop;
        SoundManager::instance()->PlayAudio2D(EffectID::Spin);
    }
}

float WaveBonusDialog::Sink(const engine::Curve& curve, float speed, float dt) {
    CurSpeed = curve.At(CurTime += dt) * speed;
    const float distance = CurSpeed * dt;
    for (const auto& item : RewardRandomItems) Lift(*item, -distance);
    return distance;
}

void WaveBonusDialog::Run(float dt) {
    if (engine::Time::Now() > timeplaysound) {
        SoundManager::instance()->PlayAudio2D(EffectID::Spin);
        timeplaysound = engine::Time::Now() + 0.05f;
    }
    // All rise before any goes round, or the first would land below where the last has been.
    for (const auto& item : RewardRandomItems) Lift(*item, RunningSpeed * dt);
    for (std::size_t i = 0, count = RewardRandomItems.size(); i < count; ++i) {
        engine::SceneObject& item = *RewardRandomItems[i];
        // With three items at 130, 20 and -90, the first goes to -90 - 110 = -200, one slot under
        // the last.
        if (item.LocalPosition().y > kSlotHeight)
            Lift(item, RewardRandomItems[(i + count - 1) % count]->LocalPosition().y - kSlotHeight -
                           item.LocalPosition().y);
    }
    // After running for more than 1, the strip still waits until the reward's item is above 30, so
    // that End has a stretch left to sink through.
    if ((moveTime += dt) > 1 && TargetHeight() > 30) {
        moveTime = 0;
        CurState = SlotState::End;
    }
}

float WaveBonusDialog::TargetHeight() const {
    return RewardRandomItems.at(curReward->Option - 1)->LocalPosition().y;
}

}  // namespace Orvale
