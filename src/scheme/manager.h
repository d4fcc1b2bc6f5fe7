#pragma once

#include <array>
#include <deque>
#include <memory>
#include <string>

#include "base/tasks.h"
#include "platform/bundle.h"
#include "scheme/reading/table.h"
#include "scheme/table_list.h"

namespace VoScheme {

class IBTCenter;
class IResPathFinder;
class SchemeClient;

// The tables of one load, by id.
using SchemeList = std::array<std::unique_ptr<IScheme>, static_cast<size_t>(SchemeID::Max)>;

// One entry of the manifest: which text goes into which table.
struct SchemeLoadInfo {
    SchemeID nSchemeID = SchemeID::None;
    std::string szName;
    KySchemeType nSchemeType = KySchemeType::XML;
};

// The manifest: what is still to load, in its order.
class SchemeLoad : public XMLTable {
public:
    explicit SchemeLoad(bool isVersionCreate) : mIsVersionCreate(isVersionCreate) {}

    bool OnXMLLoad(const VoXMLReader& reader, int32_t tag) override;
    // Loads the next table. False when none is left or it failed.
    bool LoadScheme();

    bool mIsVersionCreate;
    std::deque<SchemeLoadInfo> m_SchemeLoadInfo;
};

// Owns all tables. They come from one bundle, whose manifest says which, one table a frame.
//
// Rows live as long as their tables. Code that needs rows across a reload, such as a match or a script, must also hold
// the result of Tables(). Plain pointers are enough for all other code.
class SchemeManager {
public:
    static SchemeManager& Instance();

    // Create starts to load all tables, VersionCreate only those that the version check needs. (Scp, ScpLoadDone) fires
    // when the load ends, even if it fails; mIsWhole and mFailure hold the result.
    bool Create();
    bool VersionCreate();
    // Drops everything, a running load too.
    void Release();

    // Load fills a table from a text of the open bundle, LoadText from the text that is passed in.
    bool Load(SchemeID nID, const std::string& name, KySchemeType type, const char* path, int32_t extendParam);
    bool LoadText(SchemeID nID, const std::string& name, const std::string& text, KySchemeType type,
                  int32_t extendParam);
    // Replaces the present tables with empty ones.
    void CreateTables(bool isVersionCreate);
    // Makes this the open bundle, for tables that were filled with LoadText and load more texts later.
    void SetBundle(std::unique_ptr<Bundle> bundle) { m_SchemeBundle = std::move(bundle); }

    // Null while there is no such table, or if it is of another class.
    template <class T>
    const T* Get(SchemeID id = T::ID) const {
        if (!m_SchemeList || id != T::ID) return nullptr;
        return static_cast<const T*>((*m_SchemeList)[static_cast<size_t>(id)].get());
    }
    const SchemeClient* mSchemeClient() const;
    std::shared_ptr<const SchemeList> Tables() const { return m_SchemeList; }

    bool mIsWhole = false;  // the last load has ended and nothing was left out
    std::string mFailure;   // why the last load failed; empty if it did not
    // Set once at start by the later rooms that have them.
    IResPathFinder* mResPathFinder = nullptr;
    IBTCenter* mBTCenter = nullptr;

private:
    bool Start(bool isVersionCreate);
    Task LoadAll(bool isVersionCreate);
    bool OpenBundle(bool isVersionCreate);
    void End();
    bool HasTable(SchemeID nID, const std::string& name);
    bool LoadInto(IScheme& table, const std::string& name, const std::string& text, KySchemeType type,
                  int32_t extendParam);
    bool Fail(std::string reason);

    std::shared_ptr<SchemeList> m_SchemeList;
    std::unique_ptr<SchemeLoad> m_SchemeLoad;
    std::unique_ptr<Bundle> m_SchemeBundle;
    uint32_t mRoutine = 0;
};

// The short way to a table: Scp<SchemeSkill>().Get(id). Returns an empty table while the real one isn't loaded.
template <class T>
const T& Scp() {
    const T* table = SchemeManager::Instance().Get<T>();
    return table ? *table : static_cast<const T&>(EmptyTable(T::ID));
}

}  // namespace VoScheme
