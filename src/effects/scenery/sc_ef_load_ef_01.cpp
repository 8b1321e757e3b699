#include "effects/scenery/sc_ef_load_ef_01.h"

#include <utility>

#include "engine/animation/clip_player.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(SC_EF_LoadEF_01, batAanim, DoiTuongPlayAnimation, TenAnimation, DelayAnimation, Effect1, PosEffect1,
         RandomPosEf, DelayEffect1, DoiTuongDeactive, DelayDeactive, Effect2, PosEffect2, DelayEffect2,
         shrinks)

void SC_EF_LoadEF_01::OnFrame() {
    if (!std::exchange(batAanim, false)) return;
    const auto after = [this](float seconds, engine::Timer::Action step) {
        engine::Timer::After(seconds, std::move(step), this);
    };
    // With `shrinks`, a name of a single character also stands for no clip. At present no template sets
    // `shrinks` or a clip.
    const std::size_t longestEmptyName = shrinks ? 1 : 0;
    if (TenAnimation.size() > longestEmptyName)
        after(DelayAnimation,
              [this] { DoiTuongPlayAnimation->Get<engine::ClipPlayer>()->Play(TenAnimation); });
    if (Effect1)
        after(DelayEffect1, [this] {
            constexpr float kInvisibleScale = 0.0001f;
            if (shrinks) Object().SetLocalScale(Vec3::One() * kInvisibleScale);
            const auto offset = [] { return engine::Random::Range(-1.0f, 1.0f); };
            Effect1->Clone(PosEffect1.Get())
                ->SetLocalPosition(Vec3{offset(), offset(), offset()} * RandomPosEf);
        });
    if (DoiTuongDeactive) after(DelayDeactive, [this] { DoiTuongDeactive->SetActive(false); });
    if (Effect2) after(DelayEffect2, [this] { Effect2->Clone(PosEffect2.Get())->SetLocalPosition({}); });
}

}  // namespace Orvale
