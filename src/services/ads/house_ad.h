#pragma once

#include "engine/services/ads.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// Without a network behind it, the game advertises itself. An ad stands before the whole game: it takes every
// touch and the back key, and its time is real. Closed early, one that pays doesn't pay.
class HouseAd : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void Show(const engine::Ads::Showing& showing, std::function<void(bool isWhole)> onEnd);

private:
    void OnFrame() override;
    void OnDestroy() override;
    void OnCloseClick();
    void End(bool isWhole);

    std::vector<engine::Ref<engine::SceneObject>> pictures;  // one of them is seen
    engine::Ref<engine::Label> txtTime;
    engine::Ref<engine::Button> btnClose;
    engine::Ref<engine::Image> bar;

    engine::Ads::Showing showing{};
    std::function<void(bool)> onEnd;
    float start = 0;
};

}  // namespace Orvale
