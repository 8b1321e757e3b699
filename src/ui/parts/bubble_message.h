#pragma once

#include "engine/ui/canvas_group.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// A short notice that rises and fades. It also does so while the game's time stands still.
class BubbleMessage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The BubbleMessage that was created last. If there is none, one is made from its template.
    static engine::Ref<BubbleMessage> Instance();

    void Show(std::string_view m);  // does nothing while an earlier notice is visible

private:
    void OnCreate() override;

    engine::Ref<engine::CanvasGroup> _panel;
    engine::Ref<engine::Label> _txtMessage;
};

}  // namespace Orvale
