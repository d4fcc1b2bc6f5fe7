#pragma once

// Gives the scripts the client's classes, one line for each member:
//
//     binder.Class<Slider, Control>("Slider")            // after its base, whose members it inherits
//         .Add("Value", &Slider::Value)                  // a method, static function, field or static field
//         .Add("Reset", [](Slider& s) { s.SetValue(0); })  // a lambda without captures; its first parameter is `self`
//         .ReadOnly("mSize", &Slider::mSize)
//         .ListOrNil("mMarks", &Slider::mMarks)            // read-only too, and nil while the list is empty
//         .Property("mValue", &Slider::Value, &Slider::SetValue);  // static if the getter takes nothing
//     binder.Class<SMatchHero>("VoNet.SMatchHero").Constructor<>();  // VoNet.SMatchHero() makes one
//     binder.Class<ClientLogin>("ClientLogin").Service<&ClientLogin::Instance>("Instance");
//     binder.Module("Util").Add("IsInDungeon", &Util::IsInDungeon);  // only static members
//     binder.Enum<SkillType>("VoWorld.SkillType");
//
// Binding a name again adds to it. A std::exception from a member becomes a script error. values.h says which types
// cross; a parameter of an enumeration takes only values that are bound, unless its BoundType says otherwise.

#include <cstring>
#include <initializer_list>
#include <tuple>
#include <utility>

#include "app/lua/values.h"
#include "base/text/enum_name.h"

namespace VoApp::Lua {

class State;

// As a function's first parameter it takes no argument, and tells which state calls.
struct Caller {
    lua_State* L;
};

// A C++ callable, and the function that reads its arguments and pushes its result.
struct Callable {
    using Invoke = int (*)(lua_State* L, const void* target, int& argument);

    Callable() = default;
    // NOLINTBEGIN(bugprone-sizeof-expression): the target of a static field is a pointer, and that is what is copied.
    template <class Target>
    Callable(Invoke invoker, Target callable) : invoke(invoker) {
        static_assert(sizeof callable <= sizeof target && std::is_trivially_copyable_v<Target>);
        std::memcpy(target, static_cast<const void*>(&callable), sizeof callable);
    }
    template <class Target>
    static Target As(const void* target) {
        Target callable;
        std::memcpy(static_cast<void*>(&callable), target, sizeof callable);
        return callable;
    }
    // NOLINTEND(bugprone-sizeof-expression)

    Invoke invoke = nullptr;
    unsigned char target[2 * sizeof(void*)] = {};
};

template <class Parameter>
decltype(auto) ReadNext(lua_State* L, int& argument) {
    if constexpr (std::same_as<Parameter, Caller>)
        return Caller{L};
    else
        return Read<Parameter>(L, ++argument);
}

// It is compiled once for each signature, not for each member. `argument` tells which one was refused.
template <class Target, class Result, class... Parameters>
int Invoke(lua_State* L, const void* target, int& argument) {
    std::tuple<decltype(ReadNext<Parameters>(L, argument))...> args{ReadNext<Parameters>(L, argument)...};
    argument = 0;
    if constexpr (std::is_void_v<Result>) {
        std::apply(Callable::As<Target>(target), std::move(args));
        return 0;
    } else {
        Push<std::remove_cvref_t<Result>>(L, std::apply(Callable::As<Target>(target), std::move(args)));
        return 1;
    }
}

// Self is the bound class, which may have inherited the member from one that is not bound.
template <class Self, class Result, class... Parameters, bool noThrow>
Callable CallableOf(Result (*function)(Parameters...) noexcept(noThrow)) {
    return {Invoke<decltype(function), Result, Parameters...>, function};
}
template <class Self, class Result, class Class, class... Parameters, bool noThrow>
Callable CallableOf(Result (Class::*method)(Parameters...) noexcept(noThrow)) {
    return {Invoke<decltype(method), Result, Self&, Parameters...>, method};
}
template <class Self, class Result, class Class, class... Parameters, bool noThrow>
Callable CallableOf(Result (Class::*method)(Parameters...) const noexcept(noThrow)) {
    return {Invoke<decltype(method), Result, const Self&, Parameters...>, method};
}
template <class Self, class Lambda>
    requires std::is_class_v<Lambda>
Callable CallableOf(Lambda lambda) {
    return CallableOf<Self>(+lambda);
}

// A record inside a record is handed out as itself, and keeps the outer one alive.
template <class Self, class Member>
int GetField(lua_State* L, const void* target, int& /*argument*/) {
    const auto& value = ReadBoxed<const Self>(L, 1).*Callable::As<Member>(target);
    using Value = std::remove_cvref_t<decltype(value)>;
    const Box& outer = *ToBox(L, 1);
    if constexpr (Boxed<Value> && !SceneThing<Value>) {
        if (outer.record) {
            PushRecord(L, typeid(Value), {outer.record, &value}, outer.isReadOnly);
            return 1;
        }
    }
    Push(L, value, outer.record);
    return 1;
}
template <class Self, class Member>
int GetListOrNil(lua_State* L, const void* target, int& argument) {
    const auto& list = ReadBoxed<const Self>(L, 1).*Callable::As<Member>(target);
    if (!list.empty()) return GetField<Self, Member>(L, target, argument);
    PushNil(L);
    return 1;
}
template <class Self, class Member>
int SetField(lua_State* L, const void* target, int& /*argument*/) {
    auto& field = ReadBoxed<Self>(L, 1).*Callable::As<Member>(target);
    field = Read<std::remove_reference_t<decltype(field)>>(L, 2);
    return 0;
}
template <class Value>
int GetStatic(lua_State* L, const void* target, int& /*argument*/) {
    Push<std::remove_const_t<Value>>(L, *Callable::As<Value*>(target));
    return 1;
}
template <class Value>
int SetStatic(lua_State* L, const void* target, int& /*argument*/) {
    *Callable::As<Value*>(target) = Read<Value>(L, 1);
    return 0;
}

// A script can't set a field that would only point at its value, or that holds what can't be read from a script.
template <class T>
constexpr bool IsSettable() {
    if constexpr (std::is_const_v<T> || std::is_array_v<T> || PointerLike<T> || std::ranges::view<T> ||
                  requires { typename T::key_type; })
        return false;
    else if constexpr (std::ranges::range<T> && !TextLike<T>)
        return IsSettable<std::ranges::range_value_t<T>>();
    else
        return std::is_copy_assignable_v<T>;
}

// The tables of one bound name. ClassBinder adds the types.
class Members {
public:
    Members(lua_State* L, std::string_view name, const BoundType* type);

    void AddFunction(std::string_view name, const Callable& function) const;
    // Either callable may be empty.
    void AddProperty(std::string_view name, bool isStatic, const Callable& get, const Callable& set) const;
    void AddConstructor(const Callable& make) const;
    void AddValue(std::string_view name, int64_t value) const;

private:
    void Store(const char* table, std::string_view name, const Callable& callable) const;

    lua_State* m_L;
    std::string m_name;
};

template <class Self>
class ClassBinder {
public:
    explicit ClassBinder(Members members) : m_members(std::move(members)) {}

    template <class Member>
    ClassBinder& Add(std::string_view name, Member member) {
        constexpr bool isStaticField = std::is_pointer_v<Member> && !std::is_function_v<std::remove_pointer_t<Member>>;
        if constexpr (std::is_member_object_pointer_v<Member> || isStaticField)
            AddField<true>(name, member);
        else
            m_members.AddFunction(name, CallableOf<Self>(member));
        return *this;
    }
    template <class Field>
    ClassBinder& ReadOnly(std::string_view name, Field field) {
        AddField<false>(name, field);
        return *this;
    }
    template <class List>
    ClassBinder& ListOrNil(std::string_view name, List list) {
        m_members.AddProperty(name, false, {GetListOrNil<Self, List>, list}, {});
        return *this;
    }
    template <class Getter>
    ClassBinder& Property(std::string_view name, Getter get) {
        m_members.AddProperty(name, std::invocable<Getter>, CallableOf<Self>(get), {});
        return *this;
    }
    template <class Getter, class Setter>
    ClassBinder& Property(std::string_view name, Getter get, Setter set) {
        m_members.AddProperty(name, std::invocable<Getter>, CallableOf<Self>(get), CallableOf<Self>(set));
        return *this;
    }
    template <class Setter>
    ClassBinder& WriteOnly(std::string_view name, Setter set) {
        m_members.AddProperty(name, false, {}, CallableOf<Self>(set));
        return *this;
    }
    template <class... Parameters>
    ClassBinder& Constructor() {
        m_members.AddConstructor(CallableOf<Self>([](Parameters... args) { return std::make_shared<Self>(args...); }));
        return *this;
    }
    // The static property through which scripts reach the one instance.
    template <auto instance>
    ClassBinder& Service(std::string_view name) {
        const Callable::Invoke get = [](lua_State* L, const void*, int&) {
            PushBox(L,
                    {.type = &boundType<Self>, .service = []() -> void* { return static_cast<Self*>(&instance()); }});
            return 1;
        };
        m_members.AddProperty(name, true, {get, 0}, {});
        return *this;
    }

private:
    template <bool maySet, class Value, class Class>
    void AddField(std::string_view name, Value Class::* field) {
        const Callable get = {GetField<Self, decltype(field)>, field};
        Callable set;
        if constexpr (maySet && IsSettable<Value>()) set = {SetField<Self, decltype(field)>, field};
        m_members.AddProperty(name, false, get, set);
    }
    template <bool maySet, class Value>
    void AddField(std::string_view name, Value* field) {
        const Callable get = {GetStatic<Value>, field};
        Callable set;
        if constexpr (maySet && IsSettable<Value>()) set = {SetStatic<Value>, field};
        m_members.AddProperty(name, true, get, set);
    }

    Members m_members;
};

// A name with dots, like "VoWorld.PlayerControl", stands in nested tables.
class Binder {
public:
    explicit Binder(State& state);

    template <class T, class Base = void>
    ClassBinder<T> Class(std::string_view name) {
        BoundType& type = boundType<T>;
        if constexpr (!std::is_void_v<Base>)
            SetBase<T, Base>();
        else if constexpr (std::derived_from<T, EventRecord<T>>)
            SetBase<T, IEventContext>();
        if constexpr (SceneThing<T>)
            type.fromReferable = [](Referable* object) -> void* { return dynamic_cast<T*>(object); };
        if constexpr (std::derived_from<T, EventRecord<T>>) {
            type.fromContext = [](const IEventContext* context) -> const void* { return As<T>(context); };
            type.copy = [](const void* record) -> std::shared_ptr<const void> {
                return std::make_shared<T>(*static_cast<const T*>(record));
            };
        }
        RegisterType(m_L, type, typeid(T));
        return ClassBinder<T>({m_L, name, &type});
    }

    ClassBinder<void> Module(std::string_view name) { return ClassBinder<void>({m_L, name, nullptr}); }

    // Finds the names of `count` numbers from `first` on by itself.
    template <class E, int first = -1, int count = 40>
    void Enum(std::string_view name) {
        static constexpr auto names = Detail::NamesOf<E, first>(std::make_integer_sequence<int, count>());
        for (int index = 0; index < count; ++index)
            if (!names[index].empty())
                AddValue(name, boundType<E>, names[index], static_cast<int64_t>(static_cast<E>(first + index)));
    }
    // For an enumeration in which several names have one number.
    template <class E>
    void Enum(std::string_view name, std::initializer_list<std::pair<std::string_view, E>> values) {
        for (const auto& [valueName, value] : values)
            AddValue(name, boundType<E>, valueName, static_cast<int64_t>(value));
    }

private:
    template <class T, class Base>
    static void SetBase() {
        boundType<T>.base = &boundType<Base>;
        boundType<T>.toBase = [](void* object) -> void* { return static_cast<Base*>(static_cast<T*>(object)); };
    }
    void AddValue(std::string_view enumName, BoundType& type, std::string_view name, int64_t value) const;

    lua_State* m_L;
};

}  // namespace VoApp::Lua
