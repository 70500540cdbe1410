#include "desktop/Progress.h"
#include "engine/Describe.h"
#include "retention/extra_pieces/ExtraPieceController.h"
#include "retention/extra_pieces/ExtraPiecesWrapper.h"

namespace vellicor::desktop {
namespace {

struct SpecialLevelsProgress {
    int Unlocked = 0, Completed = 0;
    int Pieces = 0;  // towards the next level

    static void Describe(auto& fields) {
        fields.template Class<SpecialLevelsProgress>();
        fields("Unlocked", &SpecialLevelsProgress::Unlocked, Public);
        fields("Completed", &SpecialLevelsProgress::Completed, Public);
        fields("Pieces", &SpecialLevelsProgress::Pieces, Public);
    }
};

// How far the player has come in the extra pieces event: {"Unlocked": 3, "Completed": 2, "Pieces": 20}. The event that
// the next start begins takes this over.
const Progress SpecialLevels("SpecialLevels", [](const JsonValue& value) {
    const auto progress = value.To<SpecialLevelsProgress>();
    retention::ExtraPieceDataProvider& data = retention::ExtraPieces().DataProvider();
    for (int index = 0; index < progress.Unlocked; ++index) data.UnlockCurrentLevel();
    for (int index = 0; index < progress.Completed; ++index) data.Data().CompleteLevel(static_cast<uint8_t>(index));
    data.Data().AccumulatedBonusPieces = progress.Pieces;
    data.Data().PiecesPerLevelIndex = 2;  // the event's first levels, with their few pieces, are over
    data.Save();
});

}  // namespace
}  // namespace vellicor::desktop
