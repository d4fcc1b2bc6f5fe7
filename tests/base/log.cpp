/*
 * Checks the HTML log by writing lines and reading the file back, as raw HTML or as plain text.
 * LogCapture opens the log on construction, and reading its text closes it, which is why each test
 * writes first and reads last. The log is shared by the process, so the tests also cover several
 * writing threads and lines that arrive while it is closed.
 */
#include "base/log.h"

#include <gmock/gmock.h>

#include <atomic>
#include <thread>
#include <vector>

#include "support/temp_folder.h"

using namespace VoBase;
using testing::HasSubstr;

TEST(Log, WritesEveryLineBeforeItCloses) {
    LogCapture log;
    constexpr int threadCount = 4, lineCount = 2000;
    std::vector<std::thread> threads;
    for (int t = 0; t < threadCount; ++t) {
        threads.emplace_back([t] {
            for (int i = 0; i < lineCount; ++i)
                TRACE::Log("thread {0} line {1};", t, i);
        });
    }
    for (auto& thread : threads)
        thread.join();
    const std::string text = log.Text();
    EXPECT_THAT(text, testing::EndsWith("</div></body></html>"));
    for (int t = 0; t < threadCount; ++t) {
        size_t at = 0;
        for (int i = 0; i < lineCount && at != text.npos; ++i)
            at = text.find(Format("thread {0} line {1};", t, i), at);
        EXPECT_NE(at, text.npos) << "thread " << t << " lost a line or their order";
    }
}

TEST(Log, WritesLinesAsTheViewerReadsThem) {
    LogCapture log;
    EXPECT_TRUE(TRACE::Init("/no such folder")) << "the open log stays";
    // Without arguments the text is not treated as a format, so the braces are written as they
    // are.
    TRACE::LogError("{0}");
    TRACE::LogWarning("{0:D2}", 5);
    const std::string text = log.Html();
    EXPECT_THAT(text, testing::StartsWith("<html><head><meta http-equiv=\"Content-Type\" content=\"text/html; "
                                          "charset=utf-8\" /><title>Log</title></head><body><div "));
    EXPECT_THAT(text, testing::ContainsRegex("<body><div style=\"color:#FF0000\"><span style=\"color:#007700\">"
                                             "\\[[0-9]+-[0-9]+ [0-9]{2}:[0-9]{2}:[0-9]{2}\\]&nbsp;</span>"
                                             "\\{0\\}</div><div style=\"color:#FF00FF\">.*</span>05</div>"));
}

TEST(Log, IsNotFilledByALineThatRepeats) {
    LogCapture log;
    for (const int line : {1, 2, 1}) {
        for (int i = 0; i < 10'000; ++i)
            TRACE::LogWarning("line {0}", line);
    }
    const std::string text = log.Text();
    // Written in full, 30,000 lines of at least six characters would take 180,000.
    EXPECT_LT(text.size(), 100'000u);
    EXPECT_LT(text.find("line 1"), text.find("line 2"));
    EXPECT_GT(text.rfind("line 1 (and so on)"), text.rfind("line 2 (and so on)"));
}

TEST(Log, LetsNoMessageBecomeMarkup) {
    LogCapture log;
    const std::string host = "</div><script>a<=b</script>&lt;";
    TRACE::Log("ip={0}", host);
    // Escaping "<" and "&" is enough to keep text from becoming a tag or an entity, so ">" stays.
    // A message that already holds "&lt;" gets its "&" escaped and reads back unchanged.
    EXPECT_THAT(log.Html(), HasSubstr("</span>ip=&lt;/div>&lt;script>a&lt;=b&lt;/script>&amp;lt;</div>"));
    EXPECT_THAT(log.Text(), HasSubstr(host));
}

TEST(Log, DropsLinesWhileItIsClosed) {
    TRACE::LogError("early");
    EXPECT_EQ(TRACE::GetLogText(), "TRACE:GetLogText() 获取日志文档出错 mLog==null");
    TempFolder folder;
    // Init returns true even though no file can be opened there; reading the log then gives a
    // message with the path.
    EXPECT_TRUE(TRACE::Init(folder.path + "/missing"));
    TRACE::LogError("nowhere to write");
    EXPECT_THAT(TRACE::GetLogText(), HasSubstr("找不到当前 Debu.Log 文件  文件路径为 " + folder.path));
    TRACE::Release();
    LogCapture log;
    TRACE::Log("late");
    // Lines written while closed are dropped, not kept for the next opening.
    EXPECT_THAT(log.Text(), testing::AllOf(HasSubstr("late"), testing::Not(HasSubstr("early"))));
}

TEST(Log, OpensAndClosesWhileOthersWrite) {
    std::atomic<bool> isDone = false;
    std::thread other([&] {
        while (!isDone)
            TRACE::Log("line");
    });
    // Each pass opens and closes the log once while the other thread keeps writing.
    for (int i = 0; i < 20; ++i)
        LogCapture log;
    isDone = true;
    other.join();
}
