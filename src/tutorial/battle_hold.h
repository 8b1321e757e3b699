#pragma once

#include "game/time_scale_manager.h"

namespace Orvale {

class PlayerController;

// What a lesson or a hint takes away from the battle while it waits for the player. All of it comes back with
// Release, or when the holder is gone. Several may hold at once.
class BattleHold {
public:
    ~BattleHold() { Release(); }

    void SetTimeScale(float scale) { time.Set(scale); }
    void ResumeTime() { time.End(); }
    void LockCamera();
    void FreeCamera();
    void SlowEnemies(float speed);  // and no new ones come
    void ResumeEnemies();
    void Release();

private:
    SlowMotion time;
    engine::Ref<PlayerController> lockedPlayer;
    bool slowsEnemies = false;
};

}  // namespace Orvale
