#pragma once

#include <functional>
#include <string_view>

#include "engine/ui/widgets.h"

namespace engine {

// A panel in front of the whole game, in which a service shows a page: an ad, a form or a list. While it is
// open, the game gets no touches and no back key. The player can close the panel with a cross.
//
//     ServicePanel::Open("UI/Services/Consent", [](int answer) { … });
//
// A button of the page with "click": { "call": "Answer", "with": 1 } closes the panel, and the answer is 1.
class ServicePanel final : public Component {
    DESCRIBED(Component)
public:
    static constexpr int kClosed = 0;  // the answer if the player uses the cross or the back key

    // `page` is the path of a template. `onAnswer` is called once, when the panel is closed.
    static Ref<ServicePanel> Open(std::string_view page, std::function<void(int answer)> onAnswer = {});
    static bool IsAnyOpen();

    const Ref<SceneObject>& Page() const { return page; }
    void SetClosable(bool isClosable);  // shows or hides the cross, without which the back key does nothing
    void Answer(int value);             // closes the panel

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    Ref<SceneObject> room;  // the object below which the page is put
    Ref<SceneObject> page;
    Ref<Button> btnClose;  // the cross
    std::function<void(int)> onAnswer;
    bool isOver = false;  // Answer was called
};

// A page with a title and lines of text.
class ServiceList final : public Component {
    DESCRIBED(Component)
public:
    static void Open(std::string_view title, const std::vector<std::string>& lines);

private:
    Ref<Label> title;
    ListOf<Label> rows;
};

// The page of an ad. It shows a picture of the game itself, and the time that is left.
class AdPage final : public Component {
    DESCRIBED(Component)
public:
    static constexpr int kWhole = 1;  // the panel's answer if the ad was shown to its end

    // The player can close a rewarded ad at any time, which costs him the reward. Other ads can't be closed
    // before `seconds` are over. Then an ad with `waits` stays until the player closes it, and all others
    // close by themselves. `picture` chooses one of `pictures`; higher numbers begin again with the first.
    static void Open(int picture, bool isRewarded, float seconds, bool waits,
                     std::function<void(bool isWhole)> onEnd);

private:
    void OnFrame() override;
    void ShowTime(float secondsLeft);

    std::vector<Ref<SceneObject>> pictures;
    Ref<Label> txtTime;
    Ref<Image> bar;                    // fills up until the ad is over
    int rewardText = 0, waitText = 0;  // ids of the texts that tell the time left, for rewarded and other ads

    Ref<ServicePanel> panel;
    bool isRewarded = false, waits = false;
    float seconds = 0;  // how long the ad lasts
    float start = 0;    // when the panel opened, as Time::RealNow tells it
};

}  // namespace engine
