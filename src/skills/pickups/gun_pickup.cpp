#include "skills/pickups/gun_pickup.h"

#include "engine/core/time.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_launch.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GunPickup)

void GunPickup::Init(const Offer& offer) {
    launch = std::make_shared<SkillLaunch>();
    launch->player = offer.player;
    launch->gunSkills = *offer.player->gun;  // copies only the numbers of the skills
    launch->kind = kind;
    launch->damage = offer.damage;
    onGone = offer.onGone;
    until = Time::Now() + offer.lasts;
    isOut = true;
    Appear(offer.type);
}

void GunPickup::ShowBadge() const { launch->player->ShowSkillPopup(kind); }

void GunPickup::OnFrame() {
    if (!isOut) return;
    // The player's double has a gun with pickups of its own. They vanish when he is switched off.
    if (GameHub::instance()->IsGameEnd() || !launch->player->Object().IsActive())
        Despawn();
    else if (Time::Now() >= until)
        Expire();
}

void GunPickup::Despawn() {
    if (!std::exchange(isOut, false)) return;
    const auto tellOfEnd = std::exchange(onGone, nullptr);
    tellOfEnd();
    launch->Gun().Despawn(Object(), /*assignParent=*/true);  // back below the pool's object
}

}  // namespace Orvale
