#pragma once

#include "engine/ui/widgets.h"
#include "ui/assets/object_to_pool.h"
#include "unused/config/tables/progress/config_medal.h"
#include "unused/ui/parts/d_image.h"

namespace Orvale {

// A medal in the list, with its bonus.
class MedalItemCtrl : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    void Init(const MedalRecord& medal, int index);
    void Refresh(int selectedIndex, double buffValue, bool hasNotice);
    void PlayEffect();
    void OnClick();
    int Id() const { return medalId; }

private:
    engine::Routine<> RefreshAfterEffect();

    engine::Ref<DImage> _icon;
    engine::Ref<engine::Label> _lbBonus, _lbBonusInactive, _lbValue, _lbValueInactive;
    engine::Ref<engine::SceneObject> _selected, _notice, _enhanceEffect, _activeEffect;
    int medalId = 0, _index = 0;
};

}  // namespace Orvale
