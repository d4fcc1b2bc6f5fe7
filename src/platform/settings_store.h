#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

namespace VoBase {

// Small texts that outlive the run, kept in one file of the data folder.
class SettingsStore {
public:
    static SettingsStore& Instance();
    void Release();  // the next use reads the file again

    std::optional<std::string> Get(const std::string& key);
    // False when the file can't be written: the change then holds for this run only.
    bool Set(const std::string& key, std::string value);
    bool Has(const std::string& key) { return Get(key).has_value(); }

    // Numbers are kept as their texts. `otherwise` is for a key that is missing or holds no such number.
    int32_t GetInt(const std::string& key, int32_t otherwise = 0);
    float GetFloat(const std::string& key, float otherwise = 0);
    bool SetInt(const std::string& key, int32_t value);
    bool SetFloat(const std::string& key, float value);

private:
    void Load();
    bool Save() const;

    bool m_isLoaded = false;
    std::map<std::string, std::string> m_values;
};

}  // namespace VoBase
