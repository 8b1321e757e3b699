#include "meta/skins/skin_picture.h"

#include "engine/scene/template.h"
#include "guns/gun_skin_manager.h"
#include "loading/bundle_util.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(SkinPicture, picture)

void SkinPicture::Show(const std::string& picName, int skin, bool withParticles) {
    const std::string look = GunSkinManager::LookName(picName, skin);
    const bool isSameLook = look == shown;
    shown = look;
    if (isSameLook && picture->IsEnabled()) return;
    if (particleUI) particleUI->Destroy();
    particleUI = nullptr;
    GUIManager::instance()->LoadSpriteGunOrSkin(*picture, look, [=, self = engine::Ref(this)] {
        // The picture may have been downloaded first, and another look can be selected by now.
        const bool isStillShown = self && self->shown == look;
        if (!isStillShown || self->particleUI || !withParticles || skin <= 0) return;
        if (const auto particles = BundleUtil::LoadParticleUIGun(picName, skin))
            self->particleUI = particles->Clone(&self->Object());
    });
}

}  // namespace Orvale
