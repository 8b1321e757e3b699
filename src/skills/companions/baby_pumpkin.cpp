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

// All that are out, in the order in which they came.
std::vector<Ref<BabyPumpkin>>& Pumpkins() {
    std::erase_if(*pumpkins, [](const Ref<BabyPumpkin>& pumpkin) { return !pumpkin || !pumpkin->IsOut(); });
    return *pumpkins;
}

}  // namespace

int BabyPumpkin::ActivePumpkin() { return static_cast<int>(Pumpkins().size()); }

Vec3 BabyPumpkin::CorrectPosition(Vec3 place) {
    constexpr float kApart = 0.75f, kAside = 0.5f;  // metres
    for (const auto& other : Pumpkins()) {
        if (Distance(place, other->Position()) >= kApart) continue;
        const Vec2 way = Random::InsideUnitCircle();
        place = other->Position() + Vec3(way.x * kAside + std::copysign(kAside, way.x), 0,
                                         way.y * kAside + std::copysign(kAside, way.y));
    }
    return place;
}

Routine<> BabyPumpkin::Live() {
    constexpr float kWaits = 3;  // seconds
    constexpr float kFeels = 2;  // metres
    SetPosition(CorrectPosition(Position()));
    Pumpkins().push_back(this);
    SoundManager::instance()->PlayAudio2D(EffectID::Pumpkin_Laught);
    Show(0);
    const float end = Time::Now() + kWaits;
    co_await Until([this, end] {
        return Time::Now() >= end || ZombiePoolManager::Instance()->IsZombieNearThisPos(Position(), kFeels);
    });
    constexpr float kBeat = 0.25f, kAll = 3.5f;  // seconds
    Rhythm beat(kBeat, kAll);
    for (int state = 0; state < 3; ++state) {
        Show(state);
        for (int left = 4; left > 0; --left) {
            co_await beat.Next();
            SoundManager::instance()->PlayAudio2D(EffectID::Tit);
            countdown->Get<WorldText>()->SetText(left < 4 ? std::to_string(left) : "");
        }
        co_await beat.Next();
        Explode(state);
    }
}

void BabyPumpkin::Show(int state) {
    const std::array looks{eff_red, eff_yellow, eff_green};
    constexpr std::array<std::uint32_t, 3> kColours{0xFF3B2A, 0xFFEB04, 0x3BFF3B};
    for (int i = 0; i < 3; ++i) looks.at(i)->SetActive(i == state);
    countdown->Get<WorldText>()->SetText("");
    countdown->Get<WorldText>()->SetColour(Colour::Hex(kColours.at(state)));
    Tween::Punch(Object(), Tween::Of::Scale, Vec3::One() * 0.25f, 0.5f);
}

// Bosses laugh at it, and only the first three fly.
void BabyPumpkin::Explode(int state) {
    constexpr float kReach = 4;  // metres
    constexpr int kFly = 3;
    Effect::Play(blasts.at(state), Position());
    launch->player->CameraGrenadesExplose();
    int flown = 0;
    for (const auto& enemy : Targets::InBall(Position(), kReach)) {
        if (enemy->IsBoss()) continue;
        Hit(*enemy, 1, {.push = flown < kFly ? 10000.0f : 0});
        ++flown;
    }
}

}  // namespace Orvale
