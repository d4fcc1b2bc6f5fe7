#pragma once

#include <cstdint>
#include <pugixml.hpp>
#include <string>
#include <string_view>

namespace VoBase {

class CellError;

// Each function returns whether the attribute is present and not empty; otherwise it sets the value to 0. A text that
// doesn't convert throws a CellError.
namespace XmlElementConvert {

bool ToString(pugi::xml_node e, const char* key, std::string& value);
bool ToInt32(pugi::xml_node e, const char* key, int32_t& value);
bool ToUInt32(pugi::xml_node e, const char* key, uint32_t& value);
bool ToByte(pugi::xml_node e, const char* key, uint8_t& value);
bool ToBool(pugi::xml_node e, const char* key, bool& value);
bool ToFloat(pugi::xml_node e, const char* key, float& value);

}  // namespace XmlElementConvert

// A table text of elements and attributes. Such texts also come from downloads, so a document type may declare nothing
// and the depth is limited. A malformed text, or a value that doesn't convert, throws a CellError that names its place.
class VoXMLReader {
public:
    bool Load(std::string szFilename, std::string text, int32_t nTag);
    bool LoadFromFile(const std::string& filename, int32_t tag);

    // Without an attribute name, the getters read the element's inner text. These five read a missing attribute as 0,
    // false or the empty text.
    int32_t GetInt(pugi::xml_node e, const char* attribute = nullptr) const;
    uint32_t GetUInt(pugi::xml_node e, const char* attribute = nullptr) const;
    uint8_t GetByte(pugi::xml_node e, const char* attribute = nullptr) const;
    bool GetBool(pugi::xml_node e, const char* attribute = nullptr) const;
    std::string GetString(pugi::xml_node e, const char* attribute = nullptr) const;
    // For these getters a missing attribute is an error.
    int8_t GetSByte(pugi::xml_node e, const char* attribute = nullptr) const;
    int16_t GetShort(pugi::xml_node e, const char* attribute = nullptr) const;
    uint16_t GetUShort(pugi::xml_node e, const char* attribute = nullptr) const;
    int64_t GetLong(pugi::xml_node e, const char* attribute = nullptr) const;
    uint64_t GetULong(pugi::xml_node e, const char* attribute = nullptr) const;
    float GetFloat(pugi::xml_node e, const char* attribute = nullptr) const;

    // Adds the table, the line and the attribute (or, without one, the element) to an error about a value. Callers that
    // parse the result of GetString themselves use this.
    void Place(CellError& error, pugi::xml_node e, const char* attribute = nullptr) const;
    // Throws a CellError that names the place as Place does.
    [[noreturn]] void Refuse(pugi::xml_node e, const char* attribute, std::string_view expected,
                             std::string_view found) const;

    std::string m_szFilename;
    int32_t m_nTag = 0;
    pugi::xml_node mRootNode;

private:
    template <class T>
    T Get(pugi::xml_node e, const char* attribute, bool isNeeded) const;

    pugi::xml_document m_Doc;
    std::string m_szText;  // the original text, kept to find the line of a wrong value
};

}  // namespace VoBase
