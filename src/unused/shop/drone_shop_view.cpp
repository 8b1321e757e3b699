/*
 * Shows the drone shop: a row of pooled cells, and the picture, texts, stars and stat bars of the
 * selected drone. PreRender builds the cells from the UI state and shows the current selection; a
 * click arrives as an event in Dispatch, which changes the selection, slides the picture and calls
 * Refresh. OnHideComplete gives the cells back to the pool. GetCur and GetNext read upgrade costs
 * from the same level table that Refresh uses for the bars.
 */
#include "unused/shop/drone_shop_view.h"

#include "config/config_manager.h"
#include "config/tables/gear/config_drone.h"
#include "config/tables/gear/config_upgrade_drone.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"
#include "game/helpers/game_text.h"
#include "ui/assets/asset_manager.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"
#include "unused/meta/guns/select_ui_weapon_view.h"

namespace Orvale {

DESCRIBE(DroneShopView, _droneItemHolder, _droneInfos, _dronePic, _droneName, _droneDes, _normalToken,
         _vipToken, _starHolder, _progressDmg, _progressDelayTime, _progressDeployTime)

namespace {

constexpr float kSlideFrom = 800, kSlideSeconds = 0.5f;

ConfigUpgradeDrone& DroneLevels() { return *ConfigManager::instance()->configUpgradeDrone(); }

int CostOf(const UpgradeDroneRecord* level, DroneShopView::ResourceType kind) {
    // -1 marks a level that isn't in the table, as distinct from a cost of 0.
    if (!level) return -1;
    switch (kind) {
        case DroneShopView::ResourceType::Money:
            return level->price;
        case DroneShopView::ResourceType::Normal:
            return level->normalPart;
        case DroneShopView::ResourceType::Special:
            return level->specialPart;
    }
    return 0;
}

}  // namespace

void DroneShopView::OnCreate() {
    View::OnCreate();
    // The handler is bound to this view, so OnDestroy has to remove it or the event would reach a
    // destroyed object.
    GameDirector::Events().AddEventHandler<&DroneShopView::Dispatch>(this);
    const CoreAssetRef cell{.Pref = engine::Template::Named("Prefab/UI/Unused/DroneShopItem")};
    GameDirector::Instance()->AssetManager()->LoadPoolObjs(
        {AssetManager::LoadAssetAsync<ObjectToPool>(&cell)});
}
void DroneShopView::OnDestroy() { GameDirector::Events().RemoveEventHandler<&DroneShopView::Dispatch>(this); }

void DroneShopView::PreRender() {
    const auto& data = GetState()->DroneShopData;
    for (const DroneConfig* drone : data.DroneRecords)
        if (const auto item = GameDirector::Instance()
                                  ->AssetManager()
                                  ->GetPoolObject("DroneShopItem", *_droneItemHolder)
                                  .As<DroneItemCtrl>()) {
            // The size before the push is the cell's index, counting from 0. Refresh later gives
            // the cells the selected index to compare with it.
            item->Init(*drone, static_cast<int>(_droneItems.size()));
            _droneItems.push_back(item);
        }
    _normalToken->SetText(data.NormalTickets);
    _vipToken->SetText(data.VipTickets);
    // The selection outlives a hide, so it may lie past the end of a shorter or empty list; then
    // the details are left as they were.
    if (_selectedIndex < std::ssize(data.DroneRecords)) Refresh(*data.DroneRecords[_selectedIndex]);
    SlidePicture(1);
    DSystem::instance()->CallCheckWorldMapEquipmentNotification();
}

void DroneShopView::OnHideComplete() {
    View::OnHideComplete();
    // Empties the member as it hands the cells back, so the next PreRender numbers its cells from
    // 0 and holds none that the pool has taken.
    for (const auto& item : std::exchange(_droneItems, {})) item->SelfDespawn();
}

void DroneShopView::Dispatch(const DroneShopUIActionEvent& event) {
    const int index = Query::GetInt("index", event.QueryStr);
    const auto& drones = GetState()->DroneShopData.DroneRecords;
    // A click on the selected drone would only replay the slide, and an index outside the list
    // must not reach the lookup below.
    if (index == _selectedIndex || index < 0 || index >= std::ssize(drones)) return;
    // The exchange stores the new index and gives the old one, so the sign tells the side the
    // picture comes from: from 1 to 3 it is 2, and the slide starts at 1600. Refresh has to
    // follow, since it reads _selectedIndex.
    SlidePicture(index - std::exchange(_selectedIndex, index));
    Refresh(*drones[index]);
}

void DroneShopView::SlidePicture(int direction) {
    engine::Box& box = _dronePic->Box();
    // A slide still running would fight the new one over the same offset.
    _dronePicSwipeTween.Kill();
    box.SetOffset({kSlideFrom * static_cast<float>(direction), box.Offset().y});
    _dronePicSwipeTween = box.SlideTo({0, box.Offset().y}, kSlideSeconds);
}

// Fills the details for one drone at the player's present level. The record may be null when the
// table has no such level; GetItemStatsData then gives its default parts.
void DroneShopView::Refresh(const DroneConfig& drone) {
    const int level = DUtil::GetLevelDrone(drone.idItem);
    const UpgradeDroneRecord* record = DroneLevels().GetConfigByIdLevel(drone.idItem, level);
    GUIManager::instance()->GetCDNImage(*_dronePic, "DroneShop", drone.picName, true);
    _droneName->SetTextId(drone.idName);
    _droneDes->SetText("{0}: <color=#{1}>{2}</color>", DUtil::GetString(drone.idDes), drone.subNameColorHex,
                       DUtil::GetString(drone.idNameSub));
    for (const auto& info : _droneInfos) {
        // An info panel is matched by its object's name, so that name in the scene must equal
        // picName in the table. Only the panel that matches is filled.
        info->Object().SetActive(info->Object().Name() == drone.picName);
        if (info->Object().IsActiveSelf()) info->ShowInfo();
    }
    // At level 0 the whole row of stars is hidden.
    _starHolder->Object().SetActive(level > 0);
    _starHolder->SetupStar(level);
    constexpr double kNone = WeaponStatsCtrl::kNoValue;
    _progressDmg->Init("DMG BONUS", GetItemStatsData(DroneAttribute::Dmg, record), 0, kNone, kNone, kNone);
    _progressDelayTime->Init("DELAY TIME", GetItemStatsData(DroneAttribute::DelayTime, record), 0.25f, kNone,
                             kNone, kNone);
    _progressDeployTime->Init("DEPLOY TIME", GetItemStatsData(DroneAttribute::DeployTime, record), 0.5f,
                              kNone, kNone, kNone);
    for (const auto& item : _droneItems) item->Refresh(_selectedIndex);
}

// Gives the cost listed at the present level, or -1 when the table has no record for it.
int DroneShopView::GetCur(const DroneConfig& drone, ResourceType kind) {
    return CostOf(DroneLevels().GetConfigByIdLevel(drone.idItem, DUtil::GetLevelDrone(drone.idItem)), kind);
}

// At the top level there is no next record, so this falls back to the present cost. A caller can't
// tell the top level from the result alone.
int DroneShopView::GetNext(const DroneConfig& drone, ResourceType kind) {
    const auto* next = DroneLevels().GetConfigByIdLevel(drone.idItem, DUtil::GetLevelDrone(drone.idItem) + 1);
    return next ? CostOf(next, kind) : GetCur(drone, kind);
}

// "2:1:3;1:0:4": a part for each attribute.
WeaponStatsCtrl::Parts DroneShopView::GetItemStatsData(DroneAttribute attribute,
                                                       const UpgradeDroneRecord* record) {
    // The parts given when there is no record, no bar for the attribute, or a bar without the
    // right count of numbers.
    WeaponStatsCtrl::Parts parts{1, 0, 0};
    auto bars = engine::Split(record ? record->progressShow : "", ";");
    // Drops the empty piece after a closing ";" and the one an empty text may give. An empty piece
    // in the middle goes too, which moves later bars one place forward.
    std::erase(bars, "");
    // The attribute's enum value is the place of its bar, so the enum's order must follow the
    // table's. In the example above, the attribute with value 1 reads "1:0:4" and gets 1, 0 and 4.
    const auto bar = static_cast<std::size_t>(attribute);
    const auto numbers = bar < bars.size() ? engine::Split(bars[bar], ":") : std::vector<std::string>();
    if (numbers.size() != parts.size()) return parts;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const auto number = engine::ParseInt(numbers[i]);
        parts[i] = number.value_or(0);
        // Stops at the first part that is no number, which counts as 0: "2:x:3" gives 2, 0 and 0,
        // because the last part keeps its default.
        if (!number) break;
    }
    return parts;
}

}  // namespace Orvale
