#pragma once

#include <vector>

#include "ui/view.h"
#include "unused/meta/medals/feat_quest_item.h"

namespace Orvale {

// A feat's quest beside the feat. A press elsewhere closes it.
class PopupFeatQuest : public View {
    DESCRIBED(View)
public:
    void Render(UIState* state) override;

private:
    void OnFrame() override;
    engine::Routine<> PlaceOnceLaidOut();

    engine::Ref<FeatQuestItem> _leftItem, _rightItem, _item;
    std::vector<engine::Ref<engine::Box>> _clickables;
    engine::Vec3 _position;
};

}  // namespace Orvale
