// One of three glasses falls, as its clip says, and judges whoever stands there.

#include "core/list_extensions.h"
#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBED_ENUM(FinalJudgementGlassType, int, None = 0, Judge = 1, Executioner = 2, Death = 3)

struct FinalJudgementSkillSet {
    DESCRIBED_RECORD()
    int judgeWeight = 1, executionerWeight = 1, deathWeight = 1;
};
DESCRIBE(FinalJudgementSkillSet, judgeWeight, executionerWeight, deathWeight)

class FinalJudgementGlass : public SkillItem {
    DESCRIBED(SkillItem)
    void OnGlassHitGround() { hasHitGround = true; }

    Routine<> Live() override {
        hasHitGround = false;
        SetTurn(Rotation::Look((launch->player->Position() - Position()).Flat()));
        co_await Until([this] { return hasHitGround; });
        for (const auto& enemy : Targets::InBall(Position(), _range)) {
            const bool isOutright =
                GlassType == FinalJudgementGlassType::Executioner && Random::Range(0, 100) < 5;
            Hit(*enemy, damageRate, {.withGunDamage = true, .kills = isOutright});
            if (GlassType == FinalJudgementGlassType::Judge)
                launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = 2});
        }
        Effect::Play(blast, Position());
        shakeCameraData.Play(launch->Gun());
        co_await Seconds(_destroyDelay);
    }
    FinalJudgementGlassType GlassType = FinalJudgementGlassType::Judge;
    float _range = 3.5f, _destroyDelay = 1, damageRate = 5;
    TemplateRef blast;
    ShakeCameraData shakeCameraData;
    bool hasHitGround = false;
};
DESCRIBE(FinalJudgementGlass, GlassType, _range, _destroyDelay, damageRate, blast, shakeCameraData,
         OnGlassHitGround)

class FinalJudgementSkill
    : public CrowdSkill<SkillFamily<DamageType::FinalJudgement, FinalJudgementSkillSet>> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const std::vector<std::pair<int, TemplateRef>> glasses = {
            {currentSkillSet.judgeWeight, _judgeGlassPrefab},
            {currentSkillSet.executionerWeight, _executionerGlassPrefab},
            {currentSkillSet.deathWeight, _deathGlassPrefab}};
        const auto drawn = ListExtensions::RandomElementByWeight(
            glasses, [](const auto& glass) { return static_cast<float>(glass.first); });
        launch->Spawn<FinalJudgementGlass>(drawn.second, Targets::StandingPoint(hit.zombie->Position()));
    }
    TemplateRef _judgeGlassPrefab, _executionerGlassPrefab, _deathGlassPrefab;
};
DESCRIBE(FinalJudgementSkill, _skillSets, _judgeGlassPrefab, _executionerGlassPrefab, _deathGlassPrefab)

}  // namespace Orvale
