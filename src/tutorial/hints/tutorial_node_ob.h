#pragma once

#include <optional>

#include "engine/ui/widgets.h"

namespace Orvale {

class HintNode;
struct TutorialConfig;

// Shows a hint on the screen: a dark cover with a hole over the hint's control, a text, an arrow, and other
// things that the hint's row asks for. Hints use the same overlay one after the other, and Show sets
// everything anew. All lengths are for a screen of 1280 x 720 pixels.
class TutorialNodeOB : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr const char* kTemplate = "Prefab/UI/Tutorial/TutorialNodeOB";

    // The differences between the kinds of hints.
    struct Style {
        // With 1, the text and the arrow touch the middle of the control. Larger factors move them away.
        engine::Vec2 tipFactor, arrowFactor;
        bool isDecorated = false;  // fades in, and can have a finger, an outline and a panel behind the text
        bool hasDialog = false;    // a larger panel behind the text
        bool hasFrame = true;      // a frame around the control
        float seconds = 0;         // the hint ends by itself after this time; 0: it stays
        // The place of the text on a narrow screen. Without a value, `tipFactor` decides.
        std::optional<engine::Vec2> tipWhenNarrow = {};
        std::string name = "tutorialNodeOB";  // the first part of the overlay's name; the hint's id follows
    };
    void Show(HintNode& node, const Style& style);
    void Hide();
    void LayAround(const engine::SceneObject& target);  // moves the hole, the text and the arrow to `target`
    void PulseFrame();                                  // the frame closes in on the control once
    // Ends the hint. If the overlay shows no hint, this only moves the main sequence on to its next step.
    void NextClick();
    void OnClick();                                       // the player has touched the dark cover
    void OnSkipTutorial() { Object().SetActive(false); }  // nothing in the game calls this

    engine::Ref<engine::Label> lbTip, lbTouchToContinue;
    engine::Ref<engine::Box> colliderUGUI;  // the hole in the cover
    engine::Ref<engine::Image> spImange;    // the arrow

private:
    void OnFrame() override;
    void ShowTip(const TutorialConfig& row, const Style& style);
    void ShowArrow(const TutorialConfig& row, engine::Vec2 factor);
    void ShowDecorations(const TutorialConfig& row, bool isDecorated);
    void AutoHideFinger();  // hides the arrow after some seconds, in spite of the name
    // The overlay is invisible while the hint waits for a signal, and during a pause.
    void ShowUnlessHeldBack();
    // `onThing` calls these two when the player touches the thing that the hint explains.
    void OnPressThing();
    void OnClickThing();
    void RunTimer();  // fades the overlay out and ends the hint when its time is over

    engine::Ref<engine::CanvasGroup> allGo;   // everything that the overlay shows
    engine::Ref<engine::CutOut> allCollider;  // the dark cover
    // A hint can explain a thing in the battle, which takes no touches itself. This area lies over the thing
    // and takes them.
    engine::Ref<engine::TouchArea> onThing;
    // `atNode` lies on the middle of the control and contains the other parts. `goImange` turns and moves the
    // arrow, `goTouch` is the finger, and `over` is the frame around the control.
    engine::Ref<engine::Box> atNode, textBG, textBGOutline, goDialog, goImange, goTouch, spOutlineCircle,
        spOutlineRect, over;

    engine::Ref<HintNode> tuto;         // the hint that shows now
    bool waitedForSignal = false;       // whether the hint is invisible, because no signal has allowed it yet
    bool forceStopAfterSecond = false;  // whether the hint ends by itself, at `timeStop`
    float timeStop = 0;                 // seconds of game time
    bool playHideEffect = false;        // whether the overlay is fading out already
};

}  // namespace Orvale
