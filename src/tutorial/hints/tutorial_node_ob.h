#pragma once

#include <optional>

#include "engine/ui/widgets.h"

namespace Orvale {

class HintNode;
struct TutorialConfig;

// What a hint shows: a cover that leaves its control open, a tip, an arrow, and what else its row asks for.
// Its lengths are those of a screen of 1280 x 720. Nothing of one show is left at the next.
class TutorialNodeOB : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr const char* kTemplate = "Prefab/UI/Tutorial/TutorialNodeOB";

    // In what the kinds of hints differ.
    struct Style {
        engine::Vec2 tipFactor, arrowFactor;  // times the way from the control to their middle
        bool isDecorated = false;             // fades in, with finger, outline and a ground below the tip
        bool hasDialog = false, hasFrame = true;
        float seconds = 0;                               // after which it ends by itself
        std::optional<engine::Vec2> tipWhenNarrow = {};  // its place on a narrow screen
        std::string name = "tutorialNodeOB";
    };
    void Show(HintNode& node, const Style& style);
    void Hide();
    void LayAround(const engine::SceneObject& target);
    void PulseFrame();
    void NextClick();  // ends its hint; without one the main sequence goes on all the same
    void OnClick();    // on the cover
    void OnSkipTutorial() { Object().SetActive(false); }

    engine::Ref<engine::Label> lbTip, lbTouchToContinue;
    engine::Ref<engine::Box> colliderUGUI;  // what is left open
    engine::Ref<engine::Image> spImange;    // the arrow

private:
    void OnFrame() override;
    void ShowTip(const TutorialConfig& row, const Style& style);
    void ShowArrow(const TutorialConfig& row, engine::Vec2 factor);
    void ShowDecorations(const TutorialConfig& row, bool isDecorated);
    void AutoHideFinger();
    void ShowUnlessHeldBack();
    void OnPressThing();
    void OnClickThing();
    void RunTimer();

    engine::Ref<engine::CanvasGroup> allGo;
    engine::Ref<engine::CutOut> allCollider;
    engine::Ref<engine::TouchArea> onThing;  // takes the touches for a thing of the world
    engine::Ref<engine::Box> atNode, textBG, textBGOutline, goDialog, goImange, goTouch, spOutlineCircle,
        spOutlineRect, over;

    engine::Ref<HintNode> tuto;  // of whatever kind
    bool waitedForSignal = false;
    bool forceStopAfterSecond = false, playHideEffect = false;
    float timeStop = 0;
};

}  // namespace Orvale
