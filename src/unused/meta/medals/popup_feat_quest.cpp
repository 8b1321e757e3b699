/*
 * Shows a quest in the left or the right item, by the sign of the given x, and goes back when a
 * touch begins outside the clickable boxes.
 */
#include "unused/meta/medals/popup_feat_quest.h"

#include <algorithm>

#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupFeatQuest, _leftItem, _rightItem, _clickables)

void PopupFeatQuest::Render(UIState* state) {
    // Read before _item is assigned below, as it is null only until the first Render.
    const bool isFirst = !_item;
    _position = state->PopupFeatQuestData.popupPosition;
    const bool isLeft = _position.x > 0;
    _leftItem->Object().SetActive(isLeft);
    _rightItem->Object().SetActive(!isLeft);
    _item = isLeft ? _leftItem : _rightItem;
    _item->SetPosition(_position);
    _item->ShowQuest(state->PopupFeatQuestData.featId);
    if (isFirst) StartRoutine(PlaceOnceLaidOut());
}

engine::Routine<> PopupFeatQuest::PlaceOnceLaidOut() {
    // The position is read after the wait, so a Render in those three frames is respected.
    for (int i = 0; i < 3; ++i) co_await engine::EndOfFrame();
    _item->SetPosition(_position);
}

void PopupFeatQuest::OnFrame() {
    const auto& touches = engine::Input::Touches();
    if (!IsActive() || touches.empty() || !touches.front().Began()) return;
    const auto isHit = [&](const auto& box) {
        return box->AreaOnScreen().Contains(touches.front().position);
    };
    if (std::ranges::none_of(_clickables, isHit)) GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace Orvale
