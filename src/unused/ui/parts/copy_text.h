#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

// Shows the same text as another label.
class CopyText : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override { txt = Get<engine::TextWidget>(); }
    void OnLateFrame() override { txt->SetText(target->Text()); }

    engine::Ref<engine::TextWidget> txt, target;
};

}  // namespace Orvale
