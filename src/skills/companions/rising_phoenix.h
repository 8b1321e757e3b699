#pragma once

#include <optional>

#include "skills/frame/skill_item.h"

namespace Orvale {

// A bird of fire that circles its player. His gun is faster and finds weak spots while it flies; at its end,
// or in place of his death, it falls on those before him.
class RisingPhoenix final : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void SavePlayer();
    // Just before the enemy at whom he aims; none without enemies.
    static std::optional<engine::Vec3> BlastPlace(const PlayerController& player);

private:
    engine::Routine<> Live() override;
    void Launched() override;
    void OnEnd() override;
    void OnFrame() override;
    void Explode() const;
    void BoostGun(double pace, double criticals) const;

    float until = 0;
};

}  // namespace Orvale
