#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "liveops/event_timer.h"

namespace engine {
class Sprite;
}

// Small components that make a screen look different in the short-time event's space, so that the screen
// itself need not ask.
namespace Orvale {

// One that changes as the player goes there or comes back.
class EventShortTimeSwitch : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    virtual void Refresh() = 0;
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnDestroy() override;
};

// `Dummy` shows in that space alone.
class EventShortTimeOnly : public EventShortTimeSwitch {
    DESCRIBED(EventShortTimeSwitch)
private:
    void Refresh() override;

    engine::Ref<engine::SceneObject> Dummy;
};

// It shows anywhere else, once its feature is unlocked.
class EventShortTimeExcept : public EventShortTimeSwitch {
    DESCRIBED(EventShortTimeSwitch)
public:
    DESCRIBED_NESTED_ENUM(MyType, int, None = 0, SkinCollection = 1, EventLiveOps = 2)

private:
    void Refresh() override;
    void OnFrame() override { Refresh(); }

    engine::Ref<engine::SceneObject> Dummy;
    MyType MyTypeVal = MyType::None;
};

// The image on the same object shows the event's picture of its name.
class EventShortTimeImageOverride : public EventShortTimeSwitch {
    DESCRIBED(EventShortTimeSwitch)
public:
    DESCRIBED_NESTED_ENUM(AtlasType, int, RGB = 0, RGBA = 1)

private:
    void Refresh() override;

    std::string spriteName;
    AtlasType atlasType = AtlasType::RGBA;
    engine::Ref<engine::Picture> cacheSprite;  // its own
};

// The label on the same object says something else there.
class EventShortTimeTextOverride : public EventShortTimeSwitch {
    DESCRIBED(EventShortTimeSwitch)
private:
    void Refresh() override;

    int textId = 0;
    std::string usual;  // its own
};

// A picture out of the event's config bundle.
class EventShortTimeSpecialSprite : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;

    std::string spriteName;
    bool checkTheme = false;
    engine::Ref<engine::Sprite> spriteRenderer;
    engine::Ref<engine::Image> image;
};

// Counts down to the event's end, or to its beginning.
class EventShortTimeTimer : public EventTimer {
    DESCRIBED(EventTimer)
private:
    void OnEnable() override;

    int wording = 0;  // a text that takes the time as its {0}
};

// In a battle of the token event: a boost of its tokens, while it works.
class EventShortTimePlayerBuff : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(EventShortTimePlayerBuffType, int, HiddenObject = 0, TokenBoost = 1)

private:
    void OnFrame() override;
    bool IsOn() const;

    EventShortTimePlayerBuffType _type = EventShortTimePlayerBuffType::HiddenObject;
    engine::Ref<engine::SceneObject> _buff;
    engine::Ref<engine::Label> _buffValue;
};

}  // namespace Orvale
