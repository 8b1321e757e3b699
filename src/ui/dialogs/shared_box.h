#pragma once

#include <string>

#include "engine/scene/template.h"
#include "ui/host/gui_manager.h"

namespace Orvale {

// The one box of its kind on the older host's canvas. Its first use makes it, hidden.
template <class Dialog>
engine::Ref<Dialog> SharedBox() {
    engine::SceneObject& root = GuiManager::instance()->UIRoot();
    if (const auto made = root.GetBelow<Dialog>(true)) return made;
    const auto object =
        engine::Template::Named(std::string("Prefab/UI/") + Dialog::DescribedType().name)->Clone(&root);
    object->SetActive(false);
    return object->template Get<Dialog>();
}

}  // namespace Orvale
