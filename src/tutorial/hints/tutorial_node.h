#pragma once

#include "tutorial/hints/hint_node.h"

namespace Orvale {

// A hint of the main sequence. A sequence has many hints, one for each step, and the game saves which step
// the player has reached. The hint ends when the player has used its control often enough. With `isShowNext`
// in its row, the hint also ends with a touch anywhere else. After its end, the next step follows.
class TutorialNode : public HintNode {
    DESCRIBED(HintNode)
public:
    // Returns the hint with this id on `control`, and adds it if the control has none.
    template <class Kind = TutorialNode>
    static engine::Ref<TutorialNode> AddTo(engine::SceneObject& control, int id) {
        for (const auto& node : control.GetAll<TutorialNode>())
            if (node->idControl == id) return node;
        const engine::Ref<Kind> node = control.Add<Kind>();
        node->idControl = id;
        node->InitNode();
        return node;
    }
    // With this, a screen reports a click on the hint's control. The click counts only while a hint plays.
    // `node` may be empty.
    static void ForwardClick(const engine::Ref<TutorialNode>& node);
    // Writes the reached step into `savedStep`. After the last step of the first phase, the rest of the
    // sequence is skipped. Returns whether the sequence is over.
    static bool SaveReached(int step, int& savedStep, ConfigTutorial& table);

    virtual void InitNode();  // finds the row of this hint, and lists the hint in Registry()
    void InitIfDue();         // the same, but only for a player who has not finished the sequence
    void ShowMe() override;
    void EndShow() override;
    void UpdateByTutorial() override;
    bool WaitsForSignal() const override;
    // The hint about aiming counts only drags. All others count only clicks and releases.
    void OnClick() override { CountUse(idControl != kAimingId); }
    void OnRelease() override { CountUse(idControl != kAimingId); }
    void OnDrag(engine::Vec2 delta) override { CountUse(idControl == kAimingId && delta != engine::Vec2{}); }
    void OnSkipTutorial();  // nothing in the game calls this

    int useCount = 0;  // how often the player has used the control since the hint began to show

protected:
    static constexpr int kAimingId = 1;  // the `idControl` of the hint about aiming

    void OnSceneStart() override { InitIfDue(); }
    virtual ConfigTutorial& Table() const;
    virtual int& SavedStep() const;  // the step that the player has reached
    virtual int StepAfter(int step) const { return step + 1; }
    // Where all hints of the sequence are listed.
    virtual DTutorialManager::Nodes& Registry() const { return *DTutorialManager::nodes; }
    bool TakesInput() const;  // whether the hint shows, and the player has reached its step
    void CountUse(bool counts) {
        if (counts && TakesInput()) ++useCount;
    }
    // If the row has a delay, this returns true, and the hint calls ShowMe again after the delay.
    bool WaitOutDelay();
    void BeginShow(const TutorialNodeOB::Style& style);  // shows the hint, and counts its uses from 0

private:
    // Static, because the hint can be destroyed during the delay.
    static engine::Routine<> ShowMeDelay(engine::Ref<TutorialNode> node, float seconds);
    TutorialNodeOB::Style PlainStyle() const;
    bool IsAboutTheFight() const;  // whether the hint makes sense only during a battle

    bool isEnd = false;  // whether EndShow was called
    // If the row has `isShowNext`, the player can end the hint with a touch from this moment on. In seconds
    // since the beginning of 2011.
    std::int64_t timeTouchCont = 0;
};

}  // namespace Orvale
