/*
 * Fills a popup with a title and skins and fades it in; both of its buttons close it.
 */
#include "unused/meta/medals/popup_legacy_collection.h"

#include "ui/gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupLegacyCollection, _title, _closeBtn, _buyBtn)

void PopupLegacyCollection::OnSceneStart() {
    for (const auto& button : {_closeBtn, _buyBtn})
        button->SetClick([] {
            GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
            // Comes after the popup has been sent back, and is skipped when there is no popup
            // controller.
            if (const auto& queue = PopupController::Instance()) queue->Pop(0.5f);
        });
}

void PopupLegacyCollection::Render(UIState* state) {
    _title->SetText(state->popupLegacyCollection.title);
    InitItems(state->popupLegacyCollection.listSkinId);
    // Starting from zero makes every Render fade in anew.
    CanvasGroup().SetAlpha(0);
    CanvasGroup().FadeTo(1, 0.5f);
}

}  // namespace Orvale
