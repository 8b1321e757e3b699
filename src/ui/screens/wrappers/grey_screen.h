#pragma once

#include "engine/ui/text_widget.h"
#include "ui/view.h"

namespace Orvale {

// Stands in the template of a wrapper whose screen is not made yet: its name, and a button that closes it.
class GreyScreen : public View {
    DESCRIBED(View)
public:
    // A button that leads to a screen stays hidden while this holds: a player never meets a grey box.
    static bool StandsIn(const std::string& templatePath);

    void PreRender() override;

private:
    void OnCloseClick();

    engine::Ref<engine::Label> title;
};

}  // namespace Orvale
