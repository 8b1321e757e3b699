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

// Each run counts from 1, so that a run with the same seed repeats exactly: maps with references as keys are
// sorted by these ids, and effects use them as seeds.
std::uint64_t NextId() {
    // Never deleted. When the process ends, it destroys its static variables, and with them the last
    // components. Their OnDestroy functions may still create objects, which need ids.
    static auto& lastId = *new PerRun<std::uint64_t>(0);
    return ++*lastId;
}

struct AbsentUses {
    // The errors that the log has already. There are two kinds of entries: the id of a component with the
    // address in the code where it used an absent reference, and the id of a component with its absent field.
    std::set<std::pair<std::uint64_t, const void*>> reported;
    std::map<const TypeInfo*, Ref<Referable>> standIns;  // see StandIn; one for each type
};
PerRun<AbsentUses> absentUses;

// Returns the object that code gets in place of an absent one of this type. It has no effect: it is an empty
// asset, or a component on an object that is never active.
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
        info.name = "Referable";
        info.qualified = info.name;
        info.size = sizeof(Referable);
        return info;
    }();
    return type;
}

Referable::Referable()
    : handle(new detail::Handle{.object = this, .id = NextId(), .uses = 1, .shared = false}) {}

Referable::~Referable() {
    handle->object = nullptr;
    --handle->uses;
    if (handle->uses == 0) delete handle;
}

bool Referable::IsA(const TypeInfo& type) const { return DynamicType().IsA(type); }

namespace detail {

// A living object counts as one use of its handle, so 1 use is left when the last reference to it is gone.
void ReleaseObject(Handle* handle) {
    if (handle->object && handle->shared)
        delete handle->object;  // the object's destructor deletes the handle
    else if (handle->uses == 0)
        delete handle;
}

Referable* UseOfAbsent(const void* reference, const TypeInfo& type) {
    const Referable* user = Running::Now();  // the object whose code is running
    const std::uint64_t userId = user ? user->Id() : 0;
    // The return address is the place in the game's code, because the operators of Ref are always inlined.
    bool isNews = absentUses->reported.emplace(userId, __builtin_return_address(0)).second;
    std::string text = "a " + type.name + " is absent";
    if (isNews) {
        const Field* field = nullptr;  // OwnerOf sets it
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
    const auto* absent = dynamic_cast<const AbsentError*>(&error);
    const bool isLoggedAlready = absent && !absent->isNews;
    if (isLoggedAlready) return;
    const std::string place = Describe(where);
    log::Error(place.empty() ? error.what() : place + ": " + error.what());
}

}  // namespace engine
