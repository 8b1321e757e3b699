#pragma once

#include "engine/ui/text_widget.h"
#include "ui/view.h"

namespace Orvale {

// Stands in the template of a wrapper whose screen is not made yet: its name, and a button that closes it.
class GreyScreen : public View {
    DESCRIBED(View)
public:
    void PreRender() override;

private:
    void OnCloseClick();

    engine::Ref<engine::Label> title;
};

}  // namespace Orvale
