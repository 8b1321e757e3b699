#include "engine/core/referable.h"

#include <map>
#include <set>
#include <string>

#include "engine/core/contain.h"
#include "engine/core/describe.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/scene/asset.h"
#include "engine/scene/world.h"

namespace engine {

namespace {

// Each run counts anew, so that it repeats itself: ids put what is kept by reference in order, and begin the
// random numbers of mere looks.
std::uint64_t NextId() {
    static auto& last = *new PerRun<std::uint64_t>(0);  // stays: hooks make objects until the very end
    return ++*last;
}

struct AbsentUses {
    // What is in the log already: a component's id with the place in its code that used an absent reference,
    // and an owner's id with the field that is absent.
    std::set<std::pair<std::uint64_t, const void*>> reported;
    std::map<const TypeInfo*, Ref<Referable>> standIns;
};
PerRun<AbsentUses> absentUses;

// Nobody sees or hears it: a component is on an object that is never active, an asset is an empty one.
Referable& StandIn(const TypeInfo& type) {
    Ref<Referable>& standIn = absentUses->standIns[&type];
    if (!standIn && type.IsA(Component::DescribedType()))
        standIn = SceneObject::CreateInert("Absent " + type.name)->Add(type);
    else if (!standIn)
        standIn = static_cast<Asset*>(type.create());
    return *standIn;
}

}  // namespace

const TypeInfo& Referable::DescribedType() {
    static const TypeInfo type = [] {
        TypeInfo info;
        info.name = info.qualified = "Referable";
        info.size = sizeof(Referable);
        return info;
    }();
    return type;
}

Referable::Referable() : handle(new detail::Handle{this, NextId(), 1, false}) {}

Referable::~Referable() {
    handle->object = nullptr;
    if (--handle->uses == 0) delete handle;
}

bool Referable::IsA(const TypeInfo& type) const { return DynamicType().IsA(type); }

namespace detail {

// The object itself counts as one use of its handle, so the last reference sees 1 left.
void ReleaseObject(Handle* handle) {
    if (handle->object && handle->shared)
        delete handle->object;
    else if (handle->uses == 0)
        delete handle;
}

Referable* UseOfAbsent(const void* reference, const TypeInfo& type) {
    const Referable* user = Running::Now();
    bool isNews = absentUses->reported.emplace(user ? user->Id() : 0, __builtin_return_address(0)).second;
    std::string text = "a " + type.name + " is absent";
    if (isNews) {
        const Field* field = nullptr;
        if (const Component* owner = World::Current().OwnerOf(reference, field)) {
            isNews = absentUses->reported.emplace(owner->Id(), field).second;
            text = owner->DynamicType().name + "." + field->name + " is absent, on " + owner->Object().Path();
        }
    }
    const AbsentError error(text, isNews);
    if (!type.toleratesAbsence) throw error;
    ReportError(user, error);
    return &StandIn(type);
}

}  // namespace detail

std::string Describe(const Referable* object) {
    if (!object) return {};
    if (object->IsA(Component::DescribedType())) {
        const auto& component = static_cast<const Component&>(*object);
        return component.Object().Path() + " (" + component.DynamicType().name + ")";
    }
    if (object->IsA(SceneObject::DescribedType())) return static_cast<const SceneObject*>(object)->Path();
    return object->DynamicType().name;
}

void ReportError(const Referable* where, const std::exception& error) {
    if (const auto* absent = dynamic_cast<const AbsentError*>(&error); absent && !absent->isNews) return;
    const std::string place = Describe(where);
    log::Error(place.empty() ? error.what() : place + ": " + error.what());
}

}  // namespace engine
