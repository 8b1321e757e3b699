#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/contain.h"
#include "engine/core/referable.h"

// Events, and streams: values that tell when they change.
namespace engine {

// Ends something that was started, such as a handler of a stream, a timer or a tween, when Dispose is called.
// A copy ends the same thing. If a subscription is deleted without Dispose, nothing ends.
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
    explicit operator bool() const { return end && *end; }  // whether there is still something to end

private:
    std::shared_ptr<std::function<void()>> end;
};

// Calls its handlers when it is raised, in the order in which they were added. If handlers are added or
// removed while the event is being raised, this has an effect from the next time on. An error in a handler is
// logged, and the next handler runs.
template <class... Arguments>
class Event {
public:
    using Handler = std::function<void(Arguments...)>;

    // Returns a token for Remove.
    int Add(Handler handler) {
        return Insert({nextToken, /*owner=*/{}, /*operation=*/{}, /*hadOwner=*/false, std::move(handler)});
    }

    // The handler is a function of `owner`. After `owner` is destroyed, the handler is no longer called.
    template <class Owner, class Class>
    int Add(Owner* owner, void (Class::*operation)(Arguments...)) {
        return Insert({nextToken, Ref<const Referable>(owner), KeyOf(operation), /*hadOwner=*/true,
                       [owner, operation](Arguments... arguments) { (owner->*operation)(arguments...); }});
    }

    void Remove(int token) {
        std::erase_if(ListToChange(), [token](const Entry& entry) { return entry.token == token; });
    }
    // If this function of the object was added several times, only the last one is removed.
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
        const auto present = handlers;  // changes from here on don't count; see ListToChange
        if (!present) return;
        for (const Entry& entry : *present) {
            const bool isValid = !entry.hadOwner || entry.owner;  // false if the owner was destroyed
            if (isValid) Contain(entry.owner.Get(), [&] { entry.handler(arguments...); });
        }
    }
    void operator()(Arguments... arguments) const { Raise(arguments...); }

private:
    // The bytes of a pointer to a member function. Pointers to functions of different classes can't be
    // compared directly.
    struct OperationKey {
        std::size_t words[2] = {};
        bool operator==(const OperationKey&) const = default;
    };
    struct Entry {
        int token;
        Ref<const Referable> owner;
        OperationKey operation;
        bool hadOwner;  // tells a handler without an owner from one whose owner was destroyed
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
    // While the event is being raised, Raise goes on with the old list, and this makes a new one to change.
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

// A value that tells its subscribers when it changes. A new subscriber gets the present value at once. If a
// handler sets a new value, all subscribers get the previous value first. A copy of a stream has its value,
// but not its subscribers.
template <class T>
class Stream {
public:
    Stream() = default;
    explicit Stream(T initial) : state(std::make_shared<State>(State{std::move(initial), {}, {}})) {}
    Stream(const Stream& other) : Stream(other.Get()) {}
    // Unlike a copy, a moved stream keeps its subscribers.
    Stream(Stream&& other) noexcept { std::swap(state, other.state); }
    Stream& operator=(const Stream& other) { return *this = other.Get(); }

    const T& Get() const { return state->value; }
    operator const T&() const { return state->value; }
    // Set only tells the subscribers if the value is different. Publish tells them in any case.
    void Set(T value) {
        if (state->value != value) Publish(std::move(value));
    }
    void Publish(T value) {
        const auto kept = state;  // a handler may destroy the stream
        kept->value = value;
        kept->changes.push_back({std::move(value), kept->changed});
        const bool isCalledByHandler = kept->changes.size() > 1;
        if (isCalledByHandler) return;  // the outer call of Publish tells this change too
        for (std::size_t i = 0; i < kept->changes.size(); ++i) {
            const Change change = std::move(kept->changes[i]);
            change.subscribers.Raise(change.value);
        }
        kept->changes.clear();
    }
    Stream& operator=(T value) {
        Set(std::move(value));
        return *this;
    }

    Subscription Subscribe(std::function<void(const T&)> handler) {
        const auto kept = state;
        // The handler gets a copy, because it may set a new value.
        Contain(/*where=*/nullptr, [&] { handler(T(kept->value)); });
        const int token = kept->changed.Add(std::move(handler));
        return Subscription([token, watched = std::weak_ptr(kept)] {
            if (const auto stream = watched.lock()) stream->changed.Remove(token);
        });
    }

private:
    struct Change {
        T value;
        Event<const T&> subscribers;  // a copy, so that later subscribers don't get this change
    };
    struct State {
        T value{};
        Event<const T&> changed;
        std::vector<Change> changes;  // the changes that Publish is telling now; otherwise empty
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

}  // namespace engine
