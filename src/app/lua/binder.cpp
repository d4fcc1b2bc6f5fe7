#include "app/lua/binder.h"

#include <lauxlib.h>
#include <lua.h>

#include <algorithm>

#include "app/lua/state.h"
#include "base/text/convert.h"

// For each bound name the registry has a table under "bound <name>". It is the metatable of the class's boxes, and
// holds the tables `functions`, `getters`, `setters`, `staticGetters` and `staticSetters`, the `class` that scripts
// see, and `boxes`, a weak table from the address of a record to its box.

namespace VoApp::Lua {

namespace {

// Upvalues: the Callable and its name. Only std::exception is caught, because Lua's own errors are exceptions too.
int CallBound(lua_State* L) {
    const auto* callable = static_cast<const Callable*>(lua_touserdata(L, lua_upvalueindex(1)));
    int argument = 0;
    try {
        return callable->invoke(L, callable->target, argument);
    } catch (const std::exception& error) {
        lua_settop(L, 0);
        luaL_where(L, 1);
        lua_pushvalue(L, lua_upvalueindex(2));
        PushText(L,
                 argument > 0 ? Format(", argument {0}: {1}", argument, error.what()) : Format(": {0}", error.what()));
    }
    lua_concat(L, 3);
    return lua_error(L);
}

void PushCallable(lua_State* L, const Callable& callable, const std::string& name) {
    new (lua_newuserdata(L, sizeof callable)) Callable(callable);
    PushText(L, name);
    lua_pushcclosure(L, CallBound, 2);
}

// Looks the key, which is argument 2, up in the table of that upvalue. True if it is there, and then it is on top.
bool FindMember(lua_State* L, int upvalue) {
    lua_pushvalue(L, 2);
    lua_rawget(L, lua_upvalueindex(upvalue));
    if (!lua_isnil(L, -1)) return true;
    lua_pop(L, 1);
    return false;
}

int RefuseMember(lua_State* L, const char* verb) {
    const char* key = lua_isstring(L, 2) ? lua_tostring(L, 2) : luaL_typename(L, 2);
    return luaL_error(L, "%s has no member '%s' to %s", lua_tostring(L, lua_upvalueindex(1)), key, verb);
}

// Upvalues of these two: the class's name, its getters or setters, and its functions.
template <bool isStatic>
int GetMember(lua_State* L) {
    if (FindMember(L, 3)) return 1;
    if (!FindMember(L, 2)) return RefuseMember(L, "read");
    if (!isStatic) lua_pushvalue(L, 1);
    lua_call(L, isStatic ? 0 : 1, 1);
    return 1;
}

template <bool isStatic>
int SetMember(lua_State* L) {
    if (!FindMember(L, 2)) return RefuseMember(L, "set");
    if (!isStatic) lua_pushvalue(L, 1);
    lua_pushvalue(L, 3);
    lua_call(L, isStatic ? 1 : 2, 0);
    return 0;
}

// A weak table can still show a box after this, so the box is left empty and valid.
int EmptyBox(lua_State* L) {
    *ToBox(L, 1) = {};
    return 0;
}

int DescribeBox(lua_State* L) {
    const BoundType* type = ToBox(L, 1)->type;
    PushText(L, type ? type->name : "nothing");
    return 1;
}

// Upvalue: the constructor. Lua passes the class first.
int Construct(lua_State* L) {
    lua_pushvalue(L, lua_upvalueindex(1));
    lua_replace(L, 1);
    lua_call(L, lua_gettop(L) - 1, 1);
    return 1;
}

void SetHook(lua_State* L, int metatable, const char* name, lua_CFunction hook, int upvalues = 0) {
    lua_pushcclosure(L, hook, upvalues);
    lua_setfield(L, metatable, name);
}

// Makes the metatable hand out the members of `bound`, and hides it from the scripts.
template <bool isStatic>
void SetAccessHooks(lua_State* L, int metatable, int bound, std::string_view name) {
    PushText(L, name);
    lua_getfield(L, bound, isStatic ? "staticGetters" : "getters");
    lua_getfield(L, bound, "functions");
    SetHook(L, metatable, "__index", GetMember<isStatic>, 3);
    PushText(L, name);
    lua_getfield(L, bound, isStatic ? "staticSetters" : "setters");
    SetHook(L, metatable, "__newindex", SetMember<isStatic>, 2);
    lua_pushboolean(L, false);
    lua_setfield(L, metatable, "__metatable");
}

void PushTablesOf(lua_State* L, const BoundType* type) {
    lua_pushlightuserdata(L, const_cast<BoundType*>(type));
    lua_rawget(L, LUA_REGISTRYINDEX);
}

// Pushes a copy of that table of the base class, or an empty one.
void PushInherited(lua_State* L, const BoundType* base, const char* table) {
    lua_newtable(L);
    const int copy = lua_gettop(L);
    PushTablesOf(L, base);
    if (lua_istable(L, -1)) {
        lua_getfield(L, -1, table);
        for (lua_pushnil(L); lua_next(L, -2);) {
            lua_pushvalue(L, -2);
            lua_insert(L, -2);
            lua_rawset(L, copy);
        }
    }
    lua_settop(L, copy);
}

// Stores the value on top as a global, inside one table for each dot of the name.
void StoreGlobal(lua_State* L, std::string_view name) {
    const int value = lua_gettop(L);
    lua_pushvalue(L, LUA_GLOBALSINDEX);
    for (size_t dot = name.find('.'); dot != name.npos; name.remove_prefix(dot + 1), dot = name.find('.')) {
        PushText(L, name.substr(0, dot));
        lua_rawget(L, -2);
        if (lua_istable(L, -1)) continue;
        lua_pop(L, 1);
        lua_newtable(L);
        PushText(L, name.substr(0, dot));
        lua_pushvalue(L, -2);
        lua_rawset(L, -4);
    }
    PushText(L, name);
    lua_pushvalue(L, value);
    lua_rawset(L, -3);
    lua_settop(L, value - 1);
}

void MakeTables(lua_State* L, std::string_view name, const BoundType* type) {
    const int bound = lua_gettop(L);
    for (const char* table : {"functions", "getters", "setters", "staticGetters", "staticSetters"}) {
        PushInherited(L, type ? type->base : nullptr, table);
        lua_setfield(L, bound, table);
    }
    lua_newtable(L);  // it is its own metatable
    lua_pushliteral(L, "v");
    lua_setfield(L, -2, "__mode");
    lua_pushvalue(L, -1);
    lua_setmetatable(L, -2);
    lua_setfield(L, bound, "boxes");
    SetAccessHooks<false>(L, bound, bound, name);
    SetHook(L, bound, "__gc", EmptyBox);
    SetHook(L, bound, "__tostring", DescribeBox);

    lua_newtable(L);
    lua_newtable(L);
    SetAccessHooks<true>(L, lua_gettop(L), bound, name);
    lua_setmetatable(L, -2);
    lua_pushvalue(L, -1);
    lua_setfield(L, bound, "class");
    StoreGlobal(L, name);
}

// Pushes one of the tables of a bound name.
void PushMembers(lua_State* L, const std::string& name, const char* table) {
    luaL_getmetatable(L, ("bound " + name).c_str());
    lua_getfield(L, -1, table);
    lua_remove(L, -2);
}

}  // namespace

Members::Members(lua_State* L, std::string_view name, const BoundType* type) : m_L(L), m_name(name) {
    if (luaL_newmetatable(L, ("bound " + m_name).c_str())) MakeTables(L, name, type);
    if (type) {
        lua_pushlightuserdata(L, const_cast<BoundType*>(type));
        lua_pushvalue(L, -2);
        lua_rawset(L, LUA_REGISTRYINDEX);
    }
    lua_pop(L, 1);
}

void Members::Store(const char* table, std::string_view name, const Callable& callable) const {
    if (!callable.invoke) return;
    PushMembers(m_L, m_name, table);
    PushText(m_L, name);
    PushCallable(m_L, callable, Format("{0}.{1}", m_name, name));
    lua_rawset(m_L, -3);
    lua_pop(m_L, 1);
}

// A function also stands in the class itself, so that a static call needs no hook.
void Members::AddFunction(std::string_view name, const Callable& function) const {
    Store("functions", name, function);
    Store("class", name, function);
}

void Members::AddProperty(std::string_view name, bool isStatic, const Callable& get, const Callable& set) const {
    Store(isStatic ? "staticGetters" : "getters", name, get);
    Store(isStatic ? "staticSetters" : "setters", name, set);
}

void Members::AddConstructor(const Callable& make) const {
    PushMembers(m_L, m_name, "class");
    lua_getmetatable(m_L, -1);
    PushCallable(m_L, make, m_name);
    SetHook(m_L, lua_gettop(m_L) - 1, "__call", Construct, 1);
    lua_pop(m_L, 2);
}

void Members::AddValue(std::string_view name, int64_t value) const {
    PushMembers(m_L, m_name, "class");
    PushText(m_L, name);
    PushSigned(m_L, value);
    lua_rawset(m_L, -3);
    lua_pop(m_L, 1);
}

Binder::Binder(State& state) : m_L(state.Main()) {}

void Binder::AddValue(std::string_view enumName, BoundType& type, std::string_view name, int64_t value) const {
    Members(m_L, enumName, nullptr).AddValue(name, value);
    type.name = enumName;  // in C++ it may be a plain "Value" inside a struct
    const auto place = std::ranges::lower_bound(type.values, value);
    if (place == type.values.end() || *place != value) type.values.insert(place, value);
}

}  // namespace VoApp::Lua
