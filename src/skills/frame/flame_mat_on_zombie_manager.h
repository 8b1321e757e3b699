#pragma once

#include <map>
#include <set>

#include "engine/math/colour.h"
#include "engine/scene/template.h"

namespace Orvale {

class ZombieBase;

// Shows which enemies burn in this battle. Their surfaces char and glow, and there are flames on as many of
// them as the machine can draw. This class only shows the fire, and does no damage.
class FlameMatOnZombieManager {
public:
    // Lets an enemy burn for five seconds from now on, also if he already burns. `fire` is the template of
    // the flames. The enemy's surface glows in the colour `burning`, which changes to `burnt` at the end.
    void AddZombie(ZombieBase& zombie, const engine::TemplateRef& fire, const engine::Colour& burning,
                   const engine::Colour& burnt);
    void Update();       // call this in each frame
    void OnBattleEnd();  // removes all flames
    // Ends an enemy's fire and cleans his surface, because his body goes back to a pool and is used again.
    void BurnedRemove(ZombieBase& zombie);

    bool IsBurning(ZombieBase& zombie) const { return burningZombies.contains(&zombie); }
    int FireCount() const;  // the number of enemies with flames

private:
    struct Fire {
        float timer = 0;                          // seconds until the end
        bool isFading = false;                    // whether the glow changes to its last colour
        engine::Ref<engine::SceneObject> effect;  // the flames; absent if there were too many already
    };
    // Puts flames on an enemy.
    void Light(ZombieBase& zombie, Fire& fire, const engine::TemplateRef& original) const;
    void Char(ZombieBase& zombie);   // blackens the enemy's surface and lets it glow
    static void PutOut(Fire& fire);  // removes the flames

    std::map<engine::Ref<ZombieBase>, Fire> burningZombies;
    std::set<engine::Ref<ZombieBase>> Burned;  // the enemies whose surfaces are charred, also after the fire
    engine::Colour beginColor, endColor;       // the colours of the last AddZombie, used for all enemies
};

}  // namespace Orvale
