#pragma once

#include <any>
#include <map>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace PimLibs::UI {

using DataContext = std::map<std::string, std::any, std::less<>>;

// A component that shows values of its view's context. binders.h has the classes that derive from it.
class IBindable : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual std::string Key() const { return {}; }          // if empty, Bind is called after every change
    virtual std::vector<std::string> Keys() { return {}; }  // all keys, if the component shows several values
    virtual void Bind(const DataContext& context) = 0;      // shows the current values
};

// Values with keys, which belong to a view or to an item of a list. Set passes the new value at once to the
// binders on the objects below the owner, except those that belong to nested views. Each call of Set searches
// all these objects, so it is too slow to be called in every frame.
class DataBindContext {
public:
    explicit DataBindContext(engine::Component& owner) : component(owner) {}
    explicit DataBindContext(engine::SceneObject& owner) : object(owner) {}

    // Raises an error if there is no such value.
    const std::any& Get(const std::string& key) const { return dataContext.at(key); }
    bool ContainsKey(std::string_view key) const { return dataContext.contains(key); }
    void Set(const std::string& key, std::any value);  // does nothing for a std::any without a value

    void BindChanged(std::string_view key);  // shows this value again
    void BindAll();                          // shows all values again
    void BindTextLocalize();                 // writes all texts again, after a change of the language
    void UpdateBindProperty();  // copies the value of each BindProperty that is set to OnCallBind
    // The keys for which the binders ask, whether the context has values for them or not. A key that several
    // binders show appears several times.
    std::vector<std::string> GetAllKeys() const;

    engine::Event<const std::string&> contextChanged;  // raised with the key, after the binders were called

private:
    template <class T>
    std::vector<engine::Ref<T>> GetComponents() const;

    // The owner: either a component or an object. The other reference is absent.
    engine::Ref<engine::Component> component;
    engine::Ref<engine::SceneObject> object;
    DataContext dataContext;
};

}  // namespace PimLibs::UI
