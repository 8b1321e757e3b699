#include "ui/parts/block_ray_cast.h"

#include "engine/core/time.h"
#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

using engine::Time;

DESCRIBE(BlockRayCast, Block)

void BlockRayCast::Block(float dT) {
    if (dT <= 0 || GameHub::instance()->userData->HighestMissionWonId() < 1) return;
    const float timeLeft = t + deltaTime - Time::UnscaledNow();
    if (dT <= timeLeft) return;
    t = Time::UnscaledNow();
    deltaTime = dT;
    Object().SetActive(true);
}

void BlockRayCast::OnFrame() {
    if (Time::UnscaledNow() - t <= deltaTime) return;
    deltaTime = kUsualLength;
    Object().SetActive(false);
}

}  // namespace Orvale
