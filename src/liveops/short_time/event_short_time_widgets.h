#pragma once

#include <string>

#include "engine/ui/widgets.h"
#include "liveops/event_timer.h"

namespace engine {
class Sprite;
}

// Components that make a screen look different while the player is in the short-time event's space, which is
// a second game (EventShortTimeController). Templates use them, so that the code of the screen doesn't have
// to know about the event.
namespace Orvale {

// The base of components that change when the player enters the event's space or leaves it.
class EventShortTimeSwitch : public engine::Component {
    DESCRIBED(engine::Component)
protected:
    virtual void Refresh() = 0;
    void OnCreate() override;
    void OnEnable() override { Refresh(); }
    void OnDestroy() override;
};

// Shows the object `Dummy` only in the event's space.
class EventShortTimeOnly : public EventShortTimeSwitch {
    DESCRIBED(EventShortTimeSwitch)
private:
    void Refresh() override;

    engine::Ref<engine::SceneObject> Dummy;
};

// Shows the object `Dummy` only outside of the event's space, and only when the feature `MyTypeVal` is
// unlocked: the collection of skins, or the live events.
class EventShortTimeExcept : public EventShortTimeSwitch {
    DESCRIBED(EventShortTimeSwitch)
public:
    DESCRIBED_NESTED_ENUM(MyType, int, None = 0, SkinCollection = 1, EventLiveOps = 2)

private:
    void Refresh() override;
    void OnFrame() override { Refresh(); }  // the feature can be unlocked at any time

    engine::Ref<engine::SceneObject> Dummy;
    MyType MyTypeVal = MyType::None;  // None never shows
};

// In the event's space, the image on the same object shows the picture `spriteName` from the event's atlas.
class EventShortTimeImageOverride : public EventShortTimeSwitch {
    DESCRIBED(EventShortTimeSwitch)
public:
    DESCRIBED_NESTED_ENUM(AtlasType, int, RGB = 0, RGBA = 1)

private:
    void Refresh() override;

    std::string spriteName;
    AtlasType atlasType = AtlasType::RGBA;     // which of the event's two atlases has the picture
    engine::Ref<engine::Picture> cacheSprite;  // the image's picture in the normal game
};

// In the event's space, the label on the same object shows the text `textId`.
class EventShortTimeTextOverride : public EventShortTimeSwitch {
    DESCRIBED(EventShortTimeSwitch)
private:
    void Refresh() override;

    int textId = 0;
    std::string usual;  // the label's text in the normal game
};

// Shows a picture from the event's config bundle, on a sprite, an image or both.
class EventShortTimeSpecialSprite : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;

    std::string spriteName;
    bool checkTheme = false;  // shows the picture of the event's theme, such as "EST_Token_Frost"
    engine::Ref<engine::Sprite> spriteRenderer;
    engine::Ref<engine::Image> image;
};

// Counts down to the event's end. If the event has not begun, counts down to its beginning.
class EventShortTimeTimer : public EventTimer {
    DESCRIBED(EventTimer)
private:
    void OnEnable() override;

    int wording = 0;  // the id of a text that contains the time as {0}; 0: only the time shows
};

// In battles of the event with tokens, shows by how many per cent a booster raises the number of tokens.
// `TokenBoost` is the booster that the player can buy. `HiddenObject` works in battles in which he has
// destroyed the hidden object (EventShortTimeHiddenObject).
class EventShortTimePlayerBuff : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(EventShortTimePlayerBuffType, int, HiddenObject = 0, TokenBoost = 1)

private:
    void OnFrame() override;
    bool IsOn() const;

    EventShortTimePlayerBuffType _type = EventShortTimePlayerBuffType::HiddenObject;
    engine::Ref<engine::SceneObject> _buff;  // shows while the booster works
    engine::Ref<engine::Label> _buffValue;
};

}  // namespace Orvale
