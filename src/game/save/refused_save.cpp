/*
 * Waits as a routine until the map is the current game state and a message box exists that shows
 * nothing, then puts up a notice, so that it replaces no message the player is still reading.
 */
#include "game/save/refused_save.h"

#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"

namespace Orvale {

namespace {

constexpr int kSaveRefusedText = 3025;

}  // namespace

engine::Routine<> RefusedSave::Tell() {
    co_await engine::Until([] {
        return GameHub::instance()->gameCurState == GameState::GAME_STATE_MAP && DMessageBox::instance() &&
               !DMessageBox::instance()->IsMessageBoxShowing();
    });
    DMessageBox::instance()->ShowNotice(DUtil::GetString(SharedText::kError),
                                        DUtil::GetString(kSaveRefusedText));
}

}  // namespace Orvale
