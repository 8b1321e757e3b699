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

constexpr int kReadyBlips = 15;
constexpr float kSecondsBetweenLooks = 0.25f, kRadarRange = 500;

}  // namespace

// ---- One pointer

void RadaObjectController::Init(Rada& owner, const Ref<engine::SceneObject>& enemy) {
    rada = &owner;
    zombieBase = enemy ? enemy->Get<ZombieBase>() : nullptr;
    if (!zombieBase) return;
    const auto box = enemy->Get<engine::BoxCollider>();
    height = box ? box->Size().y * enemy->LocalScale().y : 1;
    seePlayer = false;
    OnFrame();
}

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
    if (player.AlreadyDead()) rada->Despawn(Object());
}

bool RadaObjectController::IsOnScreen() const {
    const engine::Camera& camera = *GameHub::instance()->player->mainCamera;
    const engine::Vec2 screen = engine::Screen::Size();
    const Vec3 feet = camera.ToScreen(zombieBase->Position());
    const Vec3 top = camera.ToScreen(zombieBase->Position() + Vec3::Up() * height);
    return feet.z >= 0 && feet.x >= 0 && feet.x <= screen.x && feet.y <= screen.y && top.y >= 0;
}

void RadaObjectController::Point() {
    const Vec3 seen = GameHub::instance()->player->Object().ToLocal(zombieBase->Position());
    if (seen == Vec3{}) return;
    const float nearness = minDistance / seen.Length(), pale = engine::Clamp01(0.8f - nearness);
    image->SetColour({1, pale, pale, engine::Clamp01(nearness + 0.7f)});
    Object().SetLocalAngles({0, 0, std::atan2(-seen.x, seen.y) * 180 / std::numbers::pi_v<float>});
}

// ---- All of them

void Rada::OnSceneStart() {
    for (int i = 0; i < kReadyBlips; ++i) CreateRadaEffect({});
}

Ref<RadaObjectController> Rada::CreateRadaEffect(const Ref<engine::SceneObject>& zombie) {
    const auto blip = radaPool->Spawn(itemPrefab)->Get<RadaObjectController>();
    blip->Init(*this, zombie);
    return blip;
}

void Rada::CreateRada(engine::SceneObject& zombie) {
    const auto blip = CreateRadaEffect(&zombie);
    if (!IsOneOf(blip, zombiesRada)) zombiesRada.push_back(blip);
}

void Rada::ReActiveRada() {
    std::vector<Ref<ZombieBase>> unmarked;
    for (const auto& blip : zombiesRada)
        if (blip->zombieBase && !blip->Object().IsActiveSelf())
            unmarked.push_back(std::exchange(blip->zombieBase, {}));
    for (const Ref<ZombieBase>& zombie : unmarked) CreateRada(zombie->Object());
}

}  // namespace Orvale
