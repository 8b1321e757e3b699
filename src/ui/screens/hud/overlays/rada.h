#pragma once

#include <vector>

#include "engine/scene/spawn_pool.h"
#include "engine/ui/image.h"

namespace Orvale {

class Rada;
class ZombieBase;

// One arrow of the radar ("Rada"). The arrow points from the middle of the screen to an enemy whom the player
// does not see. The nearer the enemy is, the redder the arrow. The arrow first shows when the enemy has come
// out from behind the walls.
class RadaObjectController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Gives the arrow its enemy. With null, the arrow goes back to the pool in the next frame.
    void Init(Rada& owner, const engine::Ref<engine::SceneObject>& enemy);

private:
    friend class Rada;

    void OnFrame() override;
    bool IsOnScreen() const;
    void Point();  // turns and colours the arrow

    engine::Ref<engine::Image> image;
    engine::Ref<Rada> rada;
    engine::Ref<ZombieBase> zombieBase;
    float height = 1;           // how tall the enemy is, in metres
    float minDistance = 2.5f;   // metres; an enemy so near makes the arrow fully red
    bool seePlayer = false;     // whether the enemy has come out from behind the walls
    float timeCheckPlayer = 0;  // the game time of the next look for walls
};

// The radar, which holds all arrows.
class Rada : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Gives an enemy an arrow. This is called for each enemy who enters.
    void CreateRada(engine::SceneObject& zombie);
    // Takes an arrow from the pool. Unlike CreateRada, this does not note it for ReActiveRada.
    engine::Ref<RadaObjectController> CreateRadaEffect(const engine::Ref<engine::SceneObject>& zombie);
    void Despawn(engine::SceneObject& arrow) { radaPool->GiveBack(arrow); }
    // Gives the living enemies their arrows back when the player lives again. His death removes all arrows.
    void ReActiveRada();

private:
    void OnSceneStart() override;

    engine::Ref<engine::SpawnPool> radaPool;
    engine::TemplateRef itemPrefab;
    std::vector<engine::Ref<RadaObjectController>> zombiesRada;  // the arrows that have had an enemy so far
};

}  // namespace Orvale
