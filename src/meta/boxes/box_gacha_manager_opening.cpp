#include "meta/boxes/box_gacha_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/cards/config_box_gacha_guarantee.h"
#include "config/tables/cards/config_card.h"
#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "game/trade.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boxes/combo_card_box_system.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/cards/card_system_controller.h"
#include "meta/cards/card_tracking.h"
#include "meta/power/update_power_view.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

using namespace engine;

namespace {

// How many cards of each rarity the player has drawn from boxes of the normal game so far. The first cards of
// each rarity are fixed, see FixedCard.
constexpr std::array<StoredInt, 4> kCardHistory{{{{"player_total_common_card", Space::Normal}},
                                                 {{"player_total_uncommon_card", Space::Normal}},
                                                 {{"player_total_rare_card", Space::Normal}},
                                                 {{"player_total_legendary_card", Space::Normal}}}};
// Saved, but nothing uses it.
constexpr StoredInt kHasOpenedBox{{"player_first_time_open_box", Space::Normal}};
constexpr int kFreeBoxCycle = 6;  // after this many free boxes, the count begins again

// The player's first boxes of some types contain better cards.
void RaiseForFirstOpenings(BoxItemData& box) {
    // The table's row for the first openings of this type.
    const auto* first =
        ConfigManager::instance()->configBoxGuaranteeCardFirstOpenTimes()->GetRecordByBoxType(box.boxType);
    // In spite of its name, `time` is the number of boxes that are better.
    if (!first || BoxGachaManager::GetBoxOpenCount(box.boxType) >= first->time) return;
    const std::array least{0, first->uncommonGuarantee, first->rareGuarantee, first->legendaryGuarantee};
    for (std::size_t i = 0; i < least.size(); ++i)
        box.shares[i].guarantee = std::max(box.shares[i].guarantee, least[i]);
}

// The rarity of the next card. First come the guaranteed cards, the rarest first. After them, the rates
// decide.
CardRarity NextRarity(const BoxItemData& box) {
    for (auto rarity = kCardRarities.rbegin(); rarity != kCardRarities.rend(); ++rarity)
        if (box.Of(*rarity).guarantee >= 1) return *rarity;
    float total = 0, sum = 0;
    for (const auto& share : box.shares) total += std::max(share.rate, 0.0f);
    const float drawn = Random::Range(0.0f, total);
    CardRarity last = CardRarity::Common;  // the result if `sum` stays too small because of rounding
    for (const CardRarity rarity : kCardRarities) {
        if (box.Of(rarity).rate <= 0) continue;
        last = rarity;
        sum += box.Of(rarity).rate;
        if (sum > drawn) break;
    }
    return last;
}

// A table says which cards a new player gets: which card is his first common one, which is his second, and so
// on. Null if the next card of this rarity is random.
const ConfigCardRecord* FixedCard(CardRarity rarity) {
    const auto* row = ConfigManager::instance()->configBoxGachaGuarantee()->GetRecordByCardCount(
        kCardHistory[Index(rarity)].Get() + 1);
    if (!row) return nullptr;
    const std::array ids{row->commonCardId, row->unCommonCardId, row->rareCardId, row->legendaryCardId};
    return ConfigManager::instance()->ConfigCard()->GetConfigById(ids[Index(rarity)]);
}

// Adds the card to the player's history, and counts down how many cards of its rarity the box may still draw.
//
// Boxes from ConfigBoxDetail have a limit of 0 for each rarity. For uncommon and rare cards this means that
// there is no limit. For legendary cards it means that only one of them can be random; further ones must be
// guaranteed. The history, too, counts only the first legendary card of each box.
void CountCard(BoxItemData& box, CardRarity rarity) {
    BoxItemData::Share& share = box.Of(rarity);
    const bool isLimited = rarity != CardRarity::Common && share.max != BoxItemData::kUnlimited;
    if (isLimited || rarity != CardRarity::Legendary) kCardHistory[Index(rarity)].Add(1);
    if (!isLimited) return;
    --share.max;  // 0 becomes kUnlimited
    const bool isUsedUp = share.max == 0;
    const bool wasOnlyLegendary = share.max < 0 && rarity == CardRarity::Legendary;
    if (isUsedUp || wasOnlyLegendary) share.rate = 0;
}

// Takes a free box from the stock, or a box for an ad if no free one is left.
void ChargeStock() {
    if (BoxGachaManager::FreeBoxes.Left() < 1) return BoxGachaManager::AdsBoxes.Take();
    BoxGachaManager::TotalFreeBoxOpen.Set((BoxGachaManager::TotalFreeBoxOpen.Get() + 1) % kFreeBoxCycle);
    BoxGachaManager::FreeBoxes.Take();
}

}  // namespace

BoxGachaManager::CardCounts BoxGachaManager::Roll(BoxItemData box) {
    const ConfigCard& table = *ConfigManager::instance()->ConfigCard();
    const ConfigCard::Cards unlocked = table.GetAllUnlockedCard();
    // In the Outbreak event, there are no fixed cards for beginners, and no limits.
    const bool hasHistory = !EventShortTimeController::IsInSpecialSpace();
    // If several boxes open as one, their `totalCard` already includes what the level adds.
    const bool growsWithLevel = BoxDependOnRatio(box.boxType) && box.boxAmount <= 1 && box.boxId >= 1;
    const int count = growsWithLevel ? CalculateTotalCard(box.boxId, /*level=*/0) : box.totalCard;
    if (hasHistory) RaiseForFirstOpenings(box);

    std::vector<const ConfigCardRecord*> drawn;
    for (int i = 0; i < count; ++i) {
        const CardRarity rarity = NextRarity(box);
        const ConfigCardRecord* card = hasHistory ? FixedCard(rarity) : nullptr;
        if (hasHistory) CountCard(box, rarity);
        if (box.Of(rarity).guarantee >= 1) --box.Of(rarity).guarantee;
        if (!card) card = table.GetRandomCardRecordByRarity(rarity, unlocked);
        if (card) drawn.push_back(card);
    }
    std::ranges::stable_sort(drawn, std::greater(), &ConfigCardRecord::CardRarity);
    CardCounts cards;
    for (const ConfigCardRecord* card : drawn) ++cards[card->ID];
    return cards;
}

void BoxGachaManager::StartGacha() {
    const BoxItemData box = curBoxData.value();
    const bool isNormalSpace = !EventShortTimeController::IsInSpecialSpace();  // not in the Outbreak event
    Static_UpdatePowerView::CacheOldPower();  // the popup shows later how much the power has risen
    Trade{}.Make([&] {
        totalCardGacha = Roll(box);
        if (box.IsFromStock() && !box.isPaid) ChargeStock();
        const bool isBetterStoreBox =
            box.boxEarnLocation == BoxEarnLocation::SHOP &&
            IsOneOf(box.boxType, {BoxType::UPPER, BoxType::PREMIUM, BoxType::ULTRA});
        // On the same day, the game then offers a pack of boxes for real money.
        if (isNormalSpace && isBetterStoreBox) ComboCardBoxSystem::OpenedBoxInBankToday.Set(true);
        CountBoxOpen(box.boxType);
        EarnEXPGacha(box);
        HandOverCards(&box);
        if (isNormalSpace) kHasOpenedBox.Set(true);
        // The popup offers the same box once more. The box is made anew, because its level may have risen.
        if (box.boxId >= 1)
            curBoxData = GenerateNewBoxData(box.boxId, /*price=*/0, box.boxEarnLocation, /*level=*/0);
    });
}

void BoxGachaManager::EarnEXPGacha(const BoxItemData& box) {
    prev_GachaLevel = PlayerGachaLevel.Get();
    prev_CurrentEXP = PlayerGacha_CurrentEXP.Get();
    if (!box.EarnsExperience()) return;
    int level = prev_GachaLevel;
    int experience = prev_CurrentEXP + GetBoxEXP(box.boxId, level);
    int need = GetNextLevelEXP(level);
    while (need >= 1 && experience >= need) {
        experience -= need;
        ++level;
        need = GetNextLevelEXP(level);
    }
    PlayerGachaLevel.Set(level);
    PlayerGacha_CurrentEXP.Set(experience);
}

void BoxGachaManager::AddNewCardForUser() {
    Static_UpdatePowerView::CacheOldPower();
    HandOverCards(/*box=*/nullptr);
}

void BoxGachaManager::HandOverCards(const BoxItemData* box) {
    openedBox = box ? std::optional(*box) : std::nullopt;
    Trade{}.Make([&] {
        for (const auto& [id, count] : totalCardGacha)
            CardSystemController::Instance()->GetNewCard(id, count);
    });
    constexpr int kNoMilestone = -1;
    const bool isFromRaid = box && box->boxEarnLocation == BoxEarnLocation::RAIDBOSS;
    CardTracking::TrackCardEarn(
        totalCardGacha,
        {std::string(ToText(box ? box->boxType : BoxType::IAP)),  // IAP: bought for real money
         std::string(ToText(box ? box->boxEarnLocation : BoxEarnLocation::SHOP)),
         isFromRaid ? RaidBossManager_QZ2::instance()->bossMilestone_inBattle : kNoMilestone});
}

void BoxGachaManager::OnShowBoxGachaPopUp(std::optional<BoxItemData> box, PopUpGachaBoxUIAction action) {
    curBoxData = std::move(box);
    boxGachaUIAction = action;
    if (action == PopUpGachaBoxUIAction::OpenGachaImmediately) StartGacha();
    isNewForPopup = true;
    GUIManager::instance()->ShowView<Popup_BoxGachaView>();
}

void BoxGachaManager::OpenAtOnce(const BoxItemData& box) {
    Instance()->OnShowBoxGachaPopUp(box, PopUpGachaBoxUIAction::OpenGachaImmediately);
}

void BoxGachaManager::OpenGachaBox() {
    // The popup reacts to the event within this trade. If it opens the box, the box is not owed any more.
    Trade{}.Make([] {
        AdsBoxes.Take();
        OwedPrizes::Add(BoxForAd());
        GameDirector::Events().HandleEvent(PopUpBoxGachaActionUIEvent{});
    });
}

Prize BoxGachaManager::BoxForAd() {
    return {.kind = Prize::Kind::Box,
            .id = ConfigManager::instance()->ConfigBoxDetail()->GetRecordByBoxType(BoxType::LOOT)->id,
            .location = BoxEarnLocation::SHOP};
}

}  // namespace Orvale
