#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "base/script_bridge.h"
#include "scheme/reading/table.h"

namespace VoScheme {

struct SScpLanguage {
    std::string szKey;
    std::string szValue;
};

// The texts that players read, in the language that the client settings choose. While it exists, it answers
// KyUtil::GetLocalString.
class SchemeLanguage : public IScheme, public ILanguage {
public:
    static constexpr SchemeID ID = SchemeID::Language;

    SchemeLanguage() { KyUtil::mSchemeLanguage = this; }
    ~SchemeLanguage() override {
        if (KyUtil::mSchemeLanguage == this) KyUtil::mSchemeLanguage = nullptr;
    }
    SchemeLanguage(const SchemeLanguage&) = delete;
    SchemeLanguage& operator=(const SchemeLanguage&) = delete;

    bool Load(const std::string& szName, const std::string& szContent, KySchemeType nType,
              int32_t extendParam) override;
    bool OnCSVLoad(const CSVReader& reader, int32_t tag) override;

    // Empty, with a warning, for an unknown key.
    const std::string& Get(std::string_view szKey) const;
    std::string GetLocalString(std::string_view szKey) const override { return Get(szKey); }

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };

    std::unordered_map<std::string, SScpLanguage, Hash, std::equal_to<>> m_DataList;
};

}  // namespace VoScheme
