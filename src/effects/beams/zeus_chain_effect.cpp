#include "effects/beams/zeus_chain_effect.h"

#include "engine/render/effect.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ZeusChainEffect, DistanceOffet)

void ZeusChainEffect::Strike(Vec3 from, Vec3 to) {
    engine::Effect::Play("Effects/EF_ZeusChain", from)->Get<ZeusChainEffect>()->StartAction(from, to);
}

void ZeusChainEffect::StartAction(Vec3 begin, Vec3 end) {
    JaggedLine::StartAction(Object().ToLocal(begin), Object().ToLocal(end));
}

}  // namespace Orvale
