#pragma once

#include <vector>

#include "engine/scene/template.h"
#include "engine/ui/widgets.h"
#include "ui/ui_state.h"
#include "ui/view.h"

namespace Orvale {

// An older loading screen. Its bar never moves back.
class LoadingView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void Reset();
    void Render(UIState* state) override;
    void ShowProgressLoading(const LoadingViewData& record, float seconds);
    void ShowTip(int id, bool showRaidBoss);  // from 1; below 0 none

    bool IsCompleted = false;
    engine::Ref<engine::Image> _progressBarValue;

protected:
    virtual void HandleComplete();

private:
    void OnSceneStart() override;

    engine::Ref<engine::SceneObject> _background, _raidBoss;
    engine::Ref<engine::Label> _progressBarValuePercent, _progressBarMessage, _touchToContinueText;
    engine::Ref<engine::Button> _touchToContinue;
    engine::Ref<engine::CanvasGroup> _tipContainer;
    std::vector<engine::TemplateRef> _tipPrefs;
    std::vector<engine::Ref<engine::SceneObject>> _tips;  // each made when it is first shown
    LoadingViewData _loadingData;                         // how far the bar has been sent
    engine::Tween _fillTween;
};

}  // namespace Orvale
