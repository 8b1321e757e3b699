#include "engine/physics/collider.h"

#include <BulletCollision/CollisionShapes/btShapeHull.h>

#include "engine/physics/probe.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"

namespace engine {

using physics::FromBullet, physics::ToBullet;

DESCRIBE(Collider, trigger, centre)
DESCRIBE(BoxCollider, size)
DESCRIBE(SphereCollider, radius)
DESCRIBE(CapsuleCollider, radius, height, along)
DESCRIBE(MeshCollider, points, triangles, convex)

namespace {

// Sizes and scales can be 0 or negative, but the physics library needs shapes with a positive size.
constexpr float kSmallestSize = 0.0001f;  // metres
Vec3 Positive(Vec3 v) {
    return Max({std::abs(v.x), std::abs(v.y), std::abs(v.z)}, Vec3::One() * kSmallestSize);
}

// The larger scale of the two axes that are not `axis`.
float LargerAcross(Vec3 scale, int axis) { return std::max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]); }

}  // namespace

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::OnEnable() { solid = std::make_unique<physics::SimulatedCollider>(*this); }
void Collider::OnDisable() { solid.reset(); }

void Collider::FindBody() {
    if (solid) solid->Regroup();  // the next Simulation::Prepare finds the body
}

void Collider::Reshape() {
    if (solid) solid->Shape();
    FindBody();
}

void Collider::SetTrigger(bool isTrigger) {
    trigger = isTrigger;
    Reshape();
}

void Collider::SetCentre(Vec3 point) {
    centre = point;
    Reshape();
}

Ref<RigidBody> Collider::Body() const {
    physics::Simulation::Current().Prepare();  // takes over changes of the scene, such as a new RigidBody
    return solid && solid->body ? solid->body->carrier : nullptr;
}

Vec3 Collider::SurfaceSeenFrom(Vec3 point) const {
    const auto hit = Raycast(point, Object().ToWorld(centre) - point);
    return hit ? hit->point : point;
}

std::optional<RaycastHit> Collider::Raycast(Vec3 from, Vec3 direction, float length) const {
    if (!solid) return {};
    physics::Simulation::Current().Prepare();
    // {0, 0, 0, 1} is no rotation.
    const auto meeting = physics::Meet(physics::Ray(), btTransform({0, 0, 0, 1}, ToBullet(from)),
                                       ToBullet(direction.Normalized()),
                                       std::clamp(length, 0.0f, physics::kFarthest), *solid, solid->Place());
    if (!meeting) return {};
    return RaycastHit{FromBullet(meeting->point), FromBullet(meeting->normal), meeting->distance,
                      &solid->collider};
}

// ---- Shapes. They contain the object's scale, because the physics library has no scale of its own.

void BoxCollider::SetSize(Vec3 lengths) {
    size = lengths;
    Reshape();
}
void BoxCollider::Shape(physics::SimulatedCollider& solid) const {
    solid.shape = std::make_unique<btBoxShape>(ToBullet(Positive(size * solid.scale) / 2));
}

void SphereCollider::SetRadius(float length) {
    radius = length;
    Reshape();
}
void SphereCollider::Shape(physics::SimulatedCollider& solid) const {
    const Vec3 scale = Positive(solid.scale);
    const float scaledRadius = std::abs(radius) * std::max({scale.x, scale.y, scale.z});
    solid.shape = std::make_unique<btSphereShape>(std::max(kSmallestSize, scaledRadius));
}

void CapsuleCollider::SetSize(float nextRadius, float nextHeight) {
    radius = nextRadius;
    height = nextHeight;
    Reshape();
}
void CapsuleCollider::SetAlong(Axis axis) {
    along = axis;
    Reshape();
}
void CapsuleCollider::Shape(physics::SimulatedCollider& solid) const {
    const Vec3 scale = Positive(solid.scale);
    const float scaledRadius = std::max(kSmallestSize, std::abs(radius) * LargerAcross(scale, Index(along)));
    // The library wants the length without the two round ends.
    const float length = std::max(0.0f, std::abs(height) * scale[Index(along)] - 2 * scaledRadius);
    if (along == Axis::X)
        solid.shape = std::make_unique<btCapsuleShapeX>(scaledRadius, length);
    else if (along == Axis::Y)
        solid.shape = std::make_unique<btCapsuleShape>(scaledRadius, length);
    else
        solid.shape = std::make_unique<btCapsuleShapeZ>(scaledRadius, length);
}

void MeshCollider::SetMesh(std::vector<Vec3> corners, std::vector<int> indices) {
    points = std::move(corners);
    triangles = std::move(indices);
    Reshape();
}
void MeshCollider::SetConvex(bool isConvex) {
    convex = isConvex;
    Reshape();
}

// Makes a convex hull of the points, or a shape of the triangles. With too few of them the shape is empty.
void MeshCollider::Shape(physics::SimulatedCollider& solid) const {
    struct Mesh {
        std::vector<btVector3> points;
        std::vector<int> triangles;
        btTriangleIndexVertexArray arrays;
    };
    for (const int corner : triangles)
        if (corner < 0 || corner >= static_cast<int>(points.size()))
            throw Error("the mesh has no point " + std::to_string(corner));
    const auto mesh = std::make_shared<Mesh>();
    for (const Vec3 point : points) mesh->points.push_back(ToBullet(point * solid.scale));

    const bool isHull = convex || trigger;
    const bool isEmpty = points.empty() || (!isHull && triangles.size() < 3);
    if (isEmpty) {
        solid.shape = std::make_unique<btEmptyShape>();
    } else if (isHull) {
        // The shape's origin is moved to the middle of the points, because a body with a single collider has
        // its centre of mass there.
        btVector3 middle(0, 0, 0);
        for (const btVector3& point : mesh->points) middle += point / static_cast<float>(points.size());
        auto hull = std::make_unique<btConvexHullShape>();
        for (const btVector3& point : mesh->points)
            hull->addPoint(point - middle, /*recalculateLocalAabb=*/false);
        constexpr float kMargin = 0.005f;  // metres by which the library makes the hull thicker
        hull->setMargin(kMargin);
        hull->recalcLocalAabb();
        solid.offset.setOrigin(solid.offset.getOrigin() + middle);
        solid.shape = std::move(hull);
    } else {
        mesh->triangles = triangles;
        btIndexedMesh part;
        part.m_numTriangles = static_cast<int>(triangles.size() / 3);
        part.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(mesh->triangles.data());
        part.m_triangleIndexStride = 3 * sizeof(int);
        part.m_numVertices = static_cast<int>(points.size());
        part.m_vertexBase = reinterpret_cast<const unsigned char*>(mesh->points.data());
        part.m_vertexStride = sizeof(btVector3);
        mesh->arrays.addIndexedMesh(part);
        solid.shape =
            std::make_unique<btBvhTriangleMeshShape>(&mesh->arrays, /*useQuantizedAabbCompression=*/true);
        solid.meshData = mesh;  // the shape goes on reading the corners from here
    }
}

// ---- Triangles

std::vector<Vec3> Collider::Triangles() const {
    std::vector<Vec3> corners;
    if (!solid) return corners;
    const btTransform place = solid->Place();
    if (solid->shape->isConvex()) {
        // A round shape becomes a hull with corners.
        btShapeHull hull(static_cast<const btConvexShape*>(solid->shape.get()));
        hull.buildHull(/*margin=*/0);
        for (int i = 0; i < hull.numIndices(); ++i) {
            const unsigned index = hull.getIndexPointer()[i];
            corners.push_back(FromBullet(place * hull.getVertexPointer()[index]));
        }
        return corners;
    }
    struct Reader : btTriangleCallback {
        void processTriangle(btVector3* triangle, int, int) override {
            for (int i = 0; i < 3; ++i) corners.push_back(FromBullet(place * triangle[i]));
        }
        Reader(std::vector<Vec3>& corners, const btTransform& place) : corners(corners), place(place) {}
        std::vector<Vec3>& corners;
        const btTransform& place;
    } reader(corners, place);
    const btVector3 everywhere(1e9f, 1e9f, 1e9f);
    static_cast<const btConcaveShape*>(solid->shape.get())
        ->processAllTriangles(&reader, -everywhere, everywhere);
    return corners;
}

bool BoxCollider::Contains(Vec3 point) const {
    const Vec3 fromCentre = Object().ToLocal(point) - centre;
    return std::abs(fromCentre.x) <= size.x / 2 && std::abs(fromCentre.y) <= size.y / 2 &&
           std::abs(fromCentre.z) <= size.z / 2;
}

}  // namespace engine
