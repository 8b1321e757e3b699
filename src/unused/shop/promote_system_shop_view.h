/*
 * Declares a shop page that keeps its open tab outside itself, so that the whole view can be set
 * up again from UIState at any render.
 */
#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "ui/actions/gear_actions.h"
#include "ui/view.h"
#include "unused/meta/guns/module_inventory_view.h"

namespace Orvale {

// Four tabs for two kinds of tokens: modules of guns and their boxes, technology and its boxes. UIState keeps
// the tab.
class PromoteSystemShopView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Hide() override;
    // Runs before each render, so a change made directly to a part that Refresh sets lasts only
    // until the next one.
    void PreRender() override { Refresh(); }
    void OnTabChange(int tab);

    // One entry per tab in the order of the enum, as in _tabsSelect; Refresh matches them by
    // place.
    std::vector<engine::Ref<engine::SceneObject>> _tabsContens;
    engine::Ref<engine::SceneObject> _notiModuleBox, _notiTechBox;

private:
    using Tab = PromoteSystemShopEnum;

    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const TechSlotUIActionEvent& event);
    void DispatchModule(const WeaponShopUIActionEvent& event);
    void Refresh();
    void CheckActiveBtnRecycle();
    void GoTo(Tab tab);

    void OnModuleTokenClick();
    void OnTechTokenClick();
    void MoreToken();
    void GunTokenInfo();
    void TechTokenInfo();

    std::vector<engine::Ref<engine::SceneObject>> _tabsSelect;
    engine::Ref<engine::SceneObject> _groupModuleToken, _groupTechToken, _btnRecycle;
    engine::Ref<engine::Label> _lbModuleTokenButton, _lbTechTokenButton;
    engine::Ref<ModuleShopCtrl> _moduleShopCtrl;
};

}  // namespace Orvale
