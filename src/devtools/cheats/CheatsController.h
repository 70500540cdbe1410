#pragma once

#include "devtools/cheats/DebugLevelIds.h"
#include "devtools/cheats/LevelPiecesAnalyzer.h"
#include "devtools/events/PostcardScreenCheats.h"
#include "devtools/menu/PirkItem.h"

namespace vellicor::devtools {

class DebugTestBase;
class PirkFastMenu;

// The page of the debug menu that offers every cheat. It owns those that go on working while no view shows them.
class CheatsController : public IPirkItem, public IPirkItemActivated {
public:
    std::string GetItemName() const override { return "Cheats"; }
    Node* CreateView(Node* parent) override;

    void Activate() override;
    void Deactivate() override;

private:
    void AddGalleryRows(PirkFastMenu& menu);
    void AddAnalyzerRows(PirkFastMenu& menu);

    const std::shared_ptr<DebugLevelIds> _levelIds = std::make_shared<DebugLevelIds>();
    const std::shared_ptr<LevelPiecesAnalyzer> _analyzer = std::make_shared<LevelPiecesAnalyzer>();
    const std::shared_ptr<PostcardScreenButtons> _postcardButtons = std::make_shared<PostcardScreenButtons>();
    std::shared_ptr<DebugTestBase> _deckTest;
};

}  // namespace vellicor::devtools
