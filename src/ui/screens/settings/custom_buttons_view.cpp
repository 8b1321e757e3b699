#include "ui/screens/settings/custom_buttons_view.h"

#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/loss_question.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/screens/wrappers/top_bars.h"

namespace Orvale {

DESCRIBE(CustomButtonsView, FireArea, AimArea, BtnFire, BtnReload, BtnChangeGun, BtnAimDownSights, BtnAim, BG,
         OnSwitchSideClick, OnButtonCloseClick, OnResetClick, OnSaveClick)

namespace {

// The titles of three messages. The text of each message has the next number.
constexpr int kUnsavedLayoutTitle = 104042, kSavedLayoutTitle = 104044, kResetLayoutTitle = 104046;

// The layout that the player is changing. In these names, CBD is the layout of the buttons. SaveCBD stores
// it, and LoadCBD takes the stored one again.
ButtonLayout::Data& CurrentLayout() { return DSystem::instance()->userData->CBDCurrent; }

void AskAboutLayout(int title, DMessageBox::Action yes) {
    AskAboutLoss(DUtil::GetString(title), DUtil::GetString(title + 1), std::move(yes));
}

}  // namespace

void CustomButtonsView::Show() {
    View::Show();
    if (isHUBShowing.has_value()) return;  // the screen is open already
    const bool isOverMap = Screen_CustomButtonsView::LayerType() == ViewLayerType::Main;
    isHUBShowing = isOverMap && GUIManager::IsHUBActive();
    GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), false);
    if (const auto hud = MainUIEvent::Current()) hud->SetcontrollUIActive(false);  // the battle's own buttons
    BG->SetActive(isOverMap);
    DSystem::instance()->LoadCBD();
    saved = CurrentLayout();
    Apply(saved);
}

void CustomButtonsView::Hide() {
    View::Hide();
    const auto hadBar = std::exchange(isHUBShowing, std::nullopt);
    const bool isGameEnding = !DSystem::instance() || !GameDirector::IsValid();
    if (!hadBar || isGameEnding) return;
    DSystem::instance()->LoadCBD();  // drops what hasn't been saved
    if (*hadBar) GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), true);
    if (const auto hud = MainUIEvent::Current()) hud->SetcontrollUIActive(true);
}

void CustomButtonsView::Apply(const ButtonLayout::Data& layout) {
    Controls().Apply(layout);
    // The middle of the side for aiming, as shares of the screen's width and height.
    const engine::Vec2 middle{layout.IsAimLeft ? 0.25f : 0.75f, 0.42f};
    BtnAim->SetAnchor({middle, middle});
    BtnAim->SetOffset(layout.BtnAimPos);
}

// The player may be dragging a button, so the layout follows the buttons all the time.
void CustomButtonsView::OnLateFrame() {
    if (isHUBShowing.has_value()) Controls().ReadInto(CurrentLayout());
}

void CustomButtonsView::OnSwitchSideClick() {
    ButtonLayout::SwitchSides(CurrentLayout());
    Apply(CurrentLayout());
}

void CustomButtonsView::OnButtonCloseClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    const auto close = [] {
        ControlMapHelper::UpdateCountFrameClick();  // or the map below would take the same click, too
        GUIManager::instance()->BackHandle(Screen_CustomButtonsView::LayerType());
    };
    if (CurrentLayout() == saved)
        close();
    else
        AskAboutLayout(kUnsavedLayoutTitle, close);
}

void CustomButtonsView::OnResetClick() {
    if (CurrentLayout() == DSystem::instance()->CBDDefault->Data) return Reset();  // nothing to lose
    AskAboutLayout(kResetLayoutTitle, [self = engine::Ref(this)] {
        if (self) self->Reset();
    });
}

void CustomButtonsView::Reset() {
    CurrentLayout() = DSystem::instance()->CBDDefault->Data;
    saved = CurrentLayout();
    Apply(saved);
    DSystem::instance()->SaveCBD();
}

void CustomButtonsView::OnSaveClick() {
    saved = CurrentLayout();
    DSystem::instance()->SaveCBD();
    DMessageBox::instance()->ShowNotice(DUtil::GetString(kSavedLayoutTitle),
                                        DUtil::GetString(kSavedLayoutTitle + 1));
}

}  // namespace Orvale
