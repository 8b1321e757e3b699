#pragma once

#include <vector>

#include "engine/ui/scroll_view.h"

namespace Orvale {

// Scrolls a list by itself, to show the player what it contains. During this time, he can't scroll the list
// or use the bar at the top of the screen.
class IntroductoryScroll : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetItems(std::vector<engine::Ref<engine::SceneObject>> items) { ListItem = std::move(items); }
    void SetScrollTutorial();  // from the far end to the first item
    // Both do the same, because the list knows its direction. They scroll to an item. With `first`, the list
    // then scrolls back to the first item.
    void SetupAutoScrollHorizontal(int index, bool first) { Setup(index, first); }
    void SetupAutoScrollVertical(int index, bool first) { Setup(index, first); }

    bool Moving = false;  // whether the list scrolls; stays true for ten frames after the end

private:
    void OnFrame() override;
    void OnDisable() override;
    void Setup(int index, bool first);
    bool Scroll(float speed);  // true when the list has reached `destination`
    engine::Routine<> FinishSoon();
    void Finish();

    engine::Ref<engine::ScrollView> ScrollRectRef;
    std::vector<engine::Ref<engine::SceneObject>> ListItem;
    float speedScrollForward = 0.02f, speedScrollBack = 0.02f;  // parts of the way per frame

    bool firstScroll = false;  // whether the list scrolls, and has to scroll back afterwards
    bool autoScroll = false;   // whether the list scrolls for the last time
    float counter = 0;         // the part of the way that is done, from 0 to 1
    engine::Vec2 start, destination;
    engine::RoutineHandle finish;
};

}  // namespace Orvale
