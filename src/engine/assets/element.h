#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/types.h"

namespace VoEngine {

struct AssetFile;

// Where a piece of an asset's text was written.
struct Origin {
    // Throws a CellError that names this place.
    [[noreturn]] void Refuse(std::string_view what, std::string_view expected, std::string_view found) const;

    std::shared_ptr<const std::string> file;
    int line = 0;
};

struct Attribute {
    [[noreturn]] void Refuse(std::string_view expected) const { origin.Refuse(name, expected, text); }

    std::string name;
    std::string text;
    Origin origin;
};

// An XML element of an asset's text. Templates, materials, controllers and the like all share two means:
//
// <Object base="Hero"> starts as the file Hero.object, <Material base="Toon"> as Toon.material, and so on. Its own
// attributes replace the base's. A child changes the base's child of the same tag and name, where the name may be a
// path; without names, an only child of its tag changes the base's only one, and several replace the base's. A child
// that has a base of its own replaces the one that it matches. Other children are added.
//
// <Values shirt="#2f6bff"/> names texts for its parent and all below. An attribute says $shirt or ${shirt}, and $$ for
// the sign itself. Values that nobody names come from Palette.values. They are filled in last, so an element that
// builds on a base can change the base's values.
struct Element {
    // Only parses. Throws a CellError for a text that is malformed or too deep.
    static Element Parse(std::string_view fileName, std::string text);
    // Parses, and puts in all bases and values. The root must have that tag.
    static Element Read(const AssetFile& file, std::string_view tag);
    // The file that holds an asset written as one element: "Toon.material" for Toon and Material.
    static std::string FileName(std::string_view name, std::string_view tag);

    const Attribute* Find(std::string_view name) const;
    std::string_view Text(std::string_view name) const;  // empty if there is no such attribute
    // A setting may be written as an attribute or as a child: "material" as <Material>.
    bool IsFormOf(std::string_view setting) const;
    [[noreturn]] void Refuse(std::string_view expected) const { origin.Refuse({}, expected, tag); }

    std::string tag;
    Origin origin;
    std::vector<Attribute> attributes;
    std::vector<Element> children;
};

}  // namespace VoEngine
