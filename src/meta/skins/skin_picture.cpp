#include "meta/skins/skin_picture.h"

#include "engine/scene/template.h"
#include "guns/gun_skin_manager.h"
#include "loading/bundle_util.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(SkinPicture, picture)

void SkinPicture::Show(const std::string& picName, int skin, bool withParticles) {
    const std::string look = GunSkinManager::LookName(picName, skin);
    if (std::exchange(shown, look) == look && picture->IsEnabled()) return;
    if (const auto old = std::exchange(particleUI, nullptr)) old->Destroy();
    GUIManager::instance()->LoadSpriteGunOrSkin(*picture, look, [=, self = engine::Ref(this)] {
        if (!self || self->shown != look || self->particleUI || !withParticles || skin <= 0) return;
        if (const auto particles = BundleUtil::LoadParticleUIGun(picName, skin))
            self->particleUI = particles->Clone(&self->Object());
    });
}

}  // namespace Orvale
