#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/scene/template.h"
#include "engine/ui/widgets.h"

namespace engine {
class ModelView;
}

namespace Orvale {

struct BattleConfig;
struct ConfigBeforeLoadingRecord;
struct ZombieRecord;

// The screen before a battle: one of its enemies, with a line to a strong or a weak point of it. Each load
// shows the next enemy and the next point.
class LoadInBattle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    int Show();  // not 0: this row of the after-loading table is to be shown instead
    void Hide();

    // The enemy that presents the chosen battle; the mission card shows the same. None in an empty table.
    static ConfigBeforeLoadingRecord* GetConfigBeforeLoadingRecord();
    // What screens show of an enemy: Prefab/Portrait/NAME, else its own template. Absent until its bundle is
    // there.
    static engine::TemplateRef PortraitOf(const ZombieRecord& zombie);

    // For developers, to go through the table. The first returns the row's battle and the number of its hint,
    // the second the number of the hint.
    std::pair<int, int> CheatRow(int direction);
    int CheatText(int direction);

private:
    void OnFrame() override;
    void ChooseEnemy();
    void ShowHint();
    void ShowRule(const BattleConfig* battle);
    void UpdateCallOut();

    engine::Ref<engine::SceneObject> ViewZombie;
    engine::Ref<class ViewBoss> ViewBoss;
    engine::Ref<engine::ModelView> figure;
    engine::Ref<engine::Label> zombieName;
    engine::Ref<engine::CanvasGroup> canvasGroup;     // lies over the screen until the enemy is there
    std::vector<engine::Ref<engine::Box>> nodeStart;  // left and right, with the texts below them
    std::vector<engine::Ref<engine::Label>> Description;
    std::vector<engine::Ref<engine::SceneObject>> WeakPoints, StrongPoints;
    engine::Ref<engine::Box> nodeDes, line0, line1;
    engine::Ref<engine::SceneObject> rule;  // of a battle that has one
    engine::Ref<engine::Label> ruleName, ruleText;

    const ZombieRecord* zombie = nullptr;
    bool isFigureShown = false;
    std::string HintTarget;  // a bone
    int leftRight = 0;
};

}  // namespace Orvale
