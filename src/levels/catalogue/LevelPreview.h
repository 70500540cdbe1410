#pragma once

#include <compare>
#include <cstdint>
#include <memory>

#include "engine/assets/Bundle.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::levels {

// Names one bundle of a level's content.
struct LevelContentRequestData {
    int LevelId = 0;
    uint32_t Crc = 0;
    uint8_t Quality = 0;

    auto operator<=>(const LevelContentRequestData&) const = default;
};

// The two small pictures of a level. Each is unpacked when it is first asked for; a damaged one is logged, and null.
class LevelPreview {
public:
    explicit LevelPreview(std::shared_ptr<AssetSource> bundle) : _bundle(std::move(bundle)) {}

    std::shared_ptr<Sprite> Solved() { return Unpack(_solved, "solved"); }
    // The faint drawing that stands for the picture until it is finished.
    std::shared_ptr<Sprite> Unsolved() { return Unpack(_unsolved, "unsolved"); }

private:
    std::shared_ptr<Sprite> Unpack(std::shared_ptr<Sprite>& kept, const char* name) {
        if (!kept) kept = _bundle->Find<Sprite>(name);
        return kept;
    }

    std::shared_ptr<AssetSource> _bundle;
    std::shared_ptr<Sprite> _solved, _unsolved;
};

}  // namespace vellicor::levels
