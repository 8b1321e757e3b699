#pragma once

#include <optional>

#include "engine/scene/template.h"
#include "ui/framework/binding/model.h"

// Each shows a value of its view's context on its own object. Values of the wrong kind are ignored.
namespace PimLibs::UI::DataBind {

// Fills the placeholders of its label: "{{gold}}", "{{gold:N0}}". A key without a value shows as itself. A
// label without placeholders is left to the code that writes it.
class BindText : public IBindable {
    DESCRIBED(IBindable)
public:
    static void AddTo(engine::SceneObject& object);  // if it has a label with placeholders, and none yet

    std::vector<std::string> Keys() override;
    void Bind(const DataContext& context) override;

private:
    const std::string& Pattern();

    std::optional<std::string> originalText;
};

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

// "Play", "Pause", "Stop", "Reset", "Inverse" or "NoInverse", for the AnimationControl.
class BindAnimation : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

class BindColor : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

// An ImageData.
class BindImage : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

class BindProgressBar : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

class BindSlider : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
};

class BindVisible : public KeyBinder {
    DESCRIBED(KeyBinder)
    void Show(const std::any& value) override;
    bool inverseVisible = false;
};

// A ModelRef, in a copy of the template that takes the place of all children.
class BindModel : public KeyBinder {
    DESCRIBED(KeyBinder)
protected:
    void Show(const std::any& value) override;
    void RemoveItems();
    void AddItem(Model& model);

private:
    std::string itemKey;
    engine::TemplateRef itemTemplate;
};

// A ModelList, in one copy each. The same list again keeps its copies.
class BindList : public BindModel {
    DESCRIBED(BindModel)
private:
    void Show(const std::any& value) override;

    ModelList data;
};

}  // namespace PimLibs::UI::DataBind
