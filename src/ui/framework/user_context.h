#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/describe.h"
#include "engine/core/error.h"
#include "engine/core/event.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/text/text.h"

namespace PimLibs {

// "PimLibs.ConfigProperty" for the type or for a reference to it; the compiler's short name for types that
// are not described.
template <class T>
std::string NameOfType() {
    if constexpr (requires { typename T::Target; })
        return NameOfType<typename T::Target>();
    else if constexpr (requires { T::DescribedType(); })
        return engine::Replace(T::DescribedType().qualified, "::", ".");
    else
        return engine::ShortTypeName(typeid(T).name());
}

// A named value that tells who is interested when it changes.
class Property {
public:
    Property(std::string key, std::string type) : Key(std::move(key)), DataType(std::move(type)) {}
    virtual ~Property() = default;
    Property(const Property&) = delete;

    virtual std::string Text() const = 0;               // a text as it is, anything else as JSON
    virtual void SetText(const std::string& text) = 0;  // raises an error when the type can't be read from it
    virtual void Raise() = 0;                           // tells the current value once more

    const std::string Key, DataType;
    static inline engine::PerRun<bool> lock_event{false};  // while it is set, no property tells anybody
};

template <class T>
class PropertyOf final : public Property {
public:
    PropertyOf(const std::string& key, T value) : Property(key, NameOfType<T>()), value(std::move(value)) {}

    const T& Value() const { return value.Get(); }
    void SetValue(T next) { value.Set(std::move(next)); }
    void SetAndRaise(T next) { value.Publish(std::move(next)); }  // also when it is the same
    void Raise() override { value.Publish(value.Get()); }
    // The handler hears the current value at once.
    engine::Subscription Subscribe(std::function<void(const T&)> handler) {
        return value.Subscribe([handler = std::move(handler)](const T& now) {
            if (!*lock_event) handler(now);
        });
    }

    std::string Text() const override {
        if constexpr (std::is_same_v<T, std::string>)
            return Value();
        else
            return engine::detail::Write(Value()).ToJson();
    }
    void SetText(const std::string& text) override {
        if constexpr (std::is_same_v<T, std::string>) {
            SetValue(text);
        } else {
            T next{};
            engine::detail::Read(next, engine::Value::ParseJson(text), nullptr);
            SetValue(std::move(next));
        }
    }

private:
    engine::Stream<T> value;
};

// The properties that all parts of the framework share. They last for the run; LocalSaveSystem keeps some of
// them for the next one.
class UserContext {
public:
    static UserContext& Instance();

    // Made with this value when it is missing. None when the key has a value of another type: that is logged.
    template <class T>
    PropertyOf<T>* GetOrCreate(const std::string& key, T missing = {}) {
        if (Property* known = Get(key)) {
            if (auto* property = dynamic_cast<PropertyOf<T>*>(known)) return property;
            engine::log::Error("Invalid Cast " + NameOfType<T>() + " to " + known->DataType);
            return nullptr;
        }
        auto made = std::make_unique<PropertyOf<T>>(key, std::move(missing));
        PropertyOf<T>* property = made.get();
        Properties[key] = std::move(made);
        property->Subscribe([this, property](const T&) { announced.Raise(*property); });
        return property;
    }
    Property* Get(const std::string& key) const;
    bool Has(const std::string& key) const { return Get(key) != nullptr; }
    const std::map<std::string, std::unique_ptr<Property>>& GetAll() const { return Properties; }
    std::optional<std::string> Text(const std::string& key) const;  // none for an unknown key

    // Hears of each property that is made or changes from now on.
    engine::Subscription Subscribe(std::function<void(Property&)> handler);

private:
    std::map<std::string, std::unique_ptr<Property>> Properties;
    engine::Event<Property&> announced;
};

// One's own handle on a shared property. All handles with one key have one value.
template <class T>
class ContextProperty {
public:
    ContextProperty() : key(NameOfType<T>()) {}
    explicit ContextProperty(std::string key) : key(std::move(key)) {}

    const std::string& Key() const { return key; }
    PropertyOf<T>& RawData() const {
        if (!property) property = UserContext::Instance().GetOrCreate<T>(key);
        if (!property) throw engine::Error("the property " + key + " has another type");
        return *property;
    }
    const T& Value() const { return RawData().Value(); }
    void SetValue(T next) { RawData().SetValue(std::move(next)); }
    void SetAndRaise(T next) { RawData().SetAndRaise(std::move(next)); }
    void Raise() { RawData().Raise(); }

    engine::Subscription Subscribe(std::function<void(const T&)> handler) {
        return subscriptions.emplace_back(RawData().Subscribe(std::move(handler)));
    }
    void Dispose() {  // of all that was subscribed through this handle
        for (engine::Subscription& subscription : std::exchange(subscriptions, {})) subscription.Dispose();
    }

private:
    std::string key;
    mutable PropertyOf<T>* property = nullptr;
    std::vector<engine::Subscription> subscriptions;
};

struct SystemProperties {
    template <class T>
    using Handle = engine::PerRun<ContextProperty<T>>;
    static inline Handle<std::string> Language{ContextProperty<std::string>("Language")};
    static inline Handle<std::string> UserID{ContextProperty<std::string>("UserId")};
    static inline Handle<std::string> GoogleID{ContextProperty<std::string>("GoogleId")};
    static inline Handle<std::string> GameCenterID{ContextProperty<std::string>("GameCenterId")};
    static inline Handle<std::string> UserName{ContextProperty<std::string>("UserName")};
    static inline Handle<int> PayTimes{ContextProperty<int>("PayTimes")};
};

}  // namespace PimLibs
