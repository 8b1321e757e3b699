#pragma once

#include <map>
#include <set>

#include "engine/math/colour.h"
#include "engine/scene/template.h"

namespace Orvale {

class ZombieBase;

// Who burns in this battle: surfaces that char and glow, and as many fires as the machine can show.
class FlameMatOnZombieManager {
public:
    // Begins, or lasts anew. The burning colour goes over into the other one at the end.
    void AddZombie(ZombieBase& zombie, const engine::TemplateRef& fire, const engine::Colour& burning,
                   const engine::Colour& burnt);
    void Update();
    void OnBattleEnd();
    void BurnedRemove(ZombieBase& zombie);  // his body has gone

    bool IsBurning(ZombieBase& zombie) const { return burningZombies.contains(&zombie); }
    int FireCount() const;

private:
    struct Fire {
        float timer = 0;
        bool isFading = false;
        engine::Ref<engine::SceneObject> effect;
    };
    void Light(ZombieBase& zombie, Fire& fire, const engine::TemplateRef& original) const;
    void Char(ZombieBase& zombie);
    static void PutOut(Fire& fire);

    std::map<engine::Ref<ZombieBase>, Fire> burningZombies;
    std::set<engine::Ref<ZombieBase>> Burned;  // whose surfaces still show it
    engine::Colour beginColor, endColor;
};

}  // namespace Orvale
