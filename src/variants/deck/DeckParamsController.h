#pragma once

#include "engine/assets/Template.h"
#include "game/deck/IDeckLayoutProvider.h"
#include "game/deck/IDeckParams.h"
#include "variants/deck/DeckParamsControllerInitializationData.h"

namespace vellicor::variants {

// Turns one set of the deck's values into its measures, its arrangement and what goes with it. It never changes, so a
// level keeps the deck that it began with.
class DeckParamsController : public Object, public game::IDeckParamsController, public game::IDeckLayoutProvider {
public:
    DeckParamsController(const DeckParamsControllerInitializationData& data, std::shared_ptr<Template> tileTemplate)
        : Data(data), _tileTemplate(std::move(tileTemplate)) {}

    const DeckParamsControllerInitializationData Data;

    float Friction() override { return Data.Friction; }
    bool Bounce() override { return Data.Bounce == 1; }
    float BouncePower() override { return Data.BouncePower; }
    int GetProgressTextIndex(levels::LevelModel& level) override;
    std::shared_ptr<game::IPieceHover> GetDeckHover(game::DeckBase& deck) override;
    std::shared_ptr<game::IPiecePositionController> GetPiecePositionController(
        std::shared_ptr<game::IDeckLayoutProvider> layoutProvider, std::shared_ptr<game::IDeckPieceScale> scaleProvider,
        ScrollView* scrollRect, std::shared_ptr<game::IPieceDragOffset> pieceDragOffset, bool isTutorial) override;

    float GetPadding() override;
    float GetSpacingX() override;
    float GetSpacingY() override;
    float GetCellHorizontalSize() override;
    float GetCellVerticalSize() override;

private:
    std::shared_ptr<Template> _tileTemplate;
};

}  // namespace vellicor::variants
