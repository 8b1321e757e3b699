#pragma once

#include "engine/ui/widgets.h"
#include "ui/screens/loading/boss_loading_skill_info.h"

namespace Orvale {

struct BattleConfig;

// What the screen before a boss's battle tells of him: his skills, with those of this battle lit. His figure
// is the screen's own, as for any enemy; a picture of him, where there is one, covers it. The farm's car has
// only picture and name.
class ViewBoss : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const BattleConfig& battleConfig);
    static int AdviceFor(const BattleConfig& battle);  // the text on how to beat its boss; 0 without one

    engine::Ref<engine::Label> _txtBossDescription;
    engine::ListOf<BossLoadingSkillInfo> bossLoadingSkillInfos;

private:
    void ShowPicture(engine::Image& image, const std::string& name);
    void ShowSkills(const BattleConfig& battleConfig);

    engine::Ref<engine::SceneObject> _oldFormat, _newFormat, details;
    engine::Ref<engine::Image> _imgBossOldFormat, _imgBoss;
    engine::Ref<engine::Label> _txtBossNameOldFormat, _txtBossName;
};

}  // namespace Orvale
