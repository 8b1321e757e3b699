#pragma once

#include <vector>

#include "engine/scene/spawn_pool.h"
#include "engine/ui/image.h"

namespace Orvale {

class Rada;
class ZombieBase;

// Points from the middle of the screen to an enemy who is off it, the redder the nearer he is; but only once
// he has come out from behind the walls.
class RadaObjectController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(Rada& owner, const engine::Ref<engine::SceneObject>& enemy);

private:
    friend class Rada;

    void OnFrame() override;
    bool IsOnScreen() const;
    void Point();

    engine::Ref<engine::Image> image;
    engine::Ref<Rada> rada;
    engine::Ref<ZombieBase> zombieBase;
    float height = 1, minDistance = 2.5f;
    bool seePlayer = false;
    float timeCheckPlayer = 0;
};

// The pointers to the enemies that the player can't see.
class Rada : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CreateRada(engine::SceneObject& zombie);
    engine::Ref<RadaObjectController> CreateRadaEffect(const engine::Ref<engine::SceneObject>& zombie);
    void Despawn(engine::SceneObject& blip) { radaPool->GiveBack(blip); }
    void ReActiveRada();  // after the player has come back to life

private:
    void OnSceneStart() override;

    engine::Ref<engine::SpawnPool> radaPool;
    engine::TemplateRef itemPrefab;
    std::vector<engine::Ref<RadaObjectController>> zombiesRada;
};

}  // namespace Orvale
