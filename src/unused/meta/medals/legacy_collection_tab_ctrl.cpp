#include "unused/meta/medals/legacy_collection_tab_ctrl.h"

#include "core/event_manager.h"
#include "ui/actions/gear_actions.h"
#include "ui/game_director.h"

namespace Orvale {

DESCRIBE(LegacyCollectionTabCtrl, _image, _lbName, _selected, _tabBtn)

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
