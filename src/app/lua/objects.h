#pragma once

// How the client's objects look to a script. The script holds a box, and the box knows how long its content lives:
//
// - a scene object, component or asset is held by a Handle, and is refused once it is destroyed;
// - a record is shared, so it lives for as long as a script keeps it;
// - a service is looked up at each use, so it may be released and started again.

#include <cstdint>
#include <memory>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "base/events/event.h"
#include "engine/scene/handle.h"

struct lua_State;

namespace VoApp::Lua {

using namespace VoBase;
using VoEngine::Referable;

// What the binder knows of a C++ class or enumeration. It is the same for every state.
struct BoundType {
    std::string_view name;
    const BoundType* base = nullptr;
    void* (*toBase)(void* object) = nullptr;
    void* (*fromReferable)(Referable* object) = nullptr;  // null if the object is of another class
    const void* (*fromContext)(const IEventContext* context) = nullptr;
    std::shared_ptr<const void> (*copy)(const void* record) = nullptr;
    std::vector<int64_t> values;  // of an enumeration, sorted
    bool takesAnyNumber = false;  // an enumeration's values may also have no name
};

template <class T>
inline BoundType boundType{TypeName<T>()};

struct Box {
    const BoundType* type = nullptr;
    std::shared_ptr<void> record;  // also keeps an asset alive
    VoEngine::Handle<Referable> handle;
    void* (*service)() = nullptr;
    bool isReadOnly = false;
};

// Lets a state find the class of an object that comes as a pointer to its base.
void RegisterType(lua_State* L, const BoundType& type, const std::type_info& id);

// The same content always gets the same box, so scripts can compare it and use it as a key. A box of a class that is
// not bound is nil.
void PushBox(lua_State* L, Box box);  // of a record or a service
void PushReferable(lua_State* L, Referable* object, std::shared_ptr<void> owner = nullptr);
void PushRecord(lua_State* L, const std::type_info& id, std::shared_ptr<const void> record, bool isReadOnly);
// Without an owner the script gets a copy, since a context is valid only while its event is handed out.
void PushContext(lua_State* L, const IEventContext* context, const std::shared_ptr<const void>& owner = nullptr);

Box* ToBox(lua_State* L, int index);  // null for any other value
// These throw if the value is of another class, is destroyed, or is read-only and to be changed. Where an object is
// wanted, any of its components will do.
void* ReadObject(lua_State* L, int index, const BoundType& wanted, bool isChanged);
Referable* ReadReferable(lua_State* L, int index, const BoundType& wanted);

}  // namespace VoApp::Lua
