#pragma once

#include <vector>

#include "engine/ui/scroll_view.h"

namespace Orvale {

// Shows the player what is in a list: it scrolls to an item and back to the first one, or only back.
// Meanwhile he can neither drag the list nor use the bar above it.
class IntroductoryScroll : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetItems(std::vector<engine::Ref<engine::SceneObject>> items) { ListItem = std::move(items); }
    void SetScrollTutorial();  // from the far end to the first item
    void SetupAutoScrollHorizontal(int index, bool first) { Setup(index, first); }
    void SetupAutoScrollVertical(int index, bool first) { Setup(index, first); }

    bool Moving = false;

private:
    void OnFrame() override;
    void OnDisable() override;
    void Setup(int index, bool first);  // `first`: on the way there, else on the way back
    bool Scroll(float speed);           // true when it has arrived
    engine::Routine<> FinishSoon();
    void Finish();

    engine::Ref<engine::ScrollView> ScrollRectRef;
    std::vector<engine::Ref<engine::SceneObject>> ListItem;
    float speedScrollForward = 0.02f, speedScrollBack = 0.02f;  // part of the way in a frame

    bool firstScroll = false, autoScroll = false;
    float counter = 0;
    engine::Vec2 start, destination;
    engine::RoutineHandle finish;
};

}  // namespace Orvale
