/*
 * Keeps texts under keys in a map and mirrors them in one text file, a line for each entry. The
 * first read or change loads the file; a change alters the map and sets a deadline in m_restsAt.
 * Set then writes at once, while the Soon variants leave that to a later Update, WriteChanges or
 * Release. A write puts out the whole map, so one Set also saves changes that were still resting.
 * Nothing here locks, so calls must not overlap.
 */
#include "platform/settings_store.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <filesystem>
#include <utility>

#include "platform/console.h"
#include "platform/files.h"
#include "platform/frame_time.h"

namespace VoBase {

namespace {

constexpr double restSeconds = 0.5;
constexpr double retrySeconds = 60;

std::string FilePath() {
    return PersistentFolder() + "/settings.txt";
}

// A setting is a line: key, tab, value. These characters would break it, so they are written as a backslash and a
// letter.
constexpr std::string_view specials = "\\\t\n";
// Each letter stands at the index of the character it replaces, so both lists must keep the same
// order and length.
constexpr std::string_view letters = "\\tn";

void AppendEscaped(std::string& line, std::string_view text) {
    for (const char c : text) {
        const size_t special = specials.find(c);
        if (special == specials.npos) {
            line += c;
        } else {
            line += {'\\', letters[special]};
        }
    }
}

// A backslash at the end or before an unknown letter stays as it is: `a\tb`, written with a
// backslash and a t, becomes a, tab, b, but `a\x` is unchanged.
std::string Unescaped(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        const size_t letter = text[i] == '\\' && i + 1 < text.size() ? letters.find(text[i + 1]) : letters.npos;
        plain += letter == letters.npos ? text[i] : specials[letter];
        if (letter != letters.npos) ++i;
    }
    return plain;
}

// The whole text must be a finite number that fits the type. As an int, "12" gives 12, but "12px",
// "1.5" and "3000000000" give `otherwise`; so does "nan" as a float.
template <class Number>
Number StoredNumber(const std::optional<std::string>& text, Number otherwise) {
    if (!text) return otherwise;
    Number number{};
    const auto [end, error] = std::from_chars(text->data(), text->data() + text->size(), number);
    return error == std::errc() && end == text->data() + text->size() && std::isfinite(number) ? number : otherwise;
}

}  // namespace

SettingsStore& SettingsStore::Instance() {
    static SettingsStore store;
    return store;
}

void SettingsStore::Release() {
    WriteChanges();
    *this = SettingsStore();
}

std::optional<std::string> SettingsStore::Get(const std::string& key) {
    Load();
    const auto entry = m_values.find(key);
    if (entry == m_values.end()) return std::nullopt;
    return entry->second;
}

bool SettingsStore::Set(const std::string& key, std::string value) {
    Change(key, std::move(value));
    return WriteChanges();
}

int32_t SettingsStore::GetInt(const std::string& key, int32_t otherwise) {
    return StoredNumber(Get(key), otherwise);
}

float SettingsStore::GetFloat(const std::string& key, float otherwise) {
    return StoredNumber(Get(key), otherwise);
}

bool SettingsStore::SetInt(const std::string& key, int32_t value) {
    return Set(key, std::to_string(value));
}

bool SettingsStore::SetFloat(const std::string& key, float value) {
    return Set(key, fmt::format("{}", value));
}

void SettingsStore::SetIntSoon(const std::string& key, int32_t value) {
    Change(key, std::to_string(value));
}

void SettingsStore::SetFloatSoon(const std::string& key, float value) {
    Change(key, fmt::format("{}", value));
}

void SettingsStore::Change(const std::string& key, std::string value) {
    Load();
    m_values[key] = std::move(value);
    // Each change moves the deadline: after changes at 10.0 and 10.3 s, the first Update from 10.8
    // s on writes both.
    m_restsAt = FrameTime::realtimeSinceStartup + restSeconds;
}

void SettingsStore::Update() {
    if (m_restsAt && FrameTime::realtimeSinceStartup >= *m_restsAt) WriteChanges();
}

void SettingsStore::Load() {
    if (std::exchange(m_isLoaded, true)) return;
    const std::optional<std::string> text = IsFile(FilePath()) ? ReadWholeFile(FilePath()) : std::nullopt;
    std::error_code error;
    // Only a file that was read or is known not to exist may be replaced. Otherwise the next write
    // would destroy settings that were merely unreadable.
    m_canWrite = text || std::filesystem::status(FilePath(), error).type() == std::filesystem::file_type::not_found;
    if (!m_canWrite) Console::Write(ConsoleType::Error, FilePath() + " can't be read, so no setting will be kept.");
    std::string_view rest = text ? *text : std::string_view();
    while (!rest.empty()) {
        const std::string_view line = rest.substr(0, rest.find('\n'));
        // The last line may lack its newline, and removing more than is left would be undefined.
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        const size_t tab = line.find('\t');
        // Tabs inside a key are escaped, so the first real tab ends it. Lines without one are
        // skipped, and a repeated key keeps its last value.
        if (tab != line.npos) m_values[Unescaped(line.substr(0, tab))] = Unescaped(line.substr(tab + 1));
    }
}

bool SettingsStore::WriteChanges() {
    if (!m_restsAt) return true;
    // Cleared first, so that Update doesn't come back here in every frame when the file can't be
    // written.
    m_restsAt.reset();
    if (!m_canWrite) return false;
    std::string text;
    for (const auto& [key, value] : m_values) {
        AppendEscaped(text, key);
        text += '\t';
        AppendEscaped(text, value);
        text += '\n';
    }
    if (WriteFileAside(FilePath(), text)) return true;
    Console::Write(ConsoleType::Error, FilePath() + " can't be written.");
    m_restsAt = FrameTime::realtimeSinceStartup + retrySeconds;  // the disk may have room again
    return false;
}

}  // namespace VoBase
