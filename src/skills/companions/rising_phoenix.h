#pragma once

#include <optional>

#include "skills/frame/skill_item.h"

namespace Orvale {

// A phoenix that circles the player for some seconds. During this time, his gun fires faster and has more
// critical hits. At the end, the phoenix explodes and hurts all enemies. If the player would die earlier, the
// phoenix explodes at once and saves him.
class RisingPhoenix final : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void SavePlayer();  // gives the player half of his health, and lets the phoenix explode
    // Where the explosion is seen: just before the enemy at whom the player aims. Empty if there is no enemy.
    static std::optional<engine::Vec3> BlastPlace(const PlayerController& player);

private:
    engine::Routine<> Live() override;
    void Launched() override;
    void OnEnd() override;
    void OnFrame() override;
    void Explode() const;  // hurts all enemies; the phoenix itself stays until End
    // Factors for the time between two shots, and for the chance of critical hits.
    void BoostGun(double pace, double criticals) const;

    float until = 0;  // the game time at which the phoenix explodes
};

}  // namespace Orvale
