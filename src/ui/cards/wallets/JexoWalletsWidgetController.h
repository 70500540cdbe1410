#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/ui/LayoutElement.h"
#include "ui/cards/AbstractWidgetController.h"
#include "ui/cards/wallets/JexoWalletChipsBehaviour.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"
#include "ui/cards/wallets/WalletRows.h"

namespace vellicor::ui::cards {

class JexoWalletsCollectScreenController;

// The wallets card ("cards/WalletsCard"): one chip for each currency that the player has earned. Its animation is the
// collect screen, which it opens over the host; afterwards the chips show the new balances.
class JexoWalletsWidgetController : public AbstractWidgetController {
public:
    static void Describe(auto& fields) {
        using Self = JexoWalletsWidgetController;
        fields.template Class<Self, AbstractWidgetController>();
        fields("space", &Self::Space);
        fields("elementsPerRow", &Self::ElementsPerRow);
        fields("rowPrefab", &Self::RowPrefab);
        fields("group", &Self::_group);
        fields("contentParent", &Self::ContentParentRect);
        fields("root", &Self::RootRect);
        fields("internalContentParent", &Self::InternalContentParentRect);
        fields("layoutElement", &Self::_layoutElement);
    }

    Vec2 Space;  // between two chips, and between two rows
    int ElementsPerRow = 3;
    std::shared_ptr<Template> RowPrefab;
    Ref<Rectangle> ContentParentRect;
    Ref<Rectangle> RootRect;
    Ref<Rectangle> InternalContentParentRect;

    // Every chip in wallet order, those of hidden wallets too.
    const WalletChips& WalletChipsInstances() const { return *_chips; }

    CanvasGroup* Group() const override { return _group.Get(); }
    Rectangle* ContentParent() const override { return ContentParentRect.Get(); }
    float GetHeight() const override { return _height; }
    WidgetAnimationType GetWidgetAnimationType() const override { return WidgetAnimationType::Isolated; }
    bool IsNeedFocusForAnimation() const override { return true; }
    bool GetWidgetStateOnShow() const override { return _isInitialized; }

    void Initialize(std::shared_ptr<JexoAbstractWidgetControllerData> data) override;
    void Subscribe() override { UpdateWidgetData(); }
    void Unsubscribe() override {}
    void Show() override;
    void Hide() override;
    void LaunchAnimation(Action onComplete) override;
    void OnScreenShow() override { UpdateWidgetData(); }
    void OnOrientationChanged() override;
    void OnWidgetTerminationRequest(const JexoId& id) override;
    void OnResized() override;
    void OnDestroyed() override;

    // Asks the modules for their balances, unless the collect screen is still to come.
    void UpdateWidgetData();
    // Asks them in any case: all, or the one whose wallet has this id.
    void ForceUpdateWidgetData(std::optional<JexoId> id = std::nullopt);

protected:
    virtual void CreateWallets();
    // Places the chips at their current sizes; the collect screen calls it while it animates them.
    virtual void UpdateRowsForAnimation();
    // Fits the chips to their texts first, and tells the host of a new height.
    virtual void UpdateWidgetsLayout();

    std::shared_ptr<JexoWalletsWidgetData> Data;

private:
    void OnCollected();
    void KillChipTweens();

    Ref<CanvasGroup> _group;
    Ref<LayoutElement> _layoutElement;

    const std::shared_ptr<WalletChips> _chips = std::make_shared<WalletChips>();  // shared with the collect screen
    WalletChips _visibleChips;
    WalletRows _rows;
    Ref<JexoWalletsCollectScreenController> _collectScreen;
    bool _isInitialized = false;
    bool _isShown = false;
    float _cachedElementWidth = 0;
    float _height = 0;
    float _reportedHeight = 0;
};

}  // namespace vellicor::ui::cards
