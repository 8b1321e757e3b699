#pragma once

#include "tutorial/hints/hint_node.h"

namespace Orvale {

// A step of the main sequence. It ends after so many uses, or by a touch, and the saved step goes on.
class TutorialNode : public HintNode {
    DESCRIBED(HintNode)
public:
    // The hint of this id on a control, which is given one unless it has it.
    template <class Kind = TutorialNode>
    static engine::Ref<TutorialNode> AddTo(engine::SceneObject& control, int id) {
        for (const auto& node : control.GetAll<TutorialNode>())
            if (node->idControl == id) return node;
        const engine::Ref<Kind> node = control.Add<Kind>();
        node->idControl = id;
        node->InitNode();
        return node;
    }
    // How a screen tells of a click. It counts only while a hint plays; the node may be absent.
    static void ForwardClick(const engine::Ref<TutorialNode>& node);
    // Saves this step as the one that a sequence has reached. True when the sequence is over.
    static bool SaveReached(int step, int& savedStep, ConfigTutorial& table);

    virtual void InitNode();  // finds its row
    void InitIfDue();         // unless the player is through its sequence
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

    void OnSceneStart() override { InitIfDue(); }
    virtual ConfigTutorial& Table() const;
    virtual int& SavedStep() const;
    virtual int StepAfter(int step) const { return step + 1; }
    virtual DTutorialManager::Nodes& Registry() const { return *DTutorialManager::nodes; }
    bool TakesInput() const;
    void CountUse(bool counts) { useCount += counts && TakesInput(); }
    bool WaitOutDelay();  // true: its row has one, and it shows itself afterwards
    void BeginShow(const TutorialNodeOB::Style& style);

private:
    static engine::Routine<> ShowMeDelay(engine::Ref<TutorialNode> node, float seconds);
    TutorialNodeOB::Style PlainStyle() const;
    bool IsAboutTheFight() const;

    bool isEnd = false;
    std::int64_t timeTouchCont = 0;  // the second of the wall clock after which a touch goes on
};

}  // namespace Orvale
