#pragma once

#include <string>
#include <vector>

#include "meta/boxes/scene/box_gacha_3d_controller.h"

namespace Orvale {

// A box of the event that gives gun skins, with its reward inside. "ELO" stands for such live events.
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

// The stage on which a box with a gun skin opens. The event's bundle contains it.
class BoxGacha3DGunSkin : public BoxStage {
    DESCRIBED(BoxStage)
public:
    using BoxState = BoxGacha3DController::MyState;

    static engine::Ref<BoxGacha3DGunSkin> Instance();      // null until Create
    static void Create(const engine::Template& original);  // does nothing if there is a stage already

    // Lets a box drop. `boxIndex` chooses its look, and `reward` is the picture inside.
    void Play(int boxIndex, engine::Ref<engine::Picture> reward);
    void OpenBox();                         // begins to open the box
    bool IsOpen() const { return isOpen; }  // whether the reward can come out

private:
    void SetBoxState(BoxState state);
    // Lets the reward come out. There is no card here, but boxes of cards use the same clips, which call a
    // function of this name.
    void PlayCardAnim() { isOpen = true; }

    std::vector<engine::Ref<ELO_Box3D>> boxes3D;
    engine::Ref<ELO_Box3D> box3D;
    bool isOpen = false;
};

}  // namespace Orvale
