#pragma once

#include "retention/extra_pieces/pieces/ExtraLevelsDownloadProvider.h"
#include "retention/extra_pieces/pieces/ExtraPieceLevelAppender.h"
#include "retention/extra_pieces/pieces/ExtraPiecesSelection.h"

namespace vellicor::levels {
struct LevelLoadedData;
}

namespace vellicor::retention {

// Holds the extra pieces of the next regular level, and counts them when that level is won. The selection is stored, so
// the same pieces come back after a restart.
class ExtraPiecePiecesCache : public Object {
public:
    // What the last win brought.
    struct Collection {
        int CompletedPiecesCount = 0;  // includes the bonus
        int BonusPiecesCount = 0;
        bool UnlockedLevel = false;
    };

    ExtraPiecePiecesCache(Ref<ExtraPieceDataProvider> data, Ref<ExtraLevelsDownloadProvider> downloads,
                          Ref<ExtraPieceLevelAppender> appender)
        : _data(std::move(data)), _downloads(std::move(downloads)), _appender(std::move(appender)) {}

    // Loads the current special level and takes its next pieces. Does nothing while that is under way or done.
    void PrepareNextDraggablePieces();
    void ResetPreparationState();  // also drops the result of a download that is on its way
    bool PiecesPrepared() const { return _state == PreparationState::Prepared; }
    std::span<const ExtraPiece> GetExtraPieces() const;  // empty unless they are prepared and the event runs
    // What they may show in a picture in which one could be taken for another piece.
    std::span<const std::shared_ptr<Node>> Looks() const { return _looks; }

    // A factor above 1 adds bonus pieces, as far as pieces are missing.
    void CompletePieces(const std::vector<std::string>& ids, float pieceFactor);
    const Collection& LastCollection() const { return _lastCollection; }
    void ResetLastCollectionResult() { _lastCollection = {}; }

    int GetPiecesCountInLevel(int index) const;  // a guess, for a level that was never loaded
    int GetNextPiecesCount() const;

private:
    enum class PreparationState { NotPrepared = 0, Preparing = 1, Prepared = 2 };

    void Download(std::shared_ptr<levels::LevelModel> level);
    void OnLoaded(const levels::LevelLoadedData& level);
    void OnLoadFailed();

    Ref<ExtraPieceDataProvider> _data;
    Ref<ExtraLevelsDownloadProvider> _downloads;
    Ref<ExtraPieceLevelAppender> _appender;
    PreparationState _state = PreparationState::NotPrepared;
    int _generation = 0;  // of the download whose answer counts
    int _retries = 0;
    std::vector<ExtraPiece> _pieces;
    std::vector<std::shared_ptr<Node>> _looks;
    Collection _lastCollection;
};

}  // namespace vellicor::retention
