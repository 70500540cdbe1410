#pragma once

#include "game/deck/ISoftPieces.h"
#include "variants/soft_pieces/SoftPieceIds.h"
#include "variants/soft_pieces/SoftPiecesAnalytics.h"

namespace vellicor::app {
class IConfigValueProvider;
}
namespace vellicor::levels {
class MainModel;
}
namespace vellicor::game {
class GameMaterials;
class GameplayModifiersProvider;
}  // namespace vellicor::game

namespace vellicor::variants {

// Loosens the board's rules in two independent ways, which follow the configuration at once. Contourless pieces fit
// before their stage and snap in from further away. With freeplace, a piece stays on the board where it is dropped.
class SoftPiecesWrapper : public game::ISoftPieces {
public:
    explicit SoftPiecesWrapper(std::shared_ptr<SoftPieceIds> pieceIds) : _pieceIds(std::move(pieceIds)) {}

    void Initialize(app::IConfigValueProvider& config, game::GameplayModifiersProvider& modifiers,
                    game::AnalyticsModifierCollection& analytics, levels::MainModel& mainModel,
                    game::GameMaterials& gameMaterials);

    const std::shared_ptr<ContourlessPiecesResolver> ContourlessPieces = std::make_shared<ContourlessPiecesResolver>();
    const std::shared_ptr<LeftOnFieldPieces> LeftOnField = std::make_shared<LeftOnFieldPieces>();

    bool IsFreeplaceEnabledFor(const levels::LevelModel* level) const;  // `level` may be null

    void NamePieces(Node& content, int orvilId) override { _pieceIds->Apply(content, orvilId); }
    bool IsFreeplaceEnabled() override;
    bool CanPlaceEarly(game::IOriginalPieceInfoProvider& place) override;
    float GetMagnetMultiplier(game::IOriginalPieceInfoProvider& place) override;
    bool ShouldStayOnField(bool pieceIsOverGameField) override { return pieceIsOverGameField && IsFreeplaceEnabled(); }
    void OnPieceLeftOnField(const std::string& pieceId) override { LeftOnField->OnPieceLeftOnField(pieceId); }
    void OnPieceReturnedFromField(const std::string& pieceId) override;

private:
    void ReadFlags();
    levels::LevelModel* CurrentLevel() const;

    const std::shared_ptr<SoftPieceIds> _pieceIds;
    Ref<app::IConfigValueProvider> _config;
    Ref<levels::MainModel> _mainModel;
    Ref<game::GameMaterials> _gameMaterials;
    bool _isFreeplaceConfigured = false;
    float _contourlessMagnetMultiplier = 1;
};

}  // namespace vellicor::variants
