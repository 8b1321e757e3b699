// The icons of the map. The icon of a feature always stays in its slot. The icons of the next missions are
// made anew by each Refresh, and stand in slots that are free.
#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/screens/config_default_icon.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "config/tables/screens/config_tutorial.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boosters/supply_box.h"
#include "meta/tower/tower_info_view.h"
#include "meta/tower/tower_mode_flow.h"
#include "tutorial/hints/tutorial_node.h"
#include "ui/assets/asset_manager.h"
#include "ui/game_director.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/mission/battle_needs.h"

namespace Orvale {

namespace {

using engine::SceneObject;

constexpr int kOfferedMissions = 3;  // the most missions between which the player can choose
constexpr int kSupplyBoxIcon = 205;  // the icon of the supplies in ConfigIconOnMapUI
// Ids of tutorial hints (see TutorialNode), which nothing starts any more: one at the first mission, and two
// at the shop.
constexpr int kMissionHint = 21, kFirstShopHint = 12, kLaterShopHint = 40;
constexpr float kFeatureIconScale = 1.8f, kMissionIconScale = 1.6f;
constexpr float kSlowWorkSeconds = 0.25f;  // between two checks that needn't be done in each frame
constexpr Highlight kShopHighlight{.maskSize = {58, 50}, .border = {38, 30}, .maskPosition = {0, 2}};
constexpr Highlight kMissionHighlight{.maskSize = {130, 90}, .border = {85, 70}, .maskPosition = {0, -8}};
// Values of the column `type` in ConfigIconOnMapUI: the icons for the moods 1 to 5 of a mission, and icons
// that are not shown because their features are gone. "RB_QZ2" and "FM", which are used below, stand for the
// daily raid and the hijack.
constexpr std::string_view kDifficultyCodes[] = {"E", "M", "H", "HL", "NM"};
constexpr std::string_view kCodesWithoutIcon[] = {"RB", "PP", "S", "C", "SN", "AR"};

const ConfigIconOnMapUI& MapIcons() { return *ConfigManager::instance()->configIconOnMapUI(); }
const PositionConfig* PlaceOnMap(int id) {
    return ConfigManager::instance()->configPosition()->GetConfigByID(id);
}

// Prepares the icon that stands in the slot. If `icon` is nullptr, an icon from the pool is put there.
ControlMapView::Point PutIcon(ControlMapView::Point icon, SceneObject& slot, float scale) {
    if (!icon)
        icon = GameDirector::Instance()
                   ->AssetManager()
                   ->GetPoolObject("WorldMapIconItem", slot)
                   .As<ControlPointMap2DCtrl>();
    icon->Object().SetName("WorldMapIconItem");
    icon->Object().SetLocalScale({scale, scale, 1});
    icon->Get<engine::Box>()->SetOffset({});
    return icon;
}

// Lets the main tutorial point at this icon, which it finds by the node's type.
void MarkForTutorial(const ControlMapView::Point& icon, TutorialNodeType type, const Highlight& highlight) {
    const auto node = QZ2TutorialNode::On(icon->pic->Object(), highlight);
    node->nodeType = type;
    node->Init();
}

// Adds the hint to the icon, and removes it from the icon that had it before. Icons come from a pool, so the
// old icon may show another feature by now.
void MoveHintTo(const ControlMapView::Point& icon, engine::Ref<TutorialNode>& hint, int hintId) {
    const auto before = std::exchange(hint, TutorialNode::AddTo(icon->Object(), hintId));
    if (before && before != hint) before->Destroy();
}

float SlotDistance(const SceneObject& a, const SceneObject& b) {
    return Distance(a.Get<engine::Box>()->Offset(), b.Get<engine::Box>()->Offset());
}

// The power that the mission asks for.
double PowerFor(const ControlMapView::Point& mission) {
    return DSystem::instance()->GetMainMissionBattleConfigById(mission->MissionInfoId)->suggestGunPower;
}

// Whether the player can start the next floor of the tower, and has a chance there: since he lost this floor,
// he must have upgraded his guns.
bool CanWinNextFloor(double power) {
    const BattleConfig* floor = TowerInfoView::Floor(TowerInfoView::CurTower());
    return floor && TowerModeFlow::IsUnlock() && DSystem::instance()->CheckHaveGun(floor->suggestGun) &&
           power >= RequiredPower(*floor, MissionType::Extreme) &&
           DSystem::instance()->userData->GunLevel() > *TowerInfoView::levelOfLostFloor &&
           MissingBundles::AreCached(TowerModeFlow::GetListBundleToDownload());
}

bool HasRaidLeft() {
    RaidBossManager_QZ2& raids = *RaidBossManager_QZ2::instance();
    const bool isUnlocked = DSystem::instance()->userData->HighestMissionWonId() >=
                            MapIcons().GetMissionUnlockByFunctionName("RaidBoss");
    if (!isUnlocked || !MissingBundles::AreCached(RaidBossManager_QZ2::GetListBundleNames())) return false;
    // The result is not needed here. But if a new day has begun, this call renews the tries.
    raids.GetCurrentRemainTime_RaidBoss();
    return raids.Tries().Left(DayTries::Payment::Free) > 0;
}

}  // namespace

void ControlMapView::Refresh() {
    // After a hijack, which is a battle against an armoured car, the player is back in the campaign.
    if (DSystem::instance()->missiontype() == MissionType::FarmMode)
        DSystem::instance()->SetMissiontype(MissionType::Normal);
    for (const Point& icon : std::exchange(listGoIconMission, {})) icon->Object().DestroyNow();
    std::erase(mapPoints, nullptr);
    InitDataMission(kOfferedMissions);
    InitIconDefault();
    InitIconMission();
}

void ControlMapView::InitDataMission(int count) {
    auto& data = *DSystem::instance()->userData;
    data.DicMission().clear();
    int offer = 0;  // the key in DicMission. A mission without data leaves its number free
    for (const int id : data.BattleCompletedVal().GetBattlesUnCompleted(count)) {
        if (const BattleConfig* battle = DSystem::instance()->GetMainMissionBattleConfigById(id))
            data.DicMission()[offer] = {id, GetRandomIDByDifficult(battle->difficultInfo),
                                        battle->idPosition};
        ++offer;
    }
}

// In spite of both names nothing is random here: this is the table's first icon for the mood.
int ControlMapView::GetRandomIDByDifficult(int difficult) {
    const bool isMood = difficult >= 1 && difficult <= std::ssize(kDifficultyCodes);
    return isMood ? MapIcons().GetRandomID(kDifficultyCodes[difficult - 1]) : 0;
}

ControlMapView::Point ControlMapView::GetShopBankPoint() const {
    const auto bank =
        std::ranges::find_if(mapPoints, [](const Point& point) { return point->funcName == "Payment"; });
    return bank == mapPoints.end() ? nullptr : *bank;
}

engine::Ref<SceneObject> ControlMapView::Slot(std::string_view name) const {
    const auto slot = obListPos->Find(name);
    return slot ? slot : docks->Find(name);
}

// ---- Features

void ControlMapView::InitIconDefault() {
    for (const DefaultIconConfig* record : *ConfigManager::instance()->configDefaultIcon())
        AddDefaultIconOnMap(*record);
}

void ControlMapView::AddDefaultIconOnMap(const DefaultIconConfig& record) {
    // The map of the Outbreak, an event with a campaign of its own, has only some of the icons.
    if (EventShortTimeController::IsInSpecialSpace() && !record.IncludeEST) return;
    const IconOnMapUIConfig* kind = MapIcons().GetConfigByID(record.iconID);
    const PositionConfig* place = PlaceOnMap(record.idPosition);
    if (!kind || !place || IsOneOf(kind->type, kCodesWithoutIcon)) return;
    const auto slot = Slot(std::to_string(place->Pos));
    if (!slot) return;

    const auto iconInSlot = slot->GetBelow<ControlPointMap2DCtrl>(/*withInactive=*/true);
    const Point icon = PutIcon(iconInSlot, *slot, kFeatureIconScale);
    if (!IsOneOf(icon, mapPoints)) mapPoints.push_back(icon);
    if (kind->funcAction == "TowerMode") iconTowerMode = icon;
    if (kind->funcAction == "RaidBoss") iconRaidBoss = icon;
    if (record.iconID == kSupplyBoxIcon) cacheSupplyBox = icon->Object();
    icon->SetUp({.iconName = kind->iconName,
                 .nameText = record.nameMapID,
                 .funcName = kind->funcAction,
                 .type = kind->type == "RB_QZ2" ? MissionType::RaidBoss_QZ2
                         : kind->type == "FM"   ? MissionType::FarmMode
                                                : MissionType::Normal,
                 .highlight = place->highlight,
                 .highlightAt = {place->highlightPosX, place->highlightPosY}},
                this);
    if (kind->funcAction != "Shop") return;
    MarkForTutorial(icon, TutorialNodeType::GunShop, kShopHighlight);
    MoveHintTo(icon, tutorialNode12, kFirstShopHint);
    MoveHintTo(icon, tutorialNode40, kLaterShopHint);
}

// ---- Missions

// Three missions are offered, but new players see only one or two of them. In the Outbreak, an event with a
// campaign of its own (IsInSpecialSpace), there is always one.
void ControlMapView::InitIconMission() {
    auto& data = *DSystem::instance()->userData;
    const int won = data.HighestMissionWonId();
    const bool showsOne = won < unlock2MissionAt || EventShortTimeController::IsInSpecialSpace();
    int iconsLeft = showsOne ? 1 : won < unlock3MissionAt ? 2 : kOfferedMissions;
    std::vector<int> offered;
    // OrderedMap makes a copy here, because the loop removes missions from the original.
    for (const auto& [offer, mission] : engine::OrderedMap(data.DicMission())) {
        const bool getsIcon = iconsLeft > 0;
        --iconsLeft;
        // A mission that gets no icon is still offered. Only a mission whose icon can't be made is removed.
        if (!getsIcon || AddMissionIconOnMap(mission.battleInfoID, mission.iconID, mission.idPosition,
                                             MissionType::Normal))
            offered.push_back(mission.battleInfoID);
        else
            data.DicMission().erase(offer);
    }
    // Forgets the slots of missions that are no longer offered.
    for (const auto& [battle, slot] : engine::OrderedMap(data.DicMissionPos()))
        if (!IsOneOf(battle, offered)) data.DicMissionPos().erase(battle);
    DSystem::instance()->SaveDicMissionPos();
    if (goUnderconstruction) goUnderconstruction->SetActive(false);
}

bool ControlMapView::AddMissionIconOnMap(int battleInfoID, int iconID, int positionID, MissionType type) {
    DSystem& system = *DSystem::instance();
    const BattleConfig* battle = system.GetMainMissionBattleConfigById(battleInfoID);
    const IconOnMapUIConfig* kind = MapIcons().GetConfigByID(static_cast<std::uint8_t>(iconID));
    const PositionConfig* place = PlaceOnMap(positionID);
    if (!battle || !kind || !place) {
        engine::log::Error(" 0 AddMissionIconOnMap");
        return false;
    }
    const auto slotInTable = obListPos->Find(std::to_string(place->Pos));
    if (!slotInTable) return false;

    const int slot = ChooseSlot(battleInfoID, *slotInTable);
    system.userData->DicMissionPos()[battleInfoID] = slot;
    const Point icon = PutIcon(/*icon=*/nullptr, obListPos->Child(slot), kMissionIconScale);
    listGoIconMission.push_back(icon);
    mapPoints.push_back(icon);
    icon->SetUp({.iconName = kind->iconName,
                 .nameText = system.IsWaveBasedBossMission(battle) ? ControlPointMap2DCtrl::kBossText : 0,
                 .funcName = kind->funcAction,
                 .idMark = positionID,
                 .strMission = std::to_string(battleInfoID),
                 .difficultInfo = battle->difficultInfo,
                 .type = EventShortTimeController::IsInSpecialSpace() ? MissionType::EventShortTime : type,
                 .highlight = place->highlight,
                 .highlightAt = {place->highlightPosX, place->highlightPosY},
                 .special_mission_y = place->specialMissionPosY,
                 .special_mission = battle->type},
                this);
    // As long as no other control has the hint of the player's tutorial step, the mission gets a hint.
    const int step = system.userData->tutorialStep;
    const bool isTutorialMission =
        battle->bossID == 0 && step < ConfigManager::instance()->configTutorial()->GetEndTuto();
    if (isTutorialMission && !(*DTutorialManager::nodes)[step])
        TutorialNode::AddTo(icon->Object(), kMissionHint);
    if (battleInfoID == QZ2TutorialController::tutorial_Mission2)
        MarkForTutorial(icon, TutorialNodeType::Mission2, kMissionHighlight);
    if (battleInfoID == QZ2TutorialController::tutorial_Mission3)
        MarkForTutorial(icon, TutorialNodeType::Mission3, kMissionHighlight);
    return true;
}

// Returns the place of a slot in `obListPos`. A mission keeps its slot if the slot is still free. Otherwise
// it gets a random free slot. If no slot is free, it gets one of the slots with the fewest icons: the one
// nearest to `slotInTable`, where the tables want the mission.
int ControlMapView::ChooseSlot(int battleInfoID, const SceneObject& slotInTable) const {
    const int count = obListPos->ChildCount();
    const int* remembered = DSystem::instance()->userData->DicMissionPos().Find(battleInfoID);
    const bool isKnownSlot = remembered && *remembered >= 0 && *remembered < count;
    if (isKnownSlot && IsSlotFree(obListPos->Child(*remembered))) return *remembered;
    const int start = engine::Random::Range(0, count);
    for (int i = 0; i < count; ++i) {
        const int slot = (start + i) % count;
        if (IsSlotFree(obListPos->Child(slot))) return slot;
    }
    const auto iconsThenDistance = [&](const SceneObject* slot) {
        return std::pair(slot->ChildCount(), SlotDistance(*slot, slotInTable));
    };
    return std::ranges::min(obListPos->Children(), {}, iconsThenDistance)->PlaceAmongSiblings();
}

// A slot counts as taken if an icon stands in it or too close to it.
bool ControlMapView::IsSlotFree(const SceneObject& slot) const {
    return std::ranges::none_of(mapPoints, [&](const Point& icon) {
        const SceneObject& taken = *icon->Object().Parent();
        return taken.Parent() == slot.Parent() && SlotDistance(taken, slot) < MIN_DISTANCE_BETWEEN_ICON;
    });
}

// ---- Each frame

void ControlMapView::OnFrame() {
    DriftZoom();
    if (*cacheSupplyBox) UpdateSupplyBox();
    const float now = engine::Time::UnscaledNow();
    if (now < timerupdate) return;
    timerupdate = now + kSlowWorkSeconds;
    if (now > timeTargetMission) UpdateTutorialHand();
    UpdateWeather();
    // This runs only four times a second, but subtracts the time of a single frame. Nothing reads the result.
    float& untilCheck = DSystem::instance()->timeToCheckSkipPromoPack;
    untilCheck = std::max(untilCheck - engine::Time::UnscaledDelta(), 0.0f);
}

void ControlMapView::UpdateSupplyBox() {
    auto& data = *DSystem::instance()->userData;
    const bool isOpen = data.HighestMissionWonId() >= MapIcons().GetMissionUnlockByFunctionName("Buff") ||
                        EventShortTimeController::IsInSpecialSpace();
    const bool hasJustOpened = isOpen && !count_SupplyBox_PerDay;
    count_SupplyBox_PerDay = isOpen;
    if (hasJustOpened) ++data.supplyBox_Count_PerDay;
    (*cacheSupplyBox)->SetActive(isOpen);
    const bool hasBoosterExpired = isOpen && BoosterManager::EndPassedWindows();  // also removes it
    if (hasBoosterExpired) SupplyBox::Instance->UpdateBooster();
}

// The hand points at the mission that asks for the least power. If the player is too weak for this mission,
// the hand points at the tower, where he can win something to become stronger. If he can't win there either,
// it points at the raid.
void ControlMapView::UpdateTutorialHand() {
    if (listGoIconMission.empty() || QuickTutorial::IsPlaying() ||
        EventShortTimeController::IsInSpecialSpace()) {
        CurrentTypeTutorialHand = MissionType::None;
        return _tutorialHand->SetActive(false);
    }
    // The result is false if the hand is visible already, or may not appear now.
    if (!QuickTutorial::CheckPlayExtraTutorial(*_tutorialHand)) return;
    const Point mission = std::ranges::min(listGoIconMission, {}, PowerFor);
    const double power = GunSystem::instance()->GetFirePowerUI();
    const auto pointAt = [this](const Point& icon, MissionType type, int battle) {
        CurrentTypeTutorialHand = type;
        cacheBattleInfoIDForTutorial = battle;
        _tutorialHand->Get<engine::Box>()->SetOffset(icon->Object().Parent()->Get<engine::Box>()->Offset());
        _tutorialHand->SetActive(true);
    };
    const bool isTooWeak = power < PowerFor(mission);
    if (isTooWeak && iconTowerMode && CanWinNextFloor(power))
        return pointAt(iconTowerMode, MissionType::Extreme, /*battle=*/0);
    if (isTooWeak && iconRaidBoss && HasRaidLeft())
        return pointAt(iconRaidBoss, MissionType::RaidBoss_QZ2, /*battle=*/0);
    pointAt(mission, MissionType::Normal, mission->MissionInfoId);
}

void ControlMapView::UpdateWeather() {
    const bool isOnMap = DSystem::instance()->curSceneID == SceneID::Map;
    for (const auto& [weather, isUsed] : {std::pair(Enviroments_Flame, DSystem::useMapEffect_Flame),
                                          std::pair(Enviroments_Snow, DSystem::useMapEffect_Snow),
                                          std::pair(Enviroments_Cloud, DSystem::useMapEffect_Cloud)})
        if (weather) weather->SetActive(isOnMap && isUsed);
}

}  // namespace Orvale
