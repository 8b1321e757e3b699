#include "effects/hits/eff_common.h"

#include "engine/render/particle_system.h"

namespace Orvale {

DESCRIBE(Eff_Common, main, subs)

void Eff_Common::OnCreate() {
    if (main) _scaleMain = main->Object().LocalScale().x;
    if (!subs.empty()) _scaleSub = subs.front()->Object().LocalScale().x;
}

void Eff_Common::Play() { Fire({{main, kPlayed}}); }

void Eff_Common::Play(float scaleMain, float scaleSub) {
    main->Object().SetLocalScale(engine::Vec3::One() * (scaleMain == kAbsent ? _scaleMain : scaleMain));
    Play();
    for (const Particles& sub : subs) {
        sub->Object().SetLocalScale(engine::Vec3::One() * (scaleSub == kAbsent ? _scaleSub : scaleSub));
        Fire({{sub, kPlayed}});
    }
}

}  // namespace Orvale
