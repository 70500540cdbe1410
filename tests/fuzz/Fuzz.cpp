#include <dlfcn.h>

#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/Files.h"
#include "tests/fuzz/Readers.h"
#include "tests/support/TemporaryFolder.h"

// What clang's fuzzer calls. The program's first argument names the reader, the others are the fuzzer's own.
namespace {

const vellicor::tests::Reader* reader = nullptr;

// Some surroundings remember what they have seen, so now and then they are made anew.
void Surround() {
    constexpr int InputsBetween = 5000;
    static std::shared_ptr<void> surroundings;
    static int inputs = 0;
    if (!reader->Surroundings || inputs++ % InputsBetween) return;
    surroundings.reset();
    surroundings = reader->Surroundings();
}

}  // namespace

// Each logged error names the functions that led to it, which takes far longer than reading a few bytes.
extern "C" int dladdr(const void*, Dl_info*) noexcept {
    return 0;
}

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
    static const vellicor::tests::ProcessFolder temporary;
    reader = *count > 1 ? vellicor::tests::FindReader((*arguments)[1]) : nullptr;
    if (!reader) {
        for (const auto& each : vellicor::tests::Readers()) std::printf("%-14s %s\n", each.Name, each.Reads);
        std::exit(*count > 1);
    }
    (*arguments)[1] = (*arguments)[0];
    ++*arguments;
    --*count;
    Surround();

    // The folder of inputs, if it is given, begins with the seeds.
    const std::filesystem::path folder = *count > 1 ? (*arguments)[1] : "";
    if (std::filesystem::is_directory(folder)) {
        int number = 0;
        for (const std::string& seed : reader->Seeds()) {
            vellicor::engine::WriteWholeFile(folder / ("seed-" + std::to_string(number++)),
                                             vellicor::engine::BytesOf(seed));
        }
    }
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Surround();
    TryRead(*reader, vellicor::engine::TextOf({data, size}));
    return 0;
}
