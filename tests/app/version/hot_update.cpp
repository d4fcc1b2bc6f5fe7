/*
 * Plays the client's update from start to end against a local server that can be silent, slow or
 * faulty. An update first fetches the list, version.xml, then the bundles that differ into the
 * folder ddlb, and finally moves them into the live folder ddab, which takes precedence over the
 * installed content. The tests look at what the client shows, what the server was asked for and
 * what lies in the two folders. ClientRun stands for one run of the client; several in a row share
 * the data folder, as restarts do. In the text that Play returns, the letters after the version
 * are the marks of the tables, the pinned and the other bundle.
 */
#include <gmock/gmock.h>

#include <atomic>
#include <set>

#include "app/sdk/login_module.h"
#include "engine/ui/controls/sliders.h"
#include "engine/ui/overlay/overlay.h"
#include "support/app/recording_sdk.h"
#include "support/engine/player_input.h"
#include "support/game_tables.h"
#include "update_bench.h"

namespace UpdateBench {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

constexpr const char* okButton = "MsgBox/Message/Btn/YellowBtn";
constexpr const char* cancelButton = "MsgBox/Message/Btn/BlueBtn";
constexpr const char* tablesFile = "ddab/misc/scheme.ab";
constexpr const char* pinnedFile = "ddab/ui/pinned.ab";
// Content that gives this bundle the installed mark "a" doesn't make the client fetch it.
constexpr const char* otherFile = "ddab/texture/other.ab";

// A text for moments at which the client has no tables. Call it while there is none.
std::string GameText(const std::string& key) {
    const VoScheme::GameTables tables;
    return LocalText(key);
}

// The client comes with version 1.2.9, which the server has too.
class HotUpdate : public testing::Test {
protected:
    // ClientURL.xml is written last, because it needs the data folder and the server's address.
    // Without it the client would not know which server to ask.
    HotUpdate() {
        InstallApp({"1.2.9"});
        server.Publish({"1.2.9"});
        MakeFolder(data);
        LeadTo(server.Address());
    }

    void InstallApp(const Content& content) const { content.PackInto(program + "!assets"); }
    // Replaces the whole ClientURL.xml; settings are further attributes of the DDAB element, such
    // as allowHttp='true'.
    void LeadTo(const std::string& address, const std::string& settings = "") const {
        WriteTree(data, {{"ClientURL.xml",
                          Format("<root><Notice/><ServerList/><DDAB android='{0}' {1}/></root>", address, settings)}});
    }
    ClientRun Start() const { return {program, data}; }
    // Plays one run to completion, so the new content is live afterwards. The requests of that run
    // are thrown away, and later checks see only their own.
    void UpdateTo(const Content& content) {
        server.Publish(content);
        ASSERT_THAT(Start().Play(), HasSubstr(content.version));
        server.TakeRequests();
    }
    // Deletes the folder first, so nothing survives that is not in the given files. They must
    // include ClientURL.xml, which a copy made with ReadTree does.
    void RestoreData(const Files& files) const {
        DeleteTree(data);
        WriteTree(data, files);
    }

    TempFolder folder;
    const std::string program = folder.path + "/game";
    const std::string data = folder.path + "/ddab/ddlb";  // the names of the bundle folders mean nothing here
    UpdateServer server;
};

TEST_F(HotUpdate, AnEqualVersionGoesStraightToTheGame) {
    using enum MobAnalyEnum;
    ClientRun client = Start();
    ASSERT_TRUE(client.RunUntilSaying("version_3"));
    EXPECT_EQ(client.TextAt("Version"), "v1.2.9");
    EXPECT_EQ(client.Play(), "v1.2.9 aaa");
    // Each part of the version has three decimal places: 1.2.9 is 1 * 1,000,000 + 2 * 1,000 + 9.
    EXPECT_EQ(VersionCenter::Instance().mVersion, 1'002'009u);
    EXPECT_THAT(server.TakeRequests(), ElementsAre("version.xml"));
    EXPECT_THAT(client.tracked, ElementsAre(LOCAL_READ_UPDS_CFG_SUCCESS, DOWNLOAD_VERSIONINFO_REQUEST,
                                            DOWNLOAD_VERSIONINFO_SUCCESS, UPDATE_PACKAGE_NOT, BASE_JOB_END));

    // The loading screen, the black screen and the start-up object are gone, and Main outlasts scenes.
    client.stage.Run(0.5);
    EXPECT_EQ(client.stage.scene.Find("UIRoot")->ChildCount(), 0);
    EXPECT_EQ(client.stage.scene.Roots().size(), 2u);
    // An empty scene replaces the present one; Main has to be there afterwards all the same.
    client.stage.scene.Open(*Template::Read({"Empty", "Empty.scene", "<Scene/>", client.stage.assets}));
    EXPECT_TRUE(client.stage.scene.Find("Main"));
}

TEST_F(HotUpdate, FetchesOnlyWhatChangedAndOnlyOnce) {
    // The marks are for the tables, the pinned and the other bundle. The third is still "a" as
    // installed, so only the first two are fetched.
    server.Publish({"1.2.10", "b", "b", "a"});
    EXPECT_EQ(Start().Play(), "v1.2.10 bba");
    EXPECT_THAT(server.TakeRequests(), ElementsAre("version.xml", tablesFile, pinnedFile));
    EXPECT_FALSE(IsFolder(data + "/ddlb"));

    EXPECT_EQ(Start().Play(), "v1.2.10 bba");
    EXPECT_THAT(server.TakeRequests(), ElementsAre("version.xml"));

    // This one replaces a live bundle that the loading screen has open.
    server.Publish({"1.2.11", "b", "longer", "c"});
    EXPECT_EQ(Start().Play(), "v1.2.11 blongerc");
    EXPECT_THAT(server.TakeRequests(), ElementsAre("version.xml", otherFile, pinnedFile));

    // Only the number changes. The client takes over the new version without fetching a single
    // bundle.
    server.Publish({"1.2.12", "b", "longer", "c"});
    EXPECT_EQ(Start().Play(), "v1.2.12 blongerc");
    EXPECT_THAT(server.TakeRequests(), ElementsAre("version.xml"));

    // An older version on the server never takes the client back.
    server.Publish({"1.2.9"});
    EXPECT_EQ(Start().Play(), "v1.2.12 blongerc");
    // A newly installed program of the same version as the live folder wins, and the downloads are
    // deleted.
    InstallApp({"1.2.12", "d", "d", "d"});
    EXPECT_EQ(Start().Play(), "v1.2.12 ddd");
    EXPECT_THAT(ReadTree(data + "/ddab"), IsEmpty());
}

TEST_F(HotUpdate, StartsOnTheOldOrTheNewContentWhereverItIsKilled) {
    const Files first = Content{"1.2.9"}.PackInto(TempFolder().path);
    const Files next = Content{"1.2.11", "c", "c", "c"}.PackInto(TempFolder().path);
    // Once without a live folder and once with one, as a killed update may also have to leave an
    // earlier update usable.
    for (const Content& installed : {Content{"1.2.9"}, Content{"1.2.10", "b", "b", "a"}}) {
        UpdateTo(installed);
        const Files before = ReadTree(data);
        const std::string old = Start().Play();
        server.Serve(next);

        // What is on the disk after each frame. Once all has come, a folder in the place of a file stops the moving
        // there.
        std::set<Files> remains;
        // Each pass blocks the move at another file, so the snapshots include states in which some
        // files have moved and others have not. The empty name blocks nothing and lets the update
        // finish.
        for (const std::string stop : {tablesFile, otherFile, pinnedFile, "ddab/version.xml", ""}) {
            RestoreData(before);
            ClientRun client = Start();
            ASSERT_TRUE(client.RunUntilSaying("version_0"));
            ASSERT_TRUE(client.RunUntil([&] {
                // The snapshot must not be taken while the thread is still writing.
                VersionCenter::Instance().WaitForThread();
                Files files = ReadTree(data);
                // The block below has removed this file. A client killed at this point would still
                // have the old one, so the snapshot gets it back.
                if (before.contains(stop)) files.insert(*before.find(stop));
                remains.insert(files);
                // The pinned bundle is the last to arrive, so from here on only the moving is
                // left.
                if (!stop.empty() && files.contains("ddlb/ui/pinned.ab")) {
                    DeleteFile(data + "/" + stop);
                    MakeFolder(data + "/" + stop + "/in the way");
                }
                return client.main.IsActive() || client.Says("version_unsaved");
            }));
        }
        // Guards against a loop that passes because it has met hardly any states.
        ASSERT_GE(remains.size(), 9u);

        for (const Files& files : remains) {
            Texts names;
            for (const auto& [name, bytes] : files)
                names.push_back(name);
            SCOPED_TRACE(testing::PrintToString(names));
            RestoreData(files);
            server.Serve(first);
            // The server offers nothing newer here, so the client depends on what is on the disk.
            // Either version will do, but never a mixture of marks.
            EXPECT_THAT(Start().Play(), testing::AnyOf(old, "v1.2.11 ccc"));

            RestoreData(files);
            server.Serve(next);
            server.TakeRequests();
            EXPECT_EQ(Start().Play(), "v1.2.11 ccc");
            // A bundle that had already arrived is not fetched again: "ddab/ui/pinned.ab" loses
            // its first four characters and is looked up as "ddlb/ui/pinned.ab". For "version.xml"
            // this gives "ddlbion.xml", which never exists, so the list may be requested every
            // time.
            for (const std::string& fetched : server.TakeRequests())
                EXPECT_FALSE(files.contains("ddlb" + fetched.substr(4))) << fetched;
        }
        RestoreData(before);
    }
}

TEST_F(HotUpdate, DropsALiveFolderThatIsNotWholeOrOfANewerRelease) {
    UpdateTo({"1.2.10", "b", "b", "a"});
    const Files whole = ReadTree(data);
    // The program is release 1.2, so a list that says 1.3.0 doesn't belong to it even though its
    // files are whole.
    std::string newerRelease = whole.at("ddab/version.xml");
    newerRelease.replace(newerRelease.find("1.2.10"), 6, "1.3.0");
    server.Publish({"1.2.9"});
    // In turn: a list cut short, no list, a newer release, a wrong bundle, a missing bundle, and a
    // bundle that the list expects in its installed form. One damage is enough to drop the whole
    // folder, and the client plays the installed 1.2.9.
    const std::pair<std::string, std::optional<std::string>> damages[] = {
        {"ddab/version.xml", "<root><version>1.2.1"},
        {"ddab/version.xml", std::nullopt},
        {"ddab/version.xml", newerRelease},
        {pinnedFile, Bundle::Pack({{"mark.txt", "x"}})},
        {pinnedFile, std::nullopt},
        {otherFile, Bundle::Pack({{"mark.txt", "x"}})},
    };
    for (const auto& [file, bytes] : damages) {
        RestoreData(whole);
        // DeleteFile is cast so that both branches have the type void.
        bytes ? WriteTree(data, {{file, *bytes}}) : void(DeleteFile(data + "/" + file));
        EXPECT_EQ(Start().Play(), "v1.2.9 aaa") << file;
        EXPECT_THAT(ReadTree(data + "/ddab"), IsEmpty()) << file;
    }
}

TEST_F(HotUpdate, UsesNoFileThatTheListDoesNotName) {
    const std::string stranger = Bundle::Pack({{"mark.txt", "x"}});
    WriteTree(data, {{"ddlb/texture/other.ab", stranger}, {"ddlb/ui/stranger.ab", stranger}});
    // Erasing the bundle before the content is packed keeps it out of the list. Its file in ddlb
    // must then not be moved, although its name is one that the client knows.
    UpdateTo({"1.2.10", "a", "b", "a", [](auto&, Files& bundles) { bundles.erase(otherFile); }});
    EXPECT_THAT(ReadTree(data + "/ddab"), ElementsAre(testing::Key("ui/pinned.ab"), testing::Key("version.xml")));

    // Strangers in the live folder neither make it count as damaged nor take the place of the
    // installed files.
    WriteTree(data, {{otherFile, stranger}, {"ddab/ui/scheme.ab", stranger}});
    EXPECT_EQ(Start().Play(), "v1.2.10 aba");
}

TEST_F(HotUpdate, ABadServerInstallsNothingAndIsTriedAgain) {
    using Spoil = std::function<void(httplib::Response&)>;
    // The text must occur in the answer, since replace throws when find has found nothing.
    const auto replace = [](std::string from, std::string to) -> Spoil {
        return [=](httplib::Response& answer) { answer.body.replace(answer.body.find(from), from.size(), to); };
    };
    const Spoil page = [](auto& answer) { answer.body = "<html><body>Log in to use this network</body></html>"; };
    const Spoil failing = [](auto& answer) { answer.status = 500; };
    // Shortens the body itself, so the answer ends in good order. breakOff announces the full size
    // instead and delivers half.
    const Spoil cut = [](auto& answer) { answer.body.resize(answer.body.size() / 2); };
    // The second half of the body is promised, and never comes.
    static std::atomic<bool> isStalling;
    const auto breakOff = [](bool stalls) -> Spoil {
        return [stalls](httplib::Response& answer) {
            const std::string body = std::exchange(answer.body, {});
            answer.set_content_provider(body.size(), "text/plain", [=](size_t sent, size_t, httplib::DataSink& sink) {
                if (sent == 0) return sink.write(body.data(), body.size() / 2);
                isStalling = stalls;
                // Returning false breaks the connection. When stalls is false the wait is over at
                // once; otherwise it lasts until the test clears isStalling.
                return Eventually([] { return !isStalling; }) && false;
            });
        };
    };
    const struct {
        const char* name;
        std::string file;
        Spoil spoil;
        bool asks = file == "version.xml";  // the player is asked; else the client tries again by itself
    } servers[] = {
        {"a page for the list", "version.xml", page},
        {"a cut list", "version.xml", cut},
        {"status 500 for the list", "version.xml", failing},
        {"a stalled list", "version.xml", breakOff(true)},
        {"a folder that leads out", "version.xml", replace("ddab/ui", "ddab/ui/../../..")},
        {"a name that leads out", "version.xml", replace("pinned.ab", "../../pinned.ab")},
        {"a page for a bundle", pinnedFile, page},
        {"a cut bundle", pinnedFile, cut},
        {"a lost connection", pinnedFile, breakOff(false)},
        {"a wrong digest", pinnedFile, replace("mark", "dark")},
        {"status 500 for a bundle", pinnedFile, failing},
        {"a stalled bundle", pinnedFile, breakOff(true)},
    };
    server.Publish({"1.2.10", "b", "b", "a"});
    const Files fresh = ReadTree(data);
    for (const auto& bad : servers) {
        SCOPED_TRACE(bad.name);
        RestoreData(fresh);
        server.SetFault([&](const std::string& path, auto& answer) {
            if (path == bad.file) bad.spoil(answer);
        });
        ClientRun client = Start();
        ASSERT_TRUE(client.RunUntil([&] {
            // While the server stalls each frame counts as a second, so the client's patience runs
            // out without a real wait.
            if (isStalling) client.stage.engine.Frame(1);
            return client.Shows("MsgBox") || (client.Shows("Version") && client.Says("version_retry"));
        }));
        // Lets the server's waiting handler return before the next answer is needed.
        isStalling = false;
        EXPECT_THAT(ReadTree(data + "/ddab"), IsEmpty());
        EXPECT_FALSE(IsFile(data + "/ddlb/ui/pinned.ab"));
        EXPECT_EQ(client.Shows(okButton), bad.asks);
        EXPECT_FALSE(client.Shows(cancelButton));

        // From here the server behaves, and the same run has to finish the update, after a click
        // if the player was asked.
        server.SetFault(nullptr);
        if (bad.asks) client.Click(okButton);
        EXPECT_FALSE(client.Shows("MsgBox"));
        EXPECT_EQ(client.Play(), "v1.2.10 bba");
    }
}

TEST_F(HotUpdate, ASlowServerMovesTheBarAndIsWaitedFor) {
    const std::string bundle(4096, 'x');
    server.Publish({.version = "1.2.10", .change = [&](auto&, Files& all) { all["ddab/audio/slow.ab"] = bundle; }});
    static std::atomic<size_t> allowedBytes;
    allowedBytes = 0;
    server.SetFault([&](const std::string& path, httplib::Response& answer) {
        if (path == "version.xml") return;
        answer.body.clear();
        answer.set_content_provider(bundle.size(), "text/plain", [&](size_t sent, size_t, httplib::DataSink& sink) {
            // Waits until the test allows more than was sent, then sends just the difference.
            // After 1,024 allowed bytes the next piece starts at 1,024 and needs a higher limit.
            return Eventually([&] { return allowedBytes > sent; }) && sink.write(bundle.data(), allowedBytes - sent);
        });
    });
    ClientRun client = Start();
    for (const int kilobytes : {1, 2, 3}) {
        allowedBytes = kilobytes * 1024;
        const std::string loaded = Format("({0}.00KB)", kilobytes);
        // 1,024 of 4,096 bytes are 25 percent, shown as 1.00KB of 4.00KB.
        ASSERT_TRUE(client.RunUntilSaying("version_5", loaded, "(4.00KB)", kilobytes * 25));
        client.stage.engine.Frame(60);  // the client was halted for a minute, which isn't the server's silence
        // These 28 seconds and the one after them pass without a byte, and the client must still
        // be waiting.
        for (int second = 0; second < 28; ++second)
            client.stage.engine.Frame(1);
        client.stage.Run(1);
        // The download fills four fifths of the bar: a quarter of the bundle moves it by 0.25 *
        // 0.8 = 0.2.
        EXPECT_FLOAT_EQ(client.Part("ProgressBar/ProgressBar")->Get<Slider>()->Value(), 0.2f * kilobytes);
    }
    allowedBytes = bundle.size();
    EXPECT_EQ(client.Play(), "v1.2.10 aaa");
    EXPECT_THAT(server.TakeRequests(), ElementsAre("version.xml", "ddab/audio/slow.ab"));
}

TEST_F(HotUpdate, TriesAFailedWriteAgain) {
    server.Publish({"1.2.10", "b", "b", "a"});
    const Files fresh = ReadTree(data);
    for (const std::string file : {"ddlb/version.xml", "ddlb/ui/pinned.ab", pinnedFile, "ddab/version.xml"}) {
        SCOPED_TRACE(file);
        RestoreData(fresh);
        const bool asks = file == "ddlb/version.xml";
        ClientRun client = Start();
        ASSERT_TRUE(client.RunUntilSaying("version_0"));
        // A folder that isn't empty stands where the file should go, so writing or moving it
        // fails.
        MakeFolder(data + "/" + file + "/in the way");
        // If the list can't be saved the player is asked; for the later files the client goes on
        // trying by itself.
        ASSERT_TRUE(asks ? client.RunUntilAsking("version_unsaved") : client.RunUntilSaying("version_unsaved"));
        EXPECT_EQ(client.TextAt("Version"), "v1.2.9");

        DeleteTree(data + "/" + file);
        // The move was blocked after the digest had been checked. The bundle is changed in the
        // meantime, so a retry that trusted the earlier check would install the spoilt one.
        if (file == pinnedFile) WriteTree(data, {{"ddlb/ui/pinned.ab", "spoilt meanwhile"}});
        if (asks) client.Click(okButton);
        EXPECT_EQ(client.Play(), "v1.2.10 bba");
    }
}

TEST_F(HotUpdate, WhatStandsInAFoldersPlaceGivesWay) {
    server.Publish({"1.2.10", "b", "b", "a"});
    MakeFolder(data + "/ddab");
    // The links lead to nothing, so each name is taken although no folder can be opened there. The
    // update has to replace both.
    for (const char* name : {"/ddlb", "/ddab/ui"})
        std::filesystem::create_symlink("nowhere", data + name);
    EXPECT_EQ(Start().Play(), "v1.2.10 bba");
}

TEST_F(HotUpdate, NamesAFullDisk) {
    server.Publish({"1.2.10", "b", "b", "a"});
    const Files fresh = ReadTree(data);
    for (const std::string file : {"ddlb/version.xml", "ddlb/ui/pinned.ab"}) {
        SCOPED_TRACE(file);
        RestoreData(fresh);
        const bool asks = file == "ddlb/version.xml";
        ClientRun client = Start();
        ASSERT_TRUE(client.RunUntilSaying("version_0"));
        MakeFolder(data + "/ddlb/ui");
        // Files are first written under their name with ".new" added. On Linux each write to
        // /dev/full fails as on a full disk, so the link makes just this one file fail.
        std::filesystem::create_symlink("/dev/full", data + "/" + file + ".new");
        ASSERT_TRUE(asks ? client.RunUntilAsking("version_full") : client.RunUntilSaying("version_full"));
        if (asks) client.Click(okButton);
        EXPECT_EQ(client.Play(), "v1.2.10 bba");
        // A full disk costs no second download: the bundle is requested once, and only the writing
        // is repeated.
        EXPECT_EQ(std::ranges::count(server.TakeRequests(), pinnedFile), 1);
    }
}

TEST_F(HotUpdate, SaysWhatHasFailedAlsoWithoutATextInTheTables) {
    InstallApp({.version = "1.2.9", .change = [](auto& tables, auto&) {
                    std::string& texts = tables["language.csv"];
                    for (const char* key : {"version_full", "version_retry"})
                        texts[texts.find(key)] = 'V';
                }});
    server.Publish({"1.2.10", "b", "b", "a"});
    server.SetFault([](const std::string& path, auto& answer) {
        if (path == pinnedFile) answer.status = 500;
    });
    ClientRun client = Start();
    const auto says = [&](const char* path, const char* text) {
        return client.RunUntil([&] { return client.TextAt(path).starts_with(text); });
    };
    ASSERT_TRUE(client.RunUntilSaying("version_0"));
    MakeFolder(data + "/ddlb");
    std::filesystem::create_symlink("/dev/full", data + "/ddlb/version.xml.new");
    ASSERT_TRUE(says("MsgBox/Message/Text", "The disk is full"));
    client.Click(okButton);
    ASSERT_TRUE(says("ProgressBar/Text", "The update has failed"));
    server.SetFault(nullptr);
    EXPECT_EQ(client.Play(), "v1.2.10 bba");
}

TEST_F(HotUpdate, AsksBeforeMoreThanAMegabyteOfMobileData) {
    const Files fresh = ReadTree(data);
    const auto publish = [&](size_t size) {
        // Takes away the previous round's download, which would otherwise leave nothing to fetch.
        RestoreData(fresh);
        server.Publish({.version = "1.2.10", .change = [=](auto&, Files& bundles) {
                            bundles["ddab/audio/large.ab"] = std::string(size, 'x');
                        }});
    };
    // Exactly 1,024 * 1,024 bytes, the most that is fetched without a question. One byte more,
    // below, brings it up.
    publish(1'048'576);
    {
        ClientRun client = Start();
        client.version->isOnLocalNetwork = false;
        EXPECT_EQ(client.Play(), "v1.2.10 aaa");
    }
    for (const bool agrees : {true, false}) {
        publish(1'048'577);
        ClientRun client = Start();
        client.version->isOnLocalNetwork = false;
        ASSERT_TRUE(client.RunUntilAsking("CheckDownFileSizeTitle"));
        // A refusal leaves the client waiting without a box. When the local network is back it
        // asks again, and only then does the download begin.
        if (!agrees) {
            client.Click(cancelButton);
            ASSERT_TRUE(client.RunUntilSaying("CheckNetStatus"));
            client.stage.Frames(5);
            EXPECT_FALSE(client.Shows("MsgBox"));
            client.version->isOnLocalNetwork = true;
            ASSERT_TRUE(client.RunUntilAsking("CheckNetWifi"));
        }
        client.Click(okButton);
        client.stage.Frames(2);
        EXPECT_TRUE(client.Says("version_5", "(0.00KB)", "(1.00MB)", 0));
        EXPECT_EQ(client.Play(), "v1.2.10 aaa");
    }
}

TEST_F(HotUpdate, ANewerReleaseStopsAndOffersTheOperatorsStore) {
    RecordingSDK sdk;
    server.Publish({"1.3.0", "b"});
    // The button needs both the operator 77 and the SDK in use. The last round also leaves the
    // static switch off.
    for (const auto& [id, isInUse] : {std::pair{"77", true}, {"78", true}, {"77", false}}) {
        sdk.mAnswers[R"(tavik getValue {"key":"opid"})"] = id;
        Vantrix_LoginModule::UseTavikSDK = isInUse;
        ClientRun client = Start();
        EXPECT_TRUE(client.RunUntilSaying("version_4"));
        // After another second still nothing but the list has been requested, so the client has
        // stopped for good.
        client.stage.Run(1);
        EXPECT_EQ(client.Shows("UpdateWidget/BlueBtn"), isInUse && id == std::string("77"));
        EXPECT_EQ(client.tracked.back(), MobAnalyEnum::UPDATE_PACKAGE_NEW);
        EXPECT_THAT(server.TakeRequests(), ElementsAre("version.xml"));
    }
}

TEST_F(HotUpdate, PlainHttpToAnotherMachineNeedsTheSetting) {
    // This form of the loopback address counts as another machine's.
    std::string address = server.Address();
    // Puts "user@" in front of the host: the connection would still go to this machine, but the
    // address no longer reads as plain loopback.
    address.insert(address.find("127"), "user@");
    LeadTo(address);
    EXPECT_TRUE(Start().RunUntilAsking("RetryDownLoadXML"));
    EXPECT_THAT(server.TakeRequests(), IsEmpty());
    LeadTo(address, "allowHttp='true'");
    EXPECT_EQ(Start().Play(), "v1.2.9 aaa");
}

TEST_F(HotUpdate, RepairStopsWhatRunsAndDeletesAllDownloads) {
    UpdateTo({"1.2.10", "b"});
    const Files before = ReadTree(data);
    const std::string askAgain = GameText("version_7"), done = GameText("version_8");
    server.Publish({"1.2.11", "c", "c"});
    // Five stages of a start: while the list is awaited, during the download, at a later message,
    // while the tables load, and under the black screen. Repair has to stop each of them.
    const std::function<bool(ClientRun&)> moments[] = {
        [](ClientRun& client) { return client.version->IsDownloading(); },
        [](ClientRun& client) { return client.TextAt("ProgressBar/Text").find("KB") != std::string::npos; },
        [](ClientRun& client) { return client.Says("version_6"); },
        [](ClientRun& client) { return client.Shows("Version") && !VoScheme::SchemeManager::Instance().mIsWhole; },
        [](ClientRun& client) { return client.stage.scene.Find("BlackScreen") != nullptr; },
    };
    for (const auto& isMoment : moments) {
        SCOPED_TRACE(&isMoment - moments);
        RestoreData(before);
        // The loop variable refers into the array, so this is true in the first round only.
        server.mIsSilent = &isMoment == moments;  // else the download may end in the frame that begins it
        ClientRun client = Start();
        ASSERT_TRUE(client.RunUntil([&] { return isMoment(client); }));
        server.mIsSilent = false;
        client.Click("FixClientBtn");
        // The first click only asks for confirmation and deletes nothing; the second one does the
        // work.
        EXPECT_EQ(client.TextAt("ProgressBar/Text"), askAgain);
        EXPECT_TRUE(IsFolder(data + "/ddab"));
        client.Click("FixClientBtn");
        client.stage.Run(5);
        EXPECT_EQ(client.TextAt("ProgressBar/Text"), done);
        // Five seconds later the game has not started, so the interrupted work didn't continue
        // after the deletion.
        EXPECT_FALSE(client.main.IsActive() || IsFolder(data + "/ddab") || IsFolder(data + "/ddlb"));

        // When the repair is done the button does nothing more: a folder made now survives the
        // click.
        MakeFolder(data + "/ddab");
        client.Click("FixClientBtn");
        EXPECT_TRUE(IsFolder(data + "/ddab"));
    }

    // The scripts may ask for it when the check is long over.
    ClientRun client = Start();
    EXPECT_EQ(client.Play(), "v1.2.11 cca");
    VersionCenter::Instance().CleanVersion();
    EXPECT_FALSE(IsFolder(data + "/ddab"));
}

TEST_F(HotUpdate, BrokenContentEndsInAMessage) {
    const std::string failed = GameText("version_failed");
    // Starts the client on the present content and expects the given cause in the log. Without a
    // loading screen the message has to appear in the overlay, which then covers the middle of the
    // screen.
    const auto expectFailure = [&](const std::string& logged, bool hasScreen, VoEventType scriptsAnswer = {}) {
        SCOPED_TRACE(logged);
        LogCapture log;
        ClientRun client = Start();
        client.version->scriptsAnswer = scriptsAnswer;
        // The second text is the one for content whose tables can't supply the first.
        EXPECT_THAT(client.Play(), testing::AnyOf(failed, "The game's data can't be loaded."));
        client.stage.Run(3);
        EXPECT_THAT(log.Text(), HasSubstr("Version::Fail " + logged));
        EXPECT_EQ(client.Shows("FixClientBtn"), hasScreen);
        if (hasScreen)
            EXPECT_EQ(client.TextAt("ProgressBar/Text"), client.version->mFailure);
        else
            EXPECT_TRUE(TheOverlay().Covers({640, 360}));
    };
    expectFailure("The scripts", true, VoEventType::LuaLoadError);

    server.Publish({.version = "1.2.10", .change = [](auto& tables, auto&) { tables.erase("Role.csv"); }});
    expectFailure("Load Scheme Error, the bundle has no text Role", true);

    // A broken loading screen shows at the start after its update, and doesn't keep the next update out.
    UpdateTo({.version = "1.2.11", .change = [](auto&, Files& bundles) { bundles["ddab/ui/loading.ab"] = "none"; }});
    expectFailure("The loading screen", false);
    UpdateTo({"1.2.12"});

    // This version equals that of the live folder, so the installed content is used and its
    // missing language table takes effect.
    InstallApp({.version = "1.2.12", .change = [](auto& tables, auto&) { tables.erase("language.csv"); }});
    expectFailure("Load Scheme Error", false);
    DeleteFile(program + "!assets/ddab/version.ab");
    expectFailure("Version::InnerLoadAssets Load AB Error", false);
}

TEST_F(HotUpdate, TheGamesOwnScreenOffersTheRetry) {
    server.SetFault([](auto&, httplib::Response& answer) { answer.status = 500; });
    // Uses the game's own content instead of the small one from the fixture, so the real loading
    // screen and its box are tried.
    ClientRun client(GameFolder(), data);
    ASSERT_TRUE(client.RunUntilAsking("RetryDownLoadXML"));
    client.stage.Run(0.5);

    server.SetFault([](auto&, auto& answer) { answer.body = *ReadWholeFile(UpdateFolder() + "/version.xml"); });
    // Goes through the input at the button's place on the screen, so anything lying over the
    // button would make this fail.
    PlayerInput::Click(PlayerInput::PointOn(*client.Part(okButton)));
    EXPECT_TRUE(client.RunUntil([&] { return client.main.IsActive(); }));
    // The failed request and its repetition. The second list matches the content, so no bundle
    // follows.
    EXPECT_THAT(server.TakeRequests(), ElementsAre("version.xml", "version.xml"));
}

TEST_F(HotUpdate, QuittingDuringTheCheckReleasesWhatItHasStarted) {
    // With no answer the download is certain to be under way when the client quits.
    server.mIsSilent = true;
    ClientRun client = Start();
    ASSERT_TRUE(client.RunUntil([&] { return client.version->IsDownloading(); }));
    client.stage.engine.Quit();
    client.stage.Frames();
    server.mIsSilent = false;
    // These singletons outlive the client, so whatever it left in them would reach the next one.
    EXPECT_FALSE(client.version->IsDownloading());
    EXPECT_FALSE(VersionCenter::Instance().mMainScript);
    EXPECT_FALSE(VoUI::UIAssetsManager::Instance().GetAssetsNode("UILoading"));
    EXPECT_FALSE(VoScheme::SchemeManager::Instance().Tables());
}

}  // namespace
}  // namespace UpdateBench
