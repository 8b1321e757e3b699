#pragma once

#include "engine/scene/template.h"

namespace Orvale {

// A reference to a template, which a template or a table can contain.
struct CoreAssetRef {
    DESCRIBED_RECORD()
    engine::TemplateRef Pref;  // the template ("prefab")
    std::string GUIId;         // not used
};

// Creates copies of templates for AssetManager. If a template has no component of the wanted type, the result
// is null.
class IAssetHandler {
public:
    virtual ~IAssetHandler() = default;
    // Adds a copy of the template to the scene, and returns the copy's component.
    virtual engine::Component* Instantiate(const engine::TypeInfo& type, const CoreAssetRef& asset,
                                           engine::SceneObject* parent) = 0;
    // Returns the component of the template itself.
    virtual engine::Component* LoadAsset(const engine::TypeInfo& type, const CoreAssetRef& asset) = 0;
};

// The only handler at present.
class AssetHandler : public IAssetHandler {
public:
    engine::Component* Instantiate(const engine::TypeInfo& type, const CoreAssetRef& asset,
                                   engine::SceneObject* parent) override {
        return asset.Pref->Clone(parent)->Get(type);
    }
    engine::Component* LoadAsset(const engine::TypeInfo& type, const CoreAssetRef& asset) override {
        return asset.Pref->Content().Get(type);
    }
};

}  // namespace Orvale
