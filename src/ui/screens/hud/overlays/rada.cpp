#include "ui/screens/hud/overlays/rada.h"

#include <numbers>

#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/input/screen.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Ref, engine::Vec3;

DESCRIBE(RadaObjectController, image)
DESCRIBE(Rada, radaPool, itemPrefab)

namespace {

constexpr int kReadyArrows = 15;               // arrows that are made before the battle
constexpr float kSecondsBetweenLooks = 0.25f;  // how often an arrow looks for walls before its enemy
constexpr float kRadarRange = 500;             // metres

}  // namespace

// ---- One arrow

void RadaObjectController::Init(Rada& owner, const Ref<engine::SceneObject>& enemy) {
    rada = &owner;
    zombieBase = enemy ? enemy->Get<ZombieBase>() : nullptr;
    if (!zombieBase) return;
    const auto box = enemy->Get<engine::BoxCollider>();
    height = box ? box->Size().y * enemy->LocalScale().y : 1;
    seePlayer = false;
    OnFrame();
}

// An arrow without a living enemy goes back to the pool. An arrow that is not needed now is only invisible.
void RadaObjectController::OnFrame() {
    if (!zombieBase || zombieBase->isDead()) {
        zombieBase = nullptr;
        return rada->Despawn(Object());
    }
    const PlayerController& player = *GameHub::instance()->player;
    if (!seePlayer && engine::Time::Now() > timeCheckPlayer) {
        timeCheckPlayer = engine::Time::Now() + kSecondsBetweenLooks;
        seePlayer = !zombieBase->isBehindWall(player.mainCamera->Position());
    }
    if (!seePlayer || IsOnScreen() || Distance(player.Position(), zombieBase->Position()) > kRadarRange)
        return image->SetAlpha(0);
    Point();
    if (player.AlreadyDead()) rada->Despawn(Object());  // the arrow keeps its enemy for ReActiveRada
}

bool RadaObjectController::IsOnScreen() const {
    const engine::Camera& camera = *GameHub::instance()->player->mainCamera;
    const engine::Vec2 screen = engine::Screen::Size();
    const Vec3 feet = camera.ToScreen(zombieBase->Position());
    const Vec3 top = camera.ToScreen(zombieBase->Position() + Vec3::Up() * height);
    return feet.z >= 0 && feet.x >= 0 && feet.x <= screen.x && feet.y <= screen.y && top.y >= 0;
}

void RadaObjectController::Point() {
    const Vec3 fromPlayer = GameHub::instance()->player->Object().ToLocal(zombieBase->Position());
    if (fromPlayer == Vec3{}) return;
    // An arrow to an enemy far away is pale red and a little transparent. The nearer he is, the less green
    // and blue is left.
    const float nearness = minDistance / fromPlayer.Length();
    const float greenAndBlue = engine::Clamp01(0.8f - nearness);
    image->SetColour({1, greenAndBlue, greenAndBlue, engine::Clamp01(nearness + 0.7f)});
    // The arrow lies in the plane of the screen: only the directions right (x) and up (y) count.
    const float radians = std::atan2(-fromPlayer.x, fromPlayer.y);
    Object().SetLocalAngles({0, 0, radians * 180 / std::numbers::pi_v<float>});
}

// ---- All arrows

void Rada::OnSceneStart() {
    for (int i = 0; i < kReadyArrows; ++i) CreateRadaEffect({});
}

Ref<RadaObjectController> Rada::CreateRadaEffect(const Ref<engine::SceneObject>& zombie) {
    const auto arrow = radaPool->Spawn(itemPrefab)->Get<RadaObjectController>();
    arrow->Init(*this, zombie);
    return arrow;
}

void Rada::CreateRada(engine::SceneObject& zombie) {
    const auto arrow = CreateRadaEffect(&zombie);
    if (!IsOneOf(arrow, zombiesRada)) zombiesRada.push_back(arrow);  // the pool gives the same arrows again
}

// An arrow that the player's death has removed still has its `zombieBase`. If the enemy has died, it is null.
void Rada::ReActiveRada() {
    std::vector<Ref<ZombieBase>> unmarked;
    for (const auto& arrow : zombiesRada)
        if (arrow->zombieBase && !arrow->Object().IsActiveSelf())
            unmarked.push_back(std::exchange(arrow->zombieBase, {}));
    for (const Ref<ZombieBase>& zombie : unmarked) CreateRada(zombie->Object());
}

}  // namespace Orvale
