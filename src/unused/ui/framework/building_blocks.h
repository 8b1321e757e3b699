/*
 * Provides a resource that can be handled without knowing its type, a stage between streams, and a
 * placeholder system. Resource keeps its value in the stream that it derives from and passes it
 * through the typeless interface as std::any. A class derived from AbstractProcessor takes values
 * in OnNext() and tells its observers with Push(), until OnCompleted() or OnError() ends their
 * subscriptions.
 */
#pragma once

#include <any>
#include <typeinfo>

#include "core/singleton_behaviour.h"
#include "engine/core/event.h"
#include "ui/framework/systems.h"

// Small parts for further services.
namespace PimLibs {

using Orvale::SingletonBehaviour;

// A thing from some path, whatever its type.
class IResource {
public:
    virtual ~IResource() = default;
    virtual const std::string& Path() const = 0;
    virtual const std::type_info& ResourceType() const = 0;
    virtual std::any Data() const = 0;
    virtual void SetData(const std::any& data) = 0;  // raises an error for another type
};

template <class T>
class Resource : public IResource, public engine::Stream<T> {
public:
    explicit Resource(std::string path) : path(std::move(path)) {}
    const std::string& Path() const override { return path; }
    const std::type_info& ResourceType() const override { return typeid(T); }
    std::any Data() const override { return this->Get(); }
    // The cast wants exactly T, so an int isn't taken for a float. It throws std::bad_any_cast
    // before Set() is reached, and the old value stays.
    void SetData(const std::any& data) override { this->Set(std::any_cast<T>(data)); }

private:
    std::string path;
};

class TextureResourceComp : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::string Name;
};

// A stage between streams: hears values of T and tells values of U.
template <class T, class U>
class AbstractProcessor {
public:
    // Any of the three may be left empty; each is checked before it is called.
    struct Observer {
        std::function<void(const U&)> OnNext;
        std::function<void(const std::exception&)> OnError;
        std::function<void()> OnCompleted;
    };

    virtual ~AbstractProcessor() = default;
    // The returned subscription refers to this processor, which must still exist when the removal
    // runs.
    virtual engine::Subscription Subscribe(Observer observer) {
        // The event carries a function to apply to the observer instead of a value, so one list
        // serves values, errors and completion.
        const int token = observers.Add([observer](const Tell& tell) { tell(observer); });
        return engine::Subscription([this, token] { observers.Remove(token); });
    }
    virtual void OnNext(const T& value) = 0;
    virtual void OnCompleted() {
        End([](const Observer& observer) {
            if (observer.OnCompleted) observer.OnCompleted();
        });
    }
    virtual void OnError(const std::exception& error) {
        End([&](const Observer& observer) {
            if (observer.OnError) observer.OnError(error);
        });
    }

protected:
    void Push(const U& value) {
        observers.Raise([&](const Observer& observer) {
            if (observer.OnNext) observer.OnNext(value);
        });
    }

private:
    using Tell = std::function<void(const Observer&)>;
    void End(const Tell& tell) {
        // Observers are told before the list is cleared. Clearing first would leave nobody to hear
        // the end.
        observers.Raise(tell);
        observers.Clear();
    }

    engine::Event<const Tell&> observers;
};

// Nobody has written it: what installs it gets an error from the setup.
class TemplateSystem : public SystemOf<TemplateSystem> {
public:
    void Setup() override { throw engine::Error("TemplateSystem is not implemented"); }
};

}  // namespace PimLibs
