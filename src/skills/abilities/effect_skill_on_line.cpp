#include "skills/abilities/effect_skill_on_line.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/timer.h"
#include "terms/skill_type.h"

namespace Orvale {

using namespace engine;

DESCRIBE(EffectSkillOnLine)

void EffectSkillOnLine::PlayEffect(Ref<SceneObject> goStart, Ref<SceneObject> goEnd, float timeAlive) {
    constexpr float kSecondsWithoutBolt = 1;  // how long this object lives without an effect to show
    goNode1 = goStart;
    goNode2 = goEnd;
    // Step 5 of the lightning ability is the bolt between two enemies.
    const std::string path = ConfigManager::instance()->configSkillSpAbEff()->GetSkillSpAbEff(
        Skill_Type::Lightning, StepSkill::Step5);
    if (goStart && goEnd && !path.empty())
        if (const auto spawned = EffectPoolManager::instance()->SpawnEff(path)) bolt = spawned->Get<Effect>();
    OnFrame();
    Timer::After(
        bolt ? timeAlive : kSecondsWithoutBolt, [this] { Object().Destroy(); }, this);
}

void EffectSkillOnLine::OnFrame() {
    if (!bolt || !goNode1 || !goNode2) return;
    bolt->SetPosition(goNode1->Position());
    bolt->SetEnd(goNode2->Position());
}

void EffectSkillOnLine::OnDestroy() {
    if (bolt) bolt->Finish();
}

}  // namespace Orvale
