#include <algorithm>

#include "config/config_loader.h"
#include "config/config_manager.h"
#include "config/tables/liveops/config_event_live_ops_local.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/atlas_loader.h"
#include "game/d_system.h"
#include "guns/gun_skin_manager.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/real_time_controller.h"
#include "liveops/step_up/elo_step_up_purchase_object.h"
#include "loading/download_manager.h"
#include "meta/boxes/scene/box_gacha_3d_gun_skin.h"

// Each event brings a bundle with its tables, and another that announces it; their pictures are in one for
// all.
namespace Orvale {

using engine::Routine;

namespace {

template <class Table>
void LoadEventTable(Table*& table, const engine::ContentBundle& bundle, const char* name) {
    VAzaveziru::ConfigSlot<Table> slot;
    VAzaveziru::ConfigLoader::LoadConfigDirect(slot, bundle, name);
    if (!slot.Get()) slot.NewTable().LeaveEmpty();
    table = slot.Get();
}
#define LOAD_TABLE(NAME) LoadEventTable(config->NAME, bundle, #NAME)

// Where a row has the name of its skin, if it is one.
template <class Row>
std::string* SkinIn(Row& row) {
    const bool isSkin = row.Type == ItemType::WEAPON_SKIN;
    if constexpr (requires { row.Val; })
        return isSkin ? &row.Val : nullptr;
    else
        return isSkin ? &row.RewardID : nullptr;
}

template <class Table>
void PutSkins(const Table& table, const std::vector<std::string>& skins) {
    auto next = skins.begin();
    for (auto* row : table)
        if (std::string* const skin = SkinIn(*row); skin && next != skins.end()) *skin = *next++;
}

template <class Table>
void AddSkinsOf(const Table& table, std::vector<std::string>& skins) {
    for (auto* row : table)
        if (const std::string* const skin = SkinIn(*row)) skins.push_back(*skin);
}

// Those that the gun shop and the collections know as the event's. A box's are not among them.
std::vector<std::string> SkinsOf(const ELOConfig& config) {
    std::vector<std::string> skins;
    if (config.EventLiveOpsType == EventID::EVENT_LUCKY_WHEEL)
        AddSkinsOf(*static_cast<const ELOConfigLuckyWheel&>(config).ConfigELOLuckyWheelDetail, skins);
    if (config.EventLiveOpsType == EventID::EVENT_STEP_UP_PURCHASE)
        AddSkinsOf(*static_cast<const ELOConfigStepUpPurchase&>(config).ConfigELOStepUpPurchaseItemDetail,
                   skins);
    if (config.EventLiveOpsType == EventID::EVENT_WHEEL_OF_FORTUNE)
        AddSkinsOf(*static_cast<const ELOConfigWheelOfFortune&>(config).ConfigELOWheelOfFortuneDetail, skins);
    if (config.EventLiveOpsType == EventID::EVENT_EXCHANGE_SPIN) {
        const auto& spin = static_cast<const ELOConfigExchangeSpin&>(config);
        AddSkinsOf(*spin.ConfigELOExchangeSpinExchangeRewards, skins);
        AddSkinsOf(*spin.ConfigELOExchangeSpinRewards, skins);
    }
    return skins;
}

}  // namespace

// ---- Loading

Routine<bool> EventLiveOpsController::DoLoadBundle() {
    while (!AreBundlesCached()) co_await engine::NextFrame();
    const bool hasPictures = co_await LoadSharedPictures();
    if (!hasPictures) co_return false;
    CurEventSkins.clear();
    ListEventLuckyWheelActivated.clear();
    for (std::size_t i = 0; i < ListAllEventLiveOps.size(); ++i) {
        const Record event = ListAllEventLiveOps[i];
        const Bundle bundle = co_await FetchBundle(event.BundleConfigName);
        if (!bundle) co_return false;
        std::shared_ptr<ELOConfig>& config = DicELOConfig[event.EventName];
        if (!config) config = LoadTables(event, *bundle);
        const bool isLive = event.IsActivated(RealTimeController::Seconds());
        NoteSkins(event, *config, isLive);
        if (!isLive) continue;
        if (event.EventLiveOpsType == EventID::EVENT_LUCKY_WHEEL)
            ListEventLuckyWheelActivated.push_back(event);
        if (!event.BundleIntro.empty())
            co_await FetchBundle(event.BundleIntro);  // without it nothing announces the event
    }
    co_return true;
}

Routine<bool> EventLiveOpsController::LoadSharedPictures() {
    if (Event_RGBA_Atlas) co_return true;
    const Bundle shared = co_await FetchBundle(BUNDLEDATA);
    if (!shared) co_return false;
    Event_RGBA_Atlas = shared->Load<engine::PictureAtlas>("EventLiveOps_RGBA_Atlas");
    Event_RGB_Atlas = shared->Load<engine::PictureAtlas>("EventLiveOps_RGB_Atlas");
    for (const auto& atlas : {Event_RGBA_Atlas, Event_RGB_Atlas}) AtlasLoader::CacheAtlasCDN(atlas);
    co_return true;
}

std::shared_ptr<ELOConfig> EventLiveOpsController::LoadTables(const Record& event,
                                                              const engine::ContentBundle& bundle) const {
    switch (event.EventLiveOpsType) {
        case EventID::EVENT_LUCKY_WHEEL: {
            const auto config = std::make_shared<ELOConfigLuckyWheel>();
            LOAD_TABLE(ConfigELOLuckyWheelDetail);
            LOAD_TABLE(ConfigELOLuckyWheelPrice);
            LOAD_TABLE(ConfigELOLuckyWheelRate);
            PutSkins(*config->ConfigELOLuckyWheelDetail, SkinsInPlace(event));
            return config;
        }
        case EventID::EVENT_STEP_UP_PURCHASE: {
            const auto config = std::make_shared<ELOConfigStepUpPurchase>();
            LOAD_TABLE(ConfigELOStepUpPurchaseItems);
            LOAD_TABLE(ConfigELOStepUpPurchaseItemDetail);
            PutSkins(*config->ConfigELOStepUpPurchaseItemDetail, SkinsInPlace(event));
            config->ELO_StepUpPurchaseObject = bundle.Load<ELO_StepUpPurchaseObject>("Data");
            return config;
        }
        case EventID::EVENT_WHEEL_OF_FORTUNE: {
            const auto config = std::make_shared<ELOConfigWheelOfFortune>();
            LOAD_TABLE(ConfigELOWheelOfFortuneDetail);
            LOAD_TABLE(ConfigELOQuest);
            LOAD_TABLE(ConfigELOEventTicketPack);
            LOAD_TABLE(ConfigELOWheelOfFortuneRate);
            return config;
        }
        case EventID::EVENT_GACHA_BOX: {
            const auto config = std::make_shared<ELOConfigGachaBox>();
            LOAD_TABLE(ConfigELOGachaBoxRate);
            LOAD_TABLE(ConfigELOGachaBoxDetail);
            LOAD_TABLE(ConfigELOGachaBoxRateSkin);
            if (const auto stage = bundle.Load<engine::Template>("BoxGacha3DGunSkin"))
                BoxGacha3DGunSkin::Create(*stage);
            return config;
        }
        case EventID::EVENT_EXCHANGE_SPIN: {
            const auto config = std::make_shared<ELOConfigExchangeSpin>();
            LOAD_TABLE(ConfigELOExchangeSpinRewards);
            LOAD_TABLE(ConfigELOExchangeSpinMilestones);
            LOAD_TABLE(ConfigELOExchangeSpinExchangeRewards);
            return config;
        }
        default:
            throw engine::Error("there is no event of this kind: " + event.EventName);
    }
}

// What the schedule puts in the place of the first skins of a bundle, so that one serves several events.
std::vector<std::string> EventLiveOpsController::SkinsInPlace(const Record& event) const {
    const auto* const row = event.IsLocal && configEventLiveOpsLocal
                                ? configEventLiveOpsLocal->GetConfigByEventName(event.EventName)
                                : nullptr;
    auto skins = row ? row->RewardSkins : std::vector<std::string>();
    std::erase(skins, "");
    return skins;
}

const ELOConfig* EventLiveOpsController::GetELOConfig(std::string_view eventName) const {
    const auto found = DicELOConfig.find(eventName);
    return found == DicELOConfig.end() ? nullptr : found->second.get();
}

engine::Ref<engine::Picture> EventLiveOpsController::GetSpriteRGBA(std::string_view name) {
    return Instance && Instance->Event_RGBA_Atlas ? Instance->Event_RGBA_Atlas->Find(name) : nullptr;
}

// ---- Skins. Those of lucky wheels and steps become exclusive when their event ends: a pack of the store has
// them.

void EventLiveOpsController::NoteSkins(const Record& event, const ELOConfig& config, bool isLive) {
    const bool becomesExclusive = event.EventLiveOpsType == EventID::EVENT_LUCKY_WHEEL ||
                                  event.EventLiveOpsType == EventID::EVENT_STEP_UP_PURCHASE;
    for (const std::string& skin : SkinsOf(config)) {
        if (isLive) CurEventSkins.insert(skin);
        if (!becomesExclusive) continue;
        AllEventSkins.insert(skin);
        if (isLive) NextExclusiveSkins.try_emplace(skin, event.EventEndTimeStamp);
        if (event.IsPassed(RealTimeController::Seconds())) exclusiveSkins.insert(skin);
    }
}

bool EventLiveOpsController::IsLuckyWheelRewardSkin(std::string_view skin) const {
    return AllEventSkins.contains(skin) ||
           std::ranges::any_of(*ConfigManager::instance()->configSkinForSale(),
                               [&](const SkinForSaleRecord* sale) {
                                   return sale->pricetype == engine::Index(PriceType::ELO_LuckyWheel) &&
                                          GunSkinManager::LookName(sale->picName, sale->skinIndex) == skin;
                               });
}

void EventLiveOpsController::MatureExclusiveSkins(std::int64_t now) {
    for (const auto& [skin, end] : NextExclusiveSkins)
        if (end < now) exclusiveSkins.insert(skin);
}

bool EventLiveOpsController::HasEventSkin(std::string_view skin, bool orExclusive) {
    return Instance && (Instance->CurEventSkins.contains(skin) ||
                        (orExclusive && Instance->exclusiveSkins.contains(skin)));
}

std::vector<std::string> EventLiveOpsController::ExclusiveSkins() {
    if (!Instance) return {};
    return {Instance->exclusiveSkins.begin(), Instance->exclusiveSkins.end()};
}

bool EventLiveOpsController::ShowInGunShop(std::string_view skin) const {
    return HasEventSkin(skin, true) || DSystem::instance()->isOwnedGunSkin(skin);
}

EventLiveOpsController::LuckyWheelRewardState EventLiveOpsController::GetLuckyWheelRewardState(
    std::string_view skin) {
    if (HasEventSkin(skin, false)) return LuckyWheelRewardState::InCurrentEvent;
    return HasEventSkin(skin, true) ? LuckyWheelRewardState::Exclusive
                                    : LuckyWheelRewardState::NotInCurrentEvent;
}

}  // namespace Orvale
