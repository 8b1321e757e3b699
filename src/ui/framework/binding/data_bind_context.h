#pragma once

#include <any>
#include <map>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace PimLibs::UI {

using DataContext = std::map<std::string, std::any, std::less<>>;

// A component that shows values of its view's context.
class IBindable : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual std::string Key() const { return {}; }          // empty: every change concerns it
    virtual std::vector<std::string> Keys() { return {}; }  // of one that shows several
    virtual void Bind(const DataContext& context) = 0;
};

// Values by key. Each write goes at once to the binders below the owner, but not into views within it. That
// searches the tree anew: it is meant for a player's pace, not for every frame.
class DataBindContext {
public:
    explicit DataBindContext(engine::Component& owner) : component(owner) {}
    explicit DataBindContext(engine::SceneObject& owner) : object(owner) {}

    const std::any& Get(const std::string& key) const { return dataContext.at(key); }
    bool ContainsKey(std::string_view key) const { return dataContext.contains(key); }
    void Set(const std::string& key, std::any value);  // an empty one is ignored

    void BindChanged(std::string_view key);
    void BindAll();
    void BindTextLocalize();
    void UpdateBindProperty();
    std::vector<std::string> GetAllKeys() const;

    engine::Event<const std::string&> contextChanged;  // with the key, after the binders

private:
    template <class T>
    std::vector<engine::Ref<T>> GetComponents() const;

    engine::Ref<engine::Component> component;
    engine::Ref<engine::SceneObject> object;
    DataContext dataContext;
};

}  // namespace PimLibs::UI
