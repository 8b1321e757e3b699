#include "battle/film/likeness.h"

#include <map>

#include "engine/render/solids.h"

namespace Orvale {

using engine::Ref, engine::SceneObject, engine::Solids;

Ref<SceneObject> MakeLikeness(SceneObject& figure) {
    const Ref<SceneObject> likeness = SceneObject::Create(figure.Name() + " (likeness)");
    std::map<const SceneObject*, Ref<SceneObject>> copies;
    const auto copyOf = [&](const SceneObject& original) {
        Ref<SceneObject>& copy = copies[&original];
        if (copy) return copy;
        copy = SceneObject::Create(original.Name(), likeness.Get());
        copy->SetLayer(original.Layer());
        copy->SetPlace(original.Position(), original.Turn());
        copy->SetLocalScale(original.Scale());
        copy->SetActive(original.IsActive());
        return copy;
    };
    // Solids draw a model. Its bones are objects, which give the figure its pose.
    for (const Ref<Solids>& solids : figure.GetAllBelow<Solids>()) {
        if (!solids->IsActive() || !solids->Shown()) continue;
        std::vector<Ref<SceneObject>> bones;
        for (const Ref<SceneObject>& bone : solids->Bones()) bones.push_back(copyOf(*bone));
        const Ref<Solids> copy = copyOf(solids->Object())->Add<Solids>();
        copy->SetModel(solids->Shown());
        copy->SetMaterial(solids->SharedMaterial());
        if (copy->SharedMaterial()) copy->OwnMaterial();  // so that the copy stays when the figure dissolves
        copy->SetBones(std::move(bones));
    }
    return likeness;
}

}  // namespace Orvale
