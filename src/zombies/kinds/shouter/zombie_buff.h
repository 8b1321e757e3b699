#pragma once

#include <map>

#include "core/singleton_mono.h"
#include "engine/scene/template.h"

namespace Orvale {

class ZombieBase;

// Shows an aura around each enemy whom a shout has made stronger. An enemy keeps his aura until he dies or
// the battle ends. This class only shows the auras. ZombieShouter makes the enemies stronger.
class ZombieBuff final : public SingletonMono<ZombieBuff> {
    DESCRIBED(SingletonMono)
public:
    // Gives the enemy an aura, if he has none yet.
    void AddFx(ZombieBase& zombie, const engine::TemplateRef& fxPrefab);

private:
    void OnFrame() override;

    std::map<engine::Ref<ZombieBase>, engine::Ref<engine::SceneObject>> zombies;  // the aura of each enemy
};

}  // namespace Orvale
