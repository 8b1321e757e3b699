#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// One feature of the event.
class WhatsNewPage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetContent(const engine::Ref<engine::Picture>& sprWhatsNew, int id1, int id2, float scale);

private:
    engine::Ref<engine::Image> imgWhatsNew;
    engine::Ref<engine::Label> txtWhatsNew, txtDesc;
};

// The rules of the event, and a page for each of its features.
class PopupWhatsNew : public View {
    DESCRIBED(View)
public:
    static inline engine::PerRun<bool> Zoom{true};  // it grows, as after the event's greeting

    void PreRender() override;

private:
    void OnCreate() override;
    void OnButtonNextClick() { scrollSnap->ShowPage(scrollSnap->Page() + 1); }
    void OnButtonCloseClick();
    void ShowPageMark(int page);

    engine::Ref<engine::SceneObject> overlay;
    engine::Ref<engine::Label> txtEventRule;
    engine::Ref<engine::ScrollView> scrollSnap;
    engine::ListOf<WhatsNewPage> whatsNewPage;
    engine::ListOf<engine::Image> marks;  // one for each page
    engine::Ref<engine::Button> btnNext;
};

}  // namespace Orvale
