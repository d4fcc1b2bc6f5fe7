// Whole matches of real clients, each a process of player/main.cpp, through the stand-in's real sockets.

#include <fcntl.h>
#include <gmock/gmock.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <deque>
#include <iostream>
#include <map>
#include <mutex>
#include <optional>
#include <sstream>
#include <string>
#include <vector>

#include "base/text/format.h"
#include "standin/servers.h"
#include "support/temp_folder.h"

namespace StandIn {
namespace {

using namespace testing;

// Runs the client program as separate processes against the servers and compares what they print.
// A PlayerProcess keeps the last number told for each word, and WholeMatch turns the server's
// clock by the ticks among them. RunUntil ties this together: it turns the clock, waits for
// output, takes it in and looks at its condition again. The tests then compare the digests of
// match and replay, the server's reports and the text of the record.
class PlayerProcess {
public:
    PlayerProcess(const std::string& clientURL, std::vector<std::string> arguments) {
        WriteFileAside(m_folder.path + "/ClientURL.xml", clientURL);
        arguments.insert(arguments.begin(), {PLAYER_PROGRAM, m_folder.path});
        std::vector<char*> argv;
        // The pointers lead into the strings of arguments, so that vector must not change between
        // here and the spawn.
        for (std::string& argument : arguments)
            argv.push_back(argument.data());
        argv.push_back(nullptr);

        int input[2];
        int output[2];
        // Without O_CLOEXEC, players started later would inherit these ends. A player's output
        // would then seem open after its death, and its input after the test had closed it. The
        // copies made by adddup2 stay open in the child.
        if (pipe2(input, O_CLOEXEC) != 0 || pipe2(output, O_CLOEXEC) != 0) throw std::runtime_error("no pipe");
        posix_spawn_file_actions_t files;
        posix_spawn_file_actions_init(&files);
        posix_spawn_file_actions_adddup2(&files, input[0], STDIN_FILENO);
        posix_spawn_file_actions_adddup2(&files, output[1], STDOUT_FILENO);
        const int error = posix_spawn(&m_id, argv[0], &files, nullptr, argv.data(), environ);
        posix_spawn_file_actions_destroy(&files);
        // The child's ends are closed here, so that reading the output comes to an end when the
        // child does.
        close(input[0]);
        close(output[1]);
        m_input = input[1];
        mOutput = output[0];
        if (error != 0) throw std::runtime_error("the player can't be started");
    }
    ~PlayerProcess() {
        // Once the status has been collected, the process id may belong to someone else, so only a
        // player not yet waited for is killed.
        if (!mStatus && kill(m_id, SIGKILL) == 0) waitpid(m_id, nullptr, 0);
        close(m_input);
        close(mOutput);
    }

    // Takes in what it has printed, or notices that it has ended.
    void Listen() {
        char bytes[4096];
        const ssize_t size = read(mOutput, bytes, sizeof(bytes));
        // No more output means that the player has ended, so waitpid returns soon. It stores the
        // raw status: 0 for a return of 0, the signal's number for a kill, and 256 for a return of
        // 1.
        if (size <= 0) return void(waitpid(m_id, &mStatus.emplace(), 0));
        m_unread.append(bytes, static_cast<size_t>(size));
        // A read may stop in the middle of a line. If "tick 70" comes first and "5" with the
        // line's end later, nothing is taken in until the line is whole, and then it is 705.
        for (size_t end = 0; (end = m_unread.find('\n')) != m_unread.npos; m_unread.erase(0, end + 1)) {
            std::istringstream line(m_unread.substr(0, end));
            std::string word;
            line >> word;
            line >> mTold[word];
        }
    }

    // Gives an empty text if the file can't be read, but throws if the player has told no record.
    std::string Record() const {
        return ReadWholeFile(Format("{0}/{1}.cr", m_folder.path, mTold.at("record"))).value_or("");
    }

    std::map<std::string, uint64_t> mTold;  // the last number for each word
    std::optional<int> mStatus;             // once it has ended
    int mOutput = -1;

private:
    TempFolder m_folder;
    pid_t m_id = 0;
    // Kept open for as long as the player shall live, since it ends when its input closes.
    int m_input = -1;
    std::string m_unread;
};

// The server's clock keeps a second ahead of the slowest player. So a match runs as fast as the machine allows, inputs
// reach it in time however busy that is, and no time limit of the server ever passes by chance.
class WholeMatch : public TestWithParam<bool> {
protected:
    ~WholeMatch() override {
        if (!HasFailure()) return;
        // The servers go first, so that no report can arrive while the list is printed without the
        // lock.
        servers.reset();
        for (const PlayerProcess& player : players)
            std::cout << PrintToString(player.mTold) << ", status " << PrintToString(player.mStatus) << '\n';
        std::cout << PrintToString(m_reports) << ", clock " << m_now << '\n';
    }

    void StartServers(uint32_t searchTime = Settings().searchTime) {
        servers.emplace(Settings{.bTcp = GetParam(),
                                 .searchTime = searchTime,
                                 .silenceTime = UINT32_MAX,
                                 .clock = [this] { return m_now.load(); },
                                 .resendClock = [] { return Clock::Tick() * 10; },
                                 .report =
                                     [this](const std::string& line) {
                                         // Reports may come from another thread than the test's.
                                         const std::lock_guard lock(m_mutex);
                                         m_reports.push_back(line);
                                     },
                                 .waitsForAll = true});
    }

    // The reference stays good when more players start, because a deque doesn't move its elements
    // when it grows at the end.
    PlayerProcess& Start(const std::string& name, int hero, const std::string& mishap = "") {
        return players.emplace_back(servers->ClientURL(), std::vector{name, std::to_string(hero), {"3"}, mishap});
    }

    // The time limit only keeps a broken test from hanging.
    template <class Condition>
    [[nodiscard]] bool RunUntil(Condition isTrue) {
        for (const Stopwatch waited; !isTrue();) {
            // The condition is looked at first, so waiting for all to end succeeds. Any other
            // condition fails as soon as nobody is left to fulfil it.
            if (waited.Milliseconds() > 300'000 || HaveAllEnded()) return false;
            std::vector<pollfd> outputs;
            for (const PlayerProcess& player : players)
                outputs.push_back({.fd = player.mStatus ? -1 : player.mOutput, .events = POLLIN});
            // The clock turns before the wait, because the players may need the new time before
            // they can print anything more.
            TurnClock();
            poll(outputs.data(), outputs.size(), 1000);
            // A hang-up counts as well as output, and it is how Listen gets to notice an end.
            for (size_t i = 0; i < outputs.size(); ++i)
                if (outputs[i].revents != 0) players[i].Listen();
        }
        return true;
    }
    [[nodiscard]] bool RunToTheEnd() {
        return RunUntil([this] { return HaveAllEnded(); });
    }

    // Each has played the same match, tick for tick, and has replayed the server's record to the same end.
    static void ExpectAgreement(const std::vector<const PlayerProcess*>& agreeing) {
        for (const PlayerProcess* player : agreeing) {
            EXPECT_THAT(player->mStatus, Optional(0));
            // Throws, and so fails the test, if the first player never finished the match.
            const uint64_t digest = agreeing[0]->mTold.at("played");
            EXPECT_THAT(player->mTold, IsSupersetOf({Pair("played", digest), Pair("replayed", digest)}));
        }
    }

    std::vector<std::string> Desyncs() {
        const std::lock_guard lock(m_mutex);
        // A copy is taken under the lock, as the servers may still be running. Reports on other
        // matters are left out.
        std::vector<std::string> desyncs = m_reports;
        std::erase_if(desyncs, [](const std::string& line) { return line.find("out of step") == line.npos; });
        return desyncs;
    }

private:
    bool HaveAllEnded() const {
        return std::ranges::all_of(players, [](const PlayerProcess& player) { return player.mStatus.has_value(); });
    }

    // Finds the lowest tick among those still playing. Players who have ended or finished the
    // match no longer hold the clock back.
    void TurnClock() {
        std::optional<uint64_t> slowest;
        for (const PlayerProcess& player : players) {
            if (player.mStatus || player.mTold.contains("played")) continue;
            // A player who has not told a tick yet stops the clock for everyone. So nobody runs
            // ahead while a returning player is still logging in.
            if (!player.mTold.contains("tick")) return;
            slowest = std::min(slowest.value_or(UINT64_MAX), player.mTold.at("tick"));
        }
        // The clock never goes back. A player who rejoins tells tick 0 again, which alone would
        // give 1000, and max keeps the time already reached until he has caught up.
        if (slowest) m_now = std::max<uint64_t>(m_now, *slowest * Settings().tickLength + 1000);
    }

    // Atomic because the servers read it while the test writes it.
    std::atomic<uint64_t> m_now = 0;
    std::mutex m_mutex;
    std::vector<std::string> m_reports;

protected:
    // Declared after the clock, the lock and the reports, which the servers' callbacks use, and so
    // destroyed before them.
    std::optional<Servers> servers;
    std::deque<PlayerProcess> players;
};

TEST_P(WholeMatch, SixAgreeThoughOneIsKilledAndOneLosesHisLinks) {
    StartServers();
    const PlayerProcess& killed = Start("Ann", 1, "dies");
    const PlayerProcess& dropped = Start("Bob", 2, "drops");
    std::vector<const PlayerProcess*> agreeing{&dropped, &Start("Cleo", 3), &Start("Dario", 4), &Start("Edda", 5),
                                               &Start("Finn", 6)};
    // Ann may only return after her first process is gone, since this is the same user coming
    // back.
    ASSERT_TRUE(RunUntil([&killed] { return killed.mStatus.has_value(); }));
    ASSERT_THAT(killed.mStatus, Optional(SIGKILL));
    const PlayerProcess& returned = Start("Ann", 1, "returns");
    // The killed process has no digest to compare. The returned one has to reach the same digest
    // as those who played without a break.
    agreeing.push_back(&returned);
    ASSERT_TRUE(RunToTheEnd());

    ExpectAgreement(agreeing);
    EXPECT_THAT(Desyncs(), IsEmpty());
    EXPECT_THAT(returned.mTold, IsSupersetOf({Pair("rejoined", uint64_t{1}), Pair("user", killed.mTold.at("user"))}));
    EXPECT_THAT(dropped.mTold, Contains(Key("rejoined")));
    const std::string record = returned.Record();
    // Ann counts here through her second process, whose user number has just been matched with the
    // first.
    for (const PlayerProcess* player : agreeing)
        EXPECT_THAT(record, HasSubstr(Format("[1|{0}|", player->mTold.at("user")))) << "has no move of this user";
    EXPECT_THAT(record, HasSubstr("[3|")) << "has no skill";
}

TEST_P(WholeMatch, OneWhoseStateIsTamperedWithIsReportedAndTheOthersPlayOn) {
    StartServers();
    const PlayerProcess& cheat = Start("Ann", 1, "cheats");
    const std::vector<const PlayerProcess*> honest{&Start("Bob", 2), &Start("Cleo", 3), &Start("Dario", 4),
                                                   &Start("Edda", 5), &Start("Finn", 6)};
    // The cheat ends by herself once she is caught, so waiting for everyone works here too.
    ASSERT_TRUE(RunToTheEnd());

    ExpectAgreement(honest);
    // She changes the score in tick 700, and a report is due every 200 ticks.
    EXPECT_THAT(Desyncs(), ElementsAre(EndsWith("Ann is out of step at report 4.")));
    EXPECT_THAT(cheat.mTold, Contains(Key("caught")));
}

TEST_P(WholeMatch, OneAlonePlaysWithComputerHeroes) {
    // With no time to search, the match starts without other people, and computer heroes take the
    // free places.
    StartServers(/*searchTime=*/0);
    const PlayerProcess& alone = Start("Ann", 2);
    ASSERT_TRUE(RunToTheEnd());

    ExpectAgreement({&alone});
    EXPECT_THAT(alone.Record(), AllOf(HasSubstr("[277493220-2-Ann-1-1-False-"), HasSubstr("-Computer 5-1-2-True-")));
}

// Each test runs twice. With false, the players talk UDP and go through their LossyRelay, so they
// must agree in spite of lost, doubled and late datagrams.
INSTANTIATE_TEST_SUITE_P(, WholeMatch, Bool(), [](const auto& info) { return info.param ? "Tcp" : "LossyUdp"; });

}  // namespace
}  // namespace StandIn
