#include "meta/medals/unused/legacy_collection.h"

#include <algorithm>
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "ui/actions/gear_actions.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupLegacyCollection, _title, _closeBtn, _buyBtn)
DESCRIBE(LegacyCollectionQuestCtrl, _lbQuest, _activeObjs, _disabledObjs, _claimBtn, _claimed, Claim)
DESCRIBE(LegacyCollectionTabCtrl, _image, _lbName, _selected, _tabBtn)

void PopupLegacyCollection::OnSceneStart() {
    for (const auto& button : {_closeBtn, _buyBtn})
        button->SetClick([] {
            GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
            if (const auto& queue = PopupController::Instance()) queue->Pop(0.5f);
        });
}

void PopupLegacyCollection::Render(UIState* state) {
    _title->SetText(state->popupLegacyCollection.title);
    InitItems(state->popupLegacyCollection.listSkinId);
    CanvasGroup().SetAlpha(0);
    CanvasGroup().FadeTo(1, 0.5f);
}

void LegacyCollectionQuestCtrl::SetData(int questId, int counter, int current, int, int) {
    _lbQuest->SetText("{0}: {1} ({2}/{3})", engine::Format(DUtil::GetString(10559), questId),
                      engine::Format(DUtil::GetString(10560), counter), std::min(current, counter), counter);
    const bool isDone = current >= counter;
    const bool isClaimed =
        std::ranges::count(DSystem::instance()->userData->claimLegacyCollectionQuestRewards, questId) > 0;
    for (const auto& object : _activeObjs) object->SetActive(isDone);
    for (const auto& object : _disabledObjs) object->SetActive(!isDone);
    _claimBtn->SetActive(isDone && !isClaimed);
    _claimed->SetActive(isDone && isClaimed);
}

void LegacyCollectionTabCtrl::Init(int id, const engine::Ref<engine::PictureAtlas>& atlas,
                                   const std::string& sprite, const std::string& name) {
    ID = id;
    _image->SetAtlas(atlas);
    _image->SetSpriteName(sprite);
    _lbName->SetText(name);
    SetActive(false);
    _tabBtn->SetClick([this] { TabSelect(); });
}

void LegacyCollectionTabCtrl::TabSelect() {
    GameDirector::Events().HandleEvent(
        LegacyCollectionUIActionEvent(LegacyCollelctionUIAction::TabSelect, {engine::Format("id={0}", ID)}));
}

}  // namespace Orvale
