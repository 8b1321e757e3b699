#include "ui/busy_view.h"

#include "engine/input/input.h"
#include "game/helpers/game_text.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/parts/bubble_message.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(BusyView, isSpinning)

std::string BusyView::GetBackWarning() const {
    return std::string(isSpinning ? GUIManager::CAN_NOT_BACK : "");
}

void BusyView::SetSpinning(bool spins) {
    isSpinning = spins;
    if (const auto& bar = TopPersistentHUD::Instance()) bar->SetButtonsInteractable(!spins);
}

// While the top bar's buttons are off, the bar ignores the device's back key. So that the player gets an
// answer all the same, a bubble says "Just a moment, please."
void BusyView::OnFrame() {
    if (isSpinning && engine::Input::BackPressed())
        BubbleMessage::Instance()->Show(DUtil::GetString(SharedText::kJustAMoment));
}

void BusyView::OnDisable() {
    if (isSpinning) SetSpinning(false);
}

}  // namespace Orvale
