#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

struct DailyBonusConfig;

// Shows one day's gift. Nothing opens it: DailyBonusGui shows what was claimed.
class PopupConfirmReceiveGift : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;

    engine::Ref<engine::Label> _amount, _description;
    engine::Ref<engine::Image> _icon;

private:
    void OnSceneStart() override;
    void ShowGift(const DailyBonusConfig& gift);

    engine::Ref<engine::Button> _closeBtn;
};

}  // namespace Orvale
