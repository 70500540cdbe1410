/*
 * Measures what it costs to turn a player's record into bytes, to read it back and to save it
 * through the game's own writer. The three benchmarks share the record that PlayerRecord::Typical
 * builds, and the first two report their speed in bytes of the encoded form.
 */
#include <benchmark/benchmark.h>
#include <unistd.h>

#include <filesystem>

#include "bench/StorageRecords.h"
#include "engine/MainThread.h"
#include "storage/local/IO.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::storage {
namespace {

void EncodePlayerRecord(benchmark::State& state) {
    PlayerRecord record = PlayerRecord::Typical();
    // The record doesn't change, so one encoding ahead of the loop gives the size for the rate.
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

// One save as the game makes it, with the bytes on their way to the disk, in a folder with all the other records.
void SavePlayerRecord(benchmark::State& state) {
    std::string folder = std::filesystem::temp_directory_path() / ("save-bench-" + std::to_string(getpid()));
    {
        // The locals of this block go away before remove_all clears the folder, io first and
        // mainThread last.
        MainThread mainThread;
        auto analytic = std::make_shared<AnalyticEvents>(mainThread, folder);
        auto disk = std::make_shared<Disk>([] { return int64_t{1} << 30; }, analytic);
        auto io = std::make_shared<IO>(3, mainThread, analytic, disk);
        // 45 files written three times each make 135 writes, none of them timed.
        for (int i = 0; i < 45; ++i) {
            for (int version = 0; version < 3; ++version) io->Write(folder + "/record" + std::to_string(i), Bytes(100));
        }
        io->Flush();
        PlayerRecord record = PlayerRecord::Typical();
        for (auto _ : state) io->Write(folder + "/player", JexoSerializer::Serialize(record));
    }
    std::filesystem::remove_all(folder);
}
// The CPU time is that of the whole process, so work that other threads do for a save counts too.
BENCHMARK(SavePlayerRecord)->MeasureProcessCPUTime()->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace vellicor::storage
