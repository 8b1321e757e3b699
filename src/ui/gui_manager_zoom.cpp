#include "engine/core/per_run.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/event_icon.h"
#include "liveops/event_live_ops_controller.h"
#include "meta/tower/tower_info_view.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"

// How the screen manager lets a full screen grow out of its icon on the world map, and shrink back into it.
//
// Two managers have nearly the same name: this is a part of GUIManager. GuiManager is that of the older
// screens.
namespace Orvale {

namespace {

using engine::Tween, engine::Vec3;

// For each screen that has an icon on the map: the `funcName` of this icon. Several screens of events share
// the icon "TimingGift".
const std::map<std::string_view, std::string_view> kIconOfScreen{
    {"Screen_WeaponShopView", "Shop"},
    {"Screen_DailyQuestView", "Quest"},
    {"Screen_ShopBankView", "Payment"},
    {"Screen_LuckySpinnerView", "TimingGift"},
    {"Screen_TowerInfoView", "TowerMode"},
    {"Screen_RaidBossView", "RaidBoss"},
    {"Screen_CardInfoView", "CardSystem"},
    {"Screen_EST_Wheel10SlotView", "TimingGift"},
    {"Screen_EventRankView", "EventRank"},
    {"Screen_EST_SpinMachineView", "TimingGift"},
    {"Screen_ZombieCategoryView", "ZombieCategory"}};

// The first icon on the map whose `field` has the value `wanted`. Icons that `mapPoints` doesn't list come
// last.
template <class Value>
engine::Ref<engine::SceneObject> IconWith(Value ControlPointMap2DCtrl::*field, const auto& wanted) {
    const auto& map = ControlMapView::instance();
    if (!map) return nullptr;
    for (const auto& icons :
         {map->mapPoints, map->Object().GetAllBelow<ControlPointMap2DCtrl>(/*withInactive=*/true)})
        for (const auto& icon : icons)
            if (icon && *icon.*field == wanted) return icon->pic->Object();
    return nullptr;
}

// While a panel moves, the player can't press anything. The end of the movement lets him use the top bar
// again.
void BlockWhileZooming(float seconds) {
    ControlMapHelper::ToggleTopBarBlocker(true);
    if (const auto& blocker = GuiManager::instance()->BlockRaycast) blocker->Block(seconds);
}

// The panels that grow or shrink at the moment. If a screen closes while it still grows, the second movement
// has to know where the first would have ended.
struct PanelZoom {
    engine::Ref<engine::SceneObject> panel;
    Tween run;
};
engine::PerRun<std::vector<PanelZoom>> panelZooms;

// Moves the panel to the end of its movement at once. Completing a movement can start others, so the list is
// empty in the meantime.
void EndZoomOf(const engine::SceneObject& panel) {
    const std::vector<PanelZoom> zooms = std::exchange(*panelZooms, {});
    for (PanelZoom zoom : zooms) {
        if (zoom.panel.Get() == &panel)
            zoom.run.Complete();
        else if (zoom.run.IsRunning())
            panelZooms->push_back(zoom);
    }
}

// Returns the local position that the panel has when nothing moves it. If the panel is moving, the movement
// ends, but the panel stays where it is on the screen.
Vec3 RestOf(engine::SceneObject& panel) {
    const Vec3 shownPlace = panel.Position(), shownScale = panel.LocalScale();
    EndZoomOf(panel);  // moves the panel to its place of rest
    const Vec3 rest = panel.LocalPosition();
    panel.SetPosition(shownPlace);
    panel.SetLocalScale(shownScale);
    return rest;
}

// Plays `scale` and `move` at the same time. At the end, the panel gets its full size and its place of rest
// back, even if it has shrunk: the screen is hidden by then, and its next opening begins with this panel.
Tween PlayZoom(const GUIManager& owner, engine::SceneObject& panel, Vec3 rest, Tween scale, Tween move,
               GUIManager::Action onEnd) {
    constexpr bool kInRealTime = true;  // a paused game doesn't stop the movement
    const Tween run = engine::Sequence(owner)
                          .Append(scale)
                          .Join(move)
                          .Play(kInRealTime)
                          .OnEnd([panel = engine::Ref(panel), rest, onEnd] {
                              if (panel) {
                                  panel->SetLocalScale(Vec3::One());
                                  panel->SetLocalPosition(rest);
                              }
                              ControlMapHelper::ToggleTopBarBlocker(false);
                              if (onEnd) onEnd();
                          });
    panelZooms->push_back({engine::Ref(panel), run});
    return run;
}

// Other views in the same screen, whose panels move together with the screen's own panel. Only the gun shop
// has such a view, which shows the skins.
std::vector<engine::Ref<View>> CompanionsOf(BaseView& screen) {
    if (!screen.IsA(Screen_WeaponShopView::DescribedType())) return {};
    auto views = screen.Object().GetAllBelow<View>(/*withInactive=*/true);
    std::erase_if(views, [&](const auto& view) { return view == screen.DView() || !view->panel; });
    return views;
}

// The screen is as opaque as its panel is large. So the dark layer behind the panel fades in and out, too.
void FadeAlong(Tween& zoom, View& view, const engine::SceneObject& panel) {
    zoom.OnUpdate([view = engine::Ref(&view), panel = engine::Ref(&panel)] {
        if (view && panel) view->CanvasGroup().SetAlpha(engine::Clamp01(panel->LocalScale().x));
    });
}

}  // namespace

// After a battle in the tower, a raid or a hijack ("farm mode"), the screen from which the player started the
// battle opens again by itself. It then appears at once, without growing out of its icon.
bool GUIManager::IsSkipShowTransition(const Type& type) const {
    // `stackPopup` is below 0 unless the player has started a floor of the tower.
    if (&type == &Screen_TowerInfoView::DescribedType()) return TowerInfoView::stackPopup >= 0;
    if (&type == &Screen_RaidBossView::DescribedType()) return DSystem::instance()->playedRaidBoss;
    return &type == &Screen_MissionInfoView::DescribedType() && DSystem::instance()->playedFarmMode;
}

engine::Ref<engine::SceneObject> GUIManager::FindPointInWorldMap(const Type& type) const {
    if (const auto action = kIconOfScreen.find(type.name); action != kIconOfScreen.end())
        return IconWith(&ControlPointMap2DCtrl::funcName, action->second);
    if (&type == &Screen_EventLiveOpsView::DescribedType()) {
        const auto& events = EventLiveOpsController::Instance;
        return events && events->EventIcon ? &events->EventIcon->Object() : nullptr;
    }
    // The screen of a mission belongs to the mission's icon.
    if (&type != &Screen_MissionInfoView::DescribedType() || !_uiState) return nullptr;
    if (DSystem::instance()->missiontype() == MissionType::FarmMode)
        return IconWith(&ControlPointMap2DCtrl::funcName, "Battle_FarmMode");
    return IconWith(&ControlPointMap2DCtrl::MissionInfoId, _uiState->MissionInfoData.IdMark);
}

Tween GUIManager::DoAnimShow(engine::SceneObject& panel, const engine::SceneObject& icon, Action onEnd) {
    constexpr float kSeconds = 0.25f;
    BlockWhileZooming(kSeconds);
    EndZoomOf(panel);
    engine::Canvas::LayoutNow();  // gives the panel of a new screen its place, which is needed below
    const Vec3 rest = panel.LocalPosition();
    panel.SetPosition(icon.Position());
    panel.SetLocalScale({});
    return PlayZoom(*this, panel, rest,
                    Tween::Scale(panel, Vec3::One(), kSeconds).Ease(engine::Ease::InCubic),
                    Tween::MoveLocal(panel, rest, kSeconds).Ease(engine::Ease::InCubic), std::move(onEnd));
}

Tween GUIManager::DoAnimHide(engine::SceneObject& panel, const engine::SceneObject* icon, Action onEnd) {
    // Seconds. The panel reaches the icon a little before it has disappeared, and the map takes clicks only
    // when everything is over.
    constexpr float kMove = 0.2f, kShrink = 0.25f, kBlock = 0.35f;
    BlockWhileZooming(kBlock);
    const Vec3 rest = RestOf(panel);
    const Vec3 goal = icon ? icon->Position() : panel.Position();
    return PlayZoom(*this, panel, rest, Tween::Scale(panel, {}, kShrink).Ease(engine::Ease::OutCubic),
                    Tween::Move(panel, goal, kMove).Ease(engine::Ease::OutCubic), std::move(onEnd));
}

// Returns false if the screen has no icon or no panel. Then nothing moves, and `finish` isn't called.
bool GUIManager::GrowOutOfMap(BaseView& opened, const Action& finish) {
    const auto view = opened.DView();
    const auto icon = FindPointInWorldMap(opened.DynamicType());
    if (!view || !view->panel || !icon) return false;
    view->IsShowAnimPlaying = true;
    for (const auto& companion : CompanionsOf(opened)) DoAnimShow(*companion->panel, *icon, {});
    zoom = DoAnimShow(*view->panel, *icon, finish);
    FadeAlong(zoom, *view, *view->panel);
    return true;
}

// If a picture has been taken of the screen, the picture shrinks, and otherwise the panel. Returns false if
// the screen has no icon, or nothing that can shrink. Then `finish` isn't called.
bool GUIManager::ShrinkIntoMap(BaseView& closing, const Action& finish) {
    // Each closing of the tower's screen takes 1 from `stackPopup`, even if the screen doesn't shrink.
    if (closing.IsA(Screen_TowerInfoView::DescribedType())) --*TowerInfoView::stackPopup;
    View& view = *closing.DView();
    const auto icon = FindPointInWorldMap(closing.DynamicType());
    const bool hasPicture = view.Screenshot && view.Screenshot->ShownPicture();
    // The gun shop shrinks even without an icon, and then stays in its place.
    const bool hasGoal = icon || closing.IsA(Screen_WeaponShopView::DescribedType());
    const bool canShrink = hasPicture || view.panel;
    if (!hasGoal || !canShrink) return false;
    for (const auto& companion : CompanionsOf(closing)) companion->HidePanel();
    if (hasPicture) view.HidePanel();
    engine::SceneObject& shown = hasPicture ? view.Screenshot->Object() : *view.panel;
    zoom = DoAnimHide(shown, icon.Get(), finish);
    FadeAlong(zoom, view, shown);
    return true;
}

}  // namespace Orvale
