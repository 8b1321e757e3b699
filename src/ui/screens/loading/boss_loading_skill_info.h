#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigBossLoadingSkillRecord;

// A row on the loading screen before a boss battle: one of the boss's skills, with picture and name.
class BossLoadingSkillInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `isActive`: the boss uses the skill in the coming battle. Otherwise the row is half transparent.
    void Init(const ConfigBossLoadingSkillRecord& skill, bool isActive);

private:
    engine::Ref<engine::Image> _imgSkill;
    engine::Ref<engine::Label> _txtSkillName;
    engine::Colour _activeTextColor, _unactiveTextColor;
};

}  // namespace Orvale
