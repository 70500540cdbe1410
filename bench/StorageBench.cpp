#include <benchmark/benchmark.h>

#include "bench/StorageRecords.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::storage {
namespace {

void EncodePlayerRecord(benchmark::State& state) {
    PlayerRecord record = PlayerRecord::Typical();
    size_t size = JexoSerializer::Serialize(record).size();
    for (auto _ : state) benchmark::DoNotOptimize(JexoSerializer::Serialize(record));
    state.SetBytesProcessed(static_cast<int64_t>(size) * state.iterations());
}
BENCHMARK(EncodePlayerRecord);

void DecodePlayerRecord(benchmark::State& state) {
    Bytes bytes = JexoSerializer::Serialize(PlayerRecord::Typical());
    for (auto _ : state) benchmark::DoNotOptimize(JexoSerializer::Deserialize<PlayerRecord>(bytes));
    state.SetBytesProcessed(static_cast<int64_t>(bytes.size()) * state.iterations());
}
BENCHMARK(DecodePlayerRecord);

}  // namespace
}  // namespace vellicor::storage
