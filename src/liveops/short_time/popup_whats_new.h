#pragma once

#include "engine/core/per_run.h"
#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// A page that explains one feature of the event, with a picture, a title and a text.
class WhatsNewPage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetContent(const engine::Ref<engine::Picture>& sprWhatsNew, int titleId, int textId, float scale);

private:
    engine::Ref<engine::Image> imgWhatsNew;
    engine::Ref<engine::Label> txtWhatsNew, txtDesc;  // the title and the text
};

// Explains the event: its first page shows the rules, and each further page one feature.
class PopupWhatsNew : public View {
    DESCRIBED(View)
public:
    // Whether the popup grows when it opens, and shrinks when it closes. The popup sets this to false
    // when it closes, so callers who want the animation set it to true each time.
    static inline engine::PerRun<bool> Zoom{true};

    void PreRender() override;

private:
    void OnCreate() override;
    void OnButtonNextClick() { scrollSnap->ShowPage(scrollSnap->Page() + 1); }
    void OnButtonCloseClick();
    void ShowPageMark(int page);  // also hides the button "Next" on the last page

    engine::Ref<engine::SceneObject> overlay;  // the part of the popup that grows and shrinks
    engine::Ref<engine::Label> txtEventRule;
    engine::Ref<engine::ScrollView> scrollSnap;
    engine::ListOf<WhatsNewPage> whatsNewPage;
    engine::ListOf<engine::Image> marks;  // a mark for each page
    engine::Ref<engine::Button> btnNext;
};

}  // namespace Orvale
