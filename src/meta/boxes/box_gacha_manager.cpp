#include "meta/boxes/box_gacha_manager.h"

#include <cmath>
#include <map>

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/cards/config_card_by_progression_gacha_box.h"
#include "config/tables/liveops/config_elo_lucky_wheel.h"
#include "config/tables/liveops/config_elo_step_up_purchase.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "config/tables/liveops/config_raid_boss_scales.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/owed_prizes.h"
#include "services/analytics/firebase_crashlytics.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BoxGachaManager)

namespace {

constexpr StoredJson<std::map<std::string, int>> kBoxOpenCounts{{"box_open_count_dic"}};
constexpr int kFreeBoxesBeforeBetter = 5;  // every sixth free box is an upper box

const ConfigBoxDetailRecord& BoxRow(const ConfigBoxDetail& table, int boxId) {
    const ConfigBoxDetailRecord* row = table.GetRecordById(boxId);
    if (!row) throw Error(Format("there is no box {0}", boxId));
    return *row;
}

// Makes a box of this level. A `level` below 1 stands for the level that the player's boxes have now.
BoxItemData BoxOfRow(const ConfigBoxDetailRecord& row, BoxEarnLocation location, int level) {
    if (level < 1) level = BoxGachaManager::PlayerGachaLevel.Get();
    // This is always the table of the normal game, even for boxes of the Outbreak event.
    const ConfigBoxBaseStatsRecord& growth =
        *ConfigManager::instance()->configBoxBaseStats()->GetFirstRecord();
    // Each `loop` levels, a box guarantees one more card of a rarity, if it guarantees this rarity at all. A
    // box without a `totalRatio` never grows.
    const auto grown = [&](int base, int loop) {
        const bool grows = row.totalRatio > 0 && base >= 1 && loop > 0;
        return grows ? base + level / loop : base;
    };
    // Each of the shares is {guarantee, max, rate}.
    return {.boxType = row.BoxType,
            .boxId = row.id,
            .boxPrice = row.realPrice,
            .realPrice = row.realPrice,
            .boxName = ResourceStringController::GetLocalizedString(row.boxName, ""),
            .boxImage = row.boxImage,
            .backGroundImage = row.backGroundImage,
            .totalCard = row.totalCard,
            .shares = {{{0, 0, row.commonRate},
                        {grown(row.uncommonBase, growth.uncommonIncreaseLoop), 0, row.uncommonRate},
                        {grown(row.rareBase, growth.rareIncreaseLoop), 0, row.rareRate},
                        {grown(row.legendaryBase, growth.legendaryIncreaseLoop), 0, row.legendaryRate}}},
            .boxEarnLocation = location};
}

// A pack of cards as the prize of an event. The pack contains more cards if the player's boxes had a high
// level when he entered the Outbreak event.
BoxItemData EventCards(CardRarity rarity, int amount) {
    return BoxGachaManager::GenerateCardReward(
        rarity, EventShortTimeController::GetMilestoneRewardMultipliedCardCount(amount),
        BoxEarnLocation::EVENTSHORTTIME);
}

}  // namespace

void BoxGachaManager::Init() {
    FirebaseCrashlytics::Log("BoxGachaManager awake");
    StartRoutine(Keep());
}

// While the player is on the map, refills the stocks of free boxes, and hands over the prizes that he is
// owed.
Routine<> BoxGachaManager::Keep() {
    constexpr float kSecondsBetweenChecks = 0.5f;
    for (;;) {
        co_await RealSeconds(kSecondsBetweenChecks);
        if (!DSystem::instance() || DSystem::instance()->gameCurState != GameState::GAME_STATE_MAP) continue;
        CheckBoxFree();
        OwedPrizes::HandOverOnMap();
    }
}

// ---- What the player has

void BoxGachaManager::CheckBoxFree(const std::function<void()>& then) {
    if (!ServerConfigManager::instance()->HaveServerTime) return;
    FreeBoxes.Refill();
    AdsBoxes.Refill();
    if (then) then();
}

// Versions up to 61 of the game had no boxes. Players of that time start with a higher box level: one level
// for every 10 missions. `newUserVersion` is the version with which the player began.
void BoxGachaManager::CheckUpgradeLevelOldUser() {
    constexpr int kLastVersionWithoutBoxes = 61, kMissionsForLevel = 10;
    const DSystem& game = *DSystem::instance();
    if (game.userData->newUserVersion <= kLastVersionWithoutBoxes && PlayerGachaLevel.Get() <= 1 &&
        !EventShortTimeController::IsInSpecialSpace())
        PlayerGachaLevel.Set(std::max(game.GetHighestMissionID() / kMissionsForLevel, 1));
}

// The experience is (level / ceiling) ^ curve * multiply + baseNumer, rounded to a multiple of 5. So each
// level needs more than the one before.
int BoxGachaManager::GetNextLevelEXP(int level) {
    const ConfigBoxLevelRecord& row = *ConfigManager::instance()->configBoxLevel()->GetFirstConfig();
    const float rise =
        std::pow(static_cast<float>(level < 1 ? PlayerGachaLevel.Get() : level) / row.ceiling, row.curve);
    return ToInt(5 * RoundToEven((rise * row.multiply + row.baseNumer) / 5));
}

int BoxGachaManager::GetBoxOpenCount(BoxType type) { return kBoxOpenCounts.Get()[std::string(ToText(type))]; }

void BoxGachaManager::CountBoxOpen(BoxType type) {
    auto counts = kBoxOpenCounts.Get();
    ++counts[std::string(ToText(type))];
    kBoxOpenCounts.Set(counts);
}

void BoxGachaManager::ResetBoxOpenCount() {
    for (const Space space : {Space::Normal, Space::Event}) kBoxOpenCounts.Set({}, space);
}

// ---- Making boxes. Callers also pass a price, which is ignored: the price is in the table.
//
// ConfigManager has two getters whose names differ in one letter. ConfigBoxDetail() gives the boxes of the
// game that the player is in: the normal game or the Outbreak event. `configBoxDetail` always gives those of
// the normal game.

BoxItemData BoxGachaManager::GenerateNewBoxData(int boxId, float, BoxEarnLocation location, int level) {
    return BoxOfRow(BoxRow(*ConfigManager::instance()->ConfigBoxDetail(), boxId), location, level);
}

BoxItemData BoxGachaManager::GenerateNewBoxDataMainMission(int boxId, float, BoxEarnLocation location,
                                                           int level) {
    return BoxOfRow(BoxRow(*ConfigManager::instance()->configBoxDetail(), boxId), location, level);
}

BoxItemData BoxGachaManager::NextBoxFromStock() {
    const bool isBetter = TotalFreeBoxOpen.Get() >= kFreeBoxesBeforeBetter && FreeBoxes.Left() > 0;
    const auto* row = ConfigManager::instance()->ConfigBoxDetail()->GetRecordByBoxType(
        isBetter ? BoxType::UPPER : BoxType::LOOT);
    return BoxOfRow(*row, BoxEarnLocation::SHOP, /*level=*/0);
}

BoxItemData BoxGachaManager::GenerateNewRaidBoss_BoxData(bool takeCurrentMilestone) {
    return OwedPrizes::BoxOf(RaidBossManager_QZ2::instance()->BoxReward(takeCurrentMilestone));
}

BoxItemData BoxGachaManager::RaidBossBox(int milestone, const ConfigRewardScaleRaidBossRecord& scale) {
    constexpr int kCommonCardsInEachBox = 2;  // besides those for milestones
    // Every `rate` milestones bring one card. The first milestone is number 0.
    const auto cards = [&](float rate) {
        return rate > 0 ? ToInt(static_cast<float>(milestone + 1) / rate) : 0;
    };
    BoxItemData box{.boxType = BoxType::RAID_BOX_BASIC,
                    .shares = {{{cards(scale.commonRate) + kCommonCardsInEachBox},
                                {cards(scale.uncommonRate)},
                                {cards(scale.rareRate)},
                                {cards(scale.legendaryRate)}}},
                    .boxEarnLocation = BoxEarnLocation::RAIDBOSS};
    for (const auto& share : box.shares) box.totalCard += share.guarantee;
    const auto* row = ConfigManager::instance()->ConfigBoxDetail()->GetRecordByBoxType(box.boxType);
    box.boxImage = row ? row->boxImage : "BOX_LOOT";
    return box;
}

BoxItemData BoxGachaManager::GenerateCardReward(CardRarity rarity, int amount, BoxEarnLocation location) {
    if (rarity < CardRarity::Common || rarity > CardRarity::Legendary) rarity = CardRarity::Common;
    BoxItemData box{.boxType = BoxType::CARD_TYPE,
                    .boxImage = std::string(DUtil::GetCardInfoImage(rarity)),
                    .totalCard = amount,
                    .boxEarnLocation = location};
    box.Of(rarity).guarantee = amount;
    return box;
}

BoxItemData BoxGachaManager::GenerateNewEventShortTimeCardReward_BoxData(
    const ConfigEventShortTimeMilestoneRecord& reward) {
    return EventCards(CardRarity{reward.RewardID}, reward.Amount);
}

// In the next two tables, `Val` is the name of a rarity, such as "Rare".
BoxItemData BoxGachaManager::GenerateNewEventShortTimeCardReward_BoxData(
    const ConfigELOLuckyWheelDetailRecord& reward) {
    return EventCards(ParseEnum<CardRarity>(reward.Val), reward.Amount);
}

BoxItemData BoxGachaManager::GenerateNewEventShortTimeCardReward_BoxData(
    const ConfigELOStepUpPurchaseItemDetailRecord& reward) {
    return EventCards(ParseEnum<CardRarity>(reward.Val), reward.Amount);
}

int BoxGachaManager::CalculateTotalCard(int boxId, int level, Space space) {
    if (boxId < 1) return Instance()->curBoxData ? Instance()->curBoxData->totalCard : 0;
    ConfigManager& tables = *ConfigManager::instance();
    const bool isCurrent = space == Space::Current;
    const bool isEvent = space == Space::Event;
    const auto& row = BoxRow(*(isCurrent ? tables.ConfigBoxDetail()
                               : isEvent ? tables.EST_ConfigBoxDetail()
                                         : tables.configBoxDetail()),
                             boxId);
    const auto& growth = *(isCurrent ? tables.ConfigBoxBaseStats()
                           : isEvent ? tables.EST_ConfigBoxBaseStats()
                                     : tables.configBoxBaseStats())
                              ->GetFirstRecord();
    // The box contains `totalRatio * startAmount` cards, and `totalRatio / baseNumber` more for each
    // `totalIncreaseLoop` levels. Part of this comes with each single level, and the sum is rounded down.
    // `totalCard` is only for boxes that don't grow.
    const float loops = static_cast<float>(level < 1 ? PlayerGachaLevel.Get(space) : level) /
                        static_cast<float>(growth.totalIncreaseLoop);
    return ToInt(row.totalRatio * static_cast<float>(growth.startAmount) +
                 row.totalRatio * loops / static_cast<float>(row.baseNumber));
}

// False for boxes of a raid, packs of cards and the basic box of an event: these always hold `totalCard`
// cards.
bool BoxGachaManager::BoxDependOnRatio(BoxType type) {
    return (type >= BoxType::LOOT && type <= BoxType::LEGENDARY) || type > BoxType::EVENT_BOX_BASIC;
}

int BoxGachaManager::GetMultipliedCardCount(int cardCount, int boxLevel, bool inEvent) {
    ConfigManager& tables = *ConfigManager::instance();
    const auto* row = (inEvent ? tables.EST_ConfigCardByProgressionGachaBox()
                               : tables.Base_ConfigCardByProgressionGachaBox())
                          ->GetConfigByBoxLevel(boxLevel);
    return row ? RoundToInt(row->cardMultiplier * static_cast<float>(cardCount)) : cardCount;
}

}  // namespace Orvale
