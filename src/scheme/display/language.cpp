/*
 * Loads the table of texts and keeps one language of it in memory. Load passes this object to
 * SchemeEngine, and OnCSVLoad takes the key from column 0 and the text from the column that the
 * client settings choose. Those settings must therefore be loaded before this table, and another
 * language needs another load.
 */
#include "scheme/display/language.h"

#include "base/log.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"

namespace VoScheme {

namespace {

// A text with commas stands in quotes, which aren't part of it.
std::string_view WithoutEnclosingQuotes(std::string_view cell) {
    // The second quote must be the last character: "a,b" in quotes loses them, but a cell such as
    // "a" or "b" keeps all four. The size test comes first because front() needs a character.
    const bool isEnclosed = cell.size() >= 2 && cell.front() == '"' && cell.find('"', 1) == cell.size() - 1;
    return isEnclosed ? cell.substr(1, cell.size() - 2) : cell;
}

}  // namespace

bool SchemeLanguage::Load(const std::string& szName, const std::string& szContent, KySchemeType, int32_t) {
    return SchemeEngine::Instance().LoadCSV(szName, szContent, *this, 0);
}

bool SchemeLanguage::OnCSVLoad(const CSVReader& reader, int32_t) {
    const int32_t column = Scp<SchemeClient>().mScpClient.nLanguage;
    // Column 0 holds the keys, so a file with 4 columns offers the languages 1 to 3.
    if (column < 1 || column >= reader.mColCount)
        throw CellError(Format("client settings that choose a language from 1 to {0}", reader.mColCount - 1),
                        Format("{0}", column));
    m_DataList.reserve(reader.mRowCount);
    for (int32_t row = 0; row < reader.mRowCount; ++row) {
        const std::string key(reader.GetString(row, 0));
        const std::string_view text = WithoutEnclosingQuotes(reader.GetString(row, column));
        // emplace leaves the earlier text in place, so the code below runs only for a repeated
        // key.
        if (m_DataList.emplace(key, SScpLanguage{key, std::string(text)}).second) continue;
        CellError error("a key that no earlier row has", key);
        reader.Place(error, row, 0);
        throw error;
    }
    return true;
}

const std::string& SchemeLanguage::Get(std::string_view szKey) const {
    // It is static because Get returns a reference, which must stay valid after the call.
    static const std::string none;
    auto found = m_DataList.find(szKey);
    if (found != m_DataList.end()) return found->second.szValue;
    TRACE::LogWarning("Language ID is not set, id={0}", szKey);
    return none;
}

}  // namespace VoScheme
