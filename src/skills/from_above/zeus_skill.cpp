// Lightning falls on an enemy, and stays in him for some seconds. An arc leaps from him to everybody who
// comes near. After that, arcs leap to random neighbours. Some of these arcs are only seen. The others hurt
// the neighbour, and the first enemy again.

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
    static constexpr float LightInterval = 0.2f;  // seconds between arcs that are only seen
    static constexpr float DmgInterval = 1;       // seconds between arcs that do damage

    Routine<> Live() override {
        const GunSkills& gun = launch->gunSkills;
        // launch_table.cpp enlarges this thing for huge enemies.
        const bool isHuge = Object().LocalScale().x > 1;
        // The bolt begins 10 metres above the enemy (`zeusBoltPos`), or 20 for a huge one.
        Effect::Play(bolt, Position() + launch->player->zeusBoltPos * (isHuge ? 2 : 1))
            ->SetSize(isHuge ? 2.5f : 1)
            .SetEnd(Position());
        Hit(*launch->target, gun.ZeusDmgRate);

        Contacts reached;
        sinceArc = sinceDamage = 0;
        for (float age = 0; age < gun.ZeusDuration; age += Time::Delta()) {
            const Targets::Zombies near = Neighbours();
            for (const auto& enemy : reached.New(near)) Chain(*enemy);
            if (!near.empty()) {
                ZombieBase& next = *near[Random::Range(0, static_cast<int>(near.size()))];
                LeapTo(next, near.size());
            }
            co_await NextFrame();
        }
    }

    // Called in each frame with a random neighbour. With more neighbours the clock for damage runs faster, so
    // that each of them is struck about once a second. Between these strikes, arcs without damage are shown.
    void LeapTo(ZombieBase& next, std::size_t neighbours) {
        sinceArc += Time::Delta();
        sinceDamage += Time::Delta() * static_cast<float>(neighbours);
        if (sinceDamage > DmgInterval) {
            sinceDamage = sinceArc = 0;
            Chain(next);
            if (launch->target.IsAlive()) Hit(*launch->target, launch->gunSkills.ZeusSubDmgRate);
        } else if (sinceArc > LightInterval) {
            sinceArc = 0;
            ZeusChainEffect::Strike(Source(), next.HeadPosition());
        }
    }

    Targets::Zombies Neighbours() const {
        Targets::Zombies near = Targets::InDisc(Position(), reach);
        std::erase_if(near, [&](const auto& enemy) { return enemy.Get() == launch->target.Get(); });
        return near;
    }
    // Where the arcs begin: at the head of the first enemy, or at the height of a head if he is gone.
    Vec3 Source() const {
        return launch->target ? launch->target->HeadPosition() : Position() + Vec3::Up() * 1.5f;
    }
    // Strikes one neighbour with an arc that does damage.
    void Chain(ZombieBase& enemy) const {
        ZeusChainEffect::Strike(Source(), enemy.HeadPosition());
        Hit(enemy, launch->gunSkills.ZeusSubDmgRate);
    }

    float reach = 4;                      // metres
    float sinceArc = 0, sinceDamage = 0;  // seconds that LeapTo counts
    TemplateRef bolt;
};
DESCRIBE(ZeusSkill, reach, bolt)

}  // namespace Orvale
