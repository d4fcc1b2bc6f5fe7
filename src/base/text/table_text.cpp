/*
 * Each load function makes a reader of its own, lets it split the text, and calls the sink only if
 * that succeeded. The result is true only if both steps return true, and an exception from either
 * passes through to the caller. The reader is destroyed on return, so views into its text end
 * there.
 */
#include "base/text/table_text.h"

#include <utility>

#include "base/text/csv.h"
#include "base/text/xml.h"

namespace VoBase {

SchemeEngine& SchemeEngine::Instance() {
    static SchemeEngine instance;
    return instance;
}

bool SchemeEngine::LoadCSV(std::string name, std::string text, ISchemeLoadSink& sink, int32_t tag) {
    CSVReader reader;
    return reader.Load(std::move(name), std::move(text), tag) && sink.OnCSVLoad(reader, tag);
}

bool SchemeEngine::LoadCSVFromFile(const std::string& filename, ISchemeLoadSink& sink, int32_t tag) {
    CSVReader reader;
    return reader.LoadFromFile(filename, tag) && sink.OnCSVLoad(reader, tag);
}

bool SchemeEngine::LoadXML(std::string szName, std::string text, ISchemeLoadSink& sink, int32_t tag) {
    VoXMLReader reader;
    return reader.Load(std::move(szName), std::move(text), tag) && sink.OnXMLLoad(reader, tag);
}

bool SchemeEngine::LoadXMLFromFile(const std::string& filename, ISchemeLoadSink& sink, int32_t tag) {
    VoXMLReader reader;
    return reader.LoadFromFile(filename, tag) && sink.OnXMLLoad(reader, tag);
}

}  // namespace VoBase
