/*
 * Walks down the part's bones and gives each the local pose of the bone at the same path in the
 * figure.
 */
#include "unused/zombies/body/drop_part.h"

namespace Orvale {

DESCRIBE(DropPart, root)

namespace {

void CopyPose(engine::SceneObject& bone, const engine::SceneObject& figure, const std::string& path) {
    // A bone without a twin keeps its pose, but its children are still tried.
    if (const auto twin = figure.Find(path)) {
        bone.SetLocalPosition(twin->LocalPosition());
        bone.SetLocalTurn(twin->LocalTurn());
        bone.SetLocalScale(twin->LocalScale());
    }
    for (engine::SceneObject* child : bone.Children()) CopyPose(*child, figure, path + "/" + child->Name());
}

}  // namespace

void DropPart::MapToParentBones(const engine::SceneObject& parent) {
    // Cuts off the object's own path and the slash, so "a/b/c" under "a" gives "b/c". This needs a
    // root below the object, as for the object itself substr would start past the end and throw.
    if (root && root != &Object()) CopyPose(*root, parent, root->Path().substr(Object().Path().size() + 1));
}

}  // namespace Orvale
