#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

// A text beside the button of a rewarded ad ("RV" means rewarded video). The text says that this ad also
// replaces the next ad between two battles. Some players see another text instead: how many more rewarded ads
// they have to watch to get rid of the ads between battles for good.
class TextCountRemainRV : public engine::Component {
    DESCRIBED(engine::Component)

private:
    void OnEnable() override;
    void OnFrame() override;

    engine::Ref<engine::Label> txtDesc;
};

}  // namespace Orvale
