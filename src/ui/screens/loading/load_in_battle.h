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

// The loading screen before a battle. It shows one enemy of the battle, and a hint: a text about one of his
// strong or weak points, with a line from the text to this point. Each load shows another enemy, and when an
// enemy comes again, another hint. Before a boss battle, the boss's page (ViewBoss) takes the place of the
// hint.
class LoadInBattle : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Returns 0 if this screen is shown. Some battles show a hint of LoadOutBattle instead: for them this
    // returns the row of ConfigAfterLoading with the hint, and shows nothing.
    int Show();
    void Hide();

    // Chooses the enemy who presents the chosen battle, and his hints. The mission card calls this, too, so
    // that both show the same enemy. The result is nullptr if the table is empty.
    static ConfigBeforeLoadingRecord* GetConfigBeforeLoadingRecord();
    // The model with which screens show an enemy: the template Prefab/Portrait/NAME, or if there is none, the
    // template that battles use. Absent until the enemy's bundle has been downloaded.
    static engine::TemplateRef PortraitOf(const ZombieRecord& zombie);

    // For developers: CheatRow shows another row of the table, and CheatText another hint of the row. A
    // `direction` of 1 stands for the next one, and -1 for the one before.
    std::pair<int, int> CheatRow(int direction);  // returns the row's battle id and the hint's index
    int CheatText(int direction);                 // returns the hint's index

private:
    void OnFrame() override;
    void ChooseEnemy();
    void ShowHint();
    void ShowRule(const BattleConfig* battle);  // explains the battle's special rule, if there is one
    void UpdateCallOut();  // draws the line from the text to the point on the moving enemy

    engine::Ref<engine::SceneObject> ViewZombie;  // everything that belongs to the hint
    engine::Ref<class ViewBoss> ViewBoss;         // the boss's page
    engine::Ref<engine::ModelView> figure;        // draws the enemy's model
    engine::Ref<engine::Label> zombieName;
    engine::Ref<engine::CanvasGroup> canvasGroup;  // covers the screen until the enemy can be shown
    // The panels for the hint's text: the first is to the left of the enemy, the second to his right. The
    // other lists hold the labels in the two panels.
    std::vector<engine::Ref<engine::Box>> nodeStart;
    std::vector<engine::Ref<engine::Label>> Description;
    std::vector<engine::Ref<engine::SceneObject>> WeakPoints, StrongPoints;
    engine::Ref<engine::Box> nodeDes;       // the mark on the enemy's strong or weak point
    engine::Ref<engine::Box> line0, line1;  // from the mark to a bend, and from there to the panel
    engine::Ref<engine::SceneObject> rule;  // a panel for battles with a special rule
    engine::Ref<engine::Label> ruleName, ruleText;

    const ZombieRecord* zombie = nullptr;  // the enemy or boss who is shown
    bool isFigureShown = false;            // whether the enemy's model has been loaded
    std::string HintTarget;                // the bone that the line leads to; empty without a hint
    int leftRight = 0;                     // the panel in use: 0 is the left one, 1 the right one
};

}  // namespace Orvale
