// The icons: those of features stay in their slots, those of the next missions are made anew by each Refresh.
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

constexpr int kOfferedMissions = 3, kSupplyBoxIcon = 205, kMissionHint = 21;
constexpr float kFeatureIconScale = 1.8f, kMissionIconScale = 1.6f, kSlowWorkSeconds = 0.25f;
constexpr Highlight kShopHighlight{.maskSize = {58, 50}, .border = {38, 30}, .maskPosition = {0, 2}};
constexpr Highlight kMissionHighlight{.maskSize = {130, 90}, .border = {85, 70}, .maskPosition = {0, -8}};
constexpr std::string_view kDifficultyCodes[] = {"E", "M", "H", "HL", "NM"};
constexpr std::string_view kCodesWithoutIcon[] = {"RB", "PP", "S", "C", "SN", "AR"};

const ConfigIconOnMapUI& MapIcons() { return *ConfigManager::instance()->configIconOnMapUI(); }
const PositionConfig* PlaceOnMap(int id) {
    return ConfigManager::instance()->configPosition()->GetConfigByID(id);
}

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

void MarkForTutorial(const ControlMapView::Point& icon, TutorialNodeType type, const Highlight& highlight) {
    const auto node = QZ2TutorialNode::On(icon->pic->Object(), highlight);
    node->nodeType = type;
    node->Init();
}

// Icons are pooled: the one that had the hint may show something else by now.
void MoveHintTo(const ControlMapView::Point& icon, engine::Ref<TutorialNode>& hint, int id) {
    const auto before = std::exchange(hint, TutorialNode::AddTo(icon->Object(), id));
    if (before && before != hint) before->Destroy();
}

float SlotDistance(const SceneObject& a, const SceneObject& b) {
    return Distance(a.Get<engine::Box>()->Offset(), b.Get<engine::Box>()->Offset());
}

double PowerFor(const ControlMapView::Point& mission) {
    return DSystem::instance()->GetMainMissionBattleConfigById(mission->MissionInfoId)->suggestGunPower;
}

bool CanWinNextFloor(double power) {
    const BattleConfig* floor = TowerInfoView::Floor(TowerInfoView::CurTower());
    return floor && TowerModeFlow::IsUnlock() && DSystem::instance()->CheckHaveGun(floor->suggestGun) &&
           power >= RequiredPower(*floor, MissionType::Extreme) &&
           DSystem::instance()->userData->GunLevel() > *TowerInfoView::levelOfLostFloor &&
           MissingBundles::AreCached(TowerModeFlow::GetListBundleToDownload());
}

bool HasRaidLeft() {
    RaidBossManager_QZ2& raids = *RaidBossManager_QZ2::instance();
    if (DSystem::instance()->userData->HighestMissionWonId() <
            MapIcons().GetMissionUnlockByFunctionName("RaidBoss") ||
        !MissingBundles::AreCached(RaidBossManager_QZ2::GetListBundleNames()))
        return false;
    raids.GetCurrentRemainTime_RaidBoss();  // a new day brings new tries
    return raids.Tries().Left(DayTries::Payment::Free) > 0;
}

}  // namespace

void ControlMapView::Refresh() {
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
    int offer = 0;
    for (const int id : data.BattleCompletedVal().GetBattlesUnCompleted(count)) {
        if (const BattleConfig* battle = DSystem::instance()->GetMainMissionBattleConfigById(id))
            data.DicMission()[offer] = {id, GetRandomIDByDifficult(battle->difficultInfo),
                                        battle->idPosition};
        ++offer;
    }
}

int ControlMapView::GetRandomIDByDifficult(int difficult) {
    return difficult >= 1 && difficult <= std::ssize(kDifficultyCodes)
               ? MapIcons().GetRandomID(kDifficultyCodes[difficult - 1])
               : 0;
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
    if (EventShortTimeController::IsInSpecialSpace() && !record.IncludeEST) return;
    const IconOnMapUIConfig* kind = MapIcons().GetConfigByID(record.iconID);
    const PositionConfig* place = PlaceOnMap(record.idPosition);
    if (!kind || !place || IsOneOf(kind->type, kCodesWithoutIcon)) return;
    const auto slot = Slot(std::to_string(place->Pos));
    if (!slot) return;

    const Point icon = PutIcon(slot->GetBelow<ControlPointMap2DCtrl>(true), *slot, kFeatureIconScale);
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
    MoveHintTo(icon, tutorialNode12, 12);
    MoveHintTo(icon, tutorialNode40, 40);
}

// ---- Missions

void ControlMapView::InitIconMission() {
    auto& data = *DSystem::instance()->userData;
    const int won = data.HighestMissionWonId();
    const bool showsOne = won < unlock2MissionAt || EventShortTimeController::IsInSpecialSpace();
    int room = showsOne ? 1 : won < unlock3MissionAt ? 2 : kOfferedMissions;
    std::vector<int> offered;
    for (const auto& [offer, mission] : engine::OrderedMap(data.DicMission())) {
        if (room-- <= 0 || AddMissionIconOnMap(mission.battleInfoID, mission.iconID, mission.idPosition,
                                               MissionType::Normal))
            offered.push_back(mission.battleInfoID);
        else
            data.DicMission().erase(offer);
    }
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
    const auto configured = obListPos->Find(std::to_string(place->Pos));
    if (!configured) return false;

    const int slot = system.userData->DicMissionPos()[battleInfoID] = ChooseSlot(battleInfoID, *configured);
    const Point icon = PutIcon(nullptr, obListPos->Child(slot), kMissionIconScale);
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
    if (battle->bossID == 0 &&
        system.userData->tutorialStep < ConfigManager::instance()->configTutorial()->GetEndTuto() &&
        !(*DTutorialManager::nodes)[system.userData->tutorialStep])
        TutorialNode::AddTo(icon->Object(), kMissionHint);
    if (battleInfoID == QZ2TutorialController::tutorial_Mission2)
        MarkForTutorial(icon, TutorialNodeType::Mission2, kMissionHighlight);
    if (battleInfoID == QZ2TutorialController::tutorial_Mission3)
        MarkForTutorial(icon, TutorialNodeType::Mission3, kMissionHighlight);
    return true;
}

// The remembered one; else one round from a slot by chance; on a full map the emptiest one nearest to its
// own.
int ControlMapView::ChooseSlot(int battleInfoID, const SceneObject& configured) const {
    const int count = obListPos->ChildCount();
    const int* remembered = DSystem::instance()->userData->DicMissionPos().Find(battleInfoID);
    if (remembered && *remembered >= 0 && *remembered < count && IsSlotFree(obListPos->Child(*remembered)))
        return *remembered;
    const int start = engine::Random::Range(0, count);
    for (int i = 0; i < count; ++i)
        if (IsSlotFree(obListPos->Child((start + i) % count))) return (start + i) % count;
    return std::ranges::min(obListPos->Children(), {},
                            [&](const SceneObject* slot) {
                                return std::pair(slot->ChildCount(), SlotDistance(*slot, configured));
                            })
        ->PlaceAmongSiblings();
}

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
    float& untilCheck = DSystem::instance()->timeToCheckSkipPromoPack;
    untilCheck = std::max(untilCheck - engine::Time::UnscaledDelta(), 0.0f);
}

void ControlMapView::UpdateSupplyBox() {
    auto& data = *DSystem::instance()->userData;
    const bool isOpen = data.HighestMissionWonId() >= MapIcons().GetMissionUnlockByFunctionName("Buff") ||
                        EventShortTimeController::IsInSpecialSpace();
    if (!std::exchange(count_SupplyBox_PerDay, isOpen) && isOpen) ++data.supplyBox_Count_PerDay;
    (*cacheSupplyBox)->SetActive(isOpen);
    if (isOpen && BoosterManager::EndPassedWindows()) SupplyBox::Instance->UpdateBooster();
}

// It points at the mission that asks for the least power; a player who is too weak for that is sent to the
// tower, if he can win there, or else to the raid.
void ControlMapView::UpdateTutorialHand() {
    if (listGoIconMission.empty() || QuickTutorial::IsPlaying() ||
        EventShortTimeController::IsInSpecialSpace()) {
        CurrentTypeTutorialHand = MissionType::None;
        return _tutorialHand->SetActive(false);
    }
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
        return pointAt(iconTowerMode, MissionType::Extreme, 0);
    if (isTooWeak && iconRaidBoss && HasRaidLeft())
        return pointAt(iconRaidBoss, MissionType::RaidBoss_QZ2, 0);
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
