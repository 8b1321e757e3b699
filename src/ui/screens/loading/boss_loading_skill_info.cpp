#include "ui/screens/loading/boss_loading_skill_info.h"

#include "config/tables/loading/config_boss_loading.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(BossLoadingSkillInfo, _imgSkill, _txtSkillName, _activeTextColor, _unactiveTextColor)

void BossLoadingSkillInfo::Init(const ConfigBossLoadingSkillRecord& skill, bool isActive) {
    _imgSkill->SetAlpha(isActive ? 1 : 0.5f);
    _imgSkill->SetPicture(GUIManager::instance()->GetSpriteLoading(skill.skillSprite));
    _txtSkillName->SetTextId(skill.skillName);
    _txtSkillName->SetColour(isActive ? _activeTextColor : _unactiveTextColor);
}

}  // namespace Orvale
