#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// A chief who stands beside a player. A skill hooks itself onto him and lets him attack; his clip then calls
// `ActiveSkill` at the moment of the blow. Nobody brings one yet.
class ZombieChiefItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Told = std::function<void(PlayerController* player, ZombieChiefItem& chief)>;

    void Init(PlayerController& owner) { player = owner; }
    void Attack();  // the trigger "Attack" of his animator
    void ActiveSkill();
    const engine::SceneObject& firePos() const { return *fireFrom; }

    Told onInit, onDestroy;  // with his scene, and at his end
    std::function<void()> onActive;
    Told onActiveSkill;

private:
    void OnSceneStart() override { Tell(onInit); }
    void OnDestroy() override { Tell(onDestroy); }
    void Tell(const Told& told);

    engine::Ref<PlayerController> player;
    engine::Ref<engine::SceneObject> fireFrom;
};

}  // namespace Orvale
