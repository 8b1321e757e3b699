#pragma once

#include "engine/scene/template.h"
#include "ui/framework/presenters/view_presenter.h"

namespace PimLibs::UI::ViewPresenter {

// The place of a template that becomes a part of the view.
class BindView : public ViewPresenter {
    DESCRIBED(ViewPresenter)
private:
    void OnSceneStart() override;
    void OnFrame() override {}

    engine::TemplateRef viewPrefab;
};

}  // namespace PimLibs::UI::ViewPresenter
