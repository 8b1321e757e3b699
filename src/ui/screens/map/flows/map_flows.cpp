#include "ui/screens/map/flows/map_flows.h"

#include <map>

#include "engine/scene/template.h"
#include "liveops/passes/pass_notifiers.h"
#include "liveops/passes/raid_pass_flow.h"
#include "liveops/passes/tower_pass_flow.h"
#include "liveops/raid_boss/raid_boss_flow.h"
#include "meta/boosters/supply_box_flow.h"
#include "meta/boxes/screens/box_offer.h"
#include "meta/cards/screens/card_info_view.h"
#include "meta/encyclopedia/unlock_zombie_notifier.h"
#include "meta/encyclopedia/zombie_category_flow.h"
#include "meta/farm/farm_mode_flow.h"
#include "meta/guns/gun_notifiers.h"
#include "meta/quests/quest_notifiers.h"
#include "meta/tower/tower_mode_flow.h"
#include "shop/growth_fund_system.h"
#include "ui/parts/notification_dot.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/map/flows/bank_flow.h"
#include "ui/screens/map/flows/blood_queen_flow.h"
#include "ui/screens/map/flows/card_system_flow.h"
#include "ui/screens/map/flows/claim_free_skin_flow.h"
#include "ui/screens/map/flows/event_flows.h"
#include "ui/screens/map/flows/gacha_card_box_flow.h"
#include "ui/screens/map/flows/icon_flow.h"
#include "ui/screens/map/flows/quest_flow.h"
#include "ui/screens/map/flows/quest_pass_flow.h"
#include "ui/screens/map/flows/skin_collection_flow.h"
#include "ui/screens/map/flows/spinner_flow.h"

namespace Orvale {

namespace {

using MapIcon = ControlPointMap2DCtrl;

template <class... Flows>
void AddFlows(MapIcon& icon) {
    (icon.Object().Add<Flows>()->UpdateActive(), ...);
}

// A notifier is a reason for the red dot: the dot shows as long as one of its notifiers says so.
template <class... Notifiers>
void AddDots(MapIcon& icon) {
    (icon.notifier->AddNotiContext<Notifiers>(), ...);
}

// A red dot marks something new or free. Other notices have a blue dot: here, it marks a new skin for a gun
// that the player doesn't own.
void AddShopDots(MapIcon& icon) {
    AddDots<WeaponShopNotifier, SkinCollectionNotifier>(icon);
    icon.blueNotifier->Object().SetActive(true);
    auto& newSkinWithoutGun = icon.blueNotifier->AddNotiContext<GunAcquiredVisitNotifier>();
    newSkinWithoutGun.AllGun = true;     // for the skins of all guns
    newSkinWithoutGun.Secondary = true;  // only for skins whose gun the player lacks
}

// The blue dot marks a card that can be upgraded.
void AddUpgradeDot(MapIcon& icon) {
    icon.blueNotifier->Object().SetActive(true);
    icon.blueNotifier->AddNotiContext<UpgradeCardNotifier>();
}

// The store's icon also has a tag for special offers of cash and gold.
void AddStoreMarks(MapIcon& icon) {
    AddDots<FreeBoxNotifier, GrowthFundNotifier>(icon);
    engine::Template::Named("Prefab/UI/CashGoldPromotionWorldMap")->Clone(&icon.pic->Object());
}

// The supplies have no dots, but a badge for each active booster.
void AddBoosterBadges(MapIcon& icon) {
    engine::Template::Named("UI/SupplyBox/MapBadges")->Clone(&icon.Object());
}

struct MapFeature {
    void (*flows)(MapIcon&);
    void (*dots)(MapIcon&);
};

// By the icon's `funcAction`. The order of the flows matters: while the player is in the Outbreak, an event
// with a map of its own, the game stops only the first flow of each icon.
const std::map<std::string_view, MapFeature> kMapFeatures = {
    {"Shop", {AddFlows<SkinCollectionFlow, ClaimFreeSkinFlow>, AddShopDots}},
    {"Payment", {AddFlows<BankFlow, GachaCardBoxFlow>, AddStoreMarks}},
    {"Quest", {AddFlows<QuestFlow, QuestPassFlow>, AddDots<QuestNotifier, QuestPassNotifier>}},
    {"CardSystem", {AddFlows<CardSystemFlow>, AddUpgradeDot}},
    {"Buff", {AddFlows<SupplyBoxFlow>, AddBoosterBadges}},
    {"ZombieCategory", {AddFlows<ZombieCategoryFlow, BloodQueenFlow>, AddDots<UnlockZombieNotifier>}},
    {"TowerMode", {AddFlows<TowerModeFlow, TowerPassFlow>, AddDots<TowerPassNotifier>}},
    {"RaidBoss", {AddFlows<RaidBossFlow, RaidPassFlow>, AddDots<RaidPassNotifier>}},
    {"Battle_FarmMode", {AddFlows<FarmModeFlow>, AddDots<>}},
    {"EventRank", {AddFlows<EventRankFlow>, AddDots<>}},
    {"TimingGift", {AddFlows<SpinnerFlow>, AddDots<SpinNotifier>}},
};

}  // namespace

void AttachMapFlows(ControlPointMap2DCtrl& icon) {
    const auto feature = kMapFeatures.find(icon.funcName);
    if (feature == kMapFeatures.end()) return;
    const bool isDone = icon.Get<IconFlow>() || !icon.notifier->Notifiers.empty();
    if (isDone) return;
    icon.notifier->Object().SetActive(true);
    feature->second.dots(icon);
    feature->second.flows(icon);
}

}  // namespace Orvale
