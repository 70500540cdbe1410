#pragma once

#include "engine/drawing/Canvas.h"
#include "ui/cards/collect/JexoWalletsCollectScreenButtonsContent.h"
#include "ui/cards/collect/JexoWalletsRewardedMultiplierAnimation.h"
#include "ui/cards/collect/JexoWalletsRewardedMultiplierSelector.h"
#include "ui/cards/collect/LateTap.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::ui::cards {

// The slots of the screen's column that code sizes. The column goes on with the selector between two spaces.
struct JexoWalletsCollectScreenContentLayout {
    static void Describe(auto& fields) {
        fields.template Class<JexoWalletsCollectScreenContentLayout>();
        fields("spaceBeforeItems", &JexoWalletsCollectScreenContentLayout::SpaceBeforeItemsParent);
        fields("items", &JexoWalletsCollectScreenContentLayout::ItemsParent);
    }

    Ref<LayoutElement> SpaceBeforeItemsParent;
    Ref<LayoutElement> ItemsParent;
};

// The parts of the collect screen ("cards/CollectScreen"). It hands its animations over to the controller.
class JexoWalletsCollectScreenView : public AbstractWindowView, public IShowAnimation, public IHideAnimation {
public:
    struct LayoutSettings {
        static void Describe(auto& fields) {
            fields.template Class<LayoutSettings>();
            fields("layoutType", &LayoutSettings::LayoutType);
            fields("space", &LayoutSettings::Space);
            fields("elementsPerRow", &LayoutSettings::ElementsPerRow);
            fields("offsetMinFullscreen", &LayoutSettings::OffsetMinFullscreen);
            fields("offsetMinButton", &LayoutSettings::OffsetMinButton);
            fields("offsetMinTwoButtons", &LayoutSettings::OffsetMinTwoButtons);
            fields("oneRowOffset", &LayoutSettings::OneRowOffset);
            fields("fewRowOffset", &LayoutSettings::FewRowOffset);
        }

        JexoWalletLayoutType LayoutType = JexoWalletLayoutType::Small;
        Vec2 Space;  // between two badges, and between two rows
        int ElementsPerRow = 3;
        // The lower left offset of the items area with no button, one button and two buttons below it.
        Vec2 OffsetMinFullscreen, OffsetMinButton, OffsetMinTwoButtons;
        // How far above the wallets card the rows stop before the badges fly.
        float OneRowOffset = 56, FewRowOffset = 20;
    };
    using Animation = std::function<void(Action logic, Action onComplete)>;

    static void Describe(auto& fields) {
        using Self = JexoWalletsCollectScreenView;
        fields.template Class<Self, AbstractWindowView>();
        fields("canvas", &Self::Canvas);
        fields("layouts", &Self::LayoutSettingsList);
        fields("rowPrefab", &Self::RowPrefab);
        fields("largeItemScreenWidth", &Self::LargeItemScreenWidth);
        fields("content", &Self::SafeAreaContent);
        fields("itemsArea", &Self::ItemsRectTransform);
        fields("itemsParent", &Self::ItemsParent);
        fields("background", &Self::Background);
        fields("contentCanvas", &Self::ContentGraphicRaycaster);
        fields("oneButton", &Self::ButtonsContentOneButton);
        fields("twoButtons", &Self::ButtonsContentTwoButtons);
        fields("multiplierAnimation", &Self::RewardedMultiplierAnimation);
        fields("multiplierSelector", &Self::RewardedMultiplierSelector);
        fields("column", &Self::ContentLayoutElements);
        fields("forceQuitButton", &Self::ForceQuitButton);
        fields("lateTap", &Self::LateTap);
        fields("buttonMaxSize", &Self::ButtonMaxSize);
        fields("buttonPadding", &Self::ButtonPadding);
    }

    Ref<engine::Canvas> Canvas;
    std::vector<LayoutSettings> LayoutSettingsList;
    std::shared_ptr<Template> RowPrefab;
    float LargeItemScreenWidth = 360;
    Ref<Rectangle> SafeAreaContent;
    Ref<Rectangle> ItemsRectTransform;  // the column above the buttons
    Ref<Rectangle> ItemsParent;         // holds the rows of badges
    Ref<CanvasGroup> Background;
    Ref<engine::Canvas> ContentGraphicRaycaster;  // can take taps while the window itself takes none
    Ref<JexoWalletsCollectScreenButtonsContentOneButton> ButtonsContentOneButton;
    Ref<JexoWalletsCollectScreenButtonsContentTwoButtons> ButtonsContentTwoButtons;
    Ref<JexoWalletsRewardedMultiplierAnimation> RewardedMultiplierAnimation;
    Ref<JexoWalletsRewardedMultiplierSelector> RewardedMultiplierSelector;
    JexoWalletsCollectScreenContentLayout ContentLayoutElements;
    Ref<Button> ForceQuitButton;  // behind the badges and buttons
    Ref<cards::LateTap> LateTap;
    float ButtonMaxSize = 295;
    float ButtonPadding = 16;

    // Also takes back what the last opening has changed: the view is reused.
    void Initialize(const JexoWalletsWidgetData& data, Animation playShow, Animation playHide, Action onResized);
    virtual JexoWalletLayoutType GetLayoutType(float fullscreenWidth) const;
    const LayoutSettings& GetLayoutSettings() const;
    // Creates a module's animation in the items area, outside its column. It stays until the next opening.
    Node* AddOverlay(const Template& prefab);

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;
    void OnResized() override;

protected:
    void OnUnsubscribe() override {}

private:
    void Reset();

    Animation _playShowAnimationCallback, _playHideAnimationCallback;
    Action _onResized;
    Vec2 _lastSize;
    std::optional<float> _spaceBeforeItems;  // as the template has it
    std::vector<Ref<Node>> _overlays;
};

}  // namespace vellicor::ui::cards
