#include "unused/zombies/cuts/test_script_detail.h"

#include <algorithm>

#include "unused/zombies/cuts/body_hit.h"

namespace Orvale {

DESCRIBE(TestScriptDetail, listRenderer, bulletSize)

void TestScriptDetail::OnFrame() {
    const auto hit = BodyHit::OfClick(listRenderer);
    if (!hit) return;
    auto& mask = listTexture[std::ranges::find(listRenderer, hit->body) - listRenderer.begin()];
    if (!mask) hit->body->SetThroughMask(mask = ZURDecalsProjector::instance()->GetNewTexture());
    hit->Punch(*mask, bulletSize);
}

void TestScriptDetail::OnDestroy() {
    for (const auto& mask : listTexture)
        if (mask) mask->clear();
}

}  // namespace Orvale
