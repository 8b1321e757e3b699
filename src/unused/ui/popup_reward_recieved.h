#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "ui/assets/object_to_pool.h"
#include "ui/view.h"

namespace Orvale {

// A row of rewards under a title, which two buttons scroll. Nothing opens it, and nothing fills the row.
class PopupRewardRecieved : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;
    void OnNext() { ScrollByItems(kItemsInView); }
    void OnPre() { ScrollByItems(-kItemsInView); }

    engine::Ref<engine::Label> _title;
    engine::Ref<engine::ScrollView> _scrollRewards;
    std::vector<engine::Ref<ObjectToPool>> _itemDisplay;

private:
    static constexpr int kItemsInView = 4;

    void OnSceneStart() override;
    void OnCloseClick();
    void UpdateRewards();
    void ScrollByItems(int items);

    engine::Ref<engine::Button> _closeBtn, _btnNext, _btnPre;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    engine::Tween scrolling;
};

}  // namespace Orvale
