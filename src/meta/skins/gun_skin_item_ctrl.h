#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

class NotificationDot;
struct ItemConfig;

// A cell in the shop's list of looks for a gun. A look is either the gun's own, with the skin id 0, or a
// skin. The cell's object has the name of the look, such as "AK47_2". If the picture must be downloaded, the
// cell only requests it after it has been in sight for a moment, so that quick scrolling downloads nothing.
class GunSkinItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Returns false and hides the cell if the shop may not show this skin yet.
    bool Init(const ItemConfig& gun, int skinId, int index);
    void Refresh(int selectedIndex);  // the `_index` of the cell that the player has selected

    int _index = 0;  // the cell's position in the list

private:
    void OnLateFrame() override;
    void OnClick();
    void LoadSkinImg();
    bool IsOnScreen() const;

    engine::Ref<engine::Label> _skinName;
    engine::Ref<engine::Image> _skinPic;
    engine::Ref<engine::SceneObject> _lock, _owned, _equipped, _selected;
    engine::Ref<NotificationDot> notiDot;   // red: the skin can be claimed, or the look is new
    engine::Ref<NotificationDot> blueNoti;  // the skin is new, but the player lacks its gun
    const ItemConfig* _gun = nullptr;
    int _skinId = 0;
    std::string _gunSkinPicName;
    bool _isLoadImage = false;  // whether the picture was requested
    float _timeOnScreen = 0;    // for how many seconds the cell has been in sight
};

}  // namespace Orvale
