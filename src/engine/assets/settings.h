#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/text/enum_name.h"
#include "engine/assets/asset.h"
#include "engine/assets/element.h"
#include "engine/scene/object.h"

namespace VoEngine {

// The least and the most that a number may be.
struct Within {
    double least;
    double most;
};

std::optional<Color> HexColor(std::string_view text);  // "#ff8800" or "#ff880080"

// Names the fields of a component, an asset or a record inside them, once, for reading them from a text and for
// copying them:
//
//     void Declare(Settings& settings) override {
//         settings.Add("speed", mSpeed, Within{0, 720});
//         settings.Add("target", mTarget);
//         settings.Require("target");
//         settings.AddList("Stop", mStops);
//     }
//
// A field that the text doesn't name keeps its value. What the text names and Declare doesn't is an error. Declare must
// add the same fields each time it is called.
//
//     type of the field                  written as
//     bool, integers, float, string      "true", "12", "0.5", any text
//     Vector2, Vector3, Vector4          "1 2 0.5"; one number stands for all
//     Color                              "#ff8800", "#ff880080", "1 0.5 0" or "1 0.5 0 0.5"
//     an enumeration                     the name of an enumerator from 0 to 31
//     Handle of an object or component   a path from this object, as for Find, or the name of an object below it
//     shared_ptr of an asset             its name; or, if the kind has a tag, a child named like the setting
//     vector of one of these             the items with commas between them
//     optional of one of these           the item
class Settings {
public:
    template <class T>
    void Add(std::string_view name, T& field);
    template <class T>
        requires std::is_arithmetic_v<T>
    void Add(std::string_view name, T& field, Within bounds) {
        Add(name, field);
        if (IsReading()) CheckBounds(name, static_cast<double>(field), bounds);
    }
    // A field that no text names, because OnSettingsFilled derives it, but that copies take over.
    template <class T>
    void AddDerived(T& field) {
        if (!IsReading()) CopyField(field);
    }
    // A record for each child with that tag. A record is a plain struct with a Declare of its own.
    template <class Record>
    void AddList(std::string_view tag, std::vector<Record>& records);
    template <class Record>
    void AddRecord(std::string_view tag, std::optional<Record>& record);

    // ---- These act only while a text is read. Their errors name file, line and what was expected.

    bool IsReading() const { return m_element != nullptr; }
    void Require(std::string_view name) const;
    void Expect(bool isSo, std::string_view name, std::string_view expected) const;
    // An attribute that has no field of its own, but sets others.
    template <class T>
    std::optional<T> Shorthand(std::string_view name) {
        std::optional<T> value;
        if (IsReading()) Add(name, value);
        return value;
    }
    // An attribute with a form of its own, or null. Only while a text is read.
    const Attribute* Take(std::string_view name);
    // The attributes that nothing has taken yet, for a kind whose names are free. Parse reads one of them.
    std::vector<const Attribute*> TakeRest();
    template <class T>
    T Parse(const Attribute& attribute) const {
        T value{};
        Convert(attribute, attribute.text, value);
        return value;
    }
    AssetSource& Source() const { return *m_source; }

    // ---- For those who read and copy.

    // Paths lead from `object`. Throws a CellError.
    template <class T>
    static void Read(T& target, const Element& element, AssetSource& source, SceneObject* object = nullptr) {
        Settings settings(element, source, object);
        target.Declare(settings);
        settings.RefuseRest();
    }
    using Copies = std::vector<std::pair<const Referable*, Referable*>>;  // originals and their copies, sorted
    explicit Settings(const Copies& copies) : m_copies(&copies) {}
    void Copy(Component& original, Component& copy);

private:
    enum class Work { Read, Collect, Assign, Repoint };

    Settings(const Element& element, AssetSource& source, SceneObject* object);

    std::vector<const Element*> TakeChildren(std::string_view tag, size_t most);
    void RefuseRest() const;
    void CheckBounds(std::string_view name, double value, Within bounds) const;
    static std::vector<std::string_view> Items(std::string_view text);
    SceneObject& ObjectAt(const Attribute& attribute, std::string_view path) const;
    static int EnumeratorOf(const Attribute& attribute, std::string_view text, std::string (*nameOf)(int));
    Referable* CopyOf(Referable* original) const;

    template <class T>
    void Convert(const Attribute& attribute, std::string_view text, T& value) const {
        if constexpr (std::is_enum_v<T>)
            value = T(EnumeratorOf(attribute, text, [](int number) { return EnumName<0>(T(number)); }));
        else
            ConvertPlain(attribute, text, value);
    }
    template <class T>
    static void ConvertPlain(const Attribute& attribute, std::string_view text, T& value);
    template <class T>
    void Convert(const Attribute& attribute, std::string_view text, Handle<T>& handle) const;
    template <class T>
    void Convert(const Attribute& attribute, std::string_view text, std::shared_ptr<T>& asset) const;
    template <class T>
    void Convert(const Attribute& attribute, std::string_view text, std::optional<T>& value) const {
        Convert(attribute, text, value.emplace());
    }
    template <class T>
    void Convert(const Attribute& attribute, std::string_view text, std::vector<T>& list) const {
        list.clear();
        for (const std::string_view item : Items(text))
            Convert(attribute, item, list.emplace_back());
    }

    template <class T>
    void CopyField(T& field);
    template <class T>
    void Repoint(T& field);

    Work m_work = Work::Read;

    const Element* m_element = nullptr;
    AssetSource* m_source = nullptr;
    SceneObject* m_object = nullptr;
    std::vector<std::string_view> m_names;  // of the attributes and children that Declare has asked for
    std::vector<std::string_view> m_tags;
    bool m_takesAnyName = false;

    const Copies* m_copies = nullptr;
    std::vector<const void*> m_fields;  // the original's, in the order of declaring
    size_t m_nextField = 0;
};

template <class T>
void Settings::Add(std::string_view name, T& field) {
    if (!IsReading()) return CopyField(field);
    if (const Attribute* attribute = Take(name)) Convert(*attribute, attribute->text, field);
    if constexpr (requires { T::element_type::tag; }) {
        for (const Element* child : TakeChildren(name, 1)) {
            const auto asset = std::make_shared<std::remove_const_t<typename T::element_type>>();
            Read(*asset, *child, *m_source);
            field = asset;
        }
    }
}

template <class Record>
void Settings::AddList(std::string_view tag, std::vector<Record>& records) {
    if (!IsReading()) return CopyField(records);
    const std::vector<const Element*> children = TakeChildren(tag, SIZE_MAX);
    if (!children.empty()) records.clear();
    for (const Element* child : children)
        Read(records.emplace_back(), *child, *m_source, m_object);
}

template <class Record>
void Settings::AddRecord(std::string_view tag, std::optional<Record>& record) {
    if (!IsReading()) return CopyField(record);
    for (const Element* child : TakeChildren(tag, 1))
        Read(record.emplace(), *child, *m_source, m_object);
}

template <class T>
void Settings::Convert(const Attribute& attribute, std::string_view text, Handle<T>& handle) const {
    if (text.empty()) {
        handle = nullptr;
    } else if constexpr (std::same_as<T, SceneObject>) {
        handle = ObjectAt(attribute, text);
    } else {
        handle = ObjectAt(attribute, text).template Get<T>();
        if (!handle) attribute.origin.Refuse(attribute.name, "an object with the component that this needs", text);
    }
}

template <class T>
void Settings::Convert(const Attribute& attribute, std::string_view text, std::shared_ptr<T>& asset) const {
    asset = text.empty() ? nullptr : m_source->FindAsset<std::remove_const_t<T>>(text);
    if (asset || text.empty()) return;
    std::string expected = "an asset with a file that ends in";
    for (const AssetForm& form : FormsOf<std::remove_const_t<T>>())
        expected += " " + form.ending;
    attribute.origin.Refuse(attribute.name, expected, text);
}

template <class T>
void Settings::CopyField(T& field) {
    if (m_work == Work::Collect) return m_fields.push_back(&field);
    if (m_work == Work::Assign) field = *static_cast<const T*>(m_fields.at(m_nextField++));
    Repoint(field);
}

// Makes the handles in a copied field lead into the copy.
template <class T>
void Settings::Repoint(T& field) {
    if constexpr (requires {
                      { field.Get() } -> std::convertible_to<Referable*>;
                  }) {
        field = static_cast<decltype(field.Get())>(CopyOf(field.Get()));
    } else if constexpr (requires { field.Declare(*this); }) {
        const Work outer = std::exchange(m_work, Work::Repoint);
        field.Declare(*this);
        m_work = outer;
    } else if constexpr (requires { field.has_value(); }) {
        if (field) Repoint(*field);
    } else if constexpr (requires { field.emplace_back(); }) {
        for (auto& item : field)
            Repoint(item);
    }
}

}  // namespace VoEngine
