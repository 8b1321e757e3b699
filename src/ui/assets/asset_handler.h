#pragma once

#include "engine/scene/template.h"

namespace Orvale {

// A template that data names.
struct CoreAssetRef {
    DESCRIBED_RECORD()
    engine::TemplateRef Pref;
    std::string GUIId;
};

// Gives a component of a template, or of a new copy of it; none when the template lacks it.
class IAssetHandler {
public:
    virtual ~IAssetHandler() = default;
    virtual engine::Component* Instantiate(const engine::TypeInfo& type, const CoreAssetRef& asset,
                                           engine::SceneObject* parent) = 0;
    virtual engine::Component* LoadAsset(const engine::TypeInfo& type, const CoreAssetRef& asset) = 0;
};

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
