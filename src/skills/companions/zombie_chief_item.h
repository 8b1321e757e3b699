#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace engine {
class Animator;
}

namespace Orvale {

class PlayerController;

// A chief who may stand beside a player. When the player's skill calls him he strikes, and at that moment
// what the skill sends out leaves from his hand.
class ZombieChiefItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<ZombieChiefItem> Of(const PlayerController& player);  // absent when he has none

    void Init(PlayerController& owner);
    void Attack(std::function<void(engine::Vec3 from)> release);
    void ActiveSkill();  // his clip calls it

private:
    engine::Ref<PlayerController> player;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::SceneObject> _firePos;
    std::function<void(engine::Vec3 from)> onActiveSkill;
};

}  // namespace Orvale
