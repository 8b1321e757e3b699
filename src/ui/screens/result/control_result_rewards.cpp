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

// The share of the cash that a lost battle is worth even if no enemy was hurt.
constexpr float kLeastShare = 0.01f;
constexpr int kEventBox = 11;  // the id of the card box for a won battle of the Outbreak

// An argument of the functions for a raid's reward: the milestone of this battle counts, not the player's
// best. (The parameter is called getCurrentMileStone, but true stands for the best milestone.)
constexpr bool kOfThisBattle = false;

// A player who has survived for so many seconds gets at least this share of the cash, even if he has lost.
float TimeFloorRate(int seconds) {
    constexpr std::pair<int, float> kRates[] = {{120, 0.5f}, {105, 0.45f}, {90, 0.4f},  {75, 0.3f},
                                                {60, 0.25f}, {45, 0.2f},   {30, 0.15f}, {15, 0.1f}};
    for (const auto& [from, rate] : kRates)
        if (seconds >= from) return rate;
    return 0;
}

int ShareOf(float share, int amount) { return engine::ToInt(share * static_cast<float>(amount)); }

// The part of a reward that the player gets: all of it after a win, nothing after a lost floor of the tower,
// and otherwise `percentLoseReward`.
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
        case MissionType::RaidBoss:      // the squad raid
        case MissionType::RaidBoss_QZ2:  // the daily raid
            return TradeFeature::EndBattle_RaidBoss;
        case MissionType::Extreme:
            return TradeFeature::EndBattle_Tower;
        case MissionType::FarmMode:
            return TradeFeature::EndBattle_Hijack;
        default:
            return TradeFeature::EndBattle;
    }
}

// The card that adds cash in this kind of battle.
CardStat CashCardOf(MissionType type) {
    if (type == MissionType::Extreme) return CardStat::CashInTower;
    return type == MissionType::RaidBoss_QZ2 ? CardStat::CashInBoss : CardStat::CashInMainMission;
}

// The prize that stands for the box of an event battle or a raid.
Prize BoxOfBattle(MissionType type) {
    if (type == MissionType::EventShortTime)
        return {.kind = Prize::Kind::Box, .id = kEventBox, .location = BoxEarnLocation::EVENTSHORTTIME};
    return RaidBossManager_QZ2::instance()->BoxReward(kOfThisBattle);
}

// `value` tells which thing of this type the player gets. For a box, nothing reads it: BoxOfBattle chooses
// the box.
void AddRewardLine(eTypeLuckyGift type, int number, std::uint8_t value = 0) {
    Gameplay::instance()->AddTotalReward({.value = value, .number = number, .typeGift = type});
}

}  // namespace

// ---- What a battle is worth

// After a loss, the cash depends on how much health the boss has lost, or on how many enemies have died if
// there is no boss. The gold is cut here only if there is no boss. AfterOutcome later cuts cash and gold of
// all lost battles once more.
void ControlResult::CalculateCashGoldReward(int& cash, int& gold) const {
    const DSystem& game = *DSystem::instance();
    cash = configBT->gamemoney;
    gold = configBT->paymoney;
    if (game.isWin) return;
    // A lost hijack pays nothing. But it doesn't cost one of the day's tries either.
    if (game.missiontype() == MissionType::FarmMode) {
        cash = 0;
        gold = 0;
        return;
    }

    const int enemies = Gameplay::instance()->totalZombie;
    if (const auto boss = game.boss()) {
        const auto lostHealth = static_cast<float>(1 - boss->CurTotalHP() / boss->TotalHP());
        cash = ShareOf(std::max(lostHealth, kLeastShare), cash);
    } else if (enemies < 1) {
        cash = gold = 0;
    } else {
        const float killed = static_cast<float>(Kills()) / static_cast<float>(enemies);
        cash = ShareOf(std::max(killed, kLeastShare), cash);
        gold = gold * DataPlayerDefault::Default_PercentGetMoneyLose / 100;
    }
    cash = std::max(cash, ShareOf(TimeFloorRate(SurvivalSeconds()), configBT->gamemoney));
}

// Each bonus is a share of the cash without the other bonuses.
int ControlResult::CalculateCash(int inputNum, int& bonusByBooster, int& bonusByPerk, int& bonusByVIP) const {
    const MissionType type = DSystem::instance()->missiontype();
    bonusByBooster = bonusByPerk = bonusByVIP = 0;
    int cash = AfterOutcome(inputNum);
    if (cash < 1) return cash;

    if (type == MissionType::FarmMode) {
        cash = FarmModeManager::Multiplied(cash, FarmModeManager::Instance()->FARMMODE_REWARD_MULTIPLY());
    } else {
        const double byCard = CardSystemController::ActiveCard(CashCardOf(type), static_cast<double>(cash));
        // Rounded by way of a float, as on the mission card, so that both show the same bonus.
        bonusByPerk = engine::ToInt(static_cast<float>(byCard));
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
        cash = engine::ToInt(RaidBossManager_QZ2::instance()->CalculateCashReward(kOfThisBattle));
    else
        CalculateCashGoldReward(cash, gold);

    AddRewardLine(eTypeLuckyGift::GameMoney, cash);
    if (!isRaid && !isEvent) AddRewardLine(eTypeLuckyGift::PayMoney, gold);
    if (isRaid || (isEvent && game.isWin)) AddRewardLine(eTypeLuckyGift::BoxGacha, /*number=*/1, /*value=*/1);
    // Boxes come first, then gold, then cash: the order of eTypeLuckyGift, backwards.
    std::ranges::stable_sort(Gameplay::instance()->totalReward, std::greater{},
                             &ConfigLuckyMissionGiftRecord::typeGift);
}

// ---- Paying it

// A box isn't opened here. OwedPrizes keeps it in the save, so that the player gets it even if the game ends
// now.
void ControlResult::CreditRewards() {
    DSystem& game = *DSystem::instance();
    const TradeFeature source = RewardSourceOf(game.missiontype());
    for (const ConfigLuckyMissionGiftRecord& line : Gameplay::instance()->totalReward) {
        if (line.number < 1) continue;
        if (line.typeGift == eTypeLuckyGift::GameMoney) {
            rewardCash = CalculateCash(line.number, cashBonusByBooster, cashBonusByPerk, cashBonusByVIP);
            if (rewardCash < 1) continue;
            game.AddGameMoneyInvi(rewardCash, source, /*isMuteLog=*/false,
                                  engine::ToText(configBT->battleInfoID));
            if (BoosterManager::ActiveValue(BoosterType::Cash) > 0)
                BoosterManager::Consume(BoosterType::Cash);
        } else if (line.typeGift == eTypeLuckyGift::PayMoney) {
            rewardGold = CalculateGold(line.number);
            if (rewardGold > 0)
                // Unlike for cash, analytics gets the mission's place on the map.
                game.AddPayMoneyInvi(rewardGold, source, /*isMuteLog=*/false,
                                     engine::ToText(game.curMissionSelect));
        } else if (line.typeGift == eTypeLuckyGift::BoxGacha) {
            owedBox = std::make_shared<Prize>(BoxOfBattle(game.missiontype()));
            OwedPrizes::Add(*owedBox);
            rewardBox = std::make_shared<BoxItemData>(OwedPrizes::BoxOf(*owedBox));
        }
    }
    if (game.missiontype() == MissionType::EventShortTime)
        EventShortTimeBattleController::instance()->CreditTokens();
    if (game.missiontype() == MissionType::Extreme && game.isWin) ClimbTower();
    rewardNew->CashRewardBase = BaseCash();
}

// Gives the gift of the floor that the player has won, and lets him go to the next one.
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
    game.AddGameMoneyInvi(cashBonusByVIP, TradeFeature::EndBattle, /*isMuteLog=*/false,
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
    if (rewardBox)
        rewardNew->ShowBoxReward(/*count=*/1, CardSystemController::GetSpriteRGBA(rewardBox->boxImage));

    // Only one form of the Outbreak (an event) has tokens.
    if (EventShortTimeController::HasTokens()) {
        using Event = EventShortTimeController;
        const auto& battle = *EventShortTimeBattleController::instance();
        rewardNew->ShowTokenReward(
            battle.TotalTokenDropInBattle, battle.isHiddenObjectDestroyed,
            Event::GetEventSpecialSprite(Event::Instance->EST_TOKEN_SPRITE_NAME_THEME()));
    }
}

// The rewards of a raid: `reward1` shows the cash, and `reward2` the box. All other battles use the strip
// below.
void ControlResult::ShowTotals() {
    totalReward->SetActive(true);
    reward1->number->SetText(DUtil::GetStringFormatNum(rewardCash));
    if (rewardCash >= kLeastToCount)
        BattleTexts::CountUp(*reward1->number, rewardCash).OnEnd([this] {
            RewardEndBattleUI::LandCash(*coins);
        });
    // The cash has been paid already. When the player is back on the map, he sees it fly into the top bar.
    if (rewardCash > 0)
        RewardReceivedManager::instance()->AddCash(rewardCash, reward1->icon->Object().Position(),
                                                   /*pending=*/true);
    reward2->Object().SetActive(rewardBox != nullptr);
    if (rewardBox) reward2->icon->SetPicture(CardSystemController::GetSpriteRGBA(rewardBox->boxImage));
}

// Unfolds the strip with the rewards, unless there are none. Only a lost hijack shows the strip all the same,
// with the reason why it pays nothing.
void ControlResult::ShowRewardStrip() {
    const bool showsZero = DSystem::instance()->missiontype() == MissionType::FarmMode;
    if (!showsZero && rewardCash < 1 && rewardGold < 1 && towerGift.empty() && !rewardBox) return;
    engine::Tween::Scale(rewardNew->Object(), engine::Vec3::One(), 0.25f);
    if (rewardGold > 0 || !towerGift.empty())
        rewardNew->ShowReward(rewardCash, cashBonusByBooster, cashBonusByPerk, cashBonusByVIP, rewardGold,
                              towerGift);
    else
        rewardNew->ShowRewardCash(rewardCash, cashBonusByBooster, cashBonusByPerk, cashBonusByVIP, showsZero);
}

}  // namespace Orvale
