// Reads a login answer of 2 MB into records. For comparison: simdjson only walking through the text, and two well-known
// JSON libraries. Records take longer than the walk because each is allocated alone, with a type and a reference count.
#include "foundation/json/json.h"
#include "foundation/json/register_record.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>
#include <rapidjson/reader.h>
#include <simdjson.h>

namespace kestrova::bench {

inline constexpr RecordSpaceName RecordSpace{"Kestrova.Bench", "Kestrova"};

struct Card {
    RECORD(Card)
    FIELD(int, Name)
    FIELD(int, Value)
    FIELD(bool, IsInEvolution)
};
struct Soldier {
    RECORD(Soldier)
    FIELD(int, Id)
    FIELD(std::string, Name)
    FIELD(DateTime, RecruitedAt)
    FIELD(double, Progress)
    FIELD((Dictionary<std::string, int>), Parameters)
    FIELD(std::vector<Ref<Card>>, Cards)
};
struct Answer {
    RECORD(Answer)
    FIELD(std::vector<Ref<Soldier>>, Soldiers)
};
REGISTER_RECORD(Card)
REGISTER_RECORD(Soldier)
REGISTER_RECORD(Answer)

namespace {

const std::string& Text() {
    static const std::string text = [] {
        Answer answer;
        for (int id = 0; id < 2400; ++id) {
            const Ref<Soldier> soldier = New<Soldier>();
            soldier->Id = id;
            soldier->Name = "Sergeant " + std::to_string(id);
            soldier->RecruitedAt = DateTime::Of(2026, 1, 2);
            soldier->Progress = id / 7.0;
            for (const char* name : {"Attack", "Defense", "Accuracy", "HealthPoints", "Speed"})
                soldier->Parameters[name] = id;
            for (int card = 0; card < 14; ++card) soldier->Cards.push_back(New(Card{card, id, card == 3}));
            answer.Soldiers.push_back(soldier);
        }
        return ToJson(answer);
    }();
    return text;
}

void Finish(benchmark::State& state) {
    state.SetBytesProcessed(std::int64_t(state.iterations()) * std::int64_t(Text().size()));
}

void IntoRecords(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) benchmark::DoNotOptimize(FromJson<Answer>(Text()));
    Finish(state);
}
BENCHMARK(IntoRecords)->Unit(benchmark::kMillisecond);

std::size_t Walk(simdjson::ondemand::value value) {
    std::size_t count = 1;
    switch (value.type()) {
        case simdjson::ondemand::json_type::array:
            for (auto each : value.get_array()) count += Walk(each.value());
            break;
        case simdjson::ondemand::json_type::object:
            for (auto each : value.get_object()) count += Walk(each.value());
            break;
        case simdjson::ondemand::json_type::number:
            count += std::size_t(value.get_double().value() != 0);
            break;
        case simdjson::ondemand::json_type::string: count += value.get_string().value().size(); break;
        default: count += std::size_t(value.get_bool().value());
    }
    return count;
}

void FloorSimdjsonWalks(benchmark::State& state) {
    const simdjson::padded_string text(Text());
    simdjson::ondemand::parser parser;
    for ([[maybe_unused]] auto _ : state) {
        auto document = parser.iterate(text);
        simdjson::ondemand::value root = document.get_value().value();
        benchmark::DoNotOptimize(Walk(root));
    }
    Finish(state);
}
BENCHMARK(FloorSimdjsonWalks)->Unit(benchmark::kMillisecond);

/// Stores all values, as a document would.
struct Keeper : rapidjson::BaseReaderHandler<rapidjson::UTF8<>, Keeper> {
    bool Default() { return true; }
    bool Bool(bool value) { return Int(value); }
    bool Int(int value) { return Double(value); }
    bool Uint(unsigned value) { return Double(value); }
    bool Int64(std::int64_t value) { return Double(double(value)); }
    bool Uint64(std::uint64_t value) { return Double(double(value)); }
    bool Double(double value) {
        Numbers.push_back(value);
        return true;
    }
    bool String(const char* text, rapidjson::SizeType length, bool) {
        Texts.emplace_back(text, length);
        return true;
    }
    bool Key(const char* text, rapidjson::SizeType length, bool isCopy) {
        return String(text, length, isCopy);
    }
    std::vector<double> Numbers;
    std::vector<std::string> Texts;
};

void PeerRapidJson(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        Keeper keeper;
        rapidjson::StringStream stream(Text().c_str());
        rapidjson::Reader().Parse(stream, keeper);
        benchmark::DoNotOptimize(keeper.Numbers.data());
    }
    Finish(state);
}
BENCHMARK(PeerRapidJson)->Unit(benchmark::kMillisecond);

void PeerNlohmannDocument(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(Text()));
    Finish(state);
}
BENCHMARK(PeerNlohmannDocument)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace kestrova::bench
