#include "meta/boxes/scene/box_gacha_3d_gun_skin.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "game/d_system.h"

namespace Orvale {

using namespace engine;

DESCRIBE(ELO_Box3D, animation, item)
DESCRIBE(BoxGacha3DGunSkin, boxes3D, SetBoxState, PlayCardAnim)

namespace {

PerRun<Ref<BoxGacha3DGunSkin>> liveSkinStage;

}  // namespace

Ref<BoxGacha3DGunSkin> BoxGacha3DGunSkin::Instance() { return *liveSkinStage; }

void BoxGacha3DGunSkin::Create(const Template& original) {
    if (Instance()) return;
    // The place has no effect on the picture, as in BoxGacha3DController::Create.
    liveSkinStage = original.Clone({0, -50, 0}, {}, &DSystem::instance()->Object())->Get<BoxGacha3DGunSkin>();
    Instance()->Hide();
}

void BoxGacha3DGunSkin::Play(int boxIndex, Ref<Picture> reward) {
    if (const auto other = BoxGacha3DController::Instance()) other->Hide();
    box3D = boxes3D[std::clamp(boxIndex, 0, static_cast<int>(boxes3D.size()) - 1)];
    for (const auto& box : boxes3D) box->Object().SetActive(box == box3D);
    isOpen = false;
    Raise();
    animator->CrossFade("Drop", /*seconds=*/0);
    box3D->ResetAll();
    box3D->SetItem(std::move(reward));
}

// In the clip "Open", the box first bends. Then the clip calls SetBoxState, which opens the lid, and
// PlayCardAnim when the reward can come out.
void BoxGacha3DGunSkin::OpenBox() { animator->CrossFade("Open", /*seconds=*/0); }

void BoxGacha3DGunSkin::SetBoxState(BoxState state) {
    if (state == BoxState::Reset) box3D->ResetAll();
    if (state == BoxState::Open) box3D->OpenBox();
}

}  // namespace Orvale
