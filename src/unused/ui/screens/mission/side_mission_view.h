#pragma once

#include "engine/ui/text_widget.h"
#include "ui/view.h"

namespace Orvale {

// Says from which mission on side missions are open. Nothing shows it.
class SideMissionView : public View {
    DESCRIBED(View)
private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> lockEndLessTxt1, lockEndLessTxt2;
};

}  // namespace Orvale
