#include "app/lua/state.h"

#include <lauxlib.h>
#include <lua.h>
#include <lualib.h>

#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "app/lua/binder.h"

namespace VoApp::Lua {

namespace {

// A script gets hold of every Lua function that calls it, even a local one, because setfenv(2, ...) returns the caller
// and replaces its globals. So the functions of the next two texts must be safe with any arguments and any globals.

// Takes from the standard libraries all that reaches beyond the state. It returns what adds the trace to an error.
constexpr std::string_view confinement = R"(
local traceback, compile, type, tostring, byte, len, concat, pcall, error =
    debug.traceback, loadstring, type, tostring, string.byte, string.len, table.concat, pcall, error
os = {time = os.time, date = os.date, clock = os.clock, difftime = os.difftime}
debug = {traceback = traceback, getinfo = debug.getinfo}
-- Many libraries only name it, and need no files for their work.
io = {open = function(path) return nil, path .. ": scripts reach no files" end}
dofile, loadfile, newproxy = nil

local function compileText(text, name)
    if type(text) == "string" and byte(text) == 27 then return nil, "precompiled chunks are not allowed" end
    return compile(text, name)
end
loadstring = compileText
-- Lua's own would compile while it reads, and a reader could slip a precompiled chunk past any check of its pieces.
local function readPieces(read)
    local pieces, length = {}, 0
    repeat
        local piece = read()
        pieces[#pieces + 1] = piece
        length = length + len(piece or "")
        if length > 2 ^ 22 then error("the text is too long", 0) end
    until not piece or piece == ""
    return concat(pieces)
end
function load(read, name)
    if type(read) ~= "function" then error("load: expected a function, got " .. type(read), 2) end
    local isRead, text = pcall(readPieces, read)
    if not isRead then return nil, text end
    return compileText(text, name or '=(load)')
end

return function(fault) return traceback(tostring(fault), 2) end
)";

// The part of the library that is shorter in Lua. It returns the metatables of the value types.
constexpr std::string_view ownLibrary = R"lua(
local host, compile, loaded, loading, preload = Host, loadstring, {}, {}, {}
Host = nil

-- Lua's own table of loaded modules still holds the libraries as they were before they were confined.
for _, name in ipairs({"_G", "coroutine", "debug", "io", "math", "os", "string", "table"}) do
    loaded[name] = _G[name]
end
-- Libraries read and extend the paths, but modules only come from the host and from `preload`.
package = {loaded = loaded, preload = preload, path = "", cpath = "", config = "/\n;\n?\n!\n-"}
function package.seeall(own) setmetatable(own, {__index = _G}) end
loaded.package = package

function require(name)
    if loaded[name] ~= nil then return loaded[name] end
    if loading[name] then error("module '" .. name .. "' requires itself, or has failed before", 2) end
    local chunk, fault = preload[name]
    if not chunk then
        local text = host.Load(name) or error("module '" .. name .. "' not found", 2)
        chunk, fault = compile(text, "@" .. name)
    end
    if not chunk then error(fault, 2) end
    loading[name] = true
    local result = chunk(name)
    loading[name] = nil
    if result ~= nil then loaded[name] = result elseif loaded[name] == nil then loaded[name] = true end
    return loaded[name]
end

-- Makes the rest of the chunk that calls it write its globals into a table of that name, which `require` then returns.
function module(name, ...)
    local own = loaded[name]
    if type(own) ~= "table" then
        own = _G
        for part in name:gmatch("[^.]+") do
            if rawget(own, part) == nil then rawset(own, part, {}) end
            own = rawget(own, part)
            if type(own) ~= "table" then error("name conflict for module '" .. name .. "'", 2) end
        end
        loaded[name] = own
    end
    own._M, own._NAME, own._PACKAGE = own, name, name:match("^.*%.") or ""
    setfenv(2, own)
    for _, option in ipairs({...}) do option(own) end
end

local function joined(...)
    local texts = {}
    for index = 1, select("#", ...) do texts[index] = tostring((select(index, ...))) end
    return table.concat(texts, "\t")
end
function print(...) host.Log(joined(...)) end
function printerror(...) host.LogError(joined(...)) end

local metatables = {}
local function valueType(name, fields, defaults)
    local meta = {}
    local function made(field)
        local value = {}
        for index, key in ipairs(fields) do value[key] = field(key, index) end
        return setmetatable(value, meta)
    end
    function meta.__add(a, b) return made(function(key) return a[key] + b[key] end) end
    function meta.__sub(a, b) return made(function(key) return a[key] - b[key] end) end
    function meta.__mul(a, b)
        if type(a) == "number" then a, b = b, a end
        return made(function(key) return a[key] * b end)
    end
    function meta.__div(a, b) return a * (1 / b) end
    function meta.__unm(a) return a * -1 end
    function meta.__eq(a, b)
        for _, key in ipairs(fields) do if a[key] ~= b[key] then return false end end
        return true
    end
    function meta.__tostring(a)
        local numbers = {}
        for index, key in ipairs(fields) do numbers[index] = a[key] end
        return "(" .. table.concat(numbers, ", ") .. ")"
    end
    meta.__index = {}
    function meta.__index.Length(a)
        local sum = 0
        for _, key in ipairs(fields) do sum = sum + a[key] ^ 2 end
        return math.sqrt(sum)
    end
    function meta.__index.Normalized(a) return a:Length() > 0 and a / a:Length() or a * 0 end

    _G[name] = function(...)
        local numbers = {...}
        return made(function(key, index) return numbers[index] or defaults[key] or 0 end)
    end
    metatables[name] = meta
end
valueType("Vector2", {"x", "y"}, {})
valueType("Vector3", {"x", "y", "z"}, {})
valueType("Vector4", {"x", "y", "z", "w"}, {})
valueType("Quaternion", {"x", "y", "z", "w"}, {w = 1})
valueType("Color", {"r", "g", "b", "a"}, {a = 1})
return metatables
)lua";

// ---- Guards for the functions of Lua's library that crash on extreme arguments. The upvalue is the function itself.

int CallGuarded(lua_State* L) {
    return lua_tocfunction(L, lua_upvalueindex(1))(L);
}

// The matcher recurses once for each item of a pattern, without a limit.
int GuardPattern(lua_State* L) {
    constexpr size_t longestPattern = 1000;
    luaL_argcheck(L, lua_objlen(L, 2) <= longestPattern, 2, "the pattern is too long");
    return CallGuarded(L);
}

// With a fourth argument, string.find looks for plain text.
int GuardFind(lua_State* L) {
    return lua_toboolean(L, 4) ? CallGuarded(L) : GuardPattern(L);
}

// unpack subtracts its two indexes, and doesn't notice if that overflows.
int GuardUnpack(lua_State* L) {
    constexpr double farthestIndex = 1 << 29;
    for (const int argument : {2, 3})
        luaL_argcheck(L, std::abs(lua_tonumber(L, argument)) <= farthestIndex, argument, "the index is out of range");
    return CallGuarded(L);
}

// traceback adds a line for each level below 0, so it would fill the memory.
int GuardTraceback(lua_State* L) {
    constexpr double farthestLevel = 1 << 29;
    const int argument = lua_isthread(L, 1) ? 3 : 2;
    const double level = lua_tonumber(L, argument);
    luaL_argcheck(L, level >= 0 && level <= farthestLevel, argument, "the level is out of range");
    return CallGuarded(L);
}

// getinfo could also hand out the client's own hooks, which trust their arguments, and some options leave values on the
// stack of another coroutine. So it always tells names and places, whatever the options ask for.
int GuardInfo(lua_State* L) {
    lua_settop(L, lua_isthread(L, 1) ? 2 : 1);
    lua_pushliteral(L, "nSlu");
    return CallGuarded(L);
}

// Lua writes whole numbers by way of a C long, which has 32 bits on phones. So it gets longer ones as finished texts.
int GuardFormat(lua_State* L) {
    const auto isLong = [L](int argument) {
        const double size = std::abs(lua_tonumber(L, argument));
        return size > INT32_MAX && size < 0x1p63;
    };
    const int last = lua_gettop(L);
    int argument = 2;
    while (argument <= last && !isLong(argument))
        ++argument;
    if (argument > last) return CallGuarded(L);

    // A first call refuses whatever is wrong, so that every directive is known to be short and to have its argument.
    CallGuarded(L);
    lua_settop(L, last);
    luaL_Buffer format;
    luaL_buffinit(L, &format);
    argument = 1;
    const char* at = lua_tostring(L, 1);
    for (const char* const end = at + lua_objlen(L, 1); at < end;) {
        if (*at != '%') {
            luaL_addchar(&format, *at++);
            continue;
        }
        const char* const kind = at + 1 + std::strcspn(at + 1, "%cdiouxXeEfgGqs");
        if (*kind != '%') ++argument;
        if (std::strchr("diouxX", *kind) && isLong(argument)) {
            const std::string directive = std::string(at, kind) + "ll" + *kind;
            std::array<char, 128> text{};
            std::snprintf(text.data(), text.size(), directive.c_str(),
                          static_cast<long long>(lua_tonumber(L, argument)));
            lua_pushstring(L, text.data());
            lua_replace(L, argument);
            luaL_addstring(&format, "%s");
        } else {
            luaL_addlstring(&format, at, kind + 1 - at);
        }
        at = kind + 1;
    }
    luaL_pushresult(&format);
    lua_replace(L, 1);
    return CallGuarded(L);
}

void InstallGuard(lua_State* L, const char* table, const char* function, lua_CFunction guard) {
    lua_getglobal(L, table);
    lua_getfield(L, -1, function);
    lua_pushcclosure(L, guard, 1);
    lua_setfield(L, -2, function);
    lua_pop(L, 1);
}

// ---- The state

void* Allocate(void* /*state*/, void* block, size_t /*oldSize*/, size_t size) {
    if (size > 0) return std::realloc(block, size);
    std::free(block);
    return nullptr;
}

[[noreturn]] void ThrowErrorOnTop(lua_State* L) {
    const std::string text(lua_isstring(L, -1) ? ReadText(L, -1) : "an error that is no text");
    lua_pop(L, 1);
    throw ScriptError(text);
}

void Compile(lua_State* L, std::string_view text, const std::string& name) {
    if (text.starts_with(LUA_SIGNATURE[0])) throw ScriptError(name + ": precompiled chunks are not allowed");
    if (luaL_loadbuffer(L, text.data(), text.size(), ("@" + name).c_str()) != 0) ThrowErrorOnTop(L);
}

// Scripts can give _G a metatable, which makes a function when it is asked for, or refuses an unknown name.
int GetGlobal(lua_State* L) {
    lua_gettable(L, LUA_GLOBALSINDEX);
    return 1;
}

// The state whose library is being called. Its functions get it as an argument that the script doesn't see.
State& Calling(Caller caller) {
    return State::Of(caller.L);
}

}  // namespace

// The allocator's argument is the one place of a Lua state that holds a pointer of ours and costs no look-up.
State& State::Of(lua_State* L) {
    void* state = nullptr;
    lua_getallocf(L, &state);
    return *static_cast<State*>(state);
}

State::State() : m_L(lua_newstate(Allocate, this)) {
    if (!m_L) throw std::bad_alloc();
    for (const lua_CFunction open :
         {luaopen_base, luaopen_string, luaopen_table, luaopen_math, luaopen_os, luaopen_debug}) {
        lua_pushcfunction(m_L, open);
        lua_call(m_L, 0, 0);
    }
    for (const char* function : {"gfind", "gmatch", "gsub", "match"})
        InstallGuard(m_L, "string", function, GuardPattern);
    InstallGuard(m_L, "string", "find", GuardFind);
    InstallGuard(m_L, "_G", "unpack", GuardUnpack);
    InstallGuard(m_L, "string", "format", GuardFormat);
    InstallGuard(m_L, "debug", "traceback", GuardTraceback);
    InstallGuard(m_L, "debug", "getinfo", GuardInfo);
    Compile(m_L, confinement, "confinement");
    lua_call(m_L, 0, 1);
    m_traceback = luaL_ref(m_L, LUA_REGISTRYINDEX);

    Compile(m_L, "return setmetatable({}, {__mode = 'v'})", "boxes");
    lua_call(m_L, 0, 1);
    mBoxCache = luaL_ref(m_L, LUA_REGISTRYINDEX);
}

State::~State() {
    m_self.reset();
    lua_close(m_L);
}

void State::OpenOwnLibrary() {
    Binder binder(*this);
    binder.Module("Host")
        .Add("Load",
             [](Caller caller, const std::string& name) {
                 return Calling(caller).mLoader ? Calling(caller).mLoader(name) : std::nullopt;
             })
        .Add("Log", [](Caller caller, const std::string& text) { Calling(caller).mLog(text); })
        .Add("LogError", [](Caller caller, const std::string& text) { Calling(caller).mErrorLog(text); });
    binder.Module("Timer")
        .Add("After", [](Caller caller, double seconds,
                         std::function<void()> call) { return Calling(caller).AddTimer(seconds, 0, std::move(call)); })
        .Add("Every",
             [](Caller caller, double seconds, std::function<void()> call) {
                 if (seconds <= 0) throw std::invalid_argument("expected a time above 0");
                 return Calling(caller).AddTimer(seconds, seconds, std::move(call));
             })
        .Add("Cancel",
             [](Caller caller, std::optional<uint32_t> id) { Calling(caller).m_timers.erase(id.value_or(0)); });

    Compile(m_L, ownLibrary, "library");
    CallAt(lua_gettop(m_L));
    for (lua_pushnil(m_L); lua_next(m_L, -2);) {
        lua_pushvalue(m_L, -2);
        lua_insert(m_L, -2);
        lua_rawset(m_L, LUA_REGISTRYINDEX);
    }
    lua_pop(m_L, 1);
}

ScriptValue State::Run(std::string_view text, const std::string& name) {
    Compile(m_L, text, name);
    const Function chunk(m_L, -1);
    lua_pop(m_L, 1);
    return chunk.Call<ScriptValue>();
}

void State::Require(const std::string& name) {
    const auto require = FindFunction("require");
    if (!require) throw ScriptError("there is no function require");
    require->Call<ScriptValue, const std::string&>(name);
}

// Lua limits how deep its calls go, but a callback runs on the main thread and so forgets those of coroutines.
void State::CallAt(int function) {
    constexpr uintptr_t mostStackBytes = 1 << 20;
    const auto here = reinterpret_cast<uintptr_t>(__builtin_frame_address(0));
    if (m_callDepth == 0) m_outermostCall = here;
    if (m_outermostCall - here > mostStackBytes) throw ScriptError("the scripts' calls are nested too deeply");

    const int argumentCount = lua_gettop(m_L) - function;
    lua_rawgeti(m_L, LUA_REGISTRYINDEX, m_traceback);
    lua_insert(m_L, function);
    ++m_callDepth;
    const int status = lua_pcall(m_L, argumentCount, 1, function);
    --m_callDepth;
    lua_remove(m_L, function);
    if (status != 0) ThrowErrorOnTop(m_L);
}

std::shared_ptr<const Function> State::FindFunction(std::string_view name) {
    if (!lua_checkstack(m_L, LUA_MINSTACK)) throw ScriptError("the scripts' stack is full");
    const int top = lua_gettop(m_L);
    lua_pushcfunction(m_L, GetGlobal);
    PushText(m_L, name);
    try {
        CallAt(top + 1);
    } catch (const ScriptError& error) {
        mErrorLog(error.what());
        lua_settop(m_L, top);
        return nullptr;
    }
    auto function = lua_isfunction(m_L, -1) ? std::make_shared<const Function>(m_L, -1) : nullptr;
    lua_settop(m_L, top);
    return function;
}

void State::FreeReferences() {
    for (const int reference : std::exchange(m_freedReferences, {}))
        luaL_unref(m_L, LUA_REGISTRYINDEX, reference);
}

uint32_t State::AddTimer(double seconds, double period, std::function<void()> call) {
    if (!call) throw std::invalid_argument("expected a function, got nil");
    m_timers.emplace(++m_lastTimer, Timer{m_time + seconds, period, std::move(call)});
    return m_lastTimer;
}

// A call may add and cancel timers. One that it adds waits for the next frame at least.
void State::AdvanceTimers(double seconds) {
    m_time += seconds;
    const uint32_t last = m_lastTimer;
    for (auto entry = m_timers.begin(); entry != m_timers.end() && entry->first <= last;) {
        const uint32_t id = entry->first;
        if (Timer& timer = entry->second; timer.due <= m_time) {
            const std::function<void()> call = timer.call;
            timer.due = std::max(timer.due + timer.period, m_time);
            if (timer.period == 0) m_timers.erase(entry);
            call();
        }
        entry = m_timers.upper_bound(id);
    }
}

void State::CollectGarbage() {
    lua_gc(m_L, LUA_GCCOLLECT, 0);
}

}  // namespace VoApp::Lua
