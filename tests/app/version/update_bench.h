/*
 * Packs made-up versions, hands them out over HTTP from memory, and runs a client in a small scene
 * until it starts the game or fails. Content puts short marks into the tables and bundles,
 * UpdateServer serves the packed files, and ClientRun drives frames and reads the marks back, so a
 * test can compare one short string. The engine's managers are singletons that a ClientRun sets up
 * and releases, so two runs must follow one another and not overlap.
 */
#pragma once

// An update server, and a client that runs the real version check against it. The client has neither KyMain nor
// scripts: it fires their events itself.

#include <httplib.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "app/kinds.h"
#include "app/version/center.h"
#include "app/version/version.h"
#include "engine/ui/text/text.h"
#include "media/resource/path_finder.h"
#include "packer/update_folder.h"
#include "platform/bundle.h"
#include "scheme/manager.h"
#include "support/engine/stage.h"
#include "support/local_text.h"
#include "support/net/web_server.h"
#include "support/temp_folder.h"
#include "ui/loading/screen_loader.h"
#include "ui/widgets/event_relays.h"

namespace UpdateBench {

using namespace VoApp;
using namespace VoEngine;
using Texts = std::vector<std::string>;
using Files = std::map<std::string, std::string>;  // the bytes of each file, by its path below a folder

// The keys are relative to `folder`, so the result can be written below another folder with
// WriteTree or looked up by the path of a request.
inline Files ReadTree(const std::string& folder) {
    Files files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files[entry.path().lexically_relative(folder)] = *ReadWholeFile(entry.path());
    return files;
}

// Files that are already in the folder but not in `files` stay there; only those with the same
// path are overwritten.
inline void WriteTree(const std::string& folder, const Files& files) {
    for (const auto& [path, bytes] : files) {
        const std::filesystem::path file = folder + "/" + path;
        MakeFolder(file.parent_path());
        // Binary mode keeps the bytes as they are, and the temporary stream closes at the end of
        // the statement, so the file is complete before the next one begins.
        std::ofstream(file, std::ios::binary) << bytes;
    }
}

// Holds the paths that ClientRun looks up, such as ProgressBar/Text and MsgBox/Message/Text. The
// message box and some buttons start inactive, so ClientRun::Shows is false for them until the
// client turns them on.
inline constexpr const char* plainLoadingScreen = R"(<Object>
    <Object name="ProgressBar">
        <Object name="ProgressBar"><Rectangle/><Slider/></Object><Object name="Text"><Rectangle/><Text/></Object>
    </Object>
    <Object name="Version"><Rectangle/><Text/></Object>
    <Object name="FixClientBtn" active="false"/>
    <Object name="UpdateWidget"><Object name="BlueBtn" active="false"/></Object>
    <Object name="MsgBox" active="false"><Object name="Message">
        <Object name="Text"><Rectangle/><Text/></Object>
        <Object name="Btn"><Object name="YellowBtn"/><Object name="BlueBtn"/></Object>
    </Object></Object>
</Object>)";

// The content of one version. The tables and two other bundles each bear a mark, so a test can tell what the game
// reads.
struct Content {
    std::string version;
    std::string tables = "a";
    std::string pinned = "a";  // the loading screen keeps this bundle open
    std::string other = "a";
    // Runs after the marks are in place and before the tables are packed, so it can alter or
    // remove any of them. An entry it makes for ddab/misc/scheme.ab is overwritten.
    std::function<void(Bundle::Contents& tables, Files& bundles)> change = [](auto&, auto&) {};

    // Packs it as the build does, and returns what a server hands out.
    Files PackInto(const std::string& packagedFolder) const {
        // Starts from the full set of tables in the scheme bundle and edits only three of them, so
        // the client still finds all the others.
        Bundle::Contents texts;
        const auto game = Bundle::Open(SchemeBundle());
        for (const std::string& path : game->Paths())
            texts[path] = *game->ReadText(path);
        // Play reads this row back through LocalText("mark").
        texts["language.csv"] += "mark," + tables + "," + tables + "\n";
        std::string& rows = texts["ResLoad.csv"];
        // Keeps the header lines: the cut comes just before the first line that begins with 1. A
        // table "id,name\n10001,x\n" becomes "id,name\n". The table needs such a line, since
        // otherwise the position wraps to 0 and the header goes too.
        rows.resize(rows.find("\n1") + 1);
        // The folder and file name of each row must match a key of `bundles` below, and the
        // numbers are those that Play passes to MarkOf.
        rows += "70001,other,1,ddab/texture,other.ab,False,\n80002,pinned,1,ddab/ui,pinned.ab,False,\n";
        rows += "80004,UILoading,1,ddab/ui,loading.ab,False,\n";
        std::string& urls = texts["ClientURL.xml"];
        urls.insert(urls.find("</Stores>"), R"(<Store operator="77" url="https://store.example/app"/>)");

        Files bundles{{"ddab/texture/other.ab", Bundle::Pack({{"mark.txt", other}})},
                      {"ddab/ui/pinned.ab", Bundle::Pack({{"mark.txt", pinned}})},
                      {"ddab/ui/loading.ab", Bundle::Pack({{"UILoading.object", plainLoadingScreen}})}};
        change(texts, bundles);
        bundles["ddab/misc/scheme.ab"] = Bundle::Pack(texts);
        WriteTree(packagedFolder, bundles);
        // `packagedFolder` stays filled for the caller, who can use it as a client's packaged
        // content, while the update is read into memory before this folder goes out of scope.
        const TempFolder update;
        PackVersion(version, packagedFolder, update.path);
        return ReadTree(update.path);
    }
};

// The handler runs on the server's threads while the test changes the files, so the mutex guards
// the files, the fault and the list of requests.
class UpdateServer {
public:
    // Gets each answer before it is sent, with the path that was asked for.
    using Fault = std::function<void(const std::string& path, httplib::Response& response)>;

    UpdateServer() {
        // The pattern leaves out the leading slash, so the captured path has the same form as the
        // keys of Files.
        m_server.Get("/(.*)", [this](const httplib::Request& request, httplib::Response& response) {
            (void)Eventually([this] { return !mIsSilent; });
            // Taken only after the wait, so a test can still call Serve or TakeRequests while the
            // answers are held back.
            const std::lock_guard lock(m_mutex);
            const std::string path = request.matches[1];
            // Noted before the lookup, so requests that end in 404 are listed too. A request
            // without the "time" parameter gets 404 even if the file exists.
            m_asked.push_back(path);
            response.status = m_files.contains(path) && request.has_param("time") ? 200 : 404;
            if (response.status == 200) response.body = m_files[path];
            // Comes last, so it can replace both status and body. It runs under the lock: a fault
            // that calls Publish, SetFault or TakeRequests would lock the mutex twice.
            if (m_fault) m_fault(path, response);
        });
        m_web.emplace(m_server);
    }

    // The temporary folder lives until the end of the full expression, which is long enough for
    // packing. The new files replace the whole former set.
    void Publish(const Content& content) { Serve(content.PackInto(TempFolder().path)); }
    void Serve(const Files& files) {
        const std::lock_guard lock(m_mutex);
        m_files = files;
    }
    void SetFault(Fault fault) {
        const std::lock_guard lock(m_mutex);
        m_fault = std::move(fault);
    }
    // Returns the requests since the last call, in the order they were noted, and starts a new
    // list.
    Texts TakeRequests() {
        const std::lock_guard lock(m_mutex);
        return std::exchange(m_asked, {});
    }
    std::string Address() const { return m_web->Url(""); }

    // Atomic because the handler reads it without the mutex.
    std::atomic<bool> mIsSilent = false;  // the answers wait until this is cleared

private:
    std::mutex m_mutex;
    Files m_files;
    Fault m_fault;
    Texts m_asked;
    httplib::Server m_server;
    // Declared last, so it is destroyed first, while the server and the data its handler uses
    // still exist.
    std::optional<WebServer> m_web;
};

class BenchVersion final : public Version, IMobHelper, IEventSink {
public:
    // VersionInit registered this object as a helper, so the pointer must be cleared before the
    // object is gone.
    ~BenchVersion() override { VoHelper::Init(nullptr, nullptr, nullptr); }

    // Read in MainInit, so a test that wants another answer must set it before the run gets there.
    VoEventType scriptsAnswer = VoEventType::LuaLoadDone;
    bool isOnLocalNetwork = true;
    // Must be set before the first Track, which doesn't check it; ClientRun does so in its
    // constructor.
    std::vector<MobAnalyEnum>* tracked = nullptr;

private:
    void VersionInit() override {
        VoHelper::Init(nullptr, nullptr, this);
        VoMedia::VoResPathFinder::Instance().Init();
        KyCoroutineManager::Instance().Create();
    }
    void MainInit() override {
        // Subscribes before firing, so a VersionLoadDone that follows the answer at once is not
        // missed.
        m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Scp, VoEventType::VersionLoadDone);
        EventEngine::Instance().FireExecute(VoEventID::Scp, scriptsAnswer);
    }
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override {
        return EventEngine::Instance().FireExecute(VoEventID::Resource, VoEventType::UILoginLoadDone);
    }
    bool IsOnLocalNetwork() const override { return isOnLocalNetwork; }
    void Track(MobAnalyEnum step) override { tracked->push_back(step); }

    Subscriptions m_subscriptions;
};

// One run of the client, on the packaged content below `program` + "!assets" and the persistent folder `data`.
class ClientRun {
public:
    ClientRun(const std::string& program, const std::string& data) {
        SetApplicationDataPath(program);
        SetPersistentFolder(data);
        AddAllComponentKinds();
        stage.Make(R"(<Object name="UIRoot"><Canvas/><CanvasScaler reference="2048 1152"/></Object>)")
            .SetName("UIRoot");
        // Play takes this object becoming active as the sign that the game has started.
        main.SetActive(false);
        version->mMain = main;
        version->tracked = &tracked;
    }
    // The scene is cleared before the coroutine and event managers are released, so components can
    // still reach them while they are destroyed. The path finder and the persistent folder are
    // reset because they would outlast this run.
    ~ClientRun() {
        VoUI::UIAssetsManager::Instance().Release();
        stage.scene.Clear();
        VoScheme::SchemeManager::Instance().Release();
        VoScheme::SchemeManager::Instance().mResPathFinder = nullptr;
        KyCoroutineManager::Instance().Release();
        EventEngine::Instance().Release();
        SetPersistentFolder(".");
    }

    // Time stands still during a download, so that a busy machine doesn't make the server seem silent.
    [[nodiscard]] bool RunUntil(const std::function<bool()>& isReached) {
        // The condition is tested after the frame, so it sees what that frame did. Outside a
        // download, eight frames make one second of engine time.
        return Eventually([&] {
            stage.engine.Frame(version && version->IsDownloading() ? 0 : 0.125);
            return isReached();
        });
    }
    // Gets to the game, and tells what that reads: the version, and the marks of the tables and of the two bundles.
    std::string Play() {
        if (!RunUntil([&] { return main.IsActive() || !version->mFailure.empty(); })) return "it hangs";
        // The handle is empty once the component is gone. If it is still there, its failure text
        // is the result.
        if (version) return version->mFailure;
        stage.Frames(3);
        // With version 1.2.4, tables "b", pinned "a" and other "c" this gives "1.2.4 bac".
        return Format("{0} {1}{2}{3}", VersionCenter::Instance().mVersionStr, LocalText("mark"), MarkOf(80002),
                      MarkOf(70001));
    }

    SceneObject* Part(const std::string& path) { return stage.scene.FindFromRoot("UIRoot/UILoading/" + path); }
    bool Shows(const std::string& path) { return Part(path) && Part(path)->IsActiveInHierarchy(); }
    std::string TextAt(const std::string& path) { return Shows(path) ? Part(path)->Get<Text>()->GetText() : ""; }
    // The arguments are those of LocalText.
    template <class... Args>
    bool Says(const Args&... args) {
        return IsTextAt("ProgressBar/Text", args...);
    }
    template <class... Args>
    [[nodiscard]] bool RunUntilSaying(const Args&... args) {
        return RunUntil([&] { return Says(args...); });
    }
    [[nodiscard]] bool RunUntilAsking(const std::string& key) {
        return RunUntil([&] { return IsTextAt("MsgBox/Message/Text", key); });
    }
    // Throws for a hidden part, so a test can't press what a player couldn't see.
    void Click(const std::string& path) {
        if (!Shows(path)) throw std::runtime_error(path + " is not shown");
        Part(path)->Get<VoUI::UIEventClick>()->onClick(*Part(path));
    }

    // Declared before `stage`, so it outlives the component that writes to it.
    std::vector<MobAnalyEnum> tracked;
    Stage stage;
    SceneObject& main = stage.scene.Create("Main");
    Handle<BenchVersion> version = stage.scene.Create("Start").Add<BenchVersion>();

private:
    // While the tables are loaded there is nothing to compare with.
    template <class... Args>
    bool IsTextAt(const std::string& path, const Args&... args) {
        return VoScheme::SchemeManager::Instance().mIsWhole && TextAt(path) == LocalText(args...);
    }
    // Gives "?" if the bundle doesn't open or has no mark. The number must be one that the
    // resource table knows.
    static std::string MarkOf(uint32_t resource) {
        const auto& finder = VoMedia::VoResPathFinder::Instance();
        const auto bundle = AssetBundle::Open(*finder.GetPath(resource));
        const auto mark = bundle ? bundle->Load<TextAsset>("mark") : nullptr;
        return mark ? mark->mBytes : "?";
    }
};

}  // namespace UpdateBench
