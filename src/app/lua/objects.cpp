#include "app/lua/objects.h"

#include <lua.h>

#include <stdexcept>

#include "app/lua/state.h"
#include "app/lua/values.h"
#include "engine/scene/object.h"

namespace VoApp::Lua {

using VoEngine::Component;
using VoEngine::SceneObject;

namespace {

int Generations(const BoundType* type) {
    return type ? 1 + Generations(type->base) : 0;
}

// A component whose own class is not bound counts as the nearest of its bases that is.
const BoundType* NearestBoundClass(State& state, Referable& object) {
    const auto [entry, isNew] = state.mTypes.try_emplace(typeid(object), nullptr);
    if (!isNew) return entry->second;
    for (const auto& [id, type] : state.mTypes) {
        const bool fits = type && type->fromReferable && type->fromReferable(&object);
        if (fits && Generations(type) > Generations(entry->second)) entry->second = type;
    }
    return entry->second;
}

// Looks the address up in the weak table of boxes on top. Pushes the box, or nil if there is none.
Box* PushKnownBox(lua_State* L, void* address) {
    lua_pushlightuserdata(L, address);
    lua_rawget(L, -2);
    return ToBox(L, -1);
}

// Puts a new box in the place of the value that PushKnownBox has pushed, and into its table.
void PushNewBox(lua_State* L, void* address, Box box) {
    lua_pop(L, 1);
    lua_pushlightuserdata(L, const_cast<BoundType*>(box.type));
    lua_rawget(L, LUA_REGISTRYINDEX);
    if (lua_isnil(L, -1)) return;
    new (lua_newuserdata(L, sizeof(Box))) Box(std::move(box));
    lua_insert(L, -2);
    lua_setmetatable(L, -2);
    lua_pushlightuserdata(L, address);
    lua_pushvalue(L, -2);
    lua_rawset(L, -4);
}

}  // namespace

void RegisterType(lua_State* L, const BoundType& type, const std::type_info& id) {
    State::Of(L).mTypes[id] = &type;
    if (type.fromContext) State::Of(L).mContextTypes.push_back(&type);
}

// Each class has a table of its own, because a record and its first field have the same address.
void PushBox(lua_State* L, Box box) {
    lua_pushlightuserdata(L, const_cast<BoundType*>(box.type));
    lua_rawget(L, LUA_REGISTRYINDEX);
    if (lua_isnil(L, -1)) return;
    lua_getfield(L, -1, "boxes");
    lua_replace(L, -2);
    void* const address = box.record.get();  // null for a service, of which a class has only one
    if (Box* known = PushKnownBox(L, address))
        // A player in an event is read-only, but a script that may change him keeps that right.
        known->isReadOnly = known->isReadOnly && box.isReadOnly;
    else
        PushNewBox(L, address, std::move(box));
    lua_remove(L, -2);
}

void PushReferable(lua_State* L, Referable* object, std::shared_ptr<void> owner) {
    if (!object || object->IsGone()) return lua_pushnil(L);
    State& state = State::Of(L);
    lua_rawgeti(L, LUA_REGISTRYINDEX, state.mBoxCache);
    // The known box may be that of a destroyed object which had this address.
    if (Box* known = PushKnownBox(L, object); known && known->handle == object) {
        if (owner) known->record = std::move(owner);
    } else {
        PushNewBox(L, object,
                   {.type = NearestBoundClass(state, *object), .record = std::move(owner), .handle = object});
    }
    lua_remove(L, -2);
}

void PushRecord(lua_State* L, const std::type_info& id, std::shared_ptr<const void> record, bool isReadOnly) {
    const auto& types = State::Of(L).mTypes;
    const auto found = types.find(id);
    if (!record || found == types.end()) return lua_pushnil(L);
    PushBox(
        L,
        {.type = found->second, .record = std::const_pointer_cast<void>(std::move(record)), .isReadOnly = isReadOnly});
}

void PushContext(lua_State* L, const IEventContext* context, const std::shared_ptr<const void>& owner) {
    for (const BoundType* type : State::Of(L).mContextTypes) {
        const void* record = type->fromContext(context);
        if (!record) continue;
        const auto kept = owner ? std::shared_ptr<const void>(owner, record) : type->copy(record);
        return PushBox(L, {.type = type, .record = std::const_pointer_cast<void>(kept), .isReadOnly = true});
    }
    lua_pushnil(L);
}

// Scripts have no way to make or reach userdata other than boxes.
Box* ToBox(lua_State* L, int index) {
    return lua_type(L, index) == LUA_TUSERDATA ? static_cast<Box*>(lua_touserdata(L, index)) : nullptr;
}

void* ReadObject(lua_State* L, int index, const BoundType& wanted, bool isChanged) {
    const Box* box = ToBox(L, index);
    if (!box) RefuseValue(L, index, wanted.name);
    void* object = box->service ? box->service() : box->record.get();
    const BoundType* type = box->type;
    for (; type && type->base && type != &wanted; type = type->base)
        object = type->toBase(object);
    if (type != &wanted || !object) RefuseValue(L, index, wanted.name);
    if (isChanged && box->isReadOnly) throw std::invalid_argument(std::string(wanted.name) + " is read-only");
    return object;
}

Referable* ReadReferable(lua_State* L, int index, const BoundType& wanted) {
    const Box* box = ToBox(L, index);
    if (!box || !box->type || !box->type->fromReferable) RefuseValue(L, index, wanted.name);
    if (!box->handle) throw std::invalid_argument("this " + std::string(box->type->name) + " has been destroyed");
    Referable* const object = box->handle.Get();
    if (&wanted != &boundType<SceneObject> || box->type == &wanted) return object;
    auto* const component = dynamic_cast<Component*>(object);
    return component ? &component->Object() : object;
}

}  // namespace VoApp::Lua
