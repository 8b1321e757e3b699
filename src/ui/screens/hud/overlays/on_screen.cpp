#include "ui/screens/hud/overlays/on_screen.h"

#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

engine::Vec3 ScreenPointOf(engine::Vec3 worldPoint) {
    constexpr engine::Vec3 kOffScreen{-1000, -1000, -1000};
    const auto& player = GameHub::instance()->player;
    if (!player || !player->mainCamera) return kOffScreen;
    const engine::Vec3 point = player->mainCamera->ToScreen(worldPoint);
    return point.z > 0 ? engine::Vec3(point.XY()) : kOffScreen;
}

void PutOnScreen(engine::SceneObject& object, engine::Vec3 screenPoint, engine::Vec2 further) {
    object.SetLocalPosition(engine::Vec3(object.Parent()->ToLocal(screenPoint).XY() + further));
}

}  // namespace Orvale
