// Whoever goes wherever a dot shows, and takes what he finds there, has none left.
#include <gtest/gtest.h>

#include <map>
#include <set>

#include "engine/scene/scene.h"
#include "engine/ui/motion.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "tests/support/outbreak.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/notification_dot.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale::test {
namespace {

using Dot = engine::Ref<NotificationDot>;

std::set<std::string> IconsWithDots() {
    std::set<std::string> icons;
    for (const auto& icon : ControlMapView::instance()->mapPoints)
        for (const Dot& dot : icon ? std::vector{icon->notifier, icon->blueNotifier} : std::vector<Dot>())
            if (dot->IsActive() && dot->IsShowing()) icons.insert(std::string(icon->funcName));
    return icons;
}

bool IsArrowOfList(const Dot& dot) {
    return dot->Notifiers.size() == 1 && dynamic_cast<ScrollNotifier*>(dot->Notifiers[0].get());
}

engine::Ref<engine::Popup> TopPopup() {
    const auto open = engine::FindAll<engine::Popup>();
    return open.empty() ? nullptr : open.back();
}

// What lies within comes later in the tree than what leads there. A popup covers all others.
Dot NextDot(std::map<const void*, int>& tries) {
    const auto popup = TopPopup();
    Dot next;
    for (const Dot& dot : engine::FindAll<NotificationDot>())
        if (dot->IsActive() && dot->IsShowing() && !IsArrowOfList(dot) &&
            (!popup || dot->Object().GetAbove<engine::Popup>() == popup) &&
            (!next || tries[dot.Get()] <= tries[next.Get()]))
            next = dot;
    if (next) ++tries[next.Get()];
    return next;
}

// Films, presentations and boxes that are being opened.
bool SeesWhatHeGot(RealGame& game) {
    const GUIManager& screens = *GUIManager::instance();
    if (screens.IsCurrentView<Screen_ReceiveWeaponView>())
        game.Play("wait for Continue\ntap Continue\nwait 1 seconds");
    else if (const auto free = engine::FindObject("redDot"); free && Popup_BoxGachaView::Live())
        game.Play("tap btn_OpenBox\nwait 1 seconds");
    else if (GUIManager::BlockBack())
        game.Play(Popup_BoxGachaView::Live() ? "tap 0.5 0.03\nwait 0.3 seconds" : "wait 1 seconds");
    else if (const auto prize = engine::FindObject("panelReward"))
        game.Play("tap 0.5 0.03\nwait 1 seconds");
    else if (Popup_BoxGachaView::Live())
        game.Play("back\nwait 1 seconds");
    else
        return false;
    return true;
}

bool Claims(RealGame& game) {
    for (const std::string name : {"btnClaim", "BtnClaim"})
        if (const auto found = engine::FindObject(name);
            found && found->Get<engine::Button>()->IsInteractable()) {
            game.Play("tap " + name + "\nwait 1 seconds");
            return true;
        }
    return false;
}

void Press(RealGame& game, const NotificationDot& dot) {
    if (const auto list = dot.Object().GetAbove<engine::ScrollView>())
        list->ScrollTo(*dot.Get<engine::Box>(), 0);
    if (const auto button = dot.Object().GetAbove<engine::Button>())
        button->Click();
    else if (const auto tab = dot.Object().GetAbove<engine::Toggle>())
        tab->SetOn(true);
    else
        game.Play("tap UseLook");  // beside which it stands
    game.Run(1.2f);
}

void FollowDots(RealGame& game) {
    game.Run(2);
    const std::set<std::string> icons = IconsWithDots();
    EXPECT_GT(icons.size(), 2u);
    for (const std::string& icon : icons) {
        SCOPED_TRACE(icon);
        game.Play("tap " + icon + "Icon\nwait 1.5 seconds");
        std::map<const void*, int> tries;
        int step = 0;
        for (int idle = 0; step < 300 && idle < 5; ++step) {
            if (SeesWhatHeGot(game) || Claims(game)) continue;
            const Dot next = NextDot(tries);
            idle = next ? 0 : idle + 1;  // the wheel turns
            next ? Press(game, *next) : game.Run(1);
        }
        EXPECT_LT(step, 300) << "some stay";
        while (!GuiManager::instance()->CheckOnWorldMap() || TopPopup()) game.Play("back\nwait 1 seconds");
        game.Run(1);
        EXPECT_FALSE(IconsWithDots().contains(icon));
    }
}

TEST(DotsLeadOn, AtHome) {
    for (const char* profile : {"passes", "weeks"}) {
        SCOPED_TRACE(profile);
        RealGame game(profile, R"({"skip_tutorial": 1})");
        game.GoToMap();
        FollowDots(game);
    }
}

TEST(DotsLeadOn, InTheOutbreak) {
    OutbreakGame game(3);
    game.Enter();
    game.WinNextBattle();
    FollowDots(game);
}

}  // namespace
}  // namespace Orvale::test
