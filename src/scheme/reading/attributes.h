#pragma once

#include <functional>
#include <vector>

#include "base/text/xml.h"
#include "scheme/reading/columns.h"

namespace VoScheme {

// One line of the description of an XML record: element, attribute, field, kind of value. The element is named from the
// record's own one, which is "". Without an attribute name the element's inner text is read.
//
//     {"BallFX/Idle", "id", Inside(&SScpClient::BallFX, FXBallType::Idle, &SFXID::nID)}
//     {"GlobalConfig/BulletTimeCD", "value", &SScpClient::nBulletTimeCD, AtLeast(1)}
template <class Record>
class Attribute {
public:
    template <class Where, class Parser = ReadDefault>
    Attribute(const char* element, const char* name, Where where, Parser parser = {})
        : mElement(element),
          mName(name),
          mRead([where, parser](const Cell& cell, Record& record) { parser(cell, std::invoke(where, record)); }) {}

    const char* mElement;
    const char* mName;
    std::function<void(const Cell&, Record&)> mRead;
};

template <class Record>
using Attributes = std::vector<Attribute<Record>>;

// Names the line and the attribute of a value.
class AttributePlace final : public ICellPlace {
public:
    AttributePlace(const VoXMLReader& reader, pugi::xml_node element, const char* name)
        : mReader(reader), mElement(element), mName(name) {}

    void Name(CellError& error, int32_t) const override { mReader.Place(error, mElement, mName); }

private:
    const VoXMLReader& mReader;
    pugi::xml_node mElement;
    const char* mName;
};

// The element below `parent` at a path like "BallFX/Idle", or `parent` itself for "". It must be there.
pugi::xml_node Element(const VoXMLReader& reader, pugi::xml_node parent, const char* path);

// Fills the record, in the order of its description: its static member `attributes`, unless elements of several kinds
// fill the same record.
template <class Record>
void ReadAttributes(const VoXMLReader& reader, pugi::xml_node element, Record& record,
                    const Attributes<Record>& attributes = Record::attributes) {
    for (const Attribute<Record>& described : attributes) {
        const pugi::xml_node owner = Element(reader, element, described.mElement);
        const AttributePlace place(reader, owner, described.mName);
        const std::string text = reader.GetString(owner, described.mName);
        try {
            described.mRead({text, &place, 0, true}, record);
        } catch (CellError& error) {
            place.Name(error, 0);
            throw;
        }
    }
}

// One record per child element, whatever its tag.
template <class Record>
void ReadChildren(const VoXMLReader& reader, pugi::xml_node parent, std::vector<Record>& records,
                  const Attributes<Record>& attributes = Record::attributes) {
    for (pugi::xml_node child : parent.children())
        ReadAttributes(reader, child, records.emplace_back(), attributes);
}

}  // namespace VoScheme
