#pragma once

#include <optional>

#include "engine/TextForms.h"
#include "engine/assets/Asset.h"
#include "engine/drawing/Sprite.h"
#include "ui/cards/JexoWidgetData.h"
#include "ui/cards/wallets/IRewardedManager.h"
#include "ui/cards/wallets/JexoWalletData.h"
#include "ui/controls/AmountFormatter.h"

namespace vellicor::engine {
class Curve;
}

namespace vellicor::ui {
class IWindowsManager;
}

namespace vellicor::ui::cards {

// The looks of the boost multipliers.
class JexoWidgetsRewardedMultipliersSettings : public Asset {
public:
    struct MultiplierSettings {
        static void Describe(auto& fields) {
            fields.template Class<MultiplierSettings>();
            fields("value", &MultiplierSettings::Value);
            fields("sprite", &MultiplierSettings::Sprite);
            fields("gradientColorTop", &MultiplierSettings::GradientColorTop);
            fields("gradientColorBottom", &MultiplierSettings::GradientColorBottom);
        }

        float Value = 0;
        std::shared_ptr<engine::Sprite> Sprite;
        Color GradientColorTop = White, GradientColorBottom = White;
    };

    static void Describe(auto& fields) {
        fields.template Class<JexoWidgetsRewardedMultipliersSettings, Asset>();
        fields("multipliers", &JexoWidgetsRewardedMultipliersSettings::Multipliers);
        fields("selectorSequence", &JexoWidgetsRewardedMultipliersSettings::SelectorSequence);
    }

    std::vector<MultiplierSettings> Multipliers;
    std::vector<float> SelectorSequence;  // the values of the selector's parts

    // Returns the first entry with this value, or null.
    const MultiplierSettings* Find(float value) const;
};

enum class JexoWalletWidgetRewardedMode : int32_t {
    Default = 0,       // one ad for each badge that the player taps
    DoubleAll = 1,     // one ad doubles every wallet
    DoubleRandom = 2,  // one ad doubles a wallet drawn by chance
    MultiplyAll = 3,   // one ad multiplies every wallet by the value at which the player stops a selector
};

struct JexoWalletWidgetRewardedData {
    Ref<IRewardedManager> RewardedManager;  // null offers no boost
    std::string RewardedKey;
    bool NoAds = false;  // true offers no boost
    JexoWalletWidgetRewardedMode Mode = JexoWalletWidgetRewardedMode::Default;
    std::shared_ptr<JexoWidgetsRewardedMultipliersSettings> MultipliersSettings;  // shipped: "cards/Multipliers"
};

struct JexoWalletsWidgetAnimationSettings {
    static constexpr float DefaultCollectButtonShowDelay = 2;
    float CollectButtonShowDelay = DefaultCollectButtonShowDelay;  // seconds after the boost button has appeared
};

// An icon for the boost button.
struct JexoWalletsCollectScreenAdsButtonIconData {
    std::shared_ptr<Sprite> Icon;
    bool OverrideSizeAndPosition = false;
    Vec2 Size;
    Vec2 Position;
    bool MirrorForRtl = false;
};

struct JexoWalletsWidgetDefaultAdsButtonIconData {
    JexoWalletsCollectScreenAdsButtonIconData Icon;
    std::optional<JexoWalletsCollectScreenAdsButtonIconData> Shadow;
};

// Names the wallet modifier that an animation stands for.
struct JexoWalletsWidgetModifierAnimationData {
    core::JexoId JexoId;

    JexoWidgetId Id() const { return JexoWidgetId::FromJexoId(JexoId); }
};

// The template's root has a JexoWalletsWidgetModifierAnimation.
struct JexoWalletsWidgetModifierAnimationDataPair {
    std::shared_ptr<Template> Prefab;
    JexoWalletsWidgetModifierAnimationData Data;
};

// Lets the player pay for the boost with a skip-it instead of watching an ad.
class IJexoWalletsWidgetSkipIt {
public:
    virtual ~IJexoWalletsWidgetSkipIt() = default;

    virtual bool CanSkip() = 0;
    virtual bool CanPurchaseSkip() = 0;
    // Opens the purchase flow and calls back when it has closed.
    virtual void PurchaseSkip(Action onComplete) = 0;
    // Spends a skip-it and calls `grant`, which credits the boost, so that the host can save both at once.
    virtual void Apply(const Action& grant) = 0;
    // Tells the host that the badges are about to fly.
    virtual void PlayCollectAnimation() = 0;
    virtual JexoWalletsCollectScreenAdsButtonIconData GetIcon() = 0;
};

// Fades the host's own buttons over a duration.
using WinScreenButtonsFade = std::function<void(float duration, const Curve& curve)>;

// The data of the wallets card and of the collect screen that it opens.
struct JexoWalletsWidgetData : JexoAbstractWidgetControllerData {
    std::vector<JexoWalletDataPair> WalletsData;  // shrinks when a termination request removes a wallet
    JexoWalletWidgetRewardedData RewardedData;
    std::shared_ptr<controls::IAmountFormatter> AmountFormatter = std::make_shared<controls::AmountFormatter>();
    Action ClickSound;
    WinScreenButtonsFade HideWinScreenButtons;
    WinScreenButtonsFade ShowWinScreenButtons;
    std::function<IWindowsManager*()> GetWindowsManager;  // without a manager the collect screen is skipped
    float FullScreenWidth;                                // decides the size of the chips
    bool IsOverrideSorting = false;                       // of the collect screen's canvas
    int SortingIndex = 0;
    bool EnableForceAnimationKillLogic = false;  // a tap on the collect screen skips its animations
    std::vector<JexoWalletsWidgetModifierAnimationDataPair> ModifierAnimationsData;
    std::shared_ptr<IJexoWalletsWidgetSkipIt> SkipIt;
    JexoWalletsWidgetAnimationSettings AnimationSettings;
    std::optional<JexoWalletsWidgetDefaultAdsButtonIconData> DefaultAdsButtonIconData;

    JexoWalletsWidgetData(core::JexoId id, float fullScreenWidth, std::vector<JexoWalletDataPair> walletsData,
                          JexoWalletWidgetRewardedData rewardedData = {},
                          std::shared_ptr<JexoWidgetAnalyticsData> analyticsData = {});

    bool HasEarnings() const;
};

}  // namespace vellicor::ui::cards
