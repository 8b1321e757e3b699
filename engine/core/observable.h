#pragma once

#include "engine/core/event.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"

namespace engine {

// Values that come over time, and perhaps an end. It is a recipe: each subscriber gets a flow of its own,
// and nothing runs before there is one.
//
//     redraw = Observable<int>(gold).Merge(Observable<int>(cash)).ThrottleFrames(1).Subscribe([this](int) { …
//     });
template <class T>
class Observable {
public:
    using Next = std::function<void(const T&)>;
    using End = std::function<void()>;

    // These must be there still when somebody subscribes.
    explicit Observable(Stream<T>& stream)
        : start([&stream](const Flow& flow, Next next, End) {
              flow->Hold(stream.Subscribe(Guarded(flow, next)));
          }) {}
    // One value at once, and the end.
    static Observable Just(T value) {
        return Observable([value](const Flow&, Next next, End end) {
            next(value);
            end();
        });
    }

    // The values of both as they come; it ends when both have.
    Observable Merge(Observable other) const {
        return Observable([first = start, second = other.start](const Flow& flow, Next next, End end) {
            const End one = [end, left = std::make_shared<int>(2)] {
                if (--*left == 0) end();
            };
            first(flow, next, one);
            second(flow, next, one);
        });
    }
    // The other's values, once this one has ended.
    Observable Concat(Observable other) const {
        return Observable([first = start, second = other.start](const Flow& flow, Next next, End end) {
            first(flow, next, [=] { second(flow, next, end); });
        });
    }
    // Everything so many scaled seconds later.
    Observable Delay(float seconds) const {
        return Observable([source = start, seconds](const Flow& flow, Next next, End end) {
            const auto later = [flow, seconds](End action) { Timer::After(seconds, Guarded(flow, action)); };
            source(
                flow, [=](const T& value) { later([=] { next(value); }); }, [=] { later(end); });
        });
    }
    // Of values that follow each other closely only the last, when none has come for so many frames.
    Observable ThrottleFrames(int frames) const {
        return Observable([source = start, frames](const Flow& flow, Next next, End end) {
            struct Held {
                End tell;
                Subscription wait;
            };
            const auto held = std::make_shared<Held>();
            const End flush = [held] {
                held->wait.Dispose();
                if (const End tell = std::exchange(held->tell, nullptr)) tell();
            };
            const Next hold = [=](const T& value) {
                held->tell = Guarded(flow, End([=] { next(value); }));
                held->wait.Dispose();
                held->wait = Timer::EveryFrame([flush, due = Time::Frame() + frames] {
                    if (Time::Frame() >= due) flush();
                });
            };
            source(flow, hold, [=] {
                flush();
                end();
            });
        });
    }

    Subscription Subscribe(Next next, End end = {}) const {
        const auto flow = std::make_shared<Running>();
        start(flow, Guarded(flow, next), Guarded(flow, End([flow, end] {
                                                     flow->Stop();
                                                     if (end) end();
                                                 })));
        return Subscription([flow] { flow->Stop(); });
    }

private:
    struct Running {
        bool isOver = false;
        std::vector<Subscription> sources;

        void Hold(Subscription source) { isOver ? source.Dispose() : sources.push_back(source); }
        void Stop() {
            isOver = true;
            for (Subscription& source : std::exchange(sources, {})) source.Dispose();
        }
    };
    using Flow = std::shared_ptr<Running>;
    using Start = std::function<void(const Flow&, Next, End)>;

    explicit Observable(Start start) : start(std::move(start)) {}

    template <class... Arguments>
    static std::function<void(Arguments...)> Guarded(Flow flow, std::function<void(Arguments...)> action) {
        return [flow, action](Arguments... arguments) {
            if (!flow->isOver) action(arguments...);
        };
    }

    Start start;
};

}  // namespace engine
