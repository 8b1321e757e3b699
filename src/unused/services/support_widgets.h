#pragma once

#include <map>
#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// The finger drags a box about within its parent.
class DragAssist : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnDrag(const engine::Touch& touch);

    engine::Ref<engine::Box> Root, MyParent;
    engine::Ref<engine::TouchArea> handle;

private:
    void OnCreate() override { handle->dragged.Add(this, &DragAssist::OnDrag); }
};

// Hides its object, the button for a new ticket, from free players who have one.
class ZendeskLimitFreeUserController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::SceneObject> _ticketholder;  // the support's own list

private:
    void OnSceneStart() override;
    void OnFrame() override;
};

DESCRIBED_ENUM(ZendeskHtmlComponentType, int, HEADER = 0, TEXT = 1, LINK = 2, IMAGE = 3, LINEBREAK = 4)

// A piece of an article in the support's help.
struct ZendeskHtmlComponent {
    ZendeskHtmlComponentType zendeskHtmlComponentType = ZendeskHtmlComponentType::TEXT;
    std::string text, link;
    std::map<std::string, std::string> attributes;
};

}  // namespace Orvale
