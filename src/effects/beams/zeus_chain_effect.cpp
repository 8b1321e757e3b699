#include "effects/beams/zeus_chain_effect.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(ZeusChainEffect, DistanceOffet)

void ZeusChainEffect::StartAction(Vec3 begin, Vec3 end) {
    JaggedLine::StartAction(Object().ToLocal(begin), Object().ToLocal(end));
}

}  // namespace Orvale
