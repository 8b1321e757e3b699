#pragma once

#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"
#include "meta/guns/shop/weapon_stats_ctrl.h"
#include "ui/actions/gear_actions.h"
#include "ui/parts/item_star_ctrl.h"
#include "ui/view.h"

namespace Orvale {

class DroneItemCtrl;
struct DroneConfig;
struct UpgradeDroneRecord;

// The drones, and what the chosen one can do. Whoever opens it fills UIState's DroneShopData.
class DroneShopView : public View {
    DESCRIBED(View)
public:
    enum class DroneAttribute { Dmg, DelayTime, DeployTime };
    enum class ResourceType { Money, Normal, Special };

    void PreRender() override;
    void OnHideComplete() override;

    // What an upgrade costs: that of the present level, and that of the next one. -1 for an unknown drone.
    static int GetCur(const DroneConfig& drone, ResourceType kind);
    static int GetNext(const DroneConfig& drone, ResourceType kind);
    static WeaponStatsCtrl::Parts GetItemStatsData(DroneAttribute attribute,
                                                   const UpgradeDroneRecord* record);

    int SelectedIndex() const { return _selectedIndex; }

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const DroneShopUIActionEvent& event);
    void Refresh(const DroneConfig& drone);
    void SlidePicture(int direction);

    engine::Ref<engine::SceneObject> _droneItemHolder;
    std::vector<engine::Ref<GunInfoCtrl>> _droneInfos;  // named after their drones' pictures
    engine::Ref<engine::Image> _dronePic;
    engine::Ref<engine::Label> _droneName, _droneDes, _normalToken, _vipToken;
    engine::Ref<ItemStarCtrl> _starHolder;
    engine::Ref<WeaponStatsCtrl> _progressDmg, _progressDelayTime, _progressDeployTime;
    std::vector<engine::Ref<DroneItemCtrl>> _droneItems;
    int _selectedIndex = 0;
    engine::Tween _dronePicSwipeTween;
};

}  // namespace Orvale
