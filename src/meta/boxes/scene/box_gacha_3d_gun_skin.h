#pragma once

#include <string>
#include <vector>

#include "meta/boxes/scene/box_gacha_3d_controller.h"

namespace Orvale {

// A box of the event that gives gun skins, with its reward inside.
class ELO_Box3D : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ResetAll() { animation->PlayAgain("Reset"); }
    void OpenBox() { animation->PlayAgain("Open"); }
    void SetItem(engine::Ref<engine::Picture> picture) { item->SetPicture(std::move(picture)); }

private:
    engine::Ref<engine::ClipPlayer> animation;
    engine::Ref<engine::Sprite> item;
};

// The stage for those boxes. The event makes it out of its own bundle.
class BoxGacha3DGunSkin : public BoxStage {
    DESCRIBED(BoxStage)
public:
    using BoxState = BoxGacha3DController::MyState;

    static engine::Ref<BoxGacha3DGunSkin> Instance();
    static void Create(const engine::Template& original);  // unless there is one

    void Play(int boxIndex, engine::Ref<engine::Picture> reward);
    void OpenBox();
    bool IsOpen() const { return isOpen; }  // what was in it can come out

private:
    void SetBoxState(BoxState state);
    void PlayCardAnim() { isOpen = true; }

    std::vector<engine::Ref<ELO_Box3D>> boxes3D;
    engine::Ref<ELO_Box3D> box3D;
    bool isOpen = false;
};

}  // namespace Orvale
