#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/Describe.h"
#include "engine/Random.h"

namespace vellicor::tests {

// Falsifies what the servers hand out. It stays well-formed and has the right checksums, so that the game takes it and
// has to cope: with numbers beyond all bounds, items that are missing or too many, and templates in disorder.
class Liar {
public:
    explicit Liar(uint64_t seed) : _chance(seed) {}

    void TakeOverServers();  // of the running application

private:
    std::string Falsified(const std::string& body);
    std::string FalsifiedPackage(const std::string& package);
    std::string FalsifiedBundle(const std::string& bundle);
    std::string FalsifiedRecord(const std::string& record);
    std::string FalsifiedText(std::string text);
    void Falsify(const engine::ValueType& type, void* value);
    void CorrectChecksums(const engine::ValueType& type, void* value) const;
    bool OneIn(int count) { return _chance.Range(0, count) == 0; }

    engine::Random _chance;
    std::map<uint32_t, std::string> _files;  // those that are falsified, by the checksums of the true ones
};

// Taps around in the game while its servers lie, then once more when they no longer do, and must find back to the
// gallery. The seed decides what is played.
void PlayAgainstLiar(std::string_view seed, int taps = 30);

}  // namespace vellicor::tests
