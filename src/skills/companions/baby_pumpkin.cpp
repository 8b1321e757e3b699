#include "skills/companions/baby_pumpkin.h"

#include <algorithm>
#include <array>

#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/render/effect.h"
#include "engine/render/world_text.h"
#include "player/player_controller.h"
#include "skills/frame/rhythm.h"
#include "terms/effect_id.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BabyPumpkin, eff_red, eff_yellow, eff_green, countdown, blasts)

namespace {

PerRun<std::vector<Ref<BabyPumpkin>>> pumpkins;

// All pumpkins in the battle, in the order in which they came.
std::vector<Ref<BabyPumpkin>>& Pumpkins() {
    std::erase_if(*pumpkins, [](const Ref<BabyPumpkin>& pumpkin) { return !pumpkin || !pumpkin->IsOut(); });
    return *pumpkins;
}

}  // namespace

int BabyPumpkin::ActivePumpkin() { return static_cast<int>(Pumpkins().size()); }

Vec3 BabyPumpkin::CorrectPosition(Vec3 place) {
    constexpr float kApart = 0.75f;  // metres: nearer pumpkins would stand inside each other
    // Metres. A pumpkin that is too near moves this far or up to twice as far, along each of two axes.
    constexpr float kAside = 0.5f;
    for (const auto& other : Pumpkins()) {  // this pumpkin is not in the list yet
        if (Distance(place, other->Position()) >= kApart) continue;
        const Vec2 direction = Random::InsideUnitCircle();
        place = other->Position() + Vec3(direction.x * kAside + std::copysign(kAside, direction.x), 0,
                                         direction.y * kAside + std::copysign(kAside, direction.y));
    }
    return place;
}

// The pumpkin waits until an enemy is near, but at most three seconds. Then it counts down and explodes, once
// for each colour.
Routine<> BabyPumpkin::Live() {
    constexpr float kWaits = 3;  // seconds at most
    constexpr float kFeels = 2;  // metres to an enemy who starts the countdown
    SetPosition(CorrectPosition(Position()));
    Pumpkins().push_back(this);
    SoundManager::instance()->PlayAudio2D(EffectID::Pumpkin_Laught);
    Show(/*colour=*/0);
    const float end = Time::Now() + kWaits;
    co_await Until([this, end] {
        return Time::Now() >= end || ZombiePoolManager::Instance()->IsZombieNearThisPos(Position(), kFeels);
    });
    // Each colour has five beats. The first four are ticks, which show nothing, "3", "2" and "1". The fifth
    // is the explosion.
    constexpr int kTicks = 4, kBeats = kColours * (kTicks + 1);
    constexpr float kBeat = 0.25f;             // seconds
    Rhythm beat(kBeat, kBeat * (kBeats - 1));  // there is no pause before the first beat
    for (int colour = 0; colour < kColours; ++colour) {
        Show(colour);
        for (int left = kTicks; left > 0; --left) {
            co_await beat.Next();
            SoundManager::instance()->PlayAudio2D(EffectID::Tit);  // a tick
            countdown->Get<WorldText>()->SetText(left < kTicks ? std::to_string(left) : "");
        }
        co_await beat.Next();
        Explode(colour);
    }
}

void BabyPumpkin::Show(int colour) {
    const std::array looks{eff_red, eff_yellow, eff_green};
    constexpr std::array<std::uint32_t, kColours> kTextColours{0xFF3B2A, 0xFFEB04, 0x3BFF3B};
    for (int i = 0; i < kColours; ++i) looks.at(i)->SetActive(i == colour);
    countdown->Get<WorldText>()->SetText("");
    countdown->Get<WorldText>()->SetColour(Colour::Hex(kTextColours.at(colour)));
    constexpr float kGrows = 0.25f, kSeconds = 0.5f;  // the pumpkin swells by a quarter for a moment
    Tween::Punch(Object(), Tween::Of::Scale, Vec3::One() * kGrows, kSeconds);
}

// Hurts all enemies around the pumpkin, except bosses. Only the first three fly away if they die of it.
void BabyPumpkin::Explode(int colour) {
    constexpr float kReach = 4;     // metres
    constexpr int kFly = 3;         // how many dead enemies fly away
    constexpr float kPush = 10000;  // the usual force of a skill
    Effect::Play(blasts.at(colour), Position());
    launch->player->CameraGrenadesExplose();  // shakes the player's view
    int struck = 0;
    for (const auto& enemy : Targets::InBall(Position(), kReach)) {
        if (enemy->IsBoss()) continue;
        Hit(*enemy, /*factor=*/1, {.push = struck < kFly ? kPush : 0});
        ++struck;
    }
}

}  // namespace Orvale
