/*
 * Computes the arc of a shot under gravity each frame and can show it as a line, as marks, or
 * both. The speed comes from the gun's config on enabling, or stays as set in the data. The
 * elevation comes from the bot's spine, the player or the object itself, in that order. The points
 * are rebuilt first in each frame, since both ways of showing read them.
 */
#include "unused/effects/direction_line.h"

#include <cmath>
#include <numbers>

#include "config/tables/guns/config_upgrade_weapon.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/line.h"
#include "guns/gun_controller.h"
#include "player/bot_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(DirectionLine, USE_DIRECTION_LINE, SHOW_DIRECTION_LINE_NODE, lines, spheres, velocity, speedRatio,
         delay_show_time)

void DirectionLine::OnCreate() {
    player = Object().GetAbove<PlayerController>();
    bot = player.As<BotController>();
}

void DirectionLine::OnEnable() {
    // Starts over on each enabling, so the line waits again before it appears.
    delay_show_timer = delay_show_time;
    if (!player || !player->gun || !player->gun->gunConfig) return;
    velocity = player->gun->gunConfig->arrowVelocity;
    speedRatio = player->gun->gunConfig->arrowSpeedRatio;
}

void DirectionLine::OnDisable() {
    // Otherwise the old arc would still be seen after the next enabling, until the delay has
    // passed.
    if (lines) lines->SetPoints({});
}

float DirectionLine::Pitch() const {
    const SceneObject& aim = bot ? *bot->RotateSpine : player ? player->Object() : Object();
    return aim.Angles().x;
}

void DirectionLine::OnFrame() {
    // The sign turns, so a pitch of -30 degrees gives an elevation of about 0.52 radians.
    FindPoints(-Pitch() * std::numbers::pi_v<float> / 180);
    delay_show_timer -= Time::Delta();
    if (SHOW_DIRECTION_LINE_NODE) ShowNodes();
    if (USE_DIRECTION_LINE && delay_show_timer <= 0) lines->SetPoints(points);
    if (bot)
        bot->RotateObjectToAimDir(Object());
    else if (player)
        Object().SetLocalAngles(
            {-player->Object().LocalAngles().x, Object().LocalAngles().y, Object().LocalAngles().z});
}

// In a rage, when time stands still for all others, its points lie evenly; else as the frames see the arrow.
void DirectionLine::FindPoints(float elevation) {
    constexpr float kStep = 0.75f, kFar = 100, kLongest = 5;  // metres and seconds
    const float gravity = Physics::Gravity().Length(), speed = Velocity();
    const float across = speed * std::cos(elevation), up = speed * std::sin(elevation);
    // In a rage the stride is the time needed for 0.75 across, so about 134 steps reach 100.
    // Otherwise it follows the frame: at 0.02 seconds and a ratio of 1, some 250 steps fill the 5
    // seconds.
    const float stride = player && player->pow ? kStep / across : Time::Delta() * speedRatio;
    const float last = player && player->pow ? kFar / across : kLongest;
    points.assign(1, Vec3());
    float t = 0;
    do {
        t += stride;
        // The height is up * t less the fall, half of gravity times t squared.
        points.push_back({across * t, up * t - gravity * t * t / 2, 0});
    } while (t > 0 && t < last && Time::Delta() > 0);
}

// Marks are added but never removed; those beyond the number of points are hidden. The first child
// must exist, as it is the pattern for the copies.
void DirectionLine::ShowNodes() {
    while (spheres->ChildCount() < static_cast<int>(points.size()))
        SceneObject::Clone(spheres->Child(0), spheres.Get());
    for (int i = 0; i < spheres->ChildCount(); ++i) {
        const auto index = static_cast<std::size_t>(i);
        spheres->Child(i).SetActive(index < points.size());
        if (index < points.size()) spheres->Child(i).SetLocalPosition(points[index]);
    }
}

}  // namespace Orvale
