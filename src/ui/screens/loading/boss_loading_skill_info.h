#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigBossLoadingSkillRecord;

// One of a boss's skills on his page.
class BossLoadingSkillInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigBossLoadingSkillRecord& skill, bool isActive);

private:
    engine::Ref<engine::Image> _imgSkill;
    engine::Ref<engine::Label> _txtSkillName;
    engine::Colour _activeTextColor, _unactiveTextColor;
};

}  // namespace Orvale
