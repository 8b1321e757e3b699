#pragma once

#include "engine/input/input.h"
#include "tutorial/battle_hold.h"
#include "tutorial/d_tutorial_manager.h"
#include "tutorial/hints/tutorial_node_ob.h"

namespace Orvale {

class ConfigTutorial;

// The base class of the older hints. A hint is a component on the widget or the thing in a battle that it
// explains. Its text and its settings are a row of ConfigTutorial. Nothing in the game calls ShowMe any more,
// so players see none of these hints; docs/hints.md tells more.
class HintNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void ShowMe() = 0;
    virtual void EndShow() = 0;                            // also destroys this component
    virtual void UpdateByTutorial() {}                     // called in every frame while the hint shows
    virtual bool WaitsForSignal() const { return false; }  // true: the hint stays invisible for now

    // What the player does with the object of this hint. If the object has a TouchArea, all of these
    // functions are called. If the object has a Button, only OnClick is called.
    virtual void OnClick() {}
    virtual void OnPress() {}
    virtual void OnRelease() {}           // the end of a touch that was not a click
    virtual void OnDrag(engine::Vec2) {}  // receives how far the touch has moved in this frame
    virtual void OnDragEnd() {}

    int idControl = 0;  // the hint's id, which says which row of ConfigTutorial belongs to this hint
    // True if the screen reports the clicks on the button to this hint. The hint then ignores the button's
    // own reports, or each click would count twice.
    bool isToldOfClicks = false;
    TutorialConfig* myconfig = nullptr;  // the hint's row; null until it is looked up, or if there is none
    bool isShowing = false;              // also true while the hint waits for the delay of its row
    bool isShowDone = false;  // whether the hint has appeared; a plain TutorialNode doesn't set this
    engine::Ref<TutorialNodeOB> tutorialNodeUI;  // shows the hint; none while it doesn't show

protected:
    void OnCreate() override;
    void OnDestroy() override;
    // Notes whether the sequence of this hint is playing.
    virtual void SetIsTutorialPlay(bool plays) { DTutorialManager::isTutorialPlay = plays; }
    virtual void ShowDone() { isShowDone = true; }  // call this when the hint has appeared, not when it ends
    void PauseAllZombie();                          // slows the enemies almost to a standstill
    void ResumeAllZombie() { hold.ResumeEnemies(); }

    void FindRowIn(const ConfigTutorial& table);
    bool HasRow() const;                           // logs an error if there is no row
    TutorialNodeOB::Style DecoratedStyle() const;  // the look of some kinds of hints; see Style::isDecorated
    void ShowOverlay(const TutorialNodeOB::Style& style);  // lets `tutorialNodeUI` show this hint
    void GiveAllBack();                                    // frees the overlay, and lets the enemies go on

private:
    // These receive the events of the Button or the TouchArea, and call OnClick, OnPress and so on.
    void HearButton();
    void HearPress(const engine::Touch&) { OnPress(); }
    void HearClick(const engine::Touch&);
    void HearDrag(const engine::Touch& touch);
    void HearRelease(const engine::Touch&);
    engine::Routine<> CountRelease();  // calls OnRelease, unless a click follows in the same frame

    BattleHold hold;
    bool isDragged = false;
    bool isLetGo = false;  // the touch has ended in this frame, and no click has followed so far
};

}  // namespace Orvale
