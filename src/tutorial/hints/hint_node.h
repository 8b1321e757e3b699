#pragma once

#include "engine/input/input.h"
#include "tutorial/battle_hold.h"
#include "tutorial/d_tutorial_manager.h"
#include "tutorial/hints/tutorial_node_ob.h"

namespace Orvale {

class ConfigTutorial;

// What all hints on controls and things share. Each shows a row of ConfigTutorial. Nothing in the game calls
// their ShowMe; docs/hints.md tells why.
class HintNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void ShowMe() = 0;
    virtual void EndShow() = 0;  // and the node goes
    virtual void UpdateByTutorial() {}
    virtual bool WaitsForSignal() const { return false; }

    // It hears the touch area and the button of its own object.
    virtual void OnClick() {}
    virtual void OnPress() {}
    virtual void OnRelease() {}
    virtual void OnDrag(engine::Vec2) {}
    virtual void OnDragEnd() {}

    int idControl = 0;
    bool isToldOfClicks = false;  // by its screen, so it doesn't listen to the button
    TutorialConfig* myconfig = nullptr;
    bool isShowing = false, isShowDone = false;
    engine::Ref<TutorialNodeOB> tutorialNodeUI;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    virtual void SetIsTutorialPlay(bool plays) { DTutorialManager::isTutorialPlay = plays; }
    virtual void ShowDone() { isShowDone = true; }
    void PauseAllZombie();
    void ResumeAllZombie() { hold.ResumeEnemies(); }

    void FindRowIn(const ConfigTutorial& table);
    bool HasRow() const;  // or it logs that
    TutorialNodeOB::Style DecoratedStyle() const;
    void ShowOverlay(const TutorialNodeOB::Style& style);
    void GiveAllBack();

private:
    void HearButton();
    void HearPress(const engine::Touch&) { OnPress(); }
    void HearClick(const engine::Touch&);
    void HearDrag(const engine::Touch& touch);
    void HearRelease(const engine::Touch&);
    engine::Routine<> CountRelease();

    BattleHold hold;
    bool isDragged = false, isLetGo = false;
};

}  // namespace Orvale
