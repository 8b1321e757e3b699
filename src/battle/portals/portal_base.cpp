#include "battle/portals/portal_base.h"

#include "battle/parts/child_anim_event_listener.h"
#include "engine/core/tween.h"

namespace Orvale {

DESCRIBE(PortalBase, animListener, anim, model, idleFx, showPos, hidePos, moveDur)

void PortalBase::OnCreate() {
    animListener->AnimTrigger = [this](const std::string& name) { ChildTrigger(name); };
}

void PortalBase::MovePortal(engine::Vec3 to) {
    engine::Tween::KillAllOf(*model);
    engine::Tween::MoveLocal(*model, to, moveDur);
}

void PortalBase::ShowPortal() {
    MovePortal(showPos);
    idleFx->SetActive(true);
}

void PortalBase::HidePortal() {
    MovePortal(hidePos);
    idleFx->SetActive(false);
}

}  // namespace Orvale
