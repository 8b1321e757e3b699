#pragma once

#include "engine/ui/canvas_particles.h"
#include "engine/ui/widgets.h"
#include "ui/actions/gear_actions.h"

namespace Orvale {

class NotificationDot;
struct ItemConfig;

// A gun in the shop's list. Its object is named after the gun.
class WeaponItemCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ItemConfig& gun, int index);
    void Refresh(int selectedIndex);
    const ItemConfig* GunRecord() const { return _gunrecord; }

    void PlayAppearAnim(float delay);
    void PlayParticleUpgrade(WeaponShopUIAction action);
    void StopParticleUpgrade() { upgradeParticle->Clear(); }

private:
    void OnClick();

    engine::Ref<engine::Box> _content;
    engine::Ref<engine::Image> _gunPic;
    engine::Ref<engine::SceneObject> _lock, _owned, _equipped, _new, _selected;
    engine::Ref<NotificationDot> notiDot, blueNoti;
    engine::Ref<engine::CanvasParticles> upgradeParticle;
    engine::Ref<engine::Label> _levelUpText;
    const ItemConfig* _gunrecord = nullptr;
    int _index = 0;
    engine::Tween _sequenceVFX;
};

}  // namespace Orvale
