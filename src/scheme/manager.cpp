/*
 * Loads the tables from one bundle and keeps them. Start drops the old state and runs LoadAll as a
 * coroutine; OpenBundle reads the manifest into a SchemeLoad, which then loads one entry a frame.
 * For each entry it calls back into SchemeManager::Load, which takes the text from the bundle and
 * gives it to the table through LoadInto. A failure leaves its reason in mFailure by way of Fail,
 * and End announces the end of the load either way.
 */
#include "scheme/manager.h"

#include <utf8.h>

#include <algorithm>

#include "base/events/event.h"
#include "base/log.h"
#include "base/text/xml.h"
#include "scheme/display/res_path_finder.h"
#include "scheme/settings/client.h"

namespace VoScheme {

namespace {

// Some editors save in another encoding. The letters that it spoils become question marks, since code that splits texts
// into letters throws at such bytes.
std::string InUtf8(const std::string& name, const std::string& text) {
    const auto wrong = utf8::find_invalid(text.begin(), text.end());
    if (wrong == text.end()) return text;
    // Built for its message and never thrown: the load goes on with the legible text.
    CellError error("a text in UTF-8", "another encoding");
    error.Place(name, Format("line {0}", std::count(text.begin(), wrong, '\n') + 1), {});
    TRACE::LogError("{0}", error.what());
    std::string legible;
    utf8::replace_invalid(text.begin(), text.end(), std::back_inserter(legible), '?');
    return legible;
}

}  // namespace

SchemeManager& SchemeManager::Instance() {
    static SchemeManager instance;
    return instance;
}

bool SchemeManager::Create() {
    return Start(false);
}

bool SchemeManager::VersionCreate() {
    return Start(true);
}

bool SchemeManager::Start(bool isVersionCreate) {
    // Stops a load that is still running, so that two loads never fill the same members.
    Release();
    mRoutine = KyCoroutineManager::Instance().StartCoroutine(KyCoroutineID::Start, LoadAll(isVersionCreate));
    // LoadAll calls End itself. If no coroutine was started it can't, so the event is fired here
    // and nobody waits for it in vain.
    if (mRoutine) return true;
    Fail("Load Scheme Error, there is no task host");
    End();
    return false;
}

Task SchemeManager::LoadAll(bool isVersionCreate) {
    if (OpenBundle(isVersionCreate)) {
        // False means that nothing is left or that a table failed; mFailure tells the two apart
        // below. With three tables this waits three frames, and the fourth call finds the list
        // empty.
        while (m_SchemeLoad->LoadScheme())
            co_await NextFrame{};
        mIsWhole = mFailure.empty();
    }
    // Comes after mIsWhole is set, so that listeners can already read the result.
    End();
}

void SchemeManager::End() {
    EventEngine::Instance().FireExecute(VoEventID::Scp, VoEventType::ScpLoadDone);
    TRACE::Log("All Scheme Load Done ...");
}

// Opens the bundle, creates empty tables and reads the manifest, which lists the tables to load.
bool SchemeManager::OpenBundle(bool isVersionCreate) {
    const auto path = mResPathFinder ? mResPathFinder->GetPath(IResPathFinder::SCHEME_BUNDLE_ID) : std::nullopt;
    // Release has left m_SchemeBundle null, so a missing path ends in the next check too.
    if (path) m_SchemeBundle = Bundle::Open(*path);
    if (!m_SchemeBundle) return Fail("Load Scheme AB Error, m_SchemeBundle == null ...");
    auto manifest = m_SchemeBundle->ReadText("Load");
    if (!manifest) return Fail("Load Scheme Error, the bundle has no manifest");

    // Done after the manifest was read: if the bundle can't be used, there is no list and Get
    // returns null.
    CreateTables(isVersionCreate);
    TRACE::Log("Start Load Scheme ...");
    m_SchemeLoad = std::make_unique<SchemeLoad>(isVersionCreate);
    return LoadInto(*m_SchemeLoad, "Load", *manifest, KySchemeType::XML, 0);
}

void SchemeManager::CreateTables(bool isVersionCreate) {
    m_SchemeList = std::make_shared<SchemeList>();
    // A table that is left out stays a null slot, which HasTable refuses.
    for (const TableKind& kind : TableKinds())
        if (kind.isInVersionMode || !isVersionCreate) (*m_SchemeList)[static_cast<size_t>(kind.nID)] = kind.create();
}

void SchemeManager::Release() {
    // Must come first, since the coroutine works with the members that are dropped below.
    if (mRoutine) KyCoroutineManager::Instance().StopCoroutine(KyCoroutineID::Start, mRoutine);
    mRoutine = 0;
    if (m_SchemeList)
        for (auto& table : *m_SchemeList)
            if (table) table->Release();
    // Gives up the manager's share. The list itself lives on while someone holds the result of
    // Tables().
    m_SchemeList.reset();
    m_SchemeLoad.reset();
    m_SchemeBundle.reset();
    mIsWhole = false;
    mFailure.clear();
}

const SchemeClient* SchemeManager::mSchemeClient() const {
    return Get<SchemeClient>();
}

bool SchemeManager::Load(SchemeID nID, const std::string& name, KySchemeType type, const char*, int32_t extendParam) {
    if (!HasTable(nID, name)) return false;
    auto text = m_SchemeBundle ? m_SchemeBundle->ReadText(name) : std::nullopt;
    if (!text)
        return Fail(Format("Load Scheme Error, the bundle has no text {0} for the table {1}", name, TableName(nID)));
    // HasTable has made sure that the list and the slot exist.
    return LoadInto(*(*m_SchemeList)[static_cast<size_t>(nID)], name, *text, type, extendParam);
}

bool SchemeManager::LoadText(SchemeID nID, const std::string& name, const std::string& text, KySchemeType type,
                             int32_t extendParam) {
    return HasTable(nID, name) && LoadInto(*(*m_SchemeList)[static_cast<size_t>(nID)], name, text, type, extendParam);
}

bool SchemeManager::HasTable(SchemeID nID, const std::string& name) {
    // The order matters: the id may be an unchecked number from the manifest, so it is compared
    // with Max before it serves as an index.
    if (m_SchemeList && nID < SchemeID::Max && (*m_SchemeList)[static_cast<size_t>(nID)]) return true;
    return Fail(Format("SchemeManger::Load Scheme Class is NULL, id={0}, Name={1}", TableName(nID), name));
}

// Every table is loaded through LoadInto, so this is the only place that catches their errors.
bool SchemeManager::LoadInto(IScheme& table, const std::string& name, const std::string& text, KySchemeType type,
                             int32_t extendParam) {
    try {
        // A table can report an error by returning false or by throwing. Both end in Fail, but
        // just the exception has details to add.
        return table.Load(name, InUtf8(name, text), type, extendParam) || Fail(Format("Load Scheme [{0}] Error", name));
    } catch (const std::exception& error) {
        return Fail(Format("Load Scheme [{0}] Error: {1}", name, error.what()));
    }
}

// Returns false so that callers can write "return Fail(...)". A later reason replaces an earlier
// one.
bool SchemeManager::Fail(std::string reason) {
    TRACE::LogError("{0}", reason);
    mFailure = std::move(reason);
    return false;
}

bool SchemeLoad::OnXMLLoad(const VoXMLReader& reader, int32_t) {
    m_SchemeLoadInfo.clear();
    for (pugi::xml_node entry : reader.mRootNode.children()) {
        SchemeLoadInfo info{static_cast<SchemeID>(reader.GetUInt(entry, "id")), reader.GetString(entry, "name"),
                            static_cast<KySchemeType>(reader.GetByte(entry, "suffix"))};
        const bool isNeeded = !mIsVersionCreate || IsInVersionMode(info.nSchemeID);
        // Entries with client 0 are passed over, as are those that the version check doesn't need
        // when it is what runs.
        if (reader.GetByte(entry, "client") != 0 && isNeeded) m_SchemeLoadInfo.push_back(std::move(info));
    }
    // An empty list would otherwise pass for success: LoadScheme would return false at once with
    // no failure noted.
    if (m_SchemeLoadInfo.empty()) reader.Refuse(reader.mRootNode, nullptr, "a table to load", "none");
    return true;
}

bool SchemeLoad::LoadScheme() {
    if (m_SchemeLoadInfo.empty()) return false;
    // Taken off the list before it is loaded, so a failed entry isn't tried again.
    const SchemeLoadInfo info = std::move(m_SchemeLoadInfo.front());
    m_SchemeLoadInfo.pop_front();
    TRACE::Log("Start Load Scheme [{0}] ", info.szName);
    if (!SchemeManager::Instance().Load(info.nSchemeID, info.szName, info.nSchemeType, nullptr, 0)) return false;
    TRACE::Log("Load Scheme [{0}] Done", info.szName);
    return true;
}

}  // namespace VoScheme
