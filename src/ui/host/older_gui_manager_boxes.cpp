#include "engine/scene/template.h"
#include "ui/dialogs/d_message_box_cortana.h"
#include "ui/dialogs/d_message_box_reward_list.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

namespace {

// Returns the message box with this name. The canvas has only one of each kind. A missing box is made from
// its template, and is hidden at first.
template <class Dialog>
engine::Ref<Dialog> SharedBox(engine::SceneObject& canvas, const std::string& name) {
    if (const auto existing = canvas.Find<Dialog>(name)) return existing;
    const auto object = engine::Template::Named("Prefab/UI/GuiManager/_UICamera/" + name)->Clone(&canvas);
    object->SetName(name);
    object->SetActive(false);
    return object->template Get<Dialog>();
}

}  // namespace

engine::Ref<DMessageBoxRewardList> GuiManager::dMessageBoxRewardList() {
    return SharedBox<DMessageBoxRewardList>(UIRoot(), "222DMessageBoxRewardList");
}

engine::Ref<DMessageBoxCortana> GuiManager::dMessageBoxCortana() {
    return SharedBox<DMessageBoxCortana>(UIRoot(), "223DMessageBoxCortana");
}

}  // namespace Orvale
