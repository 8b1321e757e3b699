#pragma once

#include "tutorial/battle_hold.h"
#include "tutorial/d_tutorial_manager.h"
#include "tutorial/hints/tutorial_node_ob.h"

// Hints on controls, by the rows of ConfigTutorial. Nothing in the game calls their ShowMe; docs/hints.md
// tells why.
namespace Orvale {

class ConfigTutorial;

// What all kinds share. A node hears the button or touch area of its own object.
class HintNode : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void ShowMe() = 0;
    virtual void EndShow() = 0;  // and the node goes
    virtual void UpdateByTutorial() {}
    virtual bool WaitsForSignal() const { return false; }

    virtual void OnClick() {}
    virtual void OnPress() {}
    virtual void OnRelease() {}
    virtual void OnDrag(engine::Vec2) {}
    virtual void OnDragEnd() {}

    int idControl = 0;
    TutorialConfig* myconfig = nullptr;
    bool isShowing = false, isShowDone = false;
    engine::Ref<TutorialNodeOB> tutorialNodeUI;

protected:
    void OnCreate() override;
    void OnDestroy() override;
    virtual void SetIsTutorialPlay(bool plays) { DTutorialManager::isTutorialPlay = plays; }
    bool HasRow() const;  // or it logs that
    TutorialNodeOB::Style DecoratedStyle() const;
    void ShowOverlay(const TutorialNodeOB::Style& style);
    void GiveAllBack();

private:
    void HearPress(const engine::Touch&) { OnPress(); }
    void HearClick(const engine::Touch&) { OnClick(); }
    void HearDrag(const engine::Touch& touch);
    void HearRelease(const engine::Touch&);

    BattleHold hold;
    bool isDragged = false;
};

// A step of the main sequence. It ends after so many uses, or by a touch, and the saved step goes on.
class TutorialNode : public HintNode {
    DESCRIBED(HintNode)
public:
    // Gives a control the hint of this id, unless it has one.
    template <class Kind = TutorialNode>
    static void AddTo(engine::SceneObject& control, int id) {
        for (const auto& node : control.GetAll<TutorialNode>())
            if (node->idControl == id) return;
        const engine::Ref<Kind> node = control.Add<Kind>();
        node->idControl = id;
        node->InitNode();
    }

    virtual void InitNode();  // finds its row
    void ShowMe() override;
    void EndShow() override;
    void UpdateByTutorial() override;
    bool WaitsForSignal() const override;
    void OnClick() override { CountUse(idControl != kAimingId); }
    void OnRelease() override { CountUse(idControl != kAimingId); }
    void OnDrag(engine::Vec2 delta) override { CountUse(idControl == kAimingId && delta != engine::Vec2{}); }
    void OnSkipTutorial();

    int useCount = 0;

protected:
    static constexpr int kAimingId = 1;

    void OnSceneStart() override;
    virtual ConfigTutorial& Table() const;
    virtual int& SavedStep() const;
    virtual int StepAfter(int step) const { return step + 1; }
    virtual DTutorialManager::Nodes& Registry() const { return *DTutorialManager::nodes; }
    bool TakesInput() const;
    void CountUse(bool counts) { useCount += counts && TakesInput(); }
    bool StartsDelay();
    void BeginShow(const TutorialNodeOB::Style& style);

private:
    TutorialNodeOB::Style PlainStyle() const;

    std::int64_t timeTouchCont = 0;  // the second of the wall clock after which a touch goes on
};

// A step of the second sequence. Only its owner ends it.
class TutorialNode2 : public TutorialNode {
    DESCRIBED(TutorialNode)
public:
    void EndShow() override;
    void UpdateByTutorial() override {}
    void OnClick() override {}
    void OnRelease() override {}
    void OnDrag(engine::Vec2) override {}

private:
    void OnSceneStart() override;
    void SetIsTutorialPlay(bool plays) override { DTutorialManager::isTutorialPlay2 = plays; }
    ConfigTutorial& Table() const override;
    int& SavedStep() const override;
    int StepAfter(int step) const override { return step == 2 || step == 3 ? 5 : step + 1; }
    DTutorialManager::Nodes& Registry() const override { return *DTutorialManager::nodes2; }

    bool DisableColliderWhenDone = false;
};

// Never shows.
class TutorialNodeSniper : public TutorialNode {
    DESCRIBED(TutorialNode)
public:
    void InitNode() override {}
    void ShowMe() override {}
    void EndShow() override {}
};

// A step of the main sequence in a battle. By its id it waits for a wave or for the moment to throw a
// grenade, or counts how often the aim comes to rest on an enemy. InitNode must have been called.
class TutorialNodeNew : public TutorialNode {
    DESCRIBED(TutorialNode)
public:
    void ShowMe() override;
    void EndShow() override;
    void OnDrag(engine::Vec2 delta) override;
    void OnDragEnd() override;

private:
    void OnSceneStart() override;
    void OnFrame() override;
    bool PassCondition();
    bool HasFrame() const { return idControl < 37 || idControl > 39; }
    engine::Routine<> CheckConditionWave(int wave);
    engine::Routine<> CheckConditionGrenade();
    engine::Routine<> CheckAimZombie(float seconds);
    void CountRest();

    bool HideAfterTutor = false;
    bool isPassCondition = false, checkforcus = false;
    float waitTime = 0, waitTimeGrenadeTut = 0, timecheckforcus = 0;
    engine::RoutineHandle condition;
};

// Shown once to each player, with the camera held, until a node of this kind is touched.
class TutorialNodeTrigger : public HintNode {
    DESCRIBED(HintNode)
public:
    void ShowMe() override;
    void EndShow() override;
    void OnClick() override;
    void OnPress() override { OnClick(); }
    void OnRelease() override { OnClick(); }
    void OnDrag(engine::Vec2) override { OnClick(); }

    static inline engine::PerRun<bool> isShow;
    static inline engine::PerRun<std::map<int, engine::Ref<TutorialNodeTrigger>>>
        nodes;  // the first of each id

private:
    void OnSceneStart() override;
    void SetIsTutorialPlay(bool plays) override;
};

// Shows its object the first time that it is asked to.
class OneTimeShowComp : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetActive(bool disableIfShowed);

private:
    std::string _prefKey;
};

}  // namespace Orvale
