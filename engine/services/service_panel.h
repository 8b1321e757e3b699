#pragma once

#include <functional>
#include <string_view>

#include "engine/ui/widgets.h"

namespace engine {

// What an outside service draws in front of the whole game: an ad, a form, a list. It runs on real time,
// takes every touch and the back key, and has a cross.
//
//     ServicePanel::Open("UI/Services/Consent", [](int answer) { … });
//
// Buttons of the page answer with "click": { "call": "Answer", "with": 1 }.
class ServicePanel final : public Component {
    DESCRIBED(Component)
public:
    static constexpr int kClosed = 0;  // by the cross or the back key

    // `onAnswer` hears once, when the panel has gone.
    static Ref<ServicePanel> Open(std::string_view page, std::function<void(int answer)> onAnswer = {});
    static bool IsAnyOpen();

    const Ref<SceneObject>& Page() const { return page; }
    void SetClosable(bool isClosable);  // or it has no cross for now
    void Answer(int value);

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    Ref<SceneObject> room, page;  // where the page is put, and the page
    Ref<Button> btnClose;
    std::function<void(int)> onAnswer;
    bool isOver = false;
};

// A page of plain lines.
class ServiceList final : public Component {
    DESCRIBED(Component)
public:
    static void Open(std::string_view title, const std::vector<std::string>& lines);

private:
    Ref<Label> title;
    ListOf<Label> rows;
};

// The page of an ad that the game makes for itself: one of its pictures, with the time that is left.
class AdPage final : public Component {
    DESCRIBED(Component)
public:
    static constexpr int kWhole = 1;  // it was shown to its end

    // A rewarded one can be closed at any time, others when their time is over. `waits`: they stay until
    // then.
    static void Open(int picture, bool isRewarded, float seconds, bool waits,
                     std::function<void(bool isWhole)> onEnd);

private:
    void OnFrame() override;
    void ShowTime(float left);

    std::vector<Ref<SceneObject>> pictures;
    Ref<Label> txtTime;
    Ref<Image> bar;
    int rewardText = 0, waitText = 0;

    Ref<ServicePanel> panel;
    bool isRewarded = false, waits = false;
    float seconds = 0, start = 0;
};

}  // namespace engine
