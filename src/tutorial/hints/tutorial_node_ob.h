#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

class HintNode;
struct TutorialConfig;

// What a hint shows: a cover that leaves its control open, a tip, an arrow, and what else its row asks for.
// Its lengths are those of a screen of 1280 x 720. Nothing of one show is left at the next.
class TutorialNodeOB : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // In what the kinds of hints differ.
    struct Style {
        engine::Vec2 tipFactor, arrowFactor;  // times the way from the control to their middle
        bool isDecorated = false;             // fades in, with finger, outline and a ground below the tip
        bool hasDialog = false, hasFrame = true;
        float seconds = 0;  // after which it ends by itself
    };
    void Show(HintNode& node, const TutorialConfig& row, const Style& style);
    void PulseFrame();
    void NextClick();
    void OnClick();  // on the cover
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
    void FollowNode();
    void RunTimer();

    engine::Ref<engine::CanvasGroup> allGo;
    engine::Ref<engine::CutOut> allCollider;
    engine::Ref<engine::Box> atNode, textBG, textBGOutline, goDialog, goImange, goTouch, spOutlineCircle,
        spOutlineRect, over;

    engine::Ref<HintNode> tuto;
    bool forceStopAfterSecond = false, playHideEffect = false;
    float timeStop = 0;
};

}  // namespace Orvale
