#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct BattleConfig;
struct ConfigBossLoadingSkillRecord;

class BossLoadingSkillInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigBossLoadingSkillRecord& skill, bool isActive);

private:
    engine::Ref<engine::Image> _imgSkill;
    engine::Ref<engine::Label> _txtSkillName;
    engine::Colour _activeTextColor, _unactiveTextColor;
};

// What the screen before a boss's battle tells of him: his skills, with those of this battle lit. His figure
// and his name are the screen's own, as for any enemy; a picture of him, where there is one, covers the
// figure.
class ViewBoss : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const BattleConfig& battleConfig);

    engine::Ref<engine::Label> _txtBossDescription;
    engine::ListOf<BossLoadingSkillInfo> bossLoadingSkillInfos;

private:
    void ShowPicture(const std::string& name);

    engine::Ref<engine::SceneObject> _newFormat;
    engine::Ref<engine::Image> _imgBoss;
};

}  // namespace Orvale
