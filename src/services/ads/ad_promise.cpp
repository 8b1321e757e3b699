#include "services/ads/ad_promise.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_lucky_spinner_reward.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "game/trade.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boosters/supply_box.h"
#include "meta/boxes/screens/pop_up_box_gacha.h"
#include "meta/farm/farm_mode_manager.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "meta/spinner/lucky_wheel.h"
#include "ui/d_message_box.h"

namespace Orvale {

namespace {

using engine::SettingsStore;
using enum SEGMENT_ID;

constexpr const char *kPlacementKey = "ads_pending", *kKindKey = "cache_rewarded_ads_type",
                     *kValueKey = "cache_rewarded_ads_value";
constexpr int kNoticeTitle = 5178;

void PayCash(const AdPromise& promise) {
    DSystem& game = *DSystem::instance();
    if (promise.kind == eTypeLuckyGift::GameMoney) game.AddGameMoney(promise.value, TradeFeature::VideoAds);
    if (promise.kind == eTypeLuckyGift::PayMoney) game.AddPayMoney(promise.value, TradeFeature::VideoAds);
}

BoosterType BoosterOf(eTypeLuckyGift kind) {
    return kind == eTypeLuckyGift::BoosterDamage ? BoosterType::Damage
           : kind == eTypeLuckyGift::BoosterAmmo ? BoosterType::Ammo
                                                 : BoosterType::Cash;
}

void PayBooster(const AdPromise& promise) { SupplyBox::OnWatchAdsDone(BoosterOf(promise.kind)); }

// How many cards a slot of the spinner holds.
int CardsOnWheel(int rarity) {
    for (const auto& row : ConfigManager::instance()->configLuckySpinnerReward()->records)
        if (const Prize prize = SlotPrize::OfRow(row->ID).ToPrize(0);
            prize.kind == Prize::Kind::Cards && prize.id == rarity)
            return prize.amount;
    return 1;
}

void PaySpin(const AdPromise& promise) {
    using enum eTypeLuckyGift;
    const bool isEvent = promise.placement == reward_spinner_fr_event;
    isEvent ? LuckyWheel::AdsSpins.Take() : LuckySpinnerManager::AdsSpins.Take();
    if (promise.kind != Card && promise.kind != BoxGacha) return PayCash(promise);
    const bool isBox = promise.kind == BoxGacha;
    OwedPrizes::Add({.kind = isBox ? Prize::Kind::Box : Prize::Kind::Cards,
                     .id = promise.value,
                     .amount = isBox ? 1 : CardsOnWheel(promise.value)});
}

struct Placement {
    SEGMENT_ID id;
    int caption;
    const char* icon;  // none: by its kind
    void (*pay)(const AdPromise& promise);
    bool isOfEvent = false;
};

const Placement kPlacements[] = {
    {battle_result_x2_ca, 102285, nullptr, PayCash},
    {failed_battle, 102285, nullptr, PayCash},
    {battle_result_x2_event, 102285, nullptr, PayCash, true},
    {failed_battle_event, 102285, nullptr, PayCash, true},
    {reward_spinner_fr, 102286, nullptr, PaySpin},
    {reward_spinner_fr_event, 102286, nullptr, PaySpin, true},
    {reward_support_fr_cago, 102287, nullptr, PayBooster},
    {reward_support_fr_event, 102287, nullptr, PayBooster, true},
    {reward_open_box_gacha, 102288, "Icons/Loot/Box", [](const AdPromise&) { PopUpBoxGacha::TakeBoxForAd(); }},
    {reward_open_box_gacha_event, 102288, "Icons/Loot/Box", [](const AdPromise&) { PopUpBoxGacha::TakeBoxForAd(); },
     true},
    {raid_boss, 102289, "Icons/Play", [](const AdPromise&) { RaidBossManager_QZ2::instance()->TakeAdTry(); }},
    {raid_boss_sweep, 102290, "Icons/Play", [](const AdPromise&) { RaidBossManager_QZ2::instance()->TakeAdTry(); }},
    {farm_mode, 102291, "Icons/Play", [](const AdPromise&) { FarmModeManager::Instance()->TakeAdPlay(); }},
    {farm_mode_sweep, 102291, "Icons/Play", [](const AdPromise&) { FarmModeManager::Instance()->TakeAdPlay(); }},
};

const Placement* Find(SEGMENT_ID id) {
    const auto* const found = std::ranges::find(kPlacements, id, &Placement::id);
    return found == std::end(kPlacements) ? nullptr : found;
}

const char* IconOf(eTypeLuckyGift kind) {
    switch (kind) {
        case eTypeLuckyGift::GameMoney:
            return "Icons/Loot/Cash";
        case eTypeLuckyGift::PayMoney:
            return "Icons/Loot/Gold";
        case eTypeLuckyGift::Card:
            return "Icons/Loot/Cards";
        case eTypeLuckyGift::BoxGacha:
            return "Icons/Loot/Box";
        default:
            return "Icons/Power";
    }
}

std::string CaptionOf(const AdPromise& promise, const Placement& place) {
    if (place.pay != PayBooster) return DUtil::GetString(place.caption);
    const BoosterType kind = BoosterOf(promise.kind);
    const int name = kind == BoosterType::Damage ? 102107 : kind == BoosterType::Ammo ? 102106 : 102108;
    return DUtil::ParseString(place.caption, DUtil::GetString(name));
}

}  // namespace

std::optional<AdPromise> AdPromise::Stored() {
    const std::string placement = SettingsStore::GetText(kPlacementKey), kind = SettingsStore::GetText(kKindKey);
    if (placement.empty() || kind.empty()) return std::nullopt;
    try {
        return AdPromise{engine::ParseEnum<SEGMENT_ID>(placement), engine::ParseEnum<eTypeLuckyGift>(kind),
                         SettingsStore::GetInt(kValueKey)};
    } catch (const engine::Error& error) {
        engine::log::Warning(std::string("The promise of an ad is damaged: ") + error.what());
        return std::nullopt;
    }
}

void AdPromise::Store() const {
    SettingsStore::SetText(kPlacementKey, std::string(engine::ToText(placement)));
    SettingsStore::SetText(kKindKey, std::string(engine::ToText(kind)));
    SettingsStore::SetInt(kValueKey, value);
    SettingsStore::Flush();
}

void AdPromise::Strike() {
    for (const char* key : {kPlacementKey, kKindKey, kValueKey}) SettingsStore::Delete(key);
}

void AdPromise::Pay() const {
    Trade{}.Make([this] {
        Strike();
        if (const Placement* place = Find(placement)) place->pay(*this);
    });
}

bool AdPromise::CanBeOffered() const {
    const Placement* const place = Find(placement);
    return place && place->isOfEvent == EventShortTimeController::IsInSpecialSpace();
}

// Closing the box is no refusal: it pays as well.
void AdPromise::Offer(std::function<void()> then) const {
    const Placement& place = *Find(placement);
    const auto pay = [promise = *this, then] {
        DMessageBox::instance()->Hide();
        promise.Pay();
        if (then) then();
    };
    const bool isAmount = kind == eTypeLuckyGift::GameMoney || kind == eTypeLuckyGift::PayMoney;
    DMessageBox::instance()->ShowItem(isAmount ? DUtil::GetStringFormatNum(value) : "",
                                      engine::Picture::Named(place.icon ? place.icon : IconOf(kind)));
    DMessageBox::instance()->Show({.type = DMessageType::OKBtnOnly,
                                   .title = DUtil::GetString(kNoticeTitle),
                                   .caption = CaptionOf(*this, place),
                                   .yesAction = pay,
                                   .showItem = true});
}

}  // namespace Orvale
