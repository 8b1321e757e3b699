#pragma once

#include "engine/render/particle_system.h"

namespace Orvale {

// Names the particles of a gun's shells.
class SC_EF_ShellEF_01 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::ParticleSystem> ShellEfect;
};

}  // namespace Orvale
