#pragma once

#include "ui/cards/Constants.h"
#include "ui/cards/collect/CollectStrategy.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::ui::cards {

// The popup in which the player collects a level's earnings. It lays out one badge for each currency, and at the end
// hands the badges' amounts to the chips of the wallets card. All that depends on the boost offer is left to a
// strategy, which is chosen at each opening.
class JexoWalletsCollectScreenController : public AbstractWindowController<JexoWalletsCollectScreenView>,
                                           public IOpen<JexoWalletsCollectScreenData>,
                                           public ICollectScreen {
public:
    std::string ScreenId() const override { return Constants::ScreenIds::WalletCollectScreen; }
    void Open(JexoWalletsCollectScreenData data) override;
    // Removes the badges of a wallet, and closes the screen when none is left.
    void OnWidgetTerminationRequest(const JexoId& id);

    bool PlayHideAnimation() const { return _session->IsLeaving(); }
    const RewardBadges& RewardBadgeInstances() const { return _session->Badges; }

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void AfterHide() override;

private:
    void UpdateAdditionalAmountForChips() override;
    void ShowWinScreenButtons() override;
    void HideWinScreenButtons() override;
    void AllowForceQuit(bool allowed) override;
    void CloseWindow() override;

    void CreateWallets();
    void UpdateWidgetsLayout();
    void RectTransformDimensionsChange();
    void CustomOrientationChanged(JexoScreenOrientation orientation);
    void PlayShow(Action onShow, Action onComplete);
    void PlayHide(Action onHide, Action onComplete);
    void KillAnimations();
    void ForceQuit();
    void EndSession();
    JexoWalletsWidgetData& Widget() const { return *_session->Data.Data; }

    std::shared_ptr<CollectSession> _session = std::make_shared<CollectSession>();
    std::shared_ptr<CollectStrategy> _rewardedStrategy;
};

}  // namespace vellicor::ui::cards
