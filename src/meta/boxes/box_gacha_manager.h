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

// What the popup does when it opens. ShowBoxInfo offers a box of the shop. OpenGachaImmediately opens a
// reward. ShowCardImmediately shows cards that the player has got already. OpenBoxGacha_ByAds is only sent to
// a popup that is open: an ad for its box has been watched.
DESCRIBED_ENUM(PopUpGachaBoxUIAction, int, ShowBoxInfo = 1, OpenGachaImmediately = 2, OpenBoxGacha_ByAds = 3,
               ShowCardImmediately = 4)

// Tells the popup that an ad for a box has been watched.
struct PopUpBoxGachaActionUIEvent {
    PopUpGachaBoxUIAction actionType = PopUpGachaBoxUIAction::OpenBoxGacha_ByAds;
};

// Makes and opens every box of cards, wherever it comes from. "Gacha" in names means such boxes. A box that
// is a reward is opened inside the trade that pays the reward:
//
//     Trade{.allowed = …}.Make([&] {
//         claimed = true;
//         const BoxItemData box = BoxGachaManager::GenerateNewBoxData(5, /*price=*/0, PASS, /*level=*/0);
//         BoxGachaManager::OpenAtOnce(box);
//     });
//
// Boxes have a level, which rises when the player opens boxes of the shop. Higher levels contain more cards.
// As an argument, a level below 1 always means the player's present one.
class BoxGachaManager : public SingletonBehaviour<BoxGachaManager> {
    DESCRIBED(SingletonBehaviour)
public:
    using CardCounts = engine::OrderedMap<int, int>;  // how many of each card; the keys are the cards' ids

    // ---- What the player has
    // Boxes that the shop gives away: for free, or for watching an ad. `missing` is the value for a player
    // who has no saved one yet.
    static constexpr RefillingStock FreeBoxes{.count = {"player_current_free_open", /*missing=*/2},
                                              .since = {{"player_free_box_open_time"}},
                                              .cap = 2,
                                              .minutes = 6 * 60};
    static constexpr RefillingStock AdsBoxes{.count = {"player_current_ads_open", /*missing=*/5},
                                             .since = {{"player_ads_box_open_time"}},
                                             .cap = 5,
                                             .minutes = 2 * 60};
    // Every sixth free box is better. This counts the free boxes since the last better one, from 0 to 5.
    static constexpr StoredInt TotalFreeBoxOpen{"player_total_free_box_open"};
    static constexpr StoredInt PlayerGachaLevel{"player_gacha_level", /*missing=*/1, /*most=*/10'000};
    // The experience since the last new level.
    static constexpr StoredInt PlayerGacha_CurrentEXP{"player_gacha_current_exp"};
    // Refills both stocks, and then calls `then`. Does nothing while the server hasn't told the time.
    static void CheckBoxFree(const std::function<void()>& then = {});
    // Raises the box level of players who began before the game had boxes.
    static void CheckUpgradeLevelOldUser();
    // The experience for opening the box: one point for each card.
    static int GetBoxEXP(int boxId, int level) { return CalculateTotalCard(boxId, level); }
    // How much experience leads from this level to the next. A result below 1 means that there is no next
    // level.
    static int GetNextLevelEXP(int level);
    static int GetBoxOpenCount(BoxType type);  // how many boxes of this type the player has opened
    static void CountBoxOpen(BoxType type);    // adds one to this number
    static void ResetBoxOpenCount();

    // ---- Making boxes. `price` is always ignored. In the Outbreak event, GenerateNewBoxData makes a box of
    // the event, and GenerateNewBoxDataMainMission one of the normal game.
    static BoxItemData GenerateNewBoxData(int boxId, float price, BoxEarnLocation location, int level);
    static BoxItemData GenerateNewBoxDataMainMission(int boxId, float price, BoxEarnLocation location,
                                                     int level);
    static BoxItemData NextBoxFromStock();  // the next free box, or the next box for an ad
    // The box that a raid pays for a milestone: for the one that the player reached in this battle, or with
    // `takeCurrentMilestone` for the highest one that he ever reached against the current boss.
    static BoxItemData GenerateNewRaidBoss_BoxData(bool takeCurrentMilestone);
    // The same box for any milestone. The first milestone is number 0. `scale` is a row of the table that
    // says how many cards the milestones bring.
    static BoxItemData RaidBossBox(int milestone, const ConfigRewardScaleRaidBossRecord& scale);
    // A pack with cards of one rarity.
    static BoxItemData GenerateCardReward(CardRarity rarity, int amount, BoxEarnLocation location);
    // Packs of cards as prizes of events: the Outbreak, the lucky wheel, and the step-up purchase.
    static BoxItemData GenerateNewEventShortTimeCardReward_BoxData(
        const ConfigEventShortTimeMilestoneRecord& reward);
    static BoxItemData GenerateNewEventShortTimeCardReward_BoxData(
        const ConfigELOLuckyWheelDetailRecord& reward);
    static BoxItemData GenerateNewEventShortTimeCardReward_BoxData(
        const ConfigELOStepUpPurchaseItemDetailRecord& reward);
    // How many cards the box holds at this level. Box 0 is the box that was last given to the popup.
    static int CalculateTotalCard(int boxId, int level, Space space = Space::Current);
    static bool BoxDependOnRatio(BoxType type);  // whether such boxes hold more cards at higher levels
    // Passes and events give more cards than their tables say if the player's boxes have a high level. With
    // `inEvent`, the factor comes from the table of the Outbreak event.
    static int GetMultipliedCardCount(int cardCount, int boxLevel, bool inEvent);

    // ---- Opening (box_gacha_manager_opening.cpp)
    // Opens the popup. With OpenGachaImmediately, the player already owns the cards when this function
    // returns, and the popup only shows them. Without a `box`, the popup shows cards from a bought pack.
    void OnShowBoxGachaPopUp(std::optional<BoxItemData> box, PopUpGachaBoxUIAction action);
    static void OpenAtOnce(const BoxItemData& box);  // calls OnShowBoxGachaPopUp with OpenGachaImmediately
    void StartGacha();  // opens `curBoxData` and gives the player its cards, in one saved step
    // Draws the cards of a box. This counts them as drawn, but doesn't give them to the player.
    static CardCounts Roll(BoxItemData box);
    // Gives the box for an ad that the player has watched. If the popup still offers such a box, it opens the
    // box at once. Otherwise the box is owed (see OwedPrizes), and opens on the map.
    static void OpenGachaBox();
    static Prize BoxForAd();  // the box that the player gets for an ad
    // For a pack with copies of one card that was bought for real money. Call both functions: the first notes
    // the card in `totalCardGacha`, in place of what was there, and the second gives it to the player.
    void AddTotalCardGachaAmount(int cardId, int amount) { totalCardGacha = {{cardId, amount}}; }
    void AddNewCardForUser();

    // ---- What the popup has to show
    std::optional<BoxItemData> curBoxData;  // the box that the popup offers or opens
    PopUpGachaBoxUIAction boxGachaUIAction = PopUpGachaBoxUIAction::ShowBoxInfo;
    bool isNewForPopup = false;  // whether the popup has yet to react to OnShowBoxGachaPopUp

    // ---- The latest opening
    std::optional<BoxItemData> openedBox;          // empty for a bought pack of one card
    CardCounts totalCardGacha;                     // the cards that came out, the rarest first
    int prev_GachaLevel = 1, prev_CurrentEXP = 0;  // the player's box level and experience before

private:
    void Init() override;
    engine::Routine<> Keep();  // refills the stocks and hands over owed prizes, again and again
    void EarnEXPGacha(const BoxItemData& box);   // raises the player's box level
    void HandOverCards(const BoxItemData* box);  // gives `totalCardGacha`; null for a bought pack of one card
};

}  // namespace Orvale
