#include "engine/scene/template.h"
#include "ui/dialogs/d_message_box_cortana.h"
#include "ui/dialogs/d_message_box_reward_list.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

namespace {

// The one box of its kind on the canvas. Its first use makes it, hidden.
template <class Dialog>
engine::Ref<Dialog> SharedBox(engine::SceneObject& canvas, const std::string& name) {
    if (const auto made = canvas.Find<Dialog>(name)) return made;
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
