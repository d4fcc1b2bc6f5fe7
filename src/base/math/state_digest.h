#pragma once

#include <cstddef>
#include <cstdint>
#include <iterator>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/math/digest.h"
#include "base/math/vector.h"

// Adds each argument to the StateDigest under the name that it is written with: ADD_FIELDS(state, mSpeed, mHolder).
#define ADD_FIELDS(state, ...) (state).AddFields(#__VA_ARGS__, __VA_ARGS__)

namespace VoBase {

class StateDigest;

// The root of a family whose kinds hold state, such as components or buffs. A kind doesn't compile until it has an
// AddTo, which adds its own fields and never those of its bases.
class StateHolder {
public:
    virtual void AddTo(StateDigest& state) const = 0;
    // Adds the fields of the bases. The family's first class overrides it for its own fields; Extends does the rest.
    virtual void AddInheritedTo(StateDigest& /*state*/) const {}

protected:
    ~StateHolder() = default;
};
inline void StateHolder::AddTo(StateDigest& /*state*/) const {}

// Derive from Extends<Base> when Base has an AddTo already. It keeps Base's fields in the digest, and asks the new
// class for an AddTo of its own.
template <class Base>
class Extends : public Base {
public:
    using Base::Base;

    void AddTo(StateDigest& state) const override = 0;
    void AddInheritedTo(StateDigest& state) const override {
        Base::AddInheritedTo(state);
        Base::AddTo(state);  // NOLINT(bugprone-parent-virtual-call): Base may only inherit it
    }
};

struct StateField {
    bool operator==(const StateField&) const = default;

    std::string path;  // object 100012 (Ball), Ball.mSpeed
    std::string value;
};
using StateFields = std::vector<StateField>;

// The sum over the state of a match, to which every holder of state adds its fields. It is the same on every build and
// on every player's client, so nothing may be added that only one client knows. See docs/determinism.md.
//
// It takes integers, enums, floats (by their bits), vectors, ranges, maps and whatever has an AddTo. An optional or a
// smart pointer adds what it holds. A plain pointer, to an object, a shape or a row, adds only the id.
class StateDigest {
public:
    StateDigest() = default;                                          // only sums, and allocates nothing
    explicit StateDigest(StateFields& fields) : m_fields(&fields) {}  // also lists every field

    uint64_t Sum() const { return m_sum.Value(); }

    template <class T>
    void Add(std::string_view name, const T& value) {
        const size_t outer = m_fields ? Enter(name) : 0;
        AddValue(value);
        if (m_fields) m_path.resize(outer);
    }
    // For a name that has to be put together: makeName is called only when the fields are listed.
    template <class MakeName, class T>
    void AddNamed(MakeName makeName, const T& value) {
        if (m_fields)
            Add(makeName(), value);
        else
            AddValue(value);
    }
    // What ADD_FIELDS calls. names holds one name for each value, with commas between.
    template <class... T>
    void AddFields(std::string_view names, const T&... values) {
        if (m_fields)
            (Add(TakeName(names), values), ...);
        else
            (AddValue(values), ...);
    }
    // Adds the value without a name of its own.
    template <class T>
    void AddValue(const T& value);

private:
    void AddNumber(int64_t number) {
        m_sum.Add(number);
        if (m_fields) List(number);
    }
    void AddNone();
    void AddFloat(float number);
    template <class Range>
    void AddRange(const Range& range);

    void List(int64_t number);
    size_t Enter(std::string_view name);  // appends name to m_path, and returns the length that it had
    static std::string_view TakeName(std::string_view& names);
    static std::string IndexName(size_t index);

    Digest m_sum;
    StateFields* m_fields = nullptr;
    std::string m_path;  // of the value that is being added
};

template <class T>
void StateDigest::AddValue(const T& value) {
    if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        AddNumber(static_cast<int64_t>(value));
    } else if constexpr (std::is_same_v<T, float>) {
        AddFloat(value);
    } else if constexpr (std::is_same_v<T, KyVector2>) {
        AddFields("x, z", value.x, value.z);
    } else if constexpr (std::is_same_v<T, Vector3>) {
        AddFields("x, y, z", value.x, value.y, value.z);
    } else if constexpr (std::is_same_v<T, Vector4>) {
        AddFields("x, y, z, w", value.x, value.y, value.z, value.w);
    } else if constexpr (std::is_pointer_v<T>) {
        if (!value)
            AddNone();
        else if constexpr (requires { value->mID; })
            AddValue(value->mID);
        else
            AddValue(value->nID);
    } else if constexpr (std::is_base_of_v<StateHolder, T>) {
        const StateHolder& holder = value;
        holder.AddInheritedTo(*this);
        holder.AddTo(*this);
    } else if constexpr (requires { value.AddTo(*this); }) {
        value.AddTo(*this);
    } else if constexpr (requires { value.second; }) {
        AddFields("key, value", value.first, value.second);
    } else if constexpr (requires { std::size(value); }) {
        AddRange(value);
    } else {
        static_assert(requires { *value; }, "this type needs an AddTo");
        if (value)
            AddValue(*value);
        else
            AddNone();
    }
}

template <class Range>
void StateDigest::AddRange(const Range& range) {
    Add("size", std::size(range));
    size_t index = 0;
    for (const auto& element : range) {
        AddNamed([index] { return IndexName(index); }, element);
        ++index;
    }
}

}  // namespace VoBase
