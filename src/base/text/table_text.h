#pragma once

#include <cstdint>
#include <string>

namespace VoBase {

class CSVReader;
class VoXMLReader;

// A table: takes its rows from a text that has been split, and copies what it keeps.
class ISchemeLoadSink {
public:
    virtual ~ISchemeLoadSink() = default;
    virtual bool OnCSVLoad(const CSVReader& reader, int32_t tag) = 0;
    virtual bool OnXMLLoad(const VoXMLReader& reader, int32_t tag) = 0;
};

// Splits table texts and hands them to their table. A wrong cell or a malformed text throws a CellError.
class SchemeEngine {
public:
    static SchemeEngine& Instance();

    bool LoadCSV(std::string name, std::string text, ISchemeLoadSink& sink, int32_t tag);
    bool LoadCSVFromFile(const std::string& filename, ISchemeLoadSink& sink, int32_t tag);
    bool LoadXML(std::string szName, std::string text, ISchemeLoadSink& sink, int32_t tag);
    bool LoadXMLFromFile(const std::string& filename, ISchemeLoadSink& sink, int32_t tag);
};

}  // namespace VoBase
