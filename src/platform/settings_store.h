#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>

namespace VoBase {

// Small texts that outlive the run, kept in one file of the data folder. A file that can't be read is left alone: all
// changes then hold for this run only.
class SettingsStore {
public:
    static SettingsStore& Instance();
    void Release();  // writes what is left to write; the next use reads the file again

    std::optional<std::string> Get(const std::string& key);
    // False when the file can't be written. That is tried again with the next change, after a minute, and by Release.
    bool Set(const std::string& key, std::string value);
    bool Has(const std::string& key) { return Get(key).has_value(); }

    // Numbers are kept as their texts. `otherwise` is for a key that is missing or holds no such number.
    int32_t GetInt(const std::string& key, int32_t otherwise = 0);
    float GetFloat(const std::string& key, float otherwise = 0);
    bool SetInt(const std::string& key, int32_t value);
    bool SetFloat(const std::string& key, float value);

    // For values that may change in every frame, as under a slider: they are written once they have rested for a
    // moment.
    void SetIntSoon(const std::string& key, int32_t value);
    void SetFloatSoon(const std::string& key, float value);
    void Update();        // call it in each frame
    bool WriteChanges();  // writes them now

private:
    void Load();
    void Change(const std::string& key, std::string value);

    bool m_isLoaded = false;
    bool m_canWrite = true;
    std::optional<double> m_restsAt;  // as FrameTime counts; set while there are changes to write
    std::map<std::string, std::string> m_values;
};

}  // namespace VoBase
