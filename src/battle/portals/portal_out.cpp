#include "battle/portals/portal_out.h"

namespace Orvale {

DESCRIBE(PortalOut, puke, isShow, TriggerRelease, TriggerPuke, TriggerEnd)

void PortalOut::ChildTrigger(const std::string& name) {
    if (name == "TriggerRelease") TriggerRelease();
    if (name == "TriggerPuke") TriggerPuke();
    if (name == "TriggerEnd") TriggerEnd();
}

void PortalOut::Reset() {
    isShow = false;
    HidePortal();
}

// The exit rises. The enemies only come out when its animation raises TriggerRelease.
void PortalOut::Release() {
    isShow = true;
    ShowPortal();
    anim->SetTrigger("Release");
}

}  // namespace Orvale
