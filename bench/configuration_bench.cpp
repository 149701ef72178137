// Reading the server's configuration, and the rules that screens look up in a frame.
#include "configuration/authored_document.h"
#include "configuration/document/client_config.h"
#include "configuration/game_config_provider.h"
#include "foundation/json/json.h"

#include <benchmark/benchmark.h>

#include <malloc.h>

namespace kestrova::configuration {
namespace {

const std::string& Text() {
    static const std::string text = ToJson(*ReadAuthoredDocument());
    return text;
}

void DocumentIsRead(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) benchmark::DoNotOptimize(FromJson<ClientConfig>(Text()));
    const std::size_t before = mallinfo2().uordblks;
    const Ref<ClientConfig> held = New(FromJson<ClientConfig>(Text()));
    const std::size_t bytes = mallinfo2().uordblks - before;
    state.counters["memory/text"] = double(bytes) / double(Text().size());
    state.SetBytesProcessed(std::int64_t(state.iterations()) * std::int64_t(Text().size()));
}
BENCHMARK(DocumentIsRead)->Unit(benchmark::kMillisecond);

void AuthoredFilesAreJoined(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) benchmark::DoNotOptimize(ReadAuthoredDocument());
}
BENCHMARK(AuthoredFilesAreJoined)->Unit(benchmark::kMillisecond);

/// Ten thousand look-ups, as a long list of soldiers and cards would need.
void TenThousandQuestions(benchmark::State& state) {
    const Ref<ClientConfig> config = ReadAuthoredDocument();
    for ([[maybe_unused]] auto _ : state)
        for (int i = 0; i < 2500; ++i) {
            const GameConfigProvider rules(config);
            benchmark::DoNotOptimize(rules.GetLevel(i * 20));
            benchmark::DoNotOptimize(rules.GetLevel(SkillGrade::Rare, 44 + i % 50));
            benchmark::DoNotOptimize(rules.GetResourcePrice(ResourceType::SkillPoints, i, 1));
            benchmark::DoNotOptimize(rules.GetTimerPriceToComplete(TimeSpan::Seconds(i * 30)));
        }
}
BENCHMARK(TenThousandQuestions)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace kestrova::configuration
