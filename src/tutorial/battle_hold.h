#pragma once

#include "game/time_scale_manager.h"

namespace Orvale {

class PlayerController;

// Stops or slows parts of a battle while a lesson or a hint waits for the player. Release sets everything
// back, and so does the destructor. Several holds can exist at once: the enemies stay slow until the last
// hold has released them.
class BattleHold {
public:
    ~BattleHold() { Release(); }

    void SetTimeScale(float scale) { time.Set(scale); }  // 0 stops the game's time, 1 is its usual speed
    void ResumeTime() { time.End(); }
    void LockCamera();  // the player can't turn the view
    void FreeCamera();
    void SlowEnemies(float speed);  // 1 is their usual speed; no new enemies appear until ResumeEnemies
    void ResumeEnemies();
    void Release();

private:
    SlowMotion time;
    engine::Ref<PlayerController> lockedPlayer;  // the player whose camera this hold has locked
    bool slowsEnemies = false;
};

}  // namespace Orvale
