#include "battle/props/rope.h"

#include "engine/physics/joint.h"

namespace Orvale {

DESCRIBE(Rope, d, CreateJoint)

void Rope::OnSceneStart() { Head = Find<engine::RigidBody>("Head"); }

void Rope::CreateJoint() {
    const auto links = Object().Children();
    for (std::size_t i = 0; i < links.size(); ++i)
        links[i]->SetLocalPosition({0, d * static_cast<float>(i), 0});
    for (std::size_t i = 1; i < links.size(); ++i)
        links[i - 1]->Get<engine::Joint>()->Connect(links[i]->Get<engine::RigidBody>());
}

}  // namespace Orvale
