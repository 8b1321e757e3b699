// Lightning falls on an enemy, and stays in him for a while: it leaps to whoever is near, and back.

#include "effects/beams/zeus_chain_effect.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class ZeusSkill : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float LightInterval = 0.2f, DmgInterval = 1;  // seconds

    Routine<> Live() override {
        const GunSkills& gun = launch->gunSkills;
        const bool isHuge = Object().LocalScale().x > 1;
        Effect::Play(bolt, Position() + launch->player->zeusBoltPos * (isHuge ? 2 : 1))
            ->SetSize(isHuge ? 2.5f : 1)
            .SetEnd(Position());
        Hit(*launch->target, gun.ZeusDmgRate);

        Contacts reached;
        light = due = 0;
        for (float age = 0; age < gun.ZeusDuration; age += Time::Delta()) {
            const Targets::Zombies near = Others();
            for (const auto& enemy : reached.New(near)) Chain(*enemy);
            if (!near.empty()) LeapTo(*near[Random::Range(0, static_cast<int>(near.size()))], near.size());
            co_await NextFrame();
        }
    }

    // About once a second it strikes each of those near, and each time also the one on whom it fell.
    void LeapTo(ZombieBase& next, std::size_t count) {
        light += Time::Delta();
        due += Time::Delta() * static_cast<float>(count);
        if (due > DmgInterval) {
            due = light = 0;
            Chain(next);
            if (launch->target.IsAlive()) Hit(*launch->target, launch->gunSkills.ZeusSubDmgRate);
        } else if (light > LightInterval) {
            light = 0;
            ZeusChainEffect::Strike(Source(), next.HeadPosition());
        }
    }

    Targets::Zombies Others() const {
        Targets::Zombies near = Targets::InDisc(Position(), reach);
        std::erase_if(near, [&](const auto& enemy) { return enemy.Get() == launch->target.Get(); });
        return near;
    }
    Vec3 Source() const {
        return launch->target ? launch->target->HeadPosition() : Position() + Vec3::Up() * 1.5f;
    }
    void Chain(ZombieBase& enemy) const {
        ZeusChainEffect::Strike(Source(), enemy.HeadPosition());
        Hit(enemy, launch->gunSkills.ZeusSubDmgRate);
    }

    float reach = 4, light = 0, due = 0;
    TemplateRef bolt;
};
DESCRIBE(ZeusSkill, reach, bolt)

}  // namespace Orvale
