#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

class NotificationDot;
struct ItemConfig;

// A look in the row below the gun. Its object is named after it. A picture that has to be downloaded is asked
// for only once the cell has stayed in sight for a moment.
class GunSkinItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // False, and hidden, when the shop may not show it.
    bool Init(const ItemConfig& gun, int skinId, int index);
    void Refresh(int selectedIndex);

    int _index = 0;

private:
    void OnLateFrame() override;
    void OnClick();
    void LoadSkinImg();
    bool IsOnScreen() const;

    engine::Ref<engine::Label> _skinName;
    engine::Ref<engine::Image> _skinPic;
    engine::Ref<engine::SceneObject> _lock, _owned, _equipped, _selected;
    engine::Ref<NotificationDot> notiDot, blueNoti;
    const ItemConfig* _gun = nullptr;
    int _skinId = 0;
    std::string _gunSkinPicName;
    bool _isLoadImage = false;
    float _timeOnScreen = 0;
};

}  // namespace Orvale
