#pragma once

#include "engine/ui/text_widget.h"

namespace PimLibs::UI::Tutorial {

// A message box of a TutorialDialog.
class TutorialDialogMsg : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void SetText(const std::string& text);

private:
    engine::Ref<engine::Label> message;
};

}  // namespace PimLibs::UI::Tutorial
