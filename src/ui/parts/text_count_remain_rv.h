#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

// Tells how many more rewarded ads it takes to be rid of the ads between battles.
class TextCountRemainRV : public engine::Component {
    DESCRIBED(engine::Component)

private:
    void OnEnable() override;
    void OnFrame() override;

    engine::Ref<engine::Label> txtDesc;
};

}  // namespace Orvale
