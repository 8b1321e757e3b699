#pragma once

#include <memory>
#include <vector>

#include "engine/ui/widgets.h"

namespace Orvale {

class NotificationDot;

// A reason to show a dot. The kinds lie with their features.
class Notifier {
public:
    explicit Notifier(NotificationDot& host) : Host(host) {}
    virtual ~Notifier() = default;
    virtual bool IsHaveNoti() = 0;
    virtual void OnClick() {}  // of a dot that is a button

    // A kind as a value, for a screen that chooses it while it runs: `Notifier::KindOf<QuestNotifier>`.
    using Kind = std::unique_ptr<Notifier> (*)(NotificationDot&);
    template <class T>
    static std::unique_ptr<Notifier> KindOf(NotificationDot& host) {
        return std::make_unique<T>(host);
    }

    NotificationDot& Host;
};

DESCRIBED_ENUM(NotificationColor, int, Red = 0, Blue = 1)

// The badge that says that something waits here; the kit's "Notice" is one. It asks its notifiers twice a
// second, and hides during tutorials.
//
//     notiDot->SetNotiContext<FreeGunNotifier>().Init("AK47");
class NotificationDot : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float INTERVAL = 0.5f;

    template <class Kind>
    Kind& AddNotiContext() {
        return static_cast<Kind&>(*AddNotiContext(Notifier::KindOf<Kind>));
    }
    template <class Kind>
    Kind& SetNotiContext() {
        return static_cast<Kind&>(*SetNotiContext(Notifier::KindOf<Kind>));
    }
    Notifier* AddNotiContext(Notifier::Kind notiType);  // no kind is an error in the log, and gives none
    Notifier* SetNotiContext(Notifier::Kind notiType);  // in place of all others

    void SetDotStatus();  // asks now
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
    float timeCheckNoti = 0;
};

class DefaultNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override { return true; }
};

// While the button that the dot lies on can be pressed.
class ClaimNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

// At an edge of a list: a dot shows beyond it, and a click leads there.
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
