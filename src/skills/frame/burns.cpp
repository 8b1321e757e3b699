#include "skills/frame/burns.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Burns)

void Burns::Begin(ZombieBase& enemy, const TickingBurn& burn, const std::shared_ptr<SkillLaunch>& launch) {
    if (enemy.isDead() || burn.seconds <= 0 || GameHub::instance()->IsGameEnd()) return;
    launch->Hold(enemy, {.kind = Hold::Look, .seconds = burn.seconds, .look = burn.look});
    if (burn.slow > 0)
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = burn.seconds, .strength = burn.slow});
    auto& entries = instance()->entries;
    auto entry = std::ranges::find_if(
        entries, [&](const Entry& other) { return other.launch == launch && other.enemy.Get() == &enemy; });
    if (entry == entries.end()) {
        entries.push_back({.enemy = &enemy, .launch = launch, .next = Time::Now() + burn.every});
        entry = std::prev(entries.end());
    }
    entry->burn = burn;
    entry->until = Time::Now() + burn.seconds;
}

// A strike may set other enemies on fire and so lengthen the list. Therefore the loop counts, and Strike gets
// a copy of the entry. After a slow frame, several strikes can be due at once.
void Burns::OnFrame() {
    constexpr float kAlmost = 0.001f;  // seconds, so that rounding doesn't delay a strike by a frame
    if (GameHub::instance()->IsGameEnd()) return entries.clear();
    for (std::size_t i = 0; i < entries.size(); ++i)
        while (entries[i].next <= std::min(Time::Now(), entries[i].until) + kAlmost) {
            entries[i].next += entries[i].burn.every;
            ++entries[i].strikes;
            Strike(Entry(entries[i]));
        }
    std::erase_if(entries,
                  [](const Entry& entry) { return !entry.enemy.IsAlive() || entry.until <= Time::Now(); });
}

void Burns::Strike(const Entry& entry) {
    const TickingBurn& burn = entry.burn;
    if (!entry.enemy.IsAlive()) return;
    const Vec3 place = entry.enemy->Position();
    entry.launch->Hit(*entry.enemy, burn.factor * burn.every,
                      {.flinches = burn.flinches, .shows = entry.strikes % burn.showsEach == 0});
    if (burn.touch) Effect::Play(burn.touch, place);
}

}  // namespace Orvale
