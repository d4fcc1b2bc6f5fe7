/*
 * Carries values between the Lua stack and C++: the readers take a stack index, and the pushers
 * put one value on top. A value that doesn't fit is refused with an exception that tells what was
 * wanted and what came. Functions and opaque values stay in Lua's registry under a number, which
 * goes back through State::FreeLater when its C++ holder ends. Calls into a script are built by
 * Function::Frame on the main thread's stack, which it restores afterwards.
 */
#include "app/lua/values.h"

#include <lauxlib.h>
#include <lua.h>

#include <algorithm>
#include <cmath>
#include <cstring>
#include <stdexcept>

#include "app/lua/state.h"
#include "base/text/convert.h"

namespace VoApp::Lua {

namespace {

// A script's numbers are doubles, which hold every whole number up to this one.
constexpr int64_t largestExactNumber = int64_t{1} << 53;
// tostring writes no more digits than this one has, and so would spoil a longer id.
constexpr int64_t largestWrittenNumber = 99'999'999'999'999;

std::string Described(lua_State* L, int index) {
    if (const Box* box = ToBox(L, index); box && box->type) return std::string(box->type->name);
    if (lua_type(L, index) == LUA_TNUMBER) return Format("{0}", lua_tonumber(L, index));
    return IsNil(L, index) ? "nil" : luaL_typename(L, index);
}

// A number, or its decimal text: lists of ids come as texts, and a script's numbers can't hold all of 64 bits.
template <class Whole>
Whole ReadWhole(lua_State* L, int index, Whole least, Whole most) {
    std::optional<Whole> value;
    if (lua_type(L, index) == LUA_TNUMBER) {
        // A fraction is dropped, as Lua's own functions do: many a script writes count / 2.
        const double number = std::trunc(lua_tonumber(L, index));
        // Checked before the cast, which is undefined for a double out of range. NaN fails both
        // comparisons and so is refused below.
        const bool fits = number >= (std::is_signed_v<Whole> ? -largestExactNumber : 0) && number <= largestExactNumber;
        if (fits) value = static_cast<Whole>(number);
    } else if (lua_type(L, index) == LUA_TSTRING) {
        // The text isn't read as a double here, which would round 9007199254740993 to
        // 9007199254740992.
        value = ToNumber<Whole>(ReadText(L, index));
    }
    if (!value || *value < least || *value > most)
        RefuseValue(L, index, Format("a whole number from {0} to {1}", least, most));
    return *value;
}

// Lua promises a C function only LUA_MINSTACK free slots and doesn't check each push, so whatever
// nests or loops has to ask first.
void MakeRoom(lua_State* L) {
    if (!lua_checkstack(L, LUA_MINSTACK)) throw std::length_error("the scripts' stack is full");
}

}  // namespace

void RefuseValue(lua_State* L, int index, std::string_view expected) {
    throw std::invalid_argument(Format("expected {0}, got {1}", expected, Described(L, index)));
}

bool IsNil(lua_State* L, int index) {
    return lua_isnoneornil(L, index);
}

// Only nil, false and a missing argument are false, so 0 and an empty text read as true.
bool ReadBool(lua_State* L, int index) {
    return lua_toboolean(L, index);
}

double ReadNumber(lua_State* L, int index, double most) {
    // Its text will do too, as it does in Lua's own functions: a stored setting comes back as one.
    const double number = lua_isnumber(L, index) ? lua_tonumber(L, index) : NAN;
    // Negated so that NaN, which also stands for a value that is no number, is refused:
    // `abs(number) > most` would let it through.
    if (!(std::abs(number) <= most)) RefuseValue(L, index, "a finite number");
    return number;
}

int64_t ReadSigned(lua_State* L, int index, int64_t least, int64_t most) {
    return ReadWhole(L, index, least, most);
}

uint64_t ReadUnsigned(lua_State* L, int index, uint64_t most) {
    return ReadWhole<uint64_t>(L, index, 0, most);
}

int64_t ReadEnum(lua_State* L, int index, const BoundType& type, int64_t least, int64_t most) {
    const int64_t value = ReadSigned(L, index, least, most);
    if (!type.takesAnyNumber && !std::ranges::binary_search(type.values, value))
        RefuseValue(L, index, Format("a value of {0}", type.name));
    return value;
}

// The view points into Lua's own memory, so the value must stay reachable while it is used. A
// number is turned into text in its stack slot, which would confuse lua_next if that slot held its
// key.
std::string_view ReadText(lua_State* L, int index) {
    size_t size = 0;
    const char* text = lua_tolstring(L, index, &size);
    if (!text) RefuseValue(L, index, "a text");
    return {text, size};
}

ScriptValue ReadScriptValue(lua_State* L, int index) {
    if (lua_isboolean(L, index)) return ReadBool(L, index);
    if (lua_type(L, index) == LUA_TSTRING) return std::string(ReadText(L, index));
    if (lua_type(L, index) != LUA_TNUMBER) return {};
    const double number = lua_tonumber(L, index);
    // So 3.0 becomes the integer 3, while 2.5 and 2^60 stay doubles. NaN and the infinities fail
    // the first test and never reach the cast.
    if (std::abs(number) <= largestExactNumber && std::trunc(number) == number) return static_cast<int64_t>(number);
    return number;
}

size_t ReadLength(lua_State* L, int index, size_t least, size_t most) {
    if (!lua_istable(L, index)) RefuseValue(L, index, "a list");
    MakeRoom(L);
    // Lua's own length of a list with holes can be far beyond its entries.
    size_t length = 0;
    // Counts up to the first nil, so {1, 2, nil, 4} has length 2. The step pops that nil too,
    // which leaves the stack as it was.
    for (bool goesOn = true; goesOn; Pop(L)) {
        goesOn = !IsNil(L, PushElement(L, index, length));
        length += goesOn;
    }
    if (length < least || length > most)
        throw std::invalid_argument(Format("expected a list of {0}, got one of {1}", most, length));
    return length;
}

// `place` counts from 0, Lua from 1. The returned index is absolute, so it still holds when more
// is pushed; the caller pops the element.
int PushElement(lua_State* L, int index, size_t place) {
    lua_rawgeti(L, index, static_cast<int>(place) + 1);
    return lua_gettop(L);
}

void Pop(lua_State* L) {
    lua_pop(L, 1);
}

void PushNil(lua_State* L) {
    lua_pushnil(L);
}

void PushBool(lua_State* L, bool value) {
    lua_pushboolean(L, value);
}

void PushNumber(lua_State* L, double value) {
    lua_pushnumber(L, value);
}

// 99999999999999 goes as a number, but 100000000000000 as text, since tostring would write 1e+14.
// ReadWhole takes both forms.
void PushSigned(lua_State* L, int64_t value) {
    if (value < -largestWrittenNumber || value > largestWrittenNumber) return PushText(L, std::to_string(value));
    lua_pushnumber(L, static_cast<double>(value));
}

void PushUnsigned(lua_State* L, uint64_t value) {
    if (value > largestWrittenNumber) return PushText(L, std::to_string(value));
    lua_pushnumber(L, static_cast<double>(value));
}

void PushText(lua_State* L, std::string_view text) {
    lua_pushlstring(L, text.empty() ? "" : text.data(), text.size());
}

void PushScriptValue(lua_State* L, const ScriptValue& value) {
    std::visit(
        [L]<class T>(const T& held) {
            if constexpr (std::same_as<T, std::monostate>) {
                lua_pushnil(L);
            } else if constexpr (std::same_as<T, ScriptRecord>) {
                PushRecord(L, *held.type, held.record, true);
            } else if constexpr (std::same_as<T, std::vector<ScriptRecord>>) {
                Push(L, std::vector<ScriptValue>(held.begin(), held.end()));
            } else {
                Push(L, held);
            }
        },
        value);
}

void PushTable(lua_State* L) {
    MakeRoom(L);
    lua_newtable(L);
}

// Expects the table, the key and the value in this order, and pops the last two.
void StoreInTable(lua_State* L) {
    lua_rawset(L, -3);
}

// `fields` has one letter for each float, at most four. `index` must be absolute, since the pushed
// key shifts relative ones. The floats are written only once all are read, so a refused table
// leaves them unchanged.
void ReadFloats(lua_State* L, int index, std::string_view name, std::string_view fields, void* floats) {
    if (!lua_istable(L, index)) RefuseValue(L, index, name);
    std::array<float, 4> numbers{};
    for (size_t field = 0; field < fields.size(); ++field) {
        PushText(L, fields.substr(field, 1));
        lua_rawget(L, index);
        if (lua_isnil(L, -1))
            throw std::invalid_argument(Format("expected {0}, got a table without {1}", name, fields.substr(field, 1)));
        numbers[field] = Read<float>(L, -1);
        Pop(L);
    }
    std::memcpy(floats, numbers.data(), fields.size() * sizeof(float));
}

void PushFloats(lua_State* L, std::string_view name, std::string_view fields, const void* floats) {
    std::array<float, 4> numbers{};
    std::memcpy(numbers.data(), floats, fields.size() * sizeof(float));
    lua_createtable(L, 0, static_cast<int>(fields.size()));
    for (size_t field = 0; field < fields.size(); ++field) {
        PushText(L, fields.substr(field, 1));
        lua_pushnumber(L, numbers[field]);
        lua_rawset(L, -3);
    }
    // OpenOwnLibrary stores these metatables in the registry by type name. Without an entry the
    // lookup gives nil, and the result is a plain table.
    PushText(L, name);
    lua_rawget(L, LUA_REGISTRYINDEX);
    lua_setmetatable(L, -2);
}

namespace {

// Owns one registry reference. The link is weak, so a value that outlives its state frees nothing.
struct KeptValue {
    ~KeptValue() {
        if (const auto open = state.lock()) open->FreeLater(reference);
    }

    std::weak_ptr<State> state;
    int reference = LUA_NOREF;
};

}  // namespace

std::any ReadAny(lua_State* L, int index) {
    // std::any copies its content, and copies of a KeptValue would each free the same reference,
    // so they share one.
    auto kept = std::make_shared<KeptValue>();
    lua_pushvalue(L, index);
    kept->reference = luaL_ref(L, LUA_REGISTRYINDEX);
    kept->state = State::Of(L).Link();
    return kept;
}

void PushAny(lua_State* L, const std::any& value) {
    const auto* kept = std::any_cast<std::shared_ptr<KeptValue>>(&value);
    // Reference numbers mean something only in their own state; in another they could name an
    // unrelated value.
    if (!kept || (*kept)->state.lock().get() != &State::Of(L)) return PushNil(L);
    lua_rawgeti(L, LUA_REGISTRYINDEX, (*kept)->reference);
}

Function::Function(lua_State* L, int index) : m_state(State::Of(L).Link()) {
    if (!lua_isfunction(L, index)) RefuseValue(L, index, "a function");
    lua_pushvalue(L, index);
    m_reference = luaL_ref(L, LUA_REGISTRYINDEX);
}

Function::~Function() {
    if (const auto state = m_state.lock()) state->FreeLater(m_reference);
}

ScriptValue Function::CallWith(std::span<const ScriptValue> args) const {
    const Frame frame(*this);
    if (!frame.L) return {};
    for (const ScriptValue& value : args) {
        MakeRoom(frame.L);
        PushScriptValue(frame.L, value);
    }
    // The result is copied out before the frame's destructor clears the stack.
    return ReadScriptValue(frame.L, frame.Run());
}

void Function::PushItself(lua_State* L) const {
    if (m_state.lock().get() != &State::Of(L)) return PushNil(L);
    lua_rawgeti(L, LUA_REGISTRYINDEX, m_reference);
}

Function::Frame::Frame(const Function& function) {
    // The lock only shows that the state isn't closing; its deleter does nothing, so it doesn't
    // keep the state alive.
    const auto state = function.m_state.lock();
    if (!state) return;
    MakeRoom(state->Main());
    L = state->Main();
    top = lua_gettop(L);
    lua_rawgeti(L, LUA_REGISTRYINDEX, function.m_reference);
}

// Also runs when a push or the call throws, and drops the function, its arguments and the result
// alike.
Function::Frame::~Frame() {
    if (L) lua_settop(L, top);
}

// With top at 4, the function is at 5 and its arguments start at 6; CallAt leaves the result at 5.
int Function::Frame::Run() const {
    State::Of(L).CallAt(top + 1);
    return top + 1;
}

}  // namespace VoApp::Lua
