#pragma once

#include <functional>
#include <optional>

#include "core/singleton_behaviour.h"
#include "meta/boxes/box_item_data.h"
#include "meta/boxes/refilling_stock.h"

namespace Orvale {

struct ConfigELOLuckyWheelDetailRecord;
struct ConfigELOStepUpPurchaseItemDetailRecord;
struct ConfigEventShortTimeMilestoneRecord;
struct ConfigRewardScaleRaidBossRecord;
struct Prize;

DESCRIBED_ENUM(PopUpGachaBoxUIAction, int, ShowBoxInfo = 1, OpenGachaImmediately = 2, OpenBoxGacha_ByAds = 3,
               ShowCardImmediately = 4)

struct PopUpBoxGachaActionUIEvent {
    PopUpGachaBoxUIAction actionType = PopUpGachaBoxUIAction::OpenBoxGacha_ByAds;
};

// Makes and opens every box of cards, wherever it comes from. A reward is given inside its trade:
//
//     Trade{.allowed = …}.Make([&] { claimed = true;
//     BoxGachaManager::OpenAtOnce(BoxGachaManager::GenerateNewBoxData(5, 0, PASS, 0)); });
//
// A level below 1 always means the player's present one.
class BoxGachaManager : public SingletonBehaviour<BoxGachaManager> {
    DESCRIBED(SingletonBehaviour)
public:
    using CardCounts = engine::OrderedMap<int, int>;  // by the card's id

    // ---- What the player has
    static constexpr RefillingStock FreeBoxes{
        {"player_current_free_open", 2}, {{"player_free_box_open_time"}}, 2, 6 * 60};
    static constexpr RefillingStock AdsBoxes{
        {"player_current_ads_open", 5}, {{"player_ads_box_open_time"}}, 5, 2 * 60};
    static constexpr StoredInt TotalFreeBoxOpen{
        "player_total_free_box_open"};  // 0 to 5; the sixth is a better one
    static constexpr StoredInt PlayerGachaLevel{"player_gacha_level", 1, 10'000};
    static constexpr StoredInt PlayerGacha_CurrentEXP{"player_gacha_current_exp"};
    static void CheckBoxFree(const std::function<void()>& then = {});  // nothing without a server time
    static void CheckUpgradeLevelOldUser();
    static int GetBoxEXP(int boxId, int level) { return CalculateTotalCard(boxId, level); }
    static int GetNextLevelEXP(int level);  // below 1 at the highest level
    static int GetBoxOpenCount(BoxType type);
    static void CountBoxOpen(BoxType type);
    static void ResetBoxOpenCount();

    // ---- Making boxes
    static BoxItemData GenerateNewBoxData(int boxId, float price, BoxEarnLocation location, int level);
    static BoxItemData GenerateNewBoxDataMainMission(int boxId, float price, BoxEarnLocation location,
                                                     int level);
    static BoxItemData NextBoxFromStock();
    static BoxItemData GenerateNewRaidBoss_BoxData(bool takeCurrentMilestone);
    static BoxItemData RaidBossBox(int milestone, const ConfigRewardScaleRaidBossRecord& scale);
    static BoxItemData GenerateCardReward(CardRarity rarity, int amount, BoxEarnLocation location);
    static BoxItemData GenerateNewEventShortTimeCardReward_BoxData(
        const ConfigEventShortTimeMilestoneRecord& reward);
    static BoxItemData GenerateNewEventShortTimeCardReward_BoxData(
        const ConfigELOLuckyWheelDetailRecord& reward);
    static BoxItemData GenerateNewEventShortTimeCardReward_BoxData(
        const ConfigELOStepUpPurchaseItemDetailRecord& reward);
    static int CalculateTotalCard(int boxId, int level, Space space = Space::Current);
    static bool BoxDependOnRatio(BoxType type);  // whether its count follows the level
    static int GetMultipliedCardCount(int cardCount, int boxLevel, bool inEvent);

    // ---- Opening (box_gacha_manager_opening.cpp)
    // With OpenGachaImmediately the cards are the player's when this returns; the popup only shows them.
    void OnShowBoxGachaPopUp(std::optional<BoxItemData> box, PopUpGachaBoxUIAction action);
    static void OpenAtOnce(const BoxItemData& box);
    void StartGacha();                        // the current box, in one step
    static CardCounts Roll(BoxItemData box);  // counts them into the player's history, but gives him none
    // An ad for a box has been watched. The box is owed; a popup that still offers one opens it at once.
    static void OpenGachaBox();
    static Prize BoxForAd();
    // A bought pack of one card: the first fills `totalCardGacha`, the second hands that over.
    void AddTotalCardGachaAmount(int cardId, int amount) { totalCardGacha = {{cardId, amount}}; }
    void AddNewCardForUser();

    std::optional<BoxItemData> curBoxData;
    PopUpGachaBoxUIAction boxGachaUIAction = PopUpGachaBoxUIAction::ShowBoxInfo;
    bool isNewForPopup = false;  // until the popup has begun to show it
    // Of the latest opening
    std::optional<BoxItemData> openedBox;
    CardCounts totalCardGacha;  // the rarest first
    int prev_GachaLevel = 1, prev_CurrentEXP = 0;

private:
    void Init() override;
    engine::Routine<> Keep();
    void EarnEXPGacha(const BoxItemData& box);
    void HandOverCards(const BoxItemData* box);  // none: a bought pack of one card
};

}  // namespace Orvale
