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

// The name of a type, such as "PimLibs.ConfigProperty". A reference to an object has the name of the object's
// type. For types without a description (engine/core/describe.h), this is the name without namespaces.
template <class T>
std::string NameOfType() {
    if constexpr (requires { typename T::Target; })
        return NameOfType<typename T::Target>();
    else if constexpr (requires { T::DescribedType(); })
        return engine::Replace(T::DescribedType().qualified, "::", ".");
    else
        return engine::ShortTypeName(typeid(T).name());
}

// A named value of any type. Subscribers are told when it changes.
class Property {
public:
    Property(std::string key, std::string type) : Key(std::move(key)), DataType(std::move(type)) {}
    virtual ~Property() = default;
    Property(const Property&) = delete;

    virtual std::string Text() const = 0;  // the value as JSON, or unchanged if it is a text
    // Sets the value from what Text returned. Raises an error if the text holds no value of this type.
    virtual void SetText(const std::string& text) = 0;
    virtual void Raise() = 0;  // tells subscribers the current value once more

    const std::string Key, DataType;
    static inline engine::PerRun<bool> lock_event{false};  // keeps all properties from telling subscribers
};

template <class T>
class PropertyOf final : public Property {
public:
    PropertyOf(const std::string& key, T value) : Property(key, NameOfType<T>()), value(std::move(value)) {}

    const T& Value() const { return value.Get(); }
    void SetValue(T next) { value.Set(std::move(next)); }
    // Unlike SetValue, tells subscribers even if the value is the same as before.
    void SetAndRaise(T next) { value.Publish(std::move(next)); }
    void Raise() override { value.Publish(value.Get()); }
    // Calls the handler with the current value at once, and later with each new value.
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
            engine::detail::Read(next, engine::Value::ParseJson(text), /*finder=*/nullptr);
            SetValue(std::move(next));
        }
    }

private:
    engine::Stream<T> value;
};

// The properties that all parts of the framework share. They live until the end of the run. Nothing saves
// them: LocalSaveSystem could do it, but is not in use (src/unused/).
class UserContext {
public:
    static UserContext& Instance();

    // The property with this key. If there is none, it is made with the value `initial`. If there is one of
    // another type, this logs an error and returns null.
    template <class T>
    PropertyOf<T>* GetOrCreate(const std::string& key, T initial = {}) {
        if (Property* existing = Get(key)) {
            if (auto* property = dynamic_cast<PropertyOf<T>*>(existing)) return property;
            engine::log::Error("Invalid Cast " + NameOfType<T>() + " to " + existing->DataType);
            return nullptr;
        }
        auto created = std::make_unique<PropertyOf<T>>(key, std::move(initial));
        PropertyOf<T>* property = created.get();
        Properties[key] = std::move(created);
        // Subscribe calls the handler at once, which announces the new property.
        property->Subscribe([this, property](const T&) { announced.Raise(*property); });
        return property;
    }
    Property* Get(const std::string& key) const;  // null if the key is unknown
    bool Has(const std::string& key) const { return Get(key) != nullptr; }
    const std::map<std::string, std::unique_ptr<Property>>& GetAll() const { return Properties; }
    std::optional<std::string> Text(const std::string& key) const;  // no value if the key is unknown

    // Calls the handler whenever a property is made or changes.
    engine::Subscription Subscribe(std::function<void(Property&)> handler);

private:
    std::map<std::string, std::unique_ptr<Property>> Properties;
    engine::Event<Property&> announced;
};

// Gives code access to a shared property. All handles with the same key share one value. The handle finds or
// makes the property when it is first used. Without a key, the name of the type is the key.
template <class T>
class ContextProperty {
public:
    ContextProperty() : key(NameOfType<T>()) {}
    explicit ContextProperty(std::string key) : key(std::move(key)) {}

    const std::string& Key() const { return key; }
    PropertyOf<T>& RawData() const {  // the property itself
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
    void Dispose() {  // ends all subscriptions that were made through this handle
        for (engine::Subscription& subscription : std::exchange(subscriptions, {})) subscription.Dispose();
    }

private:
    std::string key;
    mutable PropertyOf<T>* property = nullptr;
    std::vector<engine::Subscription> subscriptions;
};

// The properties of the framework itself. At present, code uses only Language.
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
