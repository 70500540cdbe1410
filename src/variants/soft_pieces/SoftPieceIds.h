#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"
#include "engine/assets/Asset.h"

namespace vellicor::variants {

// The soft-pieces levels share their pictures with other levels. This gives a picture's pieces the ids by which such a
// level knows them.
class SoftPieceIds : public Asset {
public:
    struct Level {
        int LevelOrvilId = 0;
        std::string Suffix;
        std::vector<int> From, To;  // the numbers that change

        static void Describe(auto& fields) {
            fields.template Class<Level>();
            fields("levelOrvilId", &Level::LevelOrvilId);
            fields("suffix", &Level::Suffix);
            fields("from", &Level::From);
            fields("to", &Level::To);
        }
    };

    static void Describe(auto& fields) {
        fields.template Class<SoftPieceIds, Asset>();
        fields("levels", &SoftPieceIds::_levels);
    }

    void Apply(Node& content, int orvilId) const;  // leaves any other level as it is

private:
    std::vector<Level> _levels;
};

}  // namespace vellicor::variants
