#include <benchmark/benchmark.h>

#include <algorithm>
#include <numeric>
#include <vector>

#include "net/links/manager.h"
#include "support/net/fake_network.h"
#include "support/net/lossy_udp.h"

using namespace VoNet;

namespace {

struct BenchMessage final : Message<BenchMessage, MSGID::Clt_W_MatchCount> {
    auto Fields() { return std::tie(number, text); }
    void Execute(NetClient&) override { ++received; }

    uint32_t number = 0;
    U16String text;
    int64_t received = 0;
};

// Messages with a text of the given length, through the hand-over queue, the cipher and the pool. The time includes the
// fake server's writing and enciphering.
void ReceiveMessages(benchmark::State& state) {
    FakeNetwork network;
    network.Open(NetClientID::Base);
    const MessageRegistration registration = MessagePool::Instance().Register<BenchMessage>();
    const std::vector<uint8_t> body = Body(uint32_t{7}, U16String(static_cast<size_t>(state.range(0)), 'x'));
    for (auto _ : state)
        network.Receive(NetClientID::Base, BenchMessage::ID, body);
    state.SetItemsProcessed(MessagePool::Instance().Get<BenchMessage>()->received);
}
BENCHMARK(ReceiveMessages)->Arg(16)->Arg(1024)->Arg(16000);

// The other way: through the pool, the codec and the cipher. The time includes the fake server's deciphering.
void SendMessages(benchmark::State& state) {
    FakeNetwork network;
    network.Open(NetClientID::Base);
    const MessageRegistration registration = MessagePool::Instance().Register<BenchMessage>();
    const std::string text(static_cast<size_t>(state.range(0)), 'x');
    for (auto _ : state) {
        NetClientManager::Instance().Send<BenchMessage>(NetClientID::Base, uint32_t{7}, text);
        network.ForgetSent();
    }
    state.SetItemsProcessed(state.iterations());
}
BENCHMARK(SendMessages)->Arg(16)->Arg(1024)->Arg(16000);

// Ten minutes of frames, one every 64 ms, over UDP with 30 ms each way and the given percentage lost each way. The
// counters tell how many milliseconds later than without loss a frame is delivered. They come from a turned clock, and
// are the same on every machine.
void FrameDelayOverUdp(benchmark::State& state) {
    constexpr uint64_t frameLength = 64;
    constexpr uint64_t frames = 600'000 / frameLength;
    const LossyUdp::Conditions conditions{.lostPercent = static_cast<uint32_t>(state.range(0))};
    std::vector<double> delays;
    for (auto _ : state) {
        delays.clear();
        LossyUdp path(conditions);
        path.mOnDelivered = [&](const std::vector<uint8_t>&) {
            delays.push_back(static_cast<double>(path.mNow - delays.size() * frameLength - conditions.delay));
        };
        for (; delays.size() < frames; path.Step())
            if (path.mNow % frameLength == 0) path.Send({});
    }
    std::ranges::sort(delays);
    state.counters["mean_ms"] = std::reduce(delays.begin(), delays.end()) / static_cast<double>(delays.size());
    state.counters["p99_ms"] = delays[delays.size() * 99 / 100];
    state.counters["most_ms"] = delays.back();
}
BENCHMARK(FrameDelayOverUdp)->Arg(0)->Arg(5)->Arg(20)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
