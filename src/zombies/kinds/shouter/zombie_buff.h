#pragma once

#include <map>

#include "core/singleton_mono.h"
#include "engine/scene/template.h"

namespace Orvale {

class ZombieBase;

// The auras of those whom a shout has reached. Each has at most one, until he dies or the battle ends.
class ZombieBuff final : public SingletonMono<ZombieBuff> {
    DESCRIBED(SingletonMono)
public:
    void AddFx(ZombieBase& zombie, const engine::TemplateRef& fxPrefab);

private:
    void OnFrame() override;

    std::map<engine::Ref<ZombieBase>, engine::Ref<engine::SceneObject>> zombies;
};

}  // namespace Orvale
