#pragma once

#include "ui/framework/view_manager.h"
#include "unused/ui/framework/tutorial/tutorial.h"

namespace PimLibs::Tutorial {

// Until its view closes. It has no `Type`: only a factory of one's own makes it.
class WaitViewEndTutorial : public Tutorial, private UI::IViewStateListenser {
public:
    WaitViewEndTutorial(TutorialManager& manager, const TutorialData& data);
    ~WaitViewEndTutorial() override { StopListening(); }
    void Dispose() override;

private:
    void StopListening();
    void OnPopView(UI::View& view) override;
    void OnPushView(UI::View&) override {}
    void OnChangeView(UI::View&) override {}
    void OnRemoveView(UI::View&) override {}

    engine::Ref<UI::ViewManager> viewManager;
};

}  // namespace PimLibs::Tutorial
