/*
 * Runs the file manager against a temporary folder and checks what is on disk after a restart.
 * Writes given as an operation object are done in the background, while writes given as text are
 * done before the call returns. File names are built from user ID, version and mark, with the file
 * type as extension; the start-up clean-up and the folder check work on these names.
 */
#include "base/local_files.h"

#include <gmock/gmock.h>

#include <stdexcept>

#include "platform/files.h"
#include "support/temp_folder.h"

using namespace VoBase;
using testing::HasSubstr;

namespace {

class LocalFiles : public testing::Test {
protected:
    LocalFiles() {
        SetPersistentFolder(folder.path);
        // Folder and user ID must be set before Init, which starts the manager on them.
        KyFileManager::UserID = [] { return 5012u; };
        KyFileManager::Instance().Init();
    }
    ~LocalFiles() override {
        // Releasing comes first, so that pending writes still go to the temporary folder; it is
        // deleted after this body, as a member.
        KyFileManager::Release();
        KyFileManager::UserID = [] { return 0u; };
        SetPersistentFolder(".");
    }

    void Restart() {
        KyFileManager::Release();
        KyFileManager::Instance().Init();
    }

    TempFolder folder;
};

// Fails inside the background write, where the exception has to be caught and logged without
// stopping the writes queued after it.
struct Failure : IKyFileOP {
    std::string GetFileContent() override { throw std::runtime_error("no text"); }
};

}  // namespace

TEST_F(LocalFiles, KeepTheLastOfSeveralWritesPastARestart) {
    LogCapture log;
    auto& files = KyFileManager::Instance();
    files.WriteFile(std::make_shared<Failure>(), KyFileType::Chat, "2001");
    const auto writeMany = [&] {  // more than can be done before the next line runs
        for (int i = 0; i < 10; ++i)
            files.WriteFile(std::make_shared<KyFileStringOP>(std::to_string(i)), KyFileType::Chat, "2001");
    };
    writeMany();
    files.WriteFile("at once", KyFileType::Chat, "2001");
    // The direct write wins over the ten queued before it, whether or not they were done by then.
    EXPECT_EQ(files.LoadFile(KyFileType::Chat, "2001"), "at once");
    writeMany();
    files.WriteFile(std::make_shared<KyFileStringOP>("blank"), KyFileType::Buddy, "my friends.1");
    Restart();
    // Release finishes the queue before it returns, so the last queued text is there. The name
    // reads user 5012, version 1, mark 2001.
    EXPECT_EQ(KyFileManager::Instance().LoadFile("5012_1_2001.chat"), "9");
    EXPECT_EQ(KyFileManager::Instance().LoadFile(KyFileType::Buddy, "my friends.1"), "blank");
    EXPECT_THAT(log.Text(), HasSubstr("多线程写入错误!E :no text"));
}

TEST_F(LocalFiles, OfAnotherVersionAreDeletedAtTheStart) {
    for (const char* name :
         {"5012_0_2001.chat", "abc.chat", "5012_70000_a.chat", "5012_1_a.b.chat", "5012_2_a.buddy", "x.txt"})
        WriteFileAside(folder.path + "/" + name, "text");
    LogCapture log;
    Restart();
    std::vector<std::string> left;
    for (const auto& entry : std::filesystem::directory_iterator(folder.path))
        left.push_back(entry.path().filename());
    // A mark may contain a dot, so "a.b" with version 1 stays, and a file with an unknown
    // extension is left alone.
    EXPECT_THAT(left, testing::UnorderedElementsAre("5012_1_a.b.chat", "x.txt"));
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("因为版本不匹配删除文件!老版本号:0,新版本号:1,文件名:5012_0_2001.chat"));
    EXPECT_THAT(text, HasSubstr("因为文件名字不匹配!文件名:abc.chat"));
}

TEST_F(LocalFiles, DoNotLeaveTheirFolder) {
    auto& files = KyFileManager::Instance();
    // With this folder in place, the mark "/../../out" taken literally would lead to out.chat
    // beside the temporary folder.
    std::filesystem::create_directories(folder.path + "/5012_1_");
    for (const char* mark : {"/../../out", "..", "a/b", "a\nb"}) {
        files.WriteFile("text", KyFileType::Chat, mark);
        EXPECT_FALSE(files.FileExists(KyFileType::Chat, mark));
    }
    EXPECT_FALSE(std::filesystem::exists(folder.path + "/../out.chat"));
    EXPECT_EQ(files.LoadFile("../" + std::filesystem::path(folder.path).filename().string() + "/x"), std::nullopt);
    EXPECT_EQ(files.LoadFile(KyFileType::Chat, "missing"), std::nullopt);
}
