#include "ui/screens/result/control_result.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/rewards/config_lucky_mission_gift.h"
#include "engine/core/tween.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/helpers/numbers.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/cards/card_system_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/tower/tower_info_view.h"
#include "shop/vip_subscription_controller.h"
#include "terms/trade_feature.h"
#include "ui/gui_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/result/battle_texts.h"
#include "ui/screens/result/end_battle_item_alignment.h"
#include "ui/screens/result/reward_end_battle_ui.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

constexpr float kLeastShare = 0.01f;
constexpr int kEventBox = 11;

// Who held out so long gets at least this share of the cash.
float TimeFloorRate(int seconds) {
    constexpr std::pair<int, float> kRates[] = {{120, 0.5f}, {105, 0.45f}, {90, 0.4f},  {75, 0.3f},
                                                {60, 0.25f}, {45, 0.2f},   {30, 0.15f}, {15, 0.1f}};
    for (const auto& [from, rate] : kRates)
        if (seconds >= from) return rate;
    return 0;
}

int ShareOf(float share, int amount) { return engine::ToInt(share * static_cast<float>(amount)); }

// What is kept of a reward: all of it after a win.
int AfterOutcome(int amount) {
    const DSystem& game = *DSystem::instance();
    if (game.isWin) return amount;
    return game.missiontype() == MissionType::Extreme ? 0 : ShareOf(game.percentLoseReward / 100, amount);
}

int VipBonusOn(int cash) {
    return engine::ToInt(VIPSubscriptionController::CashIncreasePercent * static_cast<double>(cash) / 100);
}

TradeFeature RewardSourceOf(MissionType type) {
    switch (type) {
        case MissionType::RaidBoss:
        case MissionType::RaidBoss_QZ2:
            return TradeFeature::EndBattle_RaidBoss;
        case MissionType::Extreme:
            return TradeFeature::EndBattle_Tower;
        case MissionType::FarmMode:
            return TradeFeature::EndBattle_Hijack;
        default:
            return TradeFeature::EndBattle;
    }
}

CardStat CashCardOf(MissionType type) {
    if (type == MissionType::Extreme) return CardStat::CashInTower;
    return type == MissionType::RaidBoss_QZ2 ? CardStat::CashInBoss : CardStat::CashInMainMission;
}

void AddRewardLine(eTypeLuckyGift type, int number, std::uint8_t value = 0) {
    Gameplay::instance()->AddTotalReward({.value = value, .number = number, .typeGift = type});
}

}  // namespace

// ---- What a battle is worth

void ControlResult::CalculateCashGoldReward(int& cash, int& gold) const {
    const DSystem& game = *DSystem::instance();
    cash = configBT->gamemoney;
    gold = configBT->paymoney;
    if (game.isWin) return;
    // A lost battle of the farm uses up none of the day's plays.
    if (game.missiontype() == MissionType::FarmMode) return void(cash = gold = 0);

    const int enemies = Gameplay::instance()->totalZombie;
    if (const auto boss = game.boss()) {
        cash = ShareOf(std::max(static_cast<float>(1 - boss->CurTotalHP() / boss->TotalHP()), kLeastShare),
                       cash);
    } else if (enemies < 1) {
        cash = gold = 0;
    } else {
        cash =
            ShareOf(std::max(static_cast<float>(Kills()) / static_cast<float>(enemies), kLeastShare), cash);
        gold = gold * DataPlayerDefault::Default_PercentGetMoneyLose / 100;
    }
    cash = std::max(cash, ShareOf(TimeFloorRate(SurvivalSeconds()), configBT->gamemoney));
}

int ControlResult::CalculateCash(int inputNum, int& bonusByBooster, int& bonusByPerk, int& bonusByVIP) const {
    const MissionType type = DSystem::instance()->missiontype();
    bonusByBooster = bonusByPerk = bonusByVIP = 0;
    int cash = AfterOutcome(inputNum);
    if (cash < 1) return cash;

    if (type == MissionType::FarmMode) {
        cash = FarmModeManager::Multiplied(cash, FarmModeManager::Instance()->FARMMODE_REWARD_MULTIPLY());
    } else {
        bonusByPerk = engine::ToInt(static_cast<float>(  // as the mission's card counts it
            CardSystemController::ActiveCard(CashCardOf(type), static_cast<double>(cash))));
    }
    bonusByBooster = ShareOf(BoosterManager::ActiveValue(BoosterType::Cash), cash);
    if (type == MissionType::Normal && VIPSubscriptionController::IsActive()) bonusByVIP = VipBonusOn(cash);
    return engine::ToInt(static_cast<double>(cash) + bonusByPerk + bonusByBooster + bonusByVIP);
}

int ControlResult::CalculateGold(int inputNum) const { return AfterOutcome(inputNum); }

void ControlResult::CollectReward() {
    const DSystem& game = *DSystem::instance();
    const bool isRaid = game.missiontype() == MissionType::RaidBoss_QZ2;
    const bool isEvent = game.missiontype() == MissionType::EventShortTime;
    int cash = 0, gold = 0;
    if (isRaid)
        cash = engine::ToInt(RaidBossManager_QZ2::instance()->CalculateCashReward(false));
    else
        CalculateCashGoldReward(cash, gold);

    AddRewardLine(eTypeLuckyGift::GameMoney, cash);
    if (!isRaid && !isEvent) AddRewardLine(eTypeLuckyGift::PayMoney, gold);
    if (isRaid || (isEvent && game.isWin)) AddRewardLine(eTypeLuckyGift::BoxGacha, 1, 1);
    std::ranges::stable_sort(Gameplay::instance()->totalReward, std::greater{},
                             &ConfigLuckyMissionGiftRecord::typeGift);
}

// ---- Paying it

void ControlResult::CreditRewards() {
    DSystem& game = *DSystem::instance();
    const TradeFeature source = RewardSourceOf(game.missiontype());
    for (const ConfigLuckyMissionGiftRecord& line : Gameplay::instance()->totalReward) {
        if (line.number < 1) continue;
        if (line.typeGift == eTypeLuckyGift::GameMoney) {
            rewardCash = CalculateCash(line.number, cashBonusByBooster, cashBonusByPerk, cashBonusByVIP);
            if (rewardCash < 1) continue;
            game.AddGameMoneyInvi(rewardCash, source, false, engine::ToText(configBT->battleInfoID));
            if (BoosterManager::ActiveValue(BoosterType::Cash) > 0)
                BoosterManager::Consume(BoosterType::Cash);
        } else if (line.typeGift == eTypeLuckyGift::PayMoney) {
            rewardGold = CalculateGold(line.number);
            if (rewardGold > 0)
                game.AddPayMoneyInvi(rewardGold, source, false, engine::ToText(game.curMissionSelect));
        } else if (line.typeGift == eTypeLuckyGift::BoxGacha) {
            owedBox = std::make_shared<Prize>(game.missiontype() == MissionType::EventShortTime
                                                  ? Prize{.kind = Prize::Kind::Box,
                                                          .id = kEventBox,
                                                          .location = BoxEarnLocation::EVENTSHORTTIME}
                                                  : RaidBossManager_QZ2::instance()->BoxReward(false));
            OwedPrizes::Add(*owedBox);
            rewardBox = std::make_shared<BoxItemData>(OwedPrizes::BoxOf(*owedBox));
        }
    }
    if (game.missiontype() == MissionType::EventShortTime)
        EventShortTimeBattleController::instance()->CreditTokens();
    if (game.missiontype() == MissionType::Extreme && game.isWin) ClimbTower();
    rewardNew->CashRewardBase = BaseCash();
}

void ControlResult::ClimbTower() {
    const int floor = TowerInfoView::CurTower();
    if (const BattleConfig* record =
            ConfigManager::instance()->configTowerMode()->GetConfigByID(floor, MissionType::Extreme))
        towerGift = record->gift;
    RewardEndBattleUI::UnlockGift(towerGift);
    TowerInfoView::SetCurTower(floor + 1);
}

void ControlResult::OnSubscribeVIP() {
    DSystem& game = *DSystem::instance();
    if (!configBT || game.missiontype() != MissionType::Normal || cashBonusByVIP > 0) return;
    cashBonusByVIP = VipBonusOn(BaseCash());
    rewardCash += cashBonusByVIP;
    game.AddGameMoneyInvi(cashBonusByVIP, TradeFeature::EndBattle, false,
                          engine::ToText(configBT->battleInfoID));
    game.SaveGameLocal();
    ShowRewardStrip();
}

// ---- Showing it

engine::Routine<> ControlResult::CreateTotalReward(float time) {
    co_await engine::Seconds(time);
    if (DSystem::instance()->missiontype() == MissionType::RaidBoss_QZ2)
        ShowTotals();
    else
        ShowRewardStrip();
    if (rewardBox) rewardNew->ShowBoxReward(1, CardSystemController::GetSpriteRGBA(rewardBox->boxImage));

    if (EventShortTimeController::HasTokens()) {
        using Event = EventShortTimeController;
        const auto& battle = *EventShortTimeBattleController::instance();
        rewardNew->ShowTokenReward(
            battle.TotalTokenDropInBattle, battle.isHiddenObjectDestroyed,
            Event::GetEventSpecialSprite(Event::Instance->EST_TOKEN_SPRITE_NAME_THEME()));
    }
}

void ControlResult::ShowTotals() {
    totalReward->SetActive(true);
    reward1->number->SetText(DUtil::GetStringFormatNum(rewardCash));
    if (rewardCash >= 10)
        BattleTexts::CountUp(*reward1->number, rewardCash).OnEnd([this] {
            RewardEndBattleUI::LandCash(*coins);
        });
    if (rewardCash > 0)
        RewardReceivedManager::instance()->AddCash(rewardCash, reward1->icon->Object().Position(), true);
    reward2->Object().SetActive(rewardBox != nullptr);
    if (rewardBox) reward2->icon->SetPicture(CardSystemController::GetSpriteRGBA(rewardBox->boxImage));
}

void ControlResult::ShowRewardStrip() {
    const MissionType type = DSystem::instance()->missiontype();
    const bool showsZero = type == MissionType::FarmMode;
    if (!showsZero && rewardCash < 1 && rewardGold < 1 && towerGift.empty() && !rewardBox) return;
    engine::Tween::Scale(rewardNew->Object(), engine::Vec3::One(), 0.25f);
    if (rewardGold > 0 || !towerGift.empty())
        rewardNew->ShowReward(rewardCash, cashBonusByBooster, cashBonusByPerk, cashBonusByVIP, rewardGold,
                              towerGift);
    else
        rewardNew->ShowRewardCash(rewardCash, cashBonusByBooster, cashBonusByPerk, cashBonusByVIP, showsZero);
}

}  // namespace Orvale
