#pragma once

#include "engine/ui/widgets.h"
#include "tutorial/battle_hold.h"
#include "tutorial/hints/simple_tutorial_node.h"

namespace Orvale {

class TweenTextMatrix;

// Pages that introduce an enemy or a control while the battle stands still. However the overlay is switched
// off, the battle goes on. Nothing in the game starts one.
class IntroductionOverlay : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnClick();  // completes the page, or turns it

protected:
    bool Begin(const std::vector<SimpleTutorial>& tutorial);  // false without a page
    virtual void TweenDone();                                 // the first page may come
    virtual void CompleteAllStep() { TutorialDone(); }
    void TutorialDone() { Object().SetActive(false); }
    void OnDisable() override;

    engine::Ref<engine::Box> arrow;
    engine::Ref<engine::SceneObject> cover;  // with all that is seen

private:
    void ShowNext();
    void CompleteText() { completeText = true; }
    void PauseAllZombie();
    void ResumeAllZombie() { hold.ResumeEnemies(); }

    engine::Ref<engine::Label> lbText;
    engine::Ref<TweenTextMatrix> tweenText;
    engine::Ref<engine::Button> covercollider;
    std::vector<std::string> texts;
    int curTextIndex = 0;
    bool completeText = false;
    BattleHold hold;
};

}  // namespace Orvale
