/*
 * Drives three separate widgets: a popup that shows once and reports its end to the popup
 * controller, a friend invitation panel that fills its labels and adjusts its layout to the
 * screen, and an achievement row that slides out and returns. They share no state with one
 * another.
 */
#include "unused/services/older_widgets.h"

#include "game/helpers/game_text.h"
#include "game/time_scale_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(NewSettingPopup, Hide, OnGoToSetting)
DESCRIBE(GuiFBEvent, friendMarker, btnExitFB, infoPanelFB, myFriendsPanelFB, myFriendsContainerFB,
         inFriendsPanelFB, inFriendsContainerFB, tagGroupFB, Init, AutoScaleIphoneX, AutoScale34)
DESCRIBE(AchievementItem, goGui, MoveOut, MoveIn)

using engine::Box, engine::Vec2;

namespace {
constexpr float kEndOfEntry = 0.5f;
constexpr int kFriendsText = 5350;
}  // namespace

// ---- The popup

void NewSettingPopup::Show() {
    // Already shown: the popup stays inactive, but Pop must still be called, as Hide does, so that
    // the controller isn't left waiting for it.
    if (TimeScaleManager::instance()->HasShowHomeScenePopup())
        return PopupController::Instance()->Pop(kEndOfEntry);
    Object().SetActive(true);
    TimeScaleManager::instance()->SetShowPopup();
}

void NewSettingPopup::Hide() {
    Object().SetActive(false);
    PopupController::Instance()->Pop(kEndOfEntry);
}

void NewSettingPopup::OnGoToSetting() {
    ControlMapHelper::UpdateNotifySettings();
    Hide();
}

// ---- Inviting friends

void GuiFBEvent::Init() {
    // Stops at the shorter of the two lists. The first label gets 3, the second 10; labels beyond
    // the fourth keep their text.
    for (std::size_t i = 0; i < friendMarker.size() && i < std::size(INVITE_FRIEND_MARKER); ++i)
        friendMarker[i]->SetTextId(kFriendsText, INVITE_FRIEND_MARKER[i].friends);
}

// Adds to the present offset, so a second call would move the button by another 50. Call it once
// for each layout.
void GuiFBEvent::AutoScaleIphoneX() { btnExitFB->SetOffset(btnExitFB->Offset() + Vec2{50, 0}); }

// Sets fixed sizes and places, so unlike the method above it can be repeated with the same result.
// The info panel keeps its own height on the screen.
void GuiFBEvent::AutoScale34() {
    infoPanelFB->Object().SetLocalScale({0.85f, 0.85f, 1});
    infoPanelFB->SetOffset({10, infoPanelFB->Offset().y});
    for (const auto& [panel, container] :
         {std::pair(myFriendsPanelFB, myFriendsContainerFB), {inFriendsPanelFB, inFriendsContainerFB}}) {
        panel->SetSize({530, 390});
        panel->SetOffset({-35, 36});
        container->Object().SetLocalScale({0.8f, 0.8f, 1});
        container->SetOffset({0, 137});
    }
    tagGroupFB->SetOffset({7, 253});
}

// ---- Achievements

void AchievementItem::MoveOut() {
    constexpr float kOutside = 1000;
    // Finishes a slide still under way before the position is read and a new slide takes over the
    // row.
    tweener.Complete();
    const engine::Vec3 here = Object().LocalPosition();
    tweener =
        engine::Tween::MoveLocal(Object(), {kOutside, here.y, here.z}, timeMove).Ease(engine::Ease::OutQuad);
}

void AchievementItem::MoveIn() {
    // A slide left running would move the row away again after it is put back at 0.
    tweener.Complete();
    const engine::Vec3 here = Object().LocalPosition();
    Object().SetLocalPosition({0, here.y, here.z});
    // Told last, when the row is back in place, so the handler may fill it anew.
    if (onReceivedAchievement) onReceivedAchievement(achievementId);
}

}  // namespace Orvale
