#include "services/ads/ad_promise.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_lucky_spinner_reward.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/trade.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "liveops/step_up/step_up_event.h"
#include "meta/boosters/supply_box.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "meta/spinner/lucky_wheel.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"

namespace Orvale {

namespace {

using engine::SettingsStore;
using enum SEGMENT_ID;
using Gift = eTypeLuckyGift;

constexpr StoredKey kPlacementKey{"ads_pending"}, kKindKey{"cache_rewarded_ads_type"},
    kValueKey{"cache_rewarded_ads_value"};

// ---- Paying the reward. If the kind of the reward doesn't fit the place of the ad, these functions pay
// nothing.

// GameMoney is cash, and PayMoney is gold.
void PayMoney(const AdPromise& promise) {
    DSystem& game = *DSystem::instance();
    if (promise.kind == Gift::GameMoney) game.AddGameMoney(promise.value, TradeFeature::VideoAds);
    if (promise.kind == Gift::PayMoney) game.AddPayMoney(promise.value, TradeFeature::VideoAds);
}

struct PromisedBooster {
    Gift gift;
    BoosterType kind;
    int name;  // the id of the booster's name
};
constexpr PromisedBooster kBoosterGifts[] = {{Gift::BoosterDamage, BoosterType::Damage, 102107},
                                             {Gift::BoosterAmmo, BoosterType::Ammo, 102106},
                                             {Gift::BoosterCash, BoosterType::Cash, 102108}};

const PromisedBooster* BoosterOf(const AdPromise& promise) {
    const auto* const found = std::ranges::find(kBoosterGifts, promise.kind, &PromisedBooster::gift);
    return found == std::end(kBoosterGifts) ? nullptr : found;
}

void PayBooster(const AdPromise& promise) {
    if (const PromisedBooster* booster = BoosterOf(promise)) SupplyBox::OnWatchAdsDone(booster->kind);
}

void PayBox(const AdPromise& promise) {
    if (promise.kind == Gift::BoxGacha) BoxGachaManager::OpenGachaBox();
}
void PayRaid(const AdPromise& promise) {
    if (promise.kind == Gift::RaidBossTicket) RaidBossManager_QZ2::instance()->TakeAdTry();
}
// "Farm mode" is the code's name for the hijacks.
void PayHijack(const AdPromise& promise) {
    if (promise.kind == Gift::FarmModeTicket) FarmModeManager::Instance()->TakeAdPlay();
}
void PayEnergy(const AdPromise& promise) {
    if (promise.kind == Gift::ESTEnergy) EventShortTimeEnergyController::instance()->OnAdsRewarded();
}

// The promise doesn't say how many cards the player gets. So this function looks for the spinner's slot with
// cards of this rarity, and gives as many. If there is no such slot, the first slot with cards tells the
// number.
Prize CardsOnSpinner(int rarity) {
    constexpr int kAnySlot = 0;  // only a label for analytics
    Prize firstCards;
    for (const auto& row : ConfigManager::instance()->configLuckySpinnerReward()->records) {
        const Prize prize = SlotPrize::OfRow(row->ID).ToPrize(kAnySlot);
        if (prize.kind != Prize::Kind::Cards) continue;
        if (prize.id == rarity) return prize;
        if (firstCards.kind == Prize::Kind::Nothing) firstCards = prize;
    }
    firstCards.id = rarity;
    return firstCards;
}

// The box or the cards that the spinner has promised; nothing for money.
Prize PrizeOnSpinner(const AdPromise& promise) {
    if (promise.kind == Gift::BoxGacha) return {.kind = Prize::Kind::Box, .id = promise.value, .amount = 1};
    const bool isCard = promise.kind == Gift::Card && promise.value >= 0 && promise.value <= 3;
    return isCard ? CardsOnSpinner(promise.value) : Prize();
}

// The ad was for a spin, so this also uses up one of the spins that the player can pay with ads. In the
// short-time event it is always a spin of LuckyWheel, although some of these events have the usual spinner.
void PaySpin(const AdPromise& promise) {
    const bool isMoney = promise.kind == Gift::GameMoney || promise.kind == Gift::PayMoney;
    const Prize prize = PrizeOnSpinner(promise);
    if (!isMoney && prize.kind == Prize::Kind::Nothing) return;
    if (promise.placement == reward_spinner_fr_event)
        LuckyWheel::AdsSpins.Take();
    else
        LuckySpinnerManager::AdsSpins.Take();
    if (isMoney)
        PayMoney(promise);
    else
        OwedPrizes::Add(prize);  // the player gets the prize on the map
}

// ---- What the message shows: the amount of the reward, and its picture

std::string NoAmount(const AdPromise&) { return {}; }
std::string OnePlay(const AdPromise&) { return "1 x"; }
std::string PlainAmount(const AdPromise& promise) { return DUtil::GetStringFormatNum(promise.value); }
std::string AmountOnSpinner(const AdPromise& promise) {
    const Prize prize = PrizeOnSpinner(promise);
    if (prize.kind != Prize::Kind::Nothing) return engine::Format("{0} x", prize.amount);
    return promise.kind == Gift::Card ? "" : PlainAmount(promise);
}

// GetSpriteRGBA gives the short-time event's own picture while the player is in this event. GetSpriteBase
// doesn't.
engine::Ref<engine::Picture> PictureOfGift(const AdPromise& promise) {
    const GUIManager& screens = *GUIManager::instance();
    const auto pictureOfCard = &CardSystemController::GetSpriteRGBA;
    constexpr int kPremiumBox = 5, kUltraBox = 7;  // ids
    switch (promise.kind) {
        case Gift::GameMoney:
            return screens.GetSpriteRGBA("Icon_Money0");
        case Gift::PayMoney:
            return screens.GetSpriteRGBA("Icon_Gold0");
        case Gift::FarmModeTicket:
            return screens.GetSpriteRGBA("Map_btn_FarmMode");
        case Gift::RaidBossTicket:
            return screens.GetSpriteRGBA("Map_btn_raidboss");
        case Gift::ELO_SUP_Reward:
            return screens.GetSpriteRGBA("btn_event_liveops");
        case Gift::BoosterDamage:
            return screens.GetSpriteBase("img_booster_damage");
        case Gift::BoosterAmmo:
            return screens.GetSpriteBase("img_booster_clip_size");
        case Gift::BoosterCash:
            return screens.GetSpriteBase("img_booster_cash");
        case Gift::ESTEnergy:
            return screens.GetSpriteBase("Icon_Energy");
        case Gift::Card:
            return pictureOfCard(DUtil::GetCardInfoImage(CardRarity{promise.value}));
        case Gift::BoxGacha:
            return pictureOfCard(promise.value == kUltraBox     ? "BOX_LEGENDARY"
                                 : promise.value == kPremiumBox ? "BOX_PREMIUM"
                                                                : "ic_box_loot");
        default:
            return {};
    }
}

// A button that shows an ad for a reward.
struct PromisedPlace {
    SEGMENT_ID id;
    int caption;  // the text of the message: "The game closed during your ad. Here is your cash."
    void (*pay)(const AdPromise& promise);
    std::string (*amount)(const AdPromise& promise);  // what the message shows beside the picture
    bool isOfEvent = false;                           // the button belongs to the short-time event
};

// "Sweep" is a reward without a fight, for a raid or a hijack. "est" is the short-time event, and "elo_sup"
// the step-up event. For an ad that opens a box, the value is the box's id, which is always 1. So the message
// shows "1", as if it were the number of boxes.
constexpr PromisedPlace kPlaces[] = {
    {battle_result_x2_ca, 102285, PayMoney, PlainAmount},
    {failed_battle, 102285, PayMoney, PlainAmount},
    {battle_result_x2_event, 102285, PayMoney, PlainAmount, /*isOfEvent=*/true},
    {failed_battle_event, 102285, PayMoney, PlainAmount, /*isOfEvent=*/true},
    {reward_spinner_fr, 102286, PaySpin, AmountOnSpinner},
    {reward_spinner_fr_event, 102286, PaySpin, AmountOnSpinner, /*isOfEvent=*/true},
    {reward_support_fr_cago, 102287, PayBooster, NoAmount},
    {reward_support_fr_event, 102287, PayBooster, NoAmount, /*isOfEvent=*/true},
    {reward_open_box_gacha, 102288, PayBox, PlainAmount},
    {reward_open_box_gacha_event, 102288, PayBox, PlainAmount, /*isOfEvent=*/true},
    {raid_boss, 102289, PayRaid, OnePlay},
    {raid_boss_sweep, 102290, PayRaid, OnePlay},
    {farm_mode, 102291, PayHijack, OnePlay},
    {farm_mode_sweep, 102291, PayHijack, OnePlay},
    {est_energy_refill, 102466, PayEnergy, NoAmount, /*isOfEvent=*/true},
    // The step-up event itself has noted its reward before the ad, so it ignores the promise.
    {elo_sup_reward, 102517, [](const AdPromise&) { ELOStepUpPurchaseController::ReclaimWatchAds(); },
     NoAmount},
};

const PromisedPlace* PlaceOf(SEGMENT_ID id) {
    const auto* const found = std::ranges::find(kPlaces, id, &PromisedPlace::id);
    return found == std::end(kPlaces) ? nullptr : found;
}

Space SpaceOf(SEGMENT_ID placement) {
    const PromisedPlace* const place = PlaceOf(placement);
    return place && place->isOfEvent ? Space::Event : Space::Normal;
}

void ForgetIn(Space space) {
    for (const StoredKey& key : {kPlacementKey, kKindKey, kValueKey}) SettingsStore::Delete(key.In(space));
}

}  // namespace

// ---- Storing the promise

std::optional<AdPromise> AdPromise::Stored(Space space) {
    const std::string placement = SettingsStore::GetText(kPlacementKey.In(space)),
                      kind = SettingsStore::GetText(kKindKey.In(space));
    if (placement.empty() || kind.empty()) return std::nullopt;
    try {
        const AdPromise promise{engine::ParseEnum<SEGMENT_ID>(placement),
                                engine::ParseEnum<eTypeLuckyGift>(kind),
                                SettingsStore::GetInt(kValueKey.In(space))};
        return PlaceOf(promise.placement) ? std::optional(promise) : std::nullopt;
    } catch (const engine::Error& error) {
        engine::log::Warning(std::string("The saved reward of an ad can't be read: ") + error.what());
        return std::nullopt;
    }
}

void AdPromise::Store() const {
    const Space space = SpaceOf(placement);
    SettingsStore::SetText(kPlacementKey.In(space), std::string(engine::ToText(placement)));
    SettingsStore::SetText(kKindKey.In(space), std::string(engine::ToText(kind)));
    SettingsStore::SetInt(kValueKey.In(space), value);
    SettingsStore::Flush();
}

void AdPromise::Forget() const { ForgetIn(SpaceOf(placement)); }

void AdPromise::MoveOldToItsSpace() {
    const auto promise = Stored(Space::Normal);
    if (!promise || SpaceOf(promise->placement) == Space::Normal) return;
    ForgetIn(Space::Normal);
    promise->Store();
}

// ---- Paying the reward after the game has closed during the ad. PlaceOf finds the place of each such
// promise, because Stored leaves out all others.

void AdPromise::Pay() const {
    // A Trade saves the reward and the end of the promise together.
    Trade{}.Make([this] {
        Forget();
        PlaceOf(placement)->pay(*this);
    });
}

// The player can't refuse: he also gets the reward if he closes the message without a tap on OK.
void AdPromise::Offer() const {
    const PromisedPlace& place = *PlaceOf(placement);
    const PromisedBooster* const booster = BoosterOf(*this);
    const auto pay = [promise = *this] {
        DMessageBox::instance()->Hide();
        promise.Pay();
    };
    DMessageBox& box = *DMessageBox::instance();
    box.ShowItem(place.amount(*this), PictureOfGift(*this));  // only fills the row for the message below
    box.Show({.type = DMessageType::OKBtnOnly,
              .title = DMessageBox::NoticeTitle(),
              .caption = DUtil::ParseString(place.caption, booster ? DUtil::GetString(booster->name) : ""),
              .yesAction = pay,
              .textAnchor = engine::Align::Top,
              .showItem = true,
              .showCloseBtn = true});
    box.CloseAction = pay;
}

}  // namespace Orvale
