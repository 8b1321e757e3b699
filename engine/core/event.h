#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/contain.h"
#include "engine/core/referable.h"

// Events, value streams, and the subscriptions that end what listens to them.
namespace engine {

// Something that goes on until it is disposed: a handler of an event or stream, a timer, a tween. Copies
// mean the same thing; dropping one ends nothing.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::function<void()> end)
        : end(std::make_shared<std::function<void()>>(std::move(end))) {}

    void Dispose() {
        if (!end) return;
        const auto action = std::exchange(*end, nullptr);
        end.reset();
        if (action) action();
    }
    explicit operator bool() const { return end && *end; }

private:
    std::shared_ptr<std::function<void()>> end;
};

// Handlers run in the order they were added. One removed while the event is raised still runs this time, one
// added waits for the next; an error in one is logged and the others run. A handler that belongs to an object
// is silent once the object is destroyed.
template <class... Arguments>
class Event {
public:
    using Handler = std::function<void(Arguments...)>;

    int Add(Handler handler) { return Insert({nextToken, {}, {}, false, std::move(handler)}); }

    template <class Owner, class Class>
    int Add(Owner* owner, void (Class::*operation)(Arguments...)) {
        return Insert({nextToken, Ref<const Referable>(owner), KeyOf(operation), true,
                       [owner, operation](Arguments... arguments) { (owner->*operation)(arguments...); }});
    }

    void Remove(int token) {
        std::erase_if(ListToChange(), [token](const Entry& entry) { return entry.token == token; });
    }
    // The last one added of this object and operation.
    template <class Owner, class Class>
    void Remove(Owner* owner, void (Class::*operation)(Arguments...)) {
        auto& entries = ListToChange();
        for (std::size_t i = entries.size(); i-- > 0;)
            if (entries[i].owner.Id() == static_cast<const Referable*>(owner)->Id() &&
                entries[i].operation == KeyOf(operation)) {
                entries.erase(entries.begin() + static_cast<std::ptrdiff_t>(i));
                return;
            }
    }
    void Clear() { handlers = nullptr; }
    bool HasHandlers() const { return handlers && !handlers->empty(); }

    void Raise(Arguments... arguments) const {
        const auto now = handlers;  // those added or removed from here on don't count
        if (!now) return;
        for (const Entry& entry : *now)
            if (!entry.hadOwner || entry.owner)
                Contain(entry.owner.Get(), [&] { entry.handler(arguments...); });
    }
    void operator()(Arguments... arguments) const { Raise(arguments...); }

private:
    struct OperationKey {
        std::size_t words[2] = {};
        bool operator==(const OperationKey&) const = default;
    };
    struct Entry {
        int token;
        Ref<const Referable> owner;
        OperationKey operation;
        bool hadOwner;
        Handler handler;
    };

    template <class Operation>
    static OperationKey KeyOf(Operation operation) {
        OperationKey key;
        static_assert(sizeof operation <= sizeof key.words);
        __builtin_memcpy(key.words, &operation, sizeof operation);
        return key;
    }
    int Insert(Entry entry) {
        ListToChange().push_back(std::move(entry));
        return nextToken++;
    }
    // A copy while the event is being raised.
    std::vector<Entry>& ListToChange() {
        if (!handlers)
            handlers = std::make_shared<std::vector<Entry>>();
        else if (handlers.use_count() > 1)
            handlers = std::make_shared<std::vector<Entry>>(*handlers);
        return *handlers;
    }

    std::shared_ptr<std::vector<Entry>> handlers;
    int nextToken = 1;
};

// A value that tells everybody who is interested when it changes, and its current state at once. A value that
// a handler sets is told when all have heard the one before. A copy has the value, but not the subscribers.
template <class T>
class Stream {
public:
    Stream() = default;
    explicit Stream(T initial) : state(std::make_shared<State>(State{std::move(initial), {}, {}})) {}
    Stream(const Stream& other) : Stream(other.Get()) {}
    Stream(Stream&& other) noexcept { std::swap(state, other.state); }
    Stream& operator=(const Stream& other) { return *this = other.Get(); }

    const T& Get() const { return state->value; }
    operator const T&() const { return state->value; }
    // Tells only a value that differs; Publish tells every one.
    void Set(T value) {
        if (state->value != value) Publish(std::move(value));
    }
    void Publish(T value) {
        const auto kept = state;  // a handler may destroy the stream
        kept->value = value;
        kept->untold.push_back({std::move(value), kept->changed});
        if (kept->untold.size() > 1) return;
        for (std::size_t i = 0; i < kept->untold.size(); ++i) {
            const Change change = std::move(kept->untold[i]);
            change.subscribers.Raise(change.value);
        }
        kept->untold.clear();
    }
    Stream& operator=(T value) {
        Set(std::move(value));
        return *this;
    }

    Subscription Subscribe(std::function<void(const T&)> handler) {
        const auto kept = state;
        Contain(nullptr, [&] { handler(T(kept->value)); });
        const int token = kept->changed.Add(std::move(handler));
        return Subscription([token, watched = std::weak_ptr(kept)] {
            if (const auto stream = watched.lock()) stream->changed.Remove(token);
        });
    }

private:
    struct Change {
        T value;
        Event<const T&> subscribers;  // of that moment
    };
    struct State {
        T value{};
        Event<const T&> changed;
        std::vector<Change> untold;
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

}  // namespace engine
