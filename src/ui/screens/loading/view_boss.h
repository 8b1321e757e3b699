#pragma once

#include "engine/ui/widgets.h"
#include "ui/screens/loading/boss_loading_skill_info.h"

namespace Orvale {

struct BattleConfig;

// The boss's page on the loading screen before a boss battle: his name, advice on how to beat him, and his
// skills. Skills that he doesn't use in this battle are pale. LoadInBattle shows his figure behind this page.
// If there is a painted picture of the boss, it covers the figure. In a hijack, the boss is an armoured car.
// Then the page has only the car's name and picture.
class ViewBoss : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const BattleConfig& battleConfig);
    // The text id of the advice on how to beat the battle's boss, or 0 if there is none.
    static int AdviceFor(const BattleConfig& battle);

    engine::Ref<engine::Label> _txtBossDescription;
    engine::ListOf<BossLoadingSkillInfo> bossLoadingSkillInfos;

private:
    void ShowPicture(engine::Image& image, const std::string& name);
    void ShowSkills(const BattleConfig& battleConfig);

    engine::Ref<engine::SceneObject> _oldFormat;  // for the car of a hijack
    engine::Ref<engine::SceneObject> _newFormat;  // for all bosses
    engine::Ref<engine::SceneObject> details;     // the advice and the skills
    engine::Ref<engine::Image> _imgBossOldFormat, _imgBoss;
    engine::Ref<engine::Label> _txtBossNameOldFormat, _txtBossName;
};

}  // namespace Orvale
