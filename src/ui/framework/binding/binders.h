#pragma once

#include <optional>

#include "engine/scene/template.h"
#include "ui/framework/binding/model.h"

// Binders are components that show data on their object. A view has a context, which is a list of values with
// keys (DataBindContext). When a value changes, the binders with its key are called. A binder ignores values
// of types that it can't show.
namespace PimLibs::UI::DataBind {

// Fills the placeholders in the text of its label, for example "{{gold}}", or "{{gold:N0}}" with a number
// format. If the context has no such value, the label shows the key. A label without placeholders is never
// changed, because other code writes its text.
class BindText : public IBindable {
    DESCRIBED(IBindable)
public:
    // Adds a BindText to the object if it needs one: it has a label with placeholders, and no BindText yet.
    static void AddTo(engine::SceneObject& object);

    std::vector<std::string> Keys() override;
    void Bind(const DataContext& context) override;

private:
    const std::string& Pattern();  // the label's text with its placeholders

    std::optional<std::string> originalText;
};

// The base of binders that show a single value.
class KeyBinder : public IBindable {
    DESCRIBED(IBindable)
public:
    std::string Key() const override { return key; }
    void Bind(const DataContext& context) override;

protected:
    virtual void Show(const std::any& value) = 0;

private:
    std::string key;
};

// Controls the AnimationControl on its object. The value is "Play", "Pause", "Stop", "Reset", "Inverse" or
// "NoInverse".
class BindAnimation : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

// Sets the colour of a widget. The value is a Utilities::Color.
class BindColor : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

// Sets the picture of an image. The value is a Utilities::ImageData.
class BindImage : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

// Moves a progress bar to a value from 0 to 1.
class BindProgressBar : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

// Sets a slider. The value has to be a float; other types of numbers are ignored.
class BindSlider : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

// Switches its object on or off.
class BindVisible : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
    bool inverseVisible = false;  // if set, the object is shown when the value is false
};

// Shows a model, which is an object with several values. Makes a copy of the template for the model and puts
// it in the place of all children of this object. The value is a ModelRef.
class BindModel : public KeyBinder {
    DESCRIBED(KeyBinder)
protected:
    void Show(const std::any& value) override;
    void RemoveItems();
    void AddItem(Model& model);

private:
    std::string itemKey;  // if this is "item", labels in the copy write "{{item.Name}}" for the value Name
    engine::TemplateRef itemTemplate;
};

// Shows several models, each in a copy of the template. The value is a ModelList. If the new list has the
// same models as the old one, the copies stay and only show the new values.
class BindList : public BindModel {
    DESCRIBED(BindModel)
private:
    void Show(const std::any& value) override;

    ModelList data;  // the list that is shown now
};

}  // namespace PimLibs::UI::DataBind
