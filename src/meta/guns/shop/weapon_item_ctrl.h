#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "ui/actions/gear_actions.h"

namespace Orvale {

class NotificationDot;
struct ItemConfig;

// A gun in the list of the gun shop. The component's object has the name of the gun.
class WeaponItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ItemConfig& gun, int index);  // `index` is the gun's row in the list
    void Refresh(int selectedIndex);              // `selectedIndex` is the row of the selected gun
    const ItemConfig* GunRecord() const { return _gunrecord; }

    void PlayAppearAnim(float delay);                     // slides in from the left
    void PlayParticleUpgrade(WeaponShopUIAction action);  // after an upgrade of the gun level or the rank
    void StopParticleUpgrade() { upgradeParticle->Clear(); }

private:
    void OnClick();

    engine::Ref<engine::Box> _content;
    engine::Ref<engine::Image> _gunPic;
    engine::Ref<engine::SceneObject> _lock, _owned, _equipped, _new, _selected;
    engine::Ref<NotificationDot> notiDot;   // marks a gun with something new, or with a skin to claim
    engine::Ref<NotificationDot> blueNoti;  // marks a gun that the player lacks, but that has a new skin
    engine::Ref<engine::CanvasParticles> upgradeParticle;
    engine::Ref<engine::Label> _levelUpText;
    const ItemConfig* _gunrecord = nullptr;
    int _index = 0;
    engine::Tween _sequenceVFX;
};

}  // namespace Orvale
