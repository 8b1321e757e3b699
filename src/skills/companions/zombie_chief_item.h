#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace engine {
class Animator;
}

namespace Orvale {

class PlayerController;

// A zombie chief who stands beside a player and throws what the skill SummonChief sends out. No template
// contains a chief yet, so in battles the skill sends it from the gun's muzzle.
class ZombieChiefItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The player's chief; absent if the player has none.
    static engine::Ref<ZombieChiefItem> Of(const PlayerController& player);

    void Init(PlayerController& owner);  // makes the chief belong to this player
    // Plays the chief's blow. At the moment of the blow, `release` is called with the place of his hand.
    void Attack(std::function<void(engine::Vec3 from)> release);
    void ActiveSkill();  // the clip of the blow calls this when the chief throws

private:
    engine::Ref<PlayerController> player;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::SceneObject> _firePos;             // the chief's hand
    std::function<void(engine::Vec3 from)> onActiveSkill;  // the `release` of the last Attack
};

}  // namespace Orvale
