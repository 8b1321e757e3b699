#pragma once

#include <memory>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class NotificationDot;

// A reason to show a red dot. Each feature defines its own kinds of this class.
class Notifier {
public:
    explicit Notifier(NotificationDot& host) : Host(host) {}
    virtual ~Notifier() = default;
    virtual bool IsHaveNoti() = 0;  // whether to show the dot
    virtual void OnClick() {}       // called when the player taps the dot, if the dot is a button

    // For code that gets a kind of notifier as an argument: `Notifier::KindOf<QuestNotifier>` makes one.
    using Kind = std::unique_ptr<Notifier> (*)(NotificationDot&);
    template <class T>
    static std::unique_ptr<Notifier> KindOf(NotificationDot& host) {
        return std::make_unique<T>(host);
    }

    NotificationDot& Host;  // the dot
};

// Blue dots mark, for example, a card that can be upgraded, or a new skin for a gun that the player lacks.
DESCRIBED_ENUM(NotificationColor, int, Red = 0, Blue = 1)

// A red dot that tells the player that he can take or do something here. The piece "Notice" of the kit
// (docs/ui.md) has this component. It asks its notifiers twice a second, and is hidden during tutorials.
//
//     notiDot->SetNotiContext<FreeGunNotifier>().Init("AK47");
class NotificationDot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float INTERVAL = 0.5f;  // seconds between two questions to the notifiers

    template <class Kind>
    Kind& AddNotiContext() {
        return static_cast<Kind&>(*AddNotiContext(Notifier::KindOf<Kind>));
    }
    template <class Kind>
    Kind& SetNotiContext() {
        return static_cast<Kind&>(*SetNotiContext(Notifier::KindOf<Kind>));
    }
    // Both functions add a notifier. SetNotiContext removes all others before. If `notiType` is null, the
    // functions log an error and return null.
    Notifier* AddNotiContext(Notifier::Kind notiType);
    Notifier* SetNotiContext(Notifier::Kind notiType);

    void SetDotStatus();  // asks the notifiers at once
    bool IsShowing() const { return Dot && Dot->IsActiveSelf(); }
    void ShowColour(NotificationColor colour);

    std::vector<std::unique_ptr<Notifier>> Notifiers;
    NotificationColor notificationColor = NotificationColor::Red;

private:
    void OnEnable() override;
    void OnFrame() override;
    void OnClick();

    engine::Ref<engine::SceneObject> Dot;
    engine::Ref<engine::Image> imgBG;
    float timeCheckNoti = 0;  // when to ask the notifiers next
};

// A dot with this notifier always shows.
class DefaultNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override { return true; }
};

// A dot with this notifier shows while the player can press the button on which the dot is.
class ClaimNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

// For a dot at an edge of a list. This dot shows while one of `notificationDots` lies beyond the edge, where
// the player can't see it. A click scrolls to that dot. `dir` points out of the list: (1, 0) at the right
// edge.
class ScrollNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void Init(std::vector<engine::Ref<NotificationDot>> notificationDots, engine::Vec2 dir);
    bool IsHaveNoti() override;
    void OnClick() override;

    engine::Vec2 Direction;

private:
    engine::Ref<NotificationDot> DotBeyond() const;

    std::vector<engine::Ref<NotificationDot>> dots;
};

}  // namespace Orvale
