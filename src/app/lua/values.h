#pragma once

// How values cross between C++ and the scripts; docs/scripting.md has the table. Read throws a std::exception that
// says what it expected, and never runs a script's code.

#include <any>
#include <array>
#include <concepts>
#include <functional>
#include <limits>
#include <optional>
#include <ranges>
#include <span>
#include <string>
#include <type_traits>

#include "app/lua/objects.h"
#include "base/guarded_call.h"
#include "base/script_bridge.h"

namespace VoApp::Lua {

[[noreturn]] void RefuseValue(lua_State* L, int index, std::string_view expected);

bool IsNil(lua_State* L, int index);
bool ReadBool(lua_State* L, int index);
double ReadNumber(lua_State* L, int index, double most);
int64_t ReadSigned(lua_State* L, int index, int64_t least, int64_t most);
uint64_t ReadUnsigned(lua_State* L, int index, uint64_t most);
int64_t ReadEnum(lua_State* L, int index, const BoundType& type, int64_t least, int64_t most);
std::string_view ReadText(lua_State* L, int index);
ScriptValue ReadScriptValue(lua_State* L, int index);  // nil for anything but a bool, number or text
std::any ReadAny(lua_State* L, int index);             // keeps any value as it is, only to hand it back
size_t ReadLength(lua_State* L, int index, size_t least, size_t most);
int PushElement(lua_State* L, int index, size_t place);  // returns where it stands
void Pop(lua_State* L);

void PushNil(lua_State* L);
void PushBool(lua_State* L, bool value);
void PushNumber(lua_State* L, double value);
void PushSigned(lua_State* L, int64_t value);
void PushUnsigned(lua_State* L, uint64_t value);
void PushText(lua_State* L, std::string_view text);
void PushScriptValue(lua_State* L, const ScriptValue& value);
void PushAny(lua_State* L, const std::any& value);  // nil unless it comes from ReadAny, in this state
void PushTable(lua_State* L);
void StoreInTable(lua_State* L);  // takes a key and a value into the table below them

// Vectors and colours are plain tables, whose fields have one letter each.
template <class T>
inline constexpr std::string_view fieldsOf;
template <>
inline constexpr std::string_view fieldsOf<Vector2> = "xy";
template <>
inline constexpr std::string_view fieldsOf<Vector3> = "xyz";
template <>
inline constexpr std::string_view fieldsOf<Vector4> = "xyzw";
template <>
inline constexpr std::string_view fieldsOf<Quaternion> = "xyzw";
template <>
inline constexpr std::string_view fieldsOf<Color> = "rgba";
void ReadFloats(lua_State* L, int index, std::string_view name, std::string_view fields, void* floats);
void PushFloats(lua_State* L, std::string_view name, std::string_view fields, const void* floats);

// A script's function that C++ keeps. It may outlive its state, and then can't be called.
class Function {
public:
    Function(lua_State* L, int index);
    Function(const Function&) = delete;
    Function& operator=(const Function&) = delete;
    ~Function();

    // Without a result, an error of the script is logged and the caller goes on. With one it is thrown, and a function
    // that returns nothing gives the result's default.
    template <class Result, class... Args>
    Result Call(Args... args) const;
    ScriptValue CallWith(std::span<const ScriptValue> args) const;
    void PushItself(lua_State* L) const;  // nil in another state

private:
    // Stands for one call: restores the stack however the call ends.
    struct Frame {
        explicit Frame(const Function& function);
        Frame(const Frame&) = delete;
        ~Frame();
        int Run() const;  // returns where the result stands

        lua_State* L = nullptr;  // null if the state is closed
        int top = 0;
    };

    std::weak_ptr<class State> m_state;
    int m_reference = 0;
};

template <class T, template <class...> class Template>
inline constexpr bool isA = false;
template <template <class...> class Template, class... Args>
inline constexpr bool isA<Template<Args...>, Template> = true;

template <class T>
concept SceneThing = std::derived_from<std::remove_const_t<T>, Referable>;
template <class T>
concept TextLike = std::same_as<T, std::string> || std::same_as<T, std::string_view>;
template <class T>
concept PointerLike = std::is_pointer_v<T> || isA<T, std::unique_ptr>;
// What is neither a plain value nor a container crosses in a box.
template <class T>
concept Boxed =
    std::is_class_v<T> && !std::ranges::range<T> && fieldsOf<T>.empty() && !PointerLike<T> && !isA<T, std::optional> &&
    !isA<T, std::shared_ptr> && !isA<T, std::function> && !isA<T, VoEngine::Handle> && !std::same_as<T, ScriptValue>;

template <class T>
T& ReadBoxed(lua_State* L, int index) {
    const BoundType& type = boundType<std::remove_const_t<T>>;
    if constexpr (SceneThing<T>) {
        T* object = dynamic_cast<T*>(ReadReferable(L, index, type));
        if (!object) RefuseValue(L, index, type.name);
        return *object;
    } else {
        return *static_cast<T*>(ReadObject(L, index, type, !std::is_const_v<T>));
    }
}

// What a std::function holds if a script has given it.
template <class Result, class... Args>
struct ScriptCallback {
    Result operator()(Args... args) const {
        // The copy keeps the function alive even if the call destroys whoever holds it.
        return std::shared_ptr(function)->template Call<Result, Args...>(std::forward<Args>(args)...);
    }

    std::shared_ptr<const Function> function;
};

template <class Result, class... Args>
void ReadFunction(lua_State* L, int index, std::function<Result(Args...)>& wrapped) {
    wrapped = ScriptCallback<Result, Args...>{std::make_shared<const Function>(L, index)};
}

// A script gets its own function back. One of the client's is nil.
template <class Result, class... Args>
void PushFunction(lua_State* L, const std::function<Result(Args...)>& wrapped) {
    const auto* callback = wrapped.template target<ScriptCallback<Result, Args...>>();
    callback ? callback->function->PushItself(L) : PushNil(L);
}

// Gives what can be passed for a parameter of that type.
template <class Parameter>
decltype(auto) Read(lua_State* L, int index) {
    using T = std::remove_cvref_t<Parameter>;
    if constexpr (std::same_as<T, bool>) {
        return ReadBool(L, index);
    } else if constexpr (std::is_enum_v<T>) {
        using Limits = std::numeric_limits<std::underlying_type_t<T>>;
        return static_cast<T>(ReadEnum(L, index, boundType<T>, Limits::min(), Limits::max()));
    } else if constexpr (std::signed_integral<T>) {
        return static_cast<T>(ReadSigned(L, index, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
    } else if constexpr (std::unsigned_integral<T>) {
        return static_cast<T>(ReadUnsigned(L, index, std::numeric_limits<T>::max()));
    } else if constexpr (std::floating_point<T>) {
        return static_cast<T>(ReadNumber(L, index, std::numeric_limits<T>::max()));
    } else if constexpr (TextLike<T>) {
        return T(ReadText(L, index));
    } else if constexpr (std::same_as<T, ScriptValue>) {
        return ReadScriptValue(L, index);
    } else if constexpr (std::same_as<T, std::any>) {
        return ReadAny(L, index);
    } else if constexpr (!fieldsOf<T>.empty()) {
        T value;
        ReadFloats(L, index, TypeName<T>(), fieldsOf<T>, &value);
        return value;
    } else if constexpr (isA<T, std::optional>) {
        return IsNil(L, index) ? T() : T(Read<typename T::value_type>(L, index));
    } else if constexpr (isA<T, std::function>) {
        T function;
        if (!IsNil(L, index)) ReadFunction(L, index, function);
        return function;
    } else if constexpr (std::is_pointer_v<T>) {
        return IsNil(L, index) ? nullptr : &ReadBoxed<std::remove_pointer_t<T>>(L, index);
    } else if constexpr (isA<T, VoEngine::Handle>) {
        return T(Read<decltype(T().Get())>(L, index));
    } else if constexpr (isA<T, std::shared_ptr>) {
        auto* object = Read<typename T::element_type*>(L, index);
        if (object && !ToBox(L, index)->record) RefuseValue(L, index, "something that can be kept");
        return object ? T(ToBox(L, index)->record, object) : T();
    } else if constexpr (std::ranges::range<T>) {
        using Element = std::ranges::range_value_t<T>;
        constexpr bool isFixed = requires { std::tuple_size<T>::value; };
        std::conditional_t<isFixed, T, std::vector<Element>> list{};
        // What a script leaves out at the end of a fixed list of optional entries stays empty.
        constexpr bool mayBeShorter = !isFixed || isA<Element, std::optional>;
        const size_t most = isFixed ? list.size() : SIZE_MAX;
        const size_t length = ReadLength(L, index, mayBeShorter ? 0 : most, most);
        if constexpr (!isFixed) list.resize(length);
        for (size_t place = 0; place < length; ++place) {
            list[place] = Read<Element>(L, PushElement(L, index, place));
            Pop(L);
        }
        return list;
    } else {
        constexpr bool isChanged = std::same_as<Parameter, T&>;
        return ReadBoxed<std::conditional_t<isChanged, T, const T>>(L, index);
    }
}

template <class T>
void PushShared(lua_State* L, const std::shared_ptr<T>& shared) {
    using Plain = std::remove_const_t<T>;
    if constexpr (SceneThing<T>) {
        PushReferable(L, const_cast<Plain*>(shared.get()), std::const_pointer_cast<Plain>(shared));
    } else if constexpr (std::same_as<Plain, IEventContext>) {
        PushContext(L, shared.get(), shared);
    } else {
        PushRecord(L, typeid(T), shared, std::is_const_v<T>);
    }
}

// A record that is not shared is copied. One that can't be, as some rows of tables, must lie inside `owner`.
template <class T>
void Push(lua_State* L, const T& value, const std::shared_ptr<void>& owner = nullptr) {
    if constexpr (std::same_as<T, bool>) {
        PushBool(L, value);
    } else if constexpr (std::is_enum_v<T> || std::signed_integral<T>) {
        PushSigned(L, static_cast<int64_t>(value));
    } else if constexpr (std::unsigned_integral<T>) {
        PushUnsigned(L, value);
    } else if constexpr (std::floating_point<T>) {
        PushNumber(L, value);
    } else if constexpr (TextLike<T> || std::convertible_to<T, const char*>) {
        PushText(L, value);
    } else if constexpr (std::same_as<T, ScriptValue>) {
        PushScriptValue(L, value);
    } else if constexpr (std::same_as<T, std::any>) {
        PushAny(L, value);
    } else if constexpr (!fieldsOf<T>.empty()) {
        PushFloats(L, TypeName<T>(), fieldsOf<T>, &value);
    } else if constexpr (isA<T, std::function>) {
        PushFunction(L, value);
    } else if constexpr (isA<T, std::shared_ptr>) {
        PushShared(L, value);
    } else if constexpr (PointerLike<T> || isA<T, std::optional> || isA<T, VoEngine::Handle>) {
        value ? Push(L, *value, owner) : PushNil(L);
    } else if constexpr (std::ranges::range<T>) {
        PushTable(L);
        [[maybe_unused]] double place = 0;
        for (const auto& element : value) {
            if constexpr (requires { typename T::mapped_type; }) {
                Push(L, element.first);
                Push(L, element.second, owner);
            } else {
                PushNumber(L, ++place);
                Push<std::ranges::range_value_t<T>>(L, element, owner);
            }
            StoreInTable(L);
        }
    } else if constexpr (SceneThing<T>) {
        PushReferable(L, const_cast<T*>(&value));
    } else if constexpr (std::same_as<T, IEventContext>) {
        PushContext(L, &value);
    } else if constexpr (std::copy_constructible<T>) {
        static_assert(Boxed<T>, "This type can't cross to a script");
        PushRecord(L, typeid(T), std::make_shared<T>(value), false);
    } else {
        if (!owner) throw std::logic_error("a record that can't be copied must come as a shared_ptr");
        PushRecord(L, typeid(T), std::shared_ptr<const void>(owner, &value), true);
    }
}

template <class Result, class... Args>
Result Function::Call(Args... args) const {
    const Frame frame(*this);
    if (!frame.L) return Result();
    (Push<std::remove_cvref_t<Args>>(frame.L, args), ...);
    if constexpr (std::is_void_v<Result>) {
        GuardedCall("Script", "Callback", [&] { frame.Run(); });
    } else {
        const int result = frame.Run();
        return IsNil(frame.L, result) ? Result() : Result(Read<Result>(frame.L, result));
    }
}

}  // namespace VoApp::Lua
