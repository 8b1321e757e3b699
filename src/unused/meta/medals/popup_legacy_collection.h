#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// An older collection of skins, which nothing opens.
class PopupLegacyCollection : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;
    void InitItems(const std::vector<int>& /*skins*/) {}

private:
    void OnSceneStart() override;

    engine::Ref<engine::Label> _title;
    engine::Ref<engine::Button> _closeBtn, _buyBtn;
};

}  // namespace Orvale
