#include "ui/framework/presenters/view_presenter.h"

#include "engine/ui/box.h"
#include "ui/framework/utilities.h"
#include "ui/framework/view.h"

namespace PimLibs::UI::ViewPresenter {

DESCRIBE(ViewPresenter, tagObjects, originalTransform)

std::vector<ViewObject> ViewPresenter::GetTagObjects() const {
    std::vector<ViewObject> objects;
    for (const auto& object : tagObjects) objects.push_back({object});
    return objects;
}

engine::Ref<View> ViewPresenter::RootView() const {
    engine::Ref<View> root = parentView;
    while (root && root->GetParentView()) root = root->GetParentView();
    return root;
}

void ViewPresenter::OnFrame() {
    const auto box = Get<engine::Box>();
    if (box && originalTransform) UIUtilities::LayOver(*originalTransform, *box);
}

}  // namespace PimLibs::UI::ViewPresenter
