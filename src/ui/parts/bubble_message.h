#pragma once

#include "engine/ui/canvas_group.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// A short notice that floats up and fades, also while the game stands still.
class BubbleMessage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<BubbleMessage> Instance();  // the last one made; the usual one when there is none

    void Show(std::string_view m);  // not while another is seen

private:
    void OnCreate() override;

    engine::Ref<engine::CanvasGroup> _panel;
    engine::Ref<engine::Label> _txtMessage;
};

}  // namespace Orvale
